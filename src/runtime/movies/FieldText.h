#pragma once

#include "runtime/movies/FontBook.h"

#include <optional>

namespace runtime {
class XmlNode;
}

namespace runtime::movies {

// The text of a field, a letter at a time, each with the look that the field's markup gives it.
class FieldText {
public:
    enum class Align { Left, Right, Center, Justify };
    struct Block { // of lines, in twips as all measures
        Align align = Align::Left;
        qreal left = 0, right = 0; // margins
        qreal indent = 0; // of the first line
        qreal leading = 0;
        bool hasBullet = false;
    };
    struct Style {
        FontName font;
        qreal size = 0;
        QColor color;
        qreal spacing = 0; // behind each letter
        bool isKerned = false; // unless the markup says so
        bool isUnderlined = false;
        Block block;
    };
    struct Letter {
        char32_t code;
        const Typeface* font;
        GlyphPtr glyph;
        QColor color;
        qreal scale; // from the units of its font
        qreal advance, ascent, descent;
        bool isUnderlined;

        bool isBlank() const { return code == ' '; }
    };
    struct Paragraph {
        Block block;
        std::vector<Letter> letters;
        std::optional<Letter> bullet;
    };

    FieldText(FontBook& fonts, Allowance& allowance, const Style& style);

    void add(const QString& text);
    void addMarkup(const QString& markup);

    const std::vector<Paragraph>& paragraphs() const { return _paragraphs; }

private:
    void add(const XmlNode& node, Style style);
    void add(const QString& text, const Style& style);
    void add(char32_t code, const Style& style);
    void startParagraph(const Style& style);
    std::optional<Letter> letter(char32_t code, const Style& style); // none when no font has it

    FontBook& _fonts;
    Allowance& _allowance;
    Style _style;
    std::vector<Paragraph> _paragraphs;
    bool _isEnded = true; // the last paragraph
};

} // namespace runtime::movies
