#pragma once

#include <QString>

namespace runtime {

// A text without what XML can't hold: control characters, lone surrogates and two code points. One of them
// makes a whole document unreadable.
QString holdableText(const QString& text);

} // namespace runtime
