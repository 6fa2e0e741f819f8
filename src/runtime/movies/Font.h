#pragma once

#include "runtime/movies/Tags.h"
#include "runtime/movies/Text.h"

#include <QHash>

namespace runtime::movies {

// A font that a movie brings along. Its outlines are converted when the first text uses them.
class Font {
public:
    Font(Tag tag, QByteArrayView body);

    qreal emSize() const { return _emSize; }
    GlyphPtr glyph(int index); // null when there is none

private:
    void readOffsets(BitReader& reader, int count, bool isWide);

    qreal _emSize = 1024;
    std::vector<QByteArrayView> _outlines;
    std::vector<GlyphPtr> _glyphs;
};

} // namespace runtime::movies
