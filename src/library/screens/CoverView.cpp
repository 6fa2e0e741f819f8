#include "library/screens/CoverView.h"

#include "library/Covers.h"
#include "runtime/events/Background.h"
#include "runtime/looks/Theme.h"

#include <QCache>
#include <QGuiApplication>
#include <QImageReader>
#include <QPainter>
#include <QUrl>

using namespace runtime;

namespace library {
namespace {

constexpr int MostPixelsKept = 24 * 1024 * 1024;
constexpr QPointF ShadowOffset{ 3, 3 };
constexpr QSizeF BlankShape{ 3, 4 };

// Covers in the sizes in which they were shown last, so that a list that scrolls back waits for nothing.
QCache<QString, QPixmap>& covers()
{
    static QCache<QString, QPixmap> cache(MostPixelsKept);
    return cache;
}

QString keyOf(const QString& file, QSize pixels)
{
    return QString("%1 %2 %3").arg(pixels.width()).arg(pixels.height()).arg(file);
}

QImage decode(const QString& file, QSize pixels)
{
    QImageReader reader(file);
    reader.setAutoTransform(true);
    const auto size = reader.size();
    if (size.isValid())
        reader.setScaledSize(size.scaled(pixels, Qt::KeepAspectRatio).expandedTo({ 1, 1 }));
    auto image = reader.read();
    if (!image.isNull() && !size.isValid())
        image = image.scaled(pixels, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    return image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

} // namespace

CoverView::CoverView()
{
    Covers::arrivals().listen(Covers::ARRIVED, this, &CoverView::onArrival);
}

void CoverView::setCover(const QString& image, const QString& title)
{
    _title = title;
    if (image == _image && !_file.isEmpty())
        return;
    _image = image;
    _file.clear();
    _picture = {};
    _isLoaded = false;
    redraw();
    load();
}

void CoverView::setAlign(Qt::Alignment align)
{
    _align = align;
    redraw();
}

void CoverView::setFaded(bool faded)
{
    if (std::exchange(_isFaded, faded) != faded)
        redraw();
}

QRectF CoverView::pictureArea() const
{
    const auto shape = _picture.isNull() ? BlankShape : QSizeF(_picture.size());
    const auto size = shape.scaled(this->size(), Qt::KeepAspectRatio);
    const auto spare = this->size() - size;
    const auto x = _align & Qt::AlignLeft ? 0 : spare.width() / 2;
    const auto y = _align & Qt::AlignBottom ? spare.height() : spare.height() / 2;
    return { QPointF(x, y), size };
}

void CoverView::layOut(QSizeF)
{
    load();
}

void CoverView::onArrival(const Event& event)
{
    if (event.info().toText() != _image || _isLoaded)
        return;
    load();
    if (_file.isEmpty())
        show({}); // it won't come
}

void CoverView::load()
{
    const auto pixels = (size() * qGuiApp->devicePixelRatio()).toSize();
    if (_image.isEmpty() || pixels.isEmpty())
        return;
    const QUrl address(Covers::addressOf(_image));
    if (!address.isLocalFile())
        return; // on its way; its arrival is announced
    const auto file = address.toLocalFile();
    if (file == _file && pixels == _pixels)
        return;
    _file = file;
    _pixels = pixels;

    const auto key = keyOf(file, pixels);
    if (const auto* known = covers().object(key))
        return show(*known);
    inBackground(
        *this, [=] { return decode(file, pixels); },
        [this, key](const QImage& image) {
            const auto picture = QPixmap::fromImage(image);
            if (!picture.isNull())
                covers().insert(key, new QPixmap(picture), picture.width() * picture.height());
            if (key == keyOf(_file, _pixels)) // a list may have given the view another book meanwhile
                show(picture);
        });
}

void CoverView::show(const QPixmap& picture)
{
    _picture = picture;
    _isLoaded = true;
    redraw();
    dispatch(LOADED);
}

void CoverView::draw(QPainter& painter)
{
    const auto area = pictureArea();
    // A few pale frames make a shadow that costs nothing while the list scrolls.
    for (int ring = 1; ring <= 3; ++ring)
        painter.fillRect(area.translated(ShadowOffset * ring / 2), QColor(0, 0, 0, 18));
    if (_picture.isNull())
        drawBlank(painter, area);
    else
        painter.drawPixmap(area, _picture, QRectF(_picture.rect()));
    if (_isFaded)
        painter.fillRect(area, QColor(255, 255, 255, 110));
    painter.setPen(QPen(QColor(0, 0, 0, 40), 1));
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(area);
}

void CoverView::drawBlank(QPainter& painter, const QRectF& area) const
{
    painter.fillRect(area, theme::Paper);
    if (!_isLoaded && !_image.isEmpty())
        return; // the picture will be there in a moment
    painter.setFont(theme::font(area.width() / 10, QFont::Bold));
    painter.setPen(theme::SecondaryText);
    const auto margin = area.width() / 10;
    painter.drawText(area.adjusted(margin, margin, -margin, -margin), Qt::TextWordWrap, _title);
}

} // namespace library
