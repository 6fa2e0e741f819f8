/*
 * Keeps listeners in lists that are never changed once in place, and sends events along a chain of
 * dispatchers. Adding and removing build a new list and swap it in. dispatch() first records the
 * whole way with the list of each place, then walks it down to the target and, for a bubbling
 * event, up again. So a listener removed meanwhile is still called in this dispatch and an added
 * one isn't, while one whose owner has died is skipped.
 */
#include "runtime/events/EventDispatcher.h"

#include "runtime/events/Guard.h"

#include <QVarLengthArray>

#include <algorithm>

namespace runtime {

// One place on the way of an event, with the listeners that it had when the event set out.
struct EventDispatcher::Step {
    EventDispatcher* place;
    std::shared_ptr<Owner> hold; // a handler may drop the view that it belongs to
    std::shared_ptr<const Entries> listeners;
};

void EventDispatcher::addListener(
    EventType type, const Owner& owner, const MethodKey& method, Listener listener, ListenOptions options)
{
    // Functions come with an all-zero key and never count as the same, so each call adds one.
    const bool isMethod = method != MethodKey{};
    // The life is checked too, because a new owner may stand at the address of a dead one.
    auto same = [&](const Entry& entry) {
        return isMethod && entry.type == type && entry.owner == &owner && entry.method == method
            && entry.options.capture == options.capture && !entry.life.expired();
    };

    auto changed = std::make_shared<Entries>();
    if (_listeners) {
        // The earlier entry stays as it is, so a new priority given here has no effect.
        if (std::any_of(_listeners->begin(), _listeners->end(), same))
            return;
        changed->reserve(_listeners->size() + 1);
        // Entries of dead owners stay in the list until the next addition sweeps them out here.
        std::copy_if(_listeners->begin(), _listeners->end(), std::back_inserter(*changed),
            [](const Entry& entry) { return !entry.life.expired(); });
    }
    // Those that capture stand first, so that a dispatch passes the others by on its way down.
    const auto rank = [](const ListenOptions& options) {
        return std::pair(options.capture, options.priority);
    };
    // Goes before the first entry of lower rank, and so behind its equals: among priorities 5, 0,
    // 0 a new 3 comes second and a new 0 last.
    auto place = std::find_if(changed->begin(), changed->end(),
        [&](const Entry& entry) { return rank(entry.options) < rank(options); });
    changed->insert(place,
        Entry{ type, &owner, owner.life(), method, std::make_shared<const Listener>(std::move(listener)),
            options });
    _listeners = std::move(changed);
}

template <class Matches>
void EventDispatcher::removeIf(Matches matches)
{
    if (!_listeners || std::none_of(_listeners->begin(), _listeners->end(), matches))
        return;
    auto changed = std::make_shared<Entries>(*_listeners);
    std::erase_if(*changed, matches);
    // dispatch() reads front() of any list that is there, so an empty one has to become null.
    _listeners = changed->empty() ? nullptr : std::move(changed); // a list has a first one
}

void EventDispatcher::removeListener(
    EventType type, const Owner& owner, const MethodKey& method, bool capture)
{
    removeIf([&](const Entry& entry) {
        return entry.type == type && entry.owner == &owner && entry.method == method
            && entry.options.capture == capture;
    });
}

void EventDispatcher::unlistenAll(const Owner* owner)
{
    removeIf([owner](const Entry& entry) { return entry.owner == owner; });
}

void EventDispatcher::unlistenAll(EventType type, const Owner* owner)
{
    removeIf([&](const Entry& entry) { return entry.type == type && entry.owner == owner; });
}

bool EventDispatcher::hasListener(EventType type) const
{
    return _listeners && std::any_of(_listeners->begin(), _listeners->end(), [type](const Entry& entry) {
        return entry.type == type && !entry.life.expired();
    });
}

bool EventDispatcher::dispatch(EventType type, Value info)
{
    return dispatch(Event(type, false, false, std::move(info)));
}

bool EventDispatcher::dispatchBubbling(EventType type, Value info)
{
    return dispatch(Event(type, true, false, std::move(info)));
}

bool EventDispatcher::dispatch(Event& event)
{
    event._target = this;
    // The same event may be sent again, so what an earlier dispatch left in it is cleared.
    event._stopped = event._stoppedAtOnce = event._prevented = false;

    // Parents are asked for before any listener runs, so a handler that moves a view doesn't
    // change the way. The hold is null for a place that nobody shares.
    QVarLengthArray<Step, 16> way;
    for (auto* place = this; place; place = place->eventParent(event))
        way.push_back({ place, place->weak_from_this().lock(), place->_listeners });

    event._phase = Event::Phase::Capturing;
    // way[0] is the target and the last step the outermost: with three places, steps 2 and 1 run
    // here. If the first listener doesn't capture, none of that place does.
    for (auto step = way.size() - 1; step > 0 && !event._stopped; --step) {
        if (way[step].listeners && way[step].listeners->front().options.capture)
            run(way[step], event);
    }

    event._phase = Event::Phase::AtTarget;
    // At the target both kinds run, those that capture first.
    if (!event._stopped)
        run(way[0], event);

    event._phase = Event::Phase::Bubbling;
    for (qsizetype step = 1; event._bubbles && step < way.size() && !event._stopped; ++step)
        run(way[step], event);

    event._currentTarget = nullptr;
    return !event._prevented;
}

void EventDispatcher::run(const Step& step, Event& event)
{
    if (!step.listeners)
        return;

    event._currentTarget = step.place;
    for (const auto& entry : *step.listeners) {
        if (!(entry.type == event._type) || entry.life.expired())
            continue;
        if (event._phase != Event::Phase::AtTarget
            && entry.options.capture != (event._phase == Event::Phase::Capturing))
            continue;

        // Keeps a shared owner alive until its handler returns, even if that drops the last other
        // reference. The step already holds the place itself.
        const auto hold
            = entry.owner == step.place ? nullptr : const_cast<Owner*>(entry.owner)->weak_from_this().lock();
        // An exception ends only this listener; the next one still runs.
        guarded("listener", [&] { (*entry.call)(event); });
        // After a plain stopPropagation() the loop goes on: the other listeners of this place
        // still hear the event.
        if (event._stoppedAtOnce)
            return;
    }
}

} // namespace runtime
