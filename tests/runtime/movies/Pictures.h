#pragma once

#include <QImage>
#include <QPainter>

#include <gtest/gtest.h>

#include <string>

template <typename Paint>
QImage painted(QSize size, Paint paint)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    paint(painter);
    return image;
}

// How far a colour is off from what lies around its place: edges may be half a pixel elsewhere, and where
// they end in a point, the twentieths of pixels in which a movie counts make a difference.
inline int distance(const QImage& expected, int x, int y, QRgb color)
{
    int worst = 0;
    for (int shift : { 0, 8, 16 }) {
        auto part = [shift](QRgb pixel) {
            return int(pixel >> shift & 0xff);
        };
        int lowest = 255, highest = 0;
        for (int dy = -1; dy <= 1; ++dy) {
            for (int dx = -1; dx <= 1; ++dx) {
                const int value = part(expected.pixel(x + dx, y + dy));
                lowest = std::min(lowest, value);
                highest = std::max(highest, value);
            }
        }
        const int rounding = (highest - lowest) / 20;
        worst = std::max({ worst, lowest - part(color) - rounding, part(color) - highest - rounding });
    }
    return worst;
}

// Leaves the picture behind when it isn't.
inline void expectAlike(const QImage& image, const QImage& expected, const std::string& name)
{
    constexpr int Tolerance = 2;
    int worst = 0;
    QPoint place;
    for (int y = 1; y < image.height() - 1; ++y) {
        for (int x = 1; x < image.width() - 1; ++x) {
            if (const int off = distance(expected, x, y, image.pixel(x, y)); off > worst) {
                worst = off;
                place = { x, y };
            }
        }
    }
    if (worst <= Tolerance)
        return;
    image.save(QString::fromStdString(name + ".png"));
    ADD_FAILURE() << name << ": off by " << worst << " at " << place.x() << ", " << place.y();
}
