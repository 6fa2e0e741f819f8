#pragma once

#include "runtime/movies/Allowance.h"
#include "runtime/movies/BitReader.h"

#include <QPoint>

namespace runtime::movies {

// The outline of a shape or a glyph, a step at a time.
class EdgeReader {
public:
    EdgeReader(BitReader& reader, Allowance& allowance, int generation = 1); // of the shape

    struct Step {
        enum class Kind { End, Change, Edge };

        Kind kind = Kind::End;

        // Where it leads, straight on when the control point is the start.
        QPoint control;
        QPoint to;

        // What a change changes.
        bool isMove = false;
        bool hasNewStyles = false; // which follow in the reader; then call readWidths()
        std::optional<int> fill0, fill1, line; // numbers of styles, from 1
    };

    Step next();
    void readWidths();

private:
    Step change();
    Step edge();
    void moveBy(int x, int y);

    BitReader& _reader;
    Allowance& _allowance;
    int _fillWidth = 0;
    int _lineWidth = 0;
    bool _mayHaveStyles;
    QPoint _place;
};

} // namespace runtime::movies
