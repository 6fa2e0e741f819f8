#pragma once

#include "runtime/components/EditableText.h"

namespace runtime {

// A text to type, of one line.
class TextInput : public EditableText {
public:
    TextInput()
        : TextInput(false)
    {
    }
    QStringList styleClasses() const override { return { "TextInput" }; }

    void setText(const QString& text);
    using EditableText::setMasked; // a password

protected:
    explicit TextInput(bool hasLines)
        : EditableText(std::make_shared<TextView>(), hasLines)
    {
    }
};

// A text of several lines. It scrolls when it is longer than its box.
class TextArea : public TextInput {
public:
    TextArea()
        : TextInput(true)
    {
    }
    QStringList styleClasses() const override { return { "TextArea", "TextInput" }; }
};

} // namespace runtime
