#pragma once

#include "runtime/movies/FontBook.h"

#include <QRawFont>

#include <unordered_map>

namespace runtime::movies {

// A font of the system, or a whole font file inside a movie.
class SystemFont : public Typeface {
public:
    // The nearest one, when there is none of that name.
    explicit SystemFont(const FontName& name);
    explicit SystemFont(const QByteArray& file);

    qreal emSize() const override;
    GlyphPtr glyph(int index) override;
    int indexOf(char32_t code) const override;
    qreal advance(int index) const override;
    qreal ascent() const override { return _font.ascent(); }
    qreal descent() const override { return _font.descent(); }

private:
    QRawFont _font;
    std::unordered_map<int, GlyphPtr> _glyphs;
};

} // namespace runtime::movies
