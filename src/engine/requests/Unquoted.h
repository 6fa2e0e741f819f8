#pragma once

#include <QString>

namespace engine {

// Answers to exercises are kept and sent as JSON text, some of them in quotes.
inline QString unquoted(QString text)
{
    if (text.startsWith('"'))
        text.remove(0, 1);
    if (text.endsWith('"'))
        text.chop(1);
    return text;
}

} // namespace engine
