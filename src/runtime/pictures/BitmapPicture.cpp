/*
 * Decodes PNG, JPEG and GIF bytes into one image and draws it. read() settles from the declared
 * size how many pixels to decode before it decodes any. The picture still reports the declared
 * size, and draw() stretches the kept pixels over it. The bytes of the file stay in memory only
 * when it is animated, for play() to hand on.
 */
#include "runtime/pictures/BitmapPicture.h"

#include "runtime/pictures/Animation.h"

#include <QBuffer>
#include <QImageReader>
#include <QPainter>

#include <cmath>

namespace runtime {
namespace {

constexpr qint64 MostPixelsKept = 24 * 1024 * 1024;

qint64 pixelsOf(QSize size)
{
    return qint64(size.width()) * size.height();
}

} // namespace

const char* BitmapPicture::formatOf(QByteArrayView bytes)
{
    if (bytes.startsWith("\x89PNG\r\n\x1a\n"))
        return "png";
    if (bytes.startsWith("\xff\xd8\xff"))
        return "jpeg";
    if (bytes.startsWith("GIF87a") || bytes.startsWith("GIF89a"))
        return "gif";
    return nullptr;
}

Picture::Ptr BitmapPicture::read(const QByteArray& bytes, QString* error, qint64 mostPixels)
{
    QBuffer buffer;
    buffer.setData(bytes);
    buffer.open(QIODevice::ReadOnly);
    QImageReader reader(&buffer, formatOf(bytes));
    reader.setAutoTransform(true);

    const auto declared = reader.size();
    if (pixelsOf(declared) > MostPixels) {
        *error = QString("a picture of %1 by %2 pixels is too large")
                     .arg(declared.width())
                     .arg(declared.height());
        return nullptr;
    }
    // By halves, which a photograph's format gives almost for nothing.
    auto kept = declared;
    // 8000 by 6000 is 48,000,000 pixels, more than the 25,165,824 that may be kept, so one halving
    // leaves 4000 by 3000.
    while (pixelsOf(kept) > MostPixelsKept)
        kept /= 2;
    // The share is one of area, so each side takes its root: 3,000,000 pixels asked of 4000 by
    // 3000 are a quarter, which gives 2000 by 1500.
    if (const auto share = double(mostPixels) / double(pixelsOf(kept)); share < 1)
        kept = (kept * std::sqrt(share)).expandedTo({ 1, 1 });
    if (kept != declared)
        reader.setScaledSize(kept);

    auto image = reader.read();
    if (image.isNull()) {
        *error = reader.errorString();
        return nullptr;
    }
    // The declared size is the one before turning. This bit is set in all four orientations with a
    // quarter turn, and only those swap the sides.
    const bool isTurned = reader.transformation() & QImageIOHandler::TransformationRotate90;
    const QSizeF size = isTurned ? declared.transposed() : declared;
    const bool isAnimated = reader.supportsAnimation() && reader.imageCount() > 1;
    return std::make_shared<BitmapPicture>(std::move(image), size, isAnimated ? bytes : QByteArray());
}

BitmapPicture::BitmapPicture(QImage image, QSizeF size, QByteArray animation)
    : _image(std::move(image))
    , _size(size)
    , _animation(std::move(animation))
{
    _image.convertTo(_image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    _image.setDevicePixelRatio(1);
}

void BitmapPicture::draw(QPainter& painter) const
{
    const auto toDevice = painter.deviceTransform();
    // The length of a transformed unit step, so that a rotation doesn't pass for a change of size.
    const auto width = std::hypot(toDevice.m11(), toDevice.m12()) * _size.width();
    const auto height = std::hypot(toDevice.m21(), toDevice.m22()) * _size.height();
    const QSize shown(int(std::ceil(width)), int(std::ceil(height)));

    // A painter looks at four pixels for each it draws: below half the size it would skip some.
    const bool isSmall = shown.width() * 2 <= _image.width() && shown.height() * 2 <= _image.height();
    const auto image = isSmall && !shown.isEmpty()
        ? _image.scaled(shown, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
        : _image;
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(QRectF({}, _size), image);
}

std::shared_ptr<Animation> BitmapPicture::play() const
{
    return _animation.isEmpty() ? nullptr : std::make_shared<Animation>(_animation);
}

} // namespace runtime
