/*
 * Sends a question up from a view, with a callback in its info that leads the answer to a
 * function.
 */
#include "engine/events/Ask.h"

#include "engine/events/BookApplicationEvent.h"

using namespace runtime;

namespace engine {

void ask(EventDispatcher& view, const EventType& question, Value info,
    std::function<void(const Value& answer)> take)
{
    info.set("callback",
        Value::Function([life = view.life(), take = std::move(take)](const Value::Arguments& answer) {
            // The function may use the view, so it runs only while that lives. An answer without
            // arguments arrives as an empty value.
            if (!life.expired())
                take(answer.empty() ? Value() : answer.front());
            return Value();
        }));
    view.dispatch(BookApplicationEvent(question, info, true));
}

} // namespace engine
