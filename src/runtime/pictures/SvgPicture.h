#pragma once

#include "runtime/pictures/Picture.h"

#include <QSvgRenderer>

#include <mutex>

namespace runtime {

// An SVG drawing: what it holds itself, still, without scripts and without anything from outside.
class SvgPicture : public Picture {
public:
    static bool isSvg(QByteArrayView bytes);
    static Ptr read(const QByteArray& bytes, QString* error);

    explicit SvgPicture(const QByteArray& bytes);

    QSizeF size() const override { return _size; }
    void draw(QPainter& painter) const override;
    qsizetype bytes() const override { return _bytes; }

private:
    mutable std::mutex _oneAtATime; // the renderer keeps notes while it draws
    mutable QSvgRenderer _renderer;
    QSizeF _size;
    qsizetype _bytes;
};

} // namespace runtime
