/*
 * Loads the SVG files of a drawing as layers and renders them in the order of their names, so
 * later files cover earlier ones.
 */
#include "Drawing.h"

#include <QImage>
#include <QPainter>
#include <QSvgRenderer>

#include <stdexcept>

namespace samplebook {

Drawing::Drawing(const QString& folder, const QString& files)
{
    for (const auto& file : files.split(' ', Qt::SkipEmptyParts)) {
        _layers.push_back(std::make_shared<QSvgRenderer>(folder + "/" + file));
        if (!_layers.back()->isValid())
            throw std::runtime_error(qPrintable(file + ": no readable drawing"));
    }
    if (_layers.empty())
        throw std::runtime_error("a drawing without files");
}

QSizeF Drawing::size() const
{
    // The first file sets the size; the others are fitted into the same place, whatever their own
    // view boxes.
    return _layers.front()->viewBoxF().size();
}

void Drawing::paint(QPainter& painter, const QRectF& place) const
{
    for (const auto& layer : _layers)
        layer->render(&painter, place);
}

QImage Drawing::picture(int width) const
{
    // The height is cut to whole pixels: 200 x 150 units at width 101 give 75.
    QImage picture(width, int(width * size().height() / size().width()), QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    paint(painter, picture.rect());
    return picture;
}

} // namespace samplebook
