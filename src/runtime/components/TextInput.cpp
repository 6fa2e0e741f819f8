/*
 * Sets the text in the native field first and calls textSet() afterwards.
 */
#include "runtime/components/TextInput.h"

namespace runtime {

void TextInput::setText(const QString& text)
{
    native().setText(text);
    textSet();
}

} // namespace runtime
