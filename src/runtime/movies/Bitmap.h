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
    explicit Bitmap(QSize size); // as declared

    // Large ones are kept in fewer pixels. Without one, nothing is drawn.
    void setImage(QImage image);

    QSize size() const { return _size; }

    // The picture for a scale, and what brings it to the declared size.
    struct Level {
        QImage image;
        QTransform toSize;
    };
    Level level(const QTransform& toDevice) const;

private:
    QSize _size;
    std::vector<QImage> _levels;
};

using BitmapPtr = std::shared_ptr<const Bitmap>;

} // namespace runtime::movies
