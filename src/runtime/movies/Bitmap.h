#pragma once

#include <QImage>
#include <QTransform>

#include <memory>
#include <vector>

namespace runtime::movies {

// A picture within a movie, and its halves: a painter looks at four pixels for each that it draws, and
// would skip some of a larger one.
class Bitmap {
public:
    // Large ones are kept in fewer pixels than their size says.
    Bitmap(QImage image, QSize size);

    QSize size() const { return _size; }
    bool isOpaque() const { return !_levels.front().hasAlphaChannel(); }

    // The picture for a scale, and what brings it to the declared size.
    struct Level {
        QImage image;
        QTransform toSize;
    };
    Level level(const QTransform& toDevice) const;

    // A part, over whose edges the outermost pixels go on.
    QImage part(const QRect& part) const;

private:
    QSize _size;
    std::vector<QImage> _levels;
};

using BitmapPtr = std::shared_ptr<const Bitmap>;

} // namespace runtime::movies
