#pragma once

#include <QSizeF>
#include <QString>

#include <memory>
#include <vector>

class QImage;
class QPainter;
class QRectF;
class QSvgRenderer;

namespace samplebook {

// A drawing of the book: one SVG file, or several that lie over each other.
class Drawing {
public:
    // The files by their names, with blanks between them. Throws std::runtime_error when one can't be read.
    Drawing(const QString& folder, const QString& files);

    QSizeF size() const; // in its own units
    void paint(QPainter& painter, const QRectF& place) const;
    QImage picture(int width) const;

private:
    std::vector<std::shared_ptr<QSvgRenderer>> _layers;
};

} // namespace samplebook
