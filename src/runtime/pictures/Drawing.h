#pragma once

#include "runtime/pictures/Picture.h"

#include <QImage>
#include <QPolygonF>
#include <QTransform>

namespace runtime {

// How a device shows a picture at a moment.
struct Sight {
    QTransform toDevice; // from the picture's units to the device's pixels
    QRectF seen; // of the picture, in the device's pixels

    bool operator==(const Sight&) const = default;
};

// A picture, or a part of it, in the pixels of a device. Showing it costs a copy.
class Drawing {
public:
    // What to draw. Equal plans give equal drawings.
    struct Plan {
        Picture::Ptr picture;
        QTransform toImage; // from the picture's units
        QSize size;

        bool operator==(const Plan&) const = default;
        bool isSharp(const Sight& sight) const; // nothing is stretched, and nothing that is seen is missing
    };
    static Plan plan(const Picture::Ptr& picture, const QTransform& toDevice, const QRectF& part);

    Drawing() = default;
    explicit Drawing(const Plan& plan); // takes its time: for a worker

    const Plan& plan() const { return _plan; }
    bool isEmpty() const { return _image.isNull(); }
    qsizetype bytes() const // with its picture
    {
        return _image.sizeInBytes() + _onWhite.sizeInBytes() + _plan.picture->bytes();
    }

    // In the picture's units.
    void paint(QPainter& painter) const;
    QPolygonF outline() const;

private:
    Plan _plan;
    QImage _image; // of a picture that blends: as it looks on black
    QImage _onWhite; // only of such a one
};

} // namespace runtime
