#pragma once

#include "BookText.h"
#include "PagePainter.h"

#include "runtime/values/Xml.h"

#include <QHash>

namespace samplebook {

// Makes the folder of a book package: what lies ready in the sources is copied, pages and their small
// pictures are painted from the text, and links are put where the text says that something opens.
// Throws std::runtime_error with what is wrong in the sources.
class BookFolder {
public:
    BookFolder(const QString& sources, const QString& folder);

    void make();

private:
    void readText();
    const PageText& textOf(const QString& code) const;
    void makePages(const runtime::XmlNode& parent, const PageFrame& frame);
    void makeSpread(const runtime::XmlNode& page, const PageFrame& frame);
    void link(const QString& spread, const LinkedArea& area);

    QString _sources;
    QString _folder;
    QHash<QString, PageText> _pages; // by their codes
    QHash<QString, QString> _spreads; // the code of the spread for each page on it
    QHash<QString, runtime::XmlNode::Ptr> _resources; // the same, of the resource list
    runtime::XmlNode::Ptr _links;
    int _lastUnit = 0;
};

} // namespace samplebook
