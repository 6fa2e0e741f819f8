#pragma once

#include "runtime/movies/Allowance.h"
#include "runtime/movies/Tags.h"
#include "runtime/movies/Typeface.h"

#include <map>
#include <unordered_map>

namespace runtime::movies {

// A font that a movie brings along, often only the glyphs that it uses. An outline is converted when the
// first text needs it.
class MovieFont : public Typeface {
public:
    MovieFont(Tag tag, QByteArrayView body, Allowance& allowance);

    qreal emSize() const override { return _emSize; }
    GlyphPtr glyph(int index) override;
    int indexOf(char32_t code) const override;
    qreal advance(int index) const override { return _advances[size_t(index)]; }
    qreal kerning(char32_t code, char32_t next) const override;
    qreal ascent() const override { return _ascent; }
    qreal descent() const override { return _descent; }

private:
    void readOffsets(BitReader& reader, int count, bool isWide);
    void readLayout(BitReader& reader, bool isWide);

    Allowance& _allowance;
    qreal _emSize = 1024;
    std::vector<QByteArrayView> _outlines;
    std::vector<GlyphPtr> _glyphs;

    // Only some have these.
    std::unordered_map<char32_t, int> _indexes;
    std::vector<qreal> _advances;
    std::map<std::pair<char32_t, char32_t>, qreal> _kerning; // between two letters
    qreal _ascent = 0;
    qreal _descent = 0;
};

} // namespace runtime::movies
