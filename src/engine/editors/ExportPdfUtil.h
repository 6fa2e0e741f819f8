#pragma once

#include "runtime/events/EventDispatcher.h"

#include <QBuffer>
#include <QPdfWriter>

namespace runtime {
class View;
}

namespace engine::editors {

// A PDF document of landscape pages, one for each paper of an editor. Texts and shapes stay vectors.
class ExportPdfUtil : public runtime::EventDispatcher {
public:
    static inline const runtime::EventType SAVE_READY_EVENT = "SAVE_READY_EVENT";

    ExportPdfUtil();
    ~ExportPdfUtil() override;

    void newPage(runtime::View& picture, const QString& caption = {}); // as it is now, below the caption
    void savePDF(); // no page follows
    const QByteArray& pdfBA() const { return _file.data(); } // complete once it is saved

    // Of a paper that is seen so large, in the shape of the page: an upright one would leave half of it
    // white.
    static QSizeF paperSize(QSizeF seen);

    // What a file may be called that is named after a document; never a path, and never empty.
    static QString fileNameFor(const QString& title, const QString& untitled);

private:
    QBuffer _file;
    QPdfWriter _writer{ &_file };
    std::unique_ptr<QPainter> _painter; // from the first page to the last
};

} // namespace engine::editors
