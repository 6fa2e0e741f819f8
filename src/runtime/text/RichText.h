#pragma once

#include <QColor>
#include <QSizeF>
#include <QString>

#include <optional>
#include <vector>

namespace runtime {

// How a stretch of text is written. What isn't set is as the view that shows it says.
struct TextStyle {
    enum class Shift { None, Superscript, Subscript };

    std::optional<bool> isBold{};
    std::optional<bool> isItalic{};
    std::optional<bool> isUnderlined{};
    std::optional<int> size{}; // pixels
    std::optional<QColor> color{};
    std::optional<QString> family{};
    std::optional<Shift> shift{};
    std::optional<QString> link{}; // an address, or a name that the application gives a meaning; empty: none
    std::optional<QString> linkTarget{};

    void merge(const TextStyle& other); // what the other one sets counts
    void keepCommon(const TextStyle& other); // what differs is no longer set
    bool operator==(const TextStyle&) const = default;
};

// What a tag of the markup does to the text in it, such as "b"; nothing if it is no such tag.
TextStyle styleOfTag(const QString& name);

struct ParagraphStyle {
    std::optional<Qt::AlignmentFlag> align{}; // left, right, centre or justified
    std::optional<bool> hasBullet{};

    void keepCommon(const ParagraphStyle& other);
    bool operator==(const ParagraphStyle&) const = default;
};

// Room in the running text for a view of somebody else's, who finds the place by the id.
struct InlineBox {
    QString id;
    QSizeF size;

    bool operator==(const InlineBox&) const = default;
};

struct TextSpan {
    QString text; // "\n" breaks the line within the paragraph
    TextStyle style{};
    std::optional<InlineBox> box{}; // in place of a text

    bool operator==(const TextSpan&) const = default;
};

struct TextParagraph {
    std::vector<TextSpan> spans;
    ParagraphStyle style{};

    bool operator==(const TextParagraph&) const = default;
};

// A text with styles, links, bullets and inline boxes: a plain value that RichLabel shows and RichTextField
// edits.
struct RichText {
    std::vector<TextParagraph> paragraphs;

    static RichText plain(const QString& text); // each line is a paragraph
    // A small markup that text blocks are stored in: "p" with "align", "li", "font" with "face", "size" and
    // "color", "b", "i", "u", "sup", "sub", "a" with "href" and "target", and "br". Of all other tags only
    // the text counts, and nothing is ever loaded. Writing what was read gives the same text again, without
    // inline boxes.
    static RichText fromMarkup(const QString& markup);
    QString toMarkup() const;

    QString text() const; // without any style; paragraphs end in "\n", but for the last
    QString textWithSmallSigns() const; // for views of one style: powers and indices as "³" and "₂"
    bool operator==(const RichText&) const = default;
};

} // namespace runtime
