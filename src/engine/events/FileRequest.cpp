#include "engine/events/FileRequest.h"

#include "engine/events/BookNavigationEvent.h"

using namespace runtime;

namespace engine {

void requestFile(
    EventDispatcher& view, const char* key, const Value& file, std::function<void(const Value& source)> take)
{
    const auto answered = [life = view.life(), take = std::move(take)](const Value::Arguments& answer) {
        if (!life.expired() && !answer.empty())
            take(answer.front());
        return Value();
    };
    view.dispatch(BookNavigationEvent(BookNavigationEvent::FILE_REQUEST,
        Value::object({ { key, file }, { "callback", Value::Function(answered) } }), true));
}

} // namespace engine
