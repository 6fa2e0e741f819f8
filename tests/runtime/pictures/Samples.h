/*
 * Makes sample files in memory, afresh on each call. The PNG, the SVG and the movie share a red
 * square over the left 20 of 40 columns; the PNG fills the rest with white, while the other two
 * draw nothing there. The GIF is animated instead.
 */
#pragma once

#include "runtime/movies/MovieWriter.h"

#include <QBuffer>
#include <QImage>

// Small pictures of every kind, each 40 by 20 with a red left half.
namespace samples {

inline QImage image()
{
    QImage image(40, 20, QImage::Format_RGB32);
    // A new QImage holds uninitialised pixels, so the right half needs this fill.
    image.fill(Qt::white);
    for (int y = 0; y < 20; ++y) {
        for (int x = 0; x < 20; ++x)
            image.setPixelColor(x, y, Qt::red);
    }
    return image;
}

inline QByteArray encoded(const QImage& image, const char* format)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    image.save(&buffer, format, 100);
    return bytes;
}

inline QByteArray png()
{
    return encoded(image(), "png");
}

inline QByteArray svg(const QByteArray& content = R"(<rect width="20" height="20" fill="#f00"/>)")
{
    return R"(<?xml version="1.0"?><!-- drawn by hand -->
        <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="40" height="20">)"
        + content + "</svg>";
}

inline QByteArray movie()
{
    runtime::movies::MovieWriter page(40, 20);
    QPainterPath half;
    half.addRect(0, 0, 20, 20);
    page.fill(half, Qt::red);
    return page.write();
}

// Red for a tenth of a second, then blue for good; one pixel.
inline QByteArray gif()
{
    // The lengths are given because the bytes contain zeros, where QByteArray would otherwise
    // stop; they must change with the literals.
    const QByteArray header("GIF89a\x01\x00\x01\x00\x80\x00\x00\xff\x00\x00\x00\x00\xff", 19);
    const QByteArray time("\x21\xf9\x04\x00\x0a\x00\x00\x00", 8);
    const QByteArray place("\x2c\x00\x00\x00\x00\x01\x00\x01\x00\x00\x02\x02", 12);
    return header + time + place + QByteArray("\x44\x01\x00", 3) + time + place
        + QByteArray("\x4c\x01\x00\x3b", 4);
}

} // namespace samples
