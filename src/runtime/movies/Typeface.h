#pragma once

#include "runtime/movies/Text.h"

namespace runtime::movies {

// Glyphs and their measures, in the units of the font.
class Typeface {
public:
    virtual ~Typeface() = default;

    virtual qreal emSize() const = 0;
    virtual GlyphPtr glyph(int index) = 0; // null when there is none

    // What it takes to set a text that has only characters.
    virtual int indexOf(char32_t code) const = 0; // -1 when there is none
    virtual qreal advance(int index) const = 0;
    virtual qreal kerning(char32_t code, char32_t next) const { return 0; }
    virtual qreal ascent() const = 0;
    virtual qreal descent() const = 0;
};

using TypefacePtr = std::shared_ptr<Typeface>;

} // namespace runtime::movies
