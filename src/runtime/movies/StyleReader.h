#pragma once

#include "runtime/movies/BitReader.h"
#include "runtime/movies/ShapeBuilder.h"

namespace runtime::movies {

class Dictionary;

// Reads the fills and lines of a shape. Those of a morph come in pairs, for its start and its end.
class StyleReader {
public:
    StyleReader(BitReader& reader, Dictionary& dictionary, int generation);
    static StyleReader ofMorph(BitReader& reader, Dictionary& dictionary, int generation, qreal ratio);

    ShapeBuilder::Styles read();

private:
    int count();
    Paint fill();
    Shape::Line line();
    Shape::Line richLine();
    Paint gradient(int kind);
    Paint picture(int kind);

    // What a morph has two of.
    qreal mixed(qreal start, qreal end) const { return start + (end - start) * _ratio; }
    QColor mixed(const QColor& start, const QColor& end) const;
    template <typename Read>
    qreal number(Read read);
    QGradientStop stop();
    QColor color();
    QTransform matrix();

    BitReader& _reader;
    Dictionary& _dictionary;
    bool _isMorph = false;
    bool _hasAlpha;
    bool _hasRichLines;
    bool _hasLongCounts;
    qreal _ratio = 0;
};

} // namespace runtime::movies
