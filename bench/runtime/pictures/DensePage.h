/*
 * Makes test pages that are heavy to decode and to draw. densePage() writes a movie with two noisy
 * JPEG photographs on top, a crowd of jagged shapes in the middle and small text below. Every
 * random number comes from the seed, so a seed stands for the same drawing in each run.
 */
#pragma once

#include "runtime/movies/MovieWriter.h"

#include <QBuffer>
#include <QPainter>
#include <QRandomGenerator>

#include <cmath>

namespace bench {

constexpr QSizeF PageSize(595, 842);

// A photograph of 2 megapixels, with enough in it to keep its decoder busy.
inline QByteArray photograph(quint32 seed)
{
    QRandomGenerator random(seed);
    QImage image(1632, 1224, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        auto* line = reinterpret_cast<QRgb*>(image.scanLine(y));
        for (int x = 0; x < image.width(); ++x) {
            // The wave runs from 27 to 227 and the noise adds 0 to 19, so light stays within 27
            // and 246 and needs no clamping. Only green can pass 255, and wraps.
            const int light = int(127 + 100 * std::sin(x / 90.0) * std::cos(y / 70.0)) + random.bounded(20);
            line[x] = qRgb(light, (light + x / 8) % 256, 255 - light);
        }
    }
    QByteArray bytes;
    QBuffer buffer(&bytes);
    image.save(&buffer, "jpeg", 85);
    return bytes;
}

// A page as full as a map in an atlas: 10,000 curves, 4,000 letters, two photographs.
inline QByteArray densePage(quint32 seed = 1)
{
    runtime::movies::MovieWriter page(PageSize.width(), PageSize.height());
    QPainterPath paper;
    paper.addRect({ {}, PageSize });
    page.fill(paper, Qt::white);
    page.picture(QRectF(30, 40, 260, 195), photograph(seed));
    page.picture(QRectF(305, 40, 260, 195), photograph(seed + 1));

    QRandomGenerator random(seed);
    for (int shape = 0; shape < 250; ++shape) {
        QPainterPath path;
        // Shapes reach less than 20 from their centers, which keeps them between the photographs
        // and the text.
        const QPointF center(30 + random.bounded(535), 260 + random.bounded(200));
        // Edge 0 only sets the start, so 41 passes make 40 curves, and 250 shapes make 10,000.
        for (int edge = 0; edge <= 40; ++edge) {
            const auto at = [&](double turn) {
                const auto reach = 8 + random.bounded(12.0);
                return center + QPointF(std::cos(turn), std::sin(turn)) * reach;
            };
            const auto turn = edge * 2 * M_PI / 40;
            edge == 0 ? path.moveTo(at(0)) : path.quadTo(at(turn - 0.08), at(turn));
        }
        page.fill(path, QColor::fromHsv(random.bounded(360), 90, 230));
    }

    QFont font("Lato");
    font.setPixelSize(8);
    const QString line
        = "Les volcans naissent là où la croûte terrestre se déchire, et leurs laves montent vers nous.";
    // The line has 92 characters, so 44 rows pass 4,000; the last one stands at 500 + 43 * 7 =
    // 801, still on the page.
    for (int letters = 0, row = 0; letters < 4000; letters += int(line.size()), ++row)
        page.text(QPointF(30, 500 + row * 7), line, font, Qt::black);
    return page.write();
}

} // namespace bench
