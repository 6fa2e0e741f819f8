#pragma once

#include "runtime/movies/FieldText.h"

#include <span>

namespace runtime::movies {

// Breaks the paragraphs of a field into lines and sets them, one below the other.
class FieldLayout {
public:
    struct Form {
        QRectF box;
        bool breaksLines = false;
        bool grows = false; // with its text, to either side
    };

    explicit FieldLayout(const Form& form);

    void add(const FieldText::Paragraph& paragraph);
    std::shared_ptr<const Text> text() const { return _text; }

private:
    using Letters = std::span<const FieldText::Letter>;

    struct Line {
        Letters letters;
        qreal left, width; // in the box
        FieldText::Align align;
    };

    size_t fitting(Letters letters, qreal width) const;
    void addLine(Line line);
    void addLetters(Letters letters, QPointF place, qreal spread = 0);
    void addRule(const FieldText::Letter& letter, QPointF start, qreal end);

    Form _form;
    qreal _y;
    qreal _ascent = 0, _descent = 0; // which an empty line takes over from the one before
    std::shared_ptr<Text> _text = std::make_shared<Text>(QTransform());
};

} // namespace runtime::movies
