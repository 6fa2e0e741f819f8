#pragma once

#include <QString>

#include <optional>
#include <vector>

namespace engine {

// How a stretch of text is written. What isn't set is inherited from the label.
struct TextStyle {
    enum class Shift { Superscript, Subscript };

    bool isItalic = false;
    bool isBold = false;
    QString fontFamily;
    std::optional<Shift> baselineShift;

    bool operator==(const TextStyle&) const = default;
};

struct TextSpan {
    QString text;
    TextStyle style;

    bool operator==(const TextSpan&) const = default;
};

struct TextParagraph {
    std::vector<TextSpan> spans;
};

struct TextFlow {
    std::vector<TextParagraph> paragraphs;
};

} // namespace engine
