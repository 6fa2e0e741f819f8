/*
 * Takes the bytes and path out of the request, writes them in the background, then answers the
 * callback or, without one, the caller.
 */
#include "reader/tools/FileWriter.h"

#include "engine/events/Answerable.h"
#include "runtime/events/Background.h"
#include "runtime/system/Files.h"

using namespace runtime;

namespace reader {

void FileWriter::write() const
{
    if (data.isNothing() || destination.isEmpty())
        return;
    const auto work = [bytes = data.toBytes(), file = destination] {
        return writeFile(file, bytes);
    };
    // Holds a copy of the whole request, ticket included, so the original may go before the
    // answer. A destination ending in "/42/a.png" is answered as "userfile:/42/a.png".
    const auto done = [writer = *this](bool isWritten) {
        const Value answer = isWritten ? Value(PREFIX + writer.destination.section('/', -2)) : Value(nullptr);
        if (writer.callback.isFunction())
            writer.callback.call({ answer });
        else if (auto* answerable = dynamic_cast<engine::Answerable*>(writer.caller))
            answerable->setAnswer("data", answer);
    };
    inBackground(*caller, work, done);
}

} // namespace reader
