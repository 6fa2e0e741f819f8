/*
 * Copies the event as its own class, so nothing is sliced off.
 */
#include "engine/events/BookApplicationEvent.h"

namespace engine {

std::unique_ptr<runtime::Event> BookApplicationEvent::clone() const
{
    return std::make_unique<BookApplicationEvent>(*this);
}

} // namespace engine
