#pragma once

#include "runtime/pictures/Picture.h"

#include <QImage>

namespace runtime {

// PNG, JPEG or GIF, decoded.
class BitmapPicture : public Picture {
public:
    static constexpr qint64 MostPixels = 64 * 1024 * 1024;

    // The name of the format; none when the bytes are something else.
    static const char* formatOf(QByteArrayView bytes);
    static Ptr read(const QByteArray& bytes, QString* error, qint64 mostPixels = AllPixels);

    BitmapPicture(QImage image, QSizeF size, QByteArray animation = {});

    QSizeF size() const override { return _size; }
    void draw(QPainter& painter) const override;
    qsizetype bytes() const override { return _image.sizeInBytes() + _animation.size(); }
    std::shared_ptr<Animation> play() const override;

private:
    QImage _image; // large photographs are kept in fewer pixels than their size says
    QSizeF _size;
    QByteArray _animation; // the file, when it has more pictures than one
};

} // namespace runtime
