#pragma once

#include "runtime/movies/FieldText.h"

#include <span>

namespace runtime::movies {

// Breaks the paragraphs of a field into lines and sets them, one below the other.
class FieldLayout {
public:
    struct Form {
        QRectF box;
        qreal indent = 0; // of each first line
        qreal leading = 0;
        bool breaksLines = false;
        bool grows = false; // or leaves out the lines that don't fit
    };

    explicit FieldLayout(const Form& form);

    void add(const FieldText::Paragraph& paragraph);
    std::shared_ptr<const Text> text() const { return _text; }

private:
    using Letters = std::span<const FieldText::Letter>;

    size_t fitting(Letters letters, qreal width) const;
    void addLine(Letters line, qreal indent, FieldText::Align align);
    void addLetters(Letters line, QPointF place, qreal spread);

    Form _form;
    qreal _y;
    qreal _lineHeight = 0; // which an empty line takes over from the one before
    std::shared_ptr<Text> _text = std::make_shared<Text>(QTransform());
};

} // namespace runtime::movies
