#pragma once

#include "runtime/movies/FontBook.h"

namespace runtime {
class XmlNode;
}

namespace runtime::movies {

// The text of a field, a letter at a time, each with the look that the field's markup gives it.
class FieldText {
public:
    enum class Align { Left, Right, Center, Justify };
    struct Style {
        FontName font;
        qreal size = 0; // in twips, as all measures
        QColor color;
        Align align = Align::Left;
    };
    struct Letter {
        GlyphPtr glyph;
        QColor color;
        qreal scale; // from the units of its font
        qreal advance, ascent, descent;
        bool isBlank;
    };
    struct Paragraph {
        Align align;
        std::vector<Letter> letters;
    };

    FieldText(FontBook& fonts, Allowance& allowance, const Style& style);

    void add(const QString& text);
    void addMarkup(const QString& markup);

    const std::vector<Paragraph>& paragraphs() const { return _paragraphs; }

private:
    void add(const XmlNode& node, Style style);
    void add(const QString& text, const Style& style);
    void add(char32_t code, const Style& style);

    FontBook& _fonts;
    Allowance& _allowance;
    Style _style;
    std::vector<Paragraph> _paragraphs;
    bool _isEnded = true; // the last paragraph
};

} // namespace runtime::movies
