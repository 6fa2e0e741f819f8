#pragma once

#include "runtime/movies/GlyphSet.h"
#include "runtime/movies/MovieFile.h"

#include <QBrush>
#include <QFont>
#include <QImage>
#include <QPainterPath>
#include <QPen>

#include <vector>

namespace runtime::movies {

// Paints a page and writes it as a movie, most often of one frame. Later things cover earlier ones; the unit
// is a pixel of the page. What is not covered stays white.
//
//     MovieWriter page(794, 1123);
//     page.fill(path, Qt::darkGreen);
//     page.text({ 60, 90 }, "Les volcans", QFont("Lato"), Qt::black);
//     file.write(page.write());
class MovieWriter {
public:
    MovieWriter(qreal width, qreal height);

    // A colour, or a linear or radial gradient of up to 15 colours.
    void fill(const QPainterPath& path, const QBrush& brush);
    void stroke(const QPainterPath& path, const QPen& pen);

    // One line of text from the baseline's start, with its glyphs; give the font a size in pixels.
    // Returns how far it reaches to the right.
    qreal text(QPointF baseline, const QString& text, const QFont& font, const QColor& color);

    void picture(const QRectF& place, const QImage& picture); // kept exactly
    void picture(const QRectF& place, const QByteArray& jpeg); // kept as it is, best for photographs

    // What was painted is seen for some frames; the next one begins empty.
    void endFrame(int count);
    // What makes a movie live: its sounds, scripts and buttons.
    void add(Tag tag, QByteArrayView body);
    int nextId();
    int lastId() const { return _lastId; }
    void place(int id);

    QByteArray write() const;

private:
    GlyphSet& glyphsOf(const QRawFont& font);
    void shape(const QPainterPath& path, const QRectF& bounds, const QByteArray& styles, bool isLine);
    void fillWithPicture(const QRectF& place, int picture, QSize size);

    QSizeF _size;
    QByteArray _tags;
    std::vector<GlyphSet> _fonts;
    int _lastId = 0;
    int _depth = 0;
    int _frames = 0; // ended ones
};

} // namespace runtime::movies
