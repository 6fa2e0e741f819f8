#pragma once

#include "runtime/events/Event.h"
#include "runtime/events/Owner.h"

#include <array>
#include <cstring>
#include <functional>
#include <type_traits>

namespace runtime {

struct ListenOptions {
    int priority = 0; // higher ones run first, equal ones in the order in which they were added
    bool capture = false; // on the way down instead of at the target and on the way up
};

// Sends events and keeps listeners. Dispatching is a plain nested call: when dispatch() returns,
// everybody has heard the event, and answers are in its info.
class EventDispatcher : public Owner {
public:
    using Listener = std::function<void(Event&)>;

    // Calls a method of the owner, which may take the event or nothing. Adding it again changes nothing.
    //     button->listen(pointer::Click, this, &Editor::save);
    template <class O, class Method>
    requires std::is_member_function_pointer_v<Method>
    void listen(EventType type, O* owner, Method method, ListenOptions options = {})
    {
        addListener(type, *owner, methodKey(method), listener(bound(owner, method)), options);
    }
    template <class O, class Method>
    requires std::is_member_function_pointer_v<Method>
    void unlisten(EventType type, O* owner, Method method, bool capture = false)
    {
        removeListener(type, *owner, methodKey(method), capture);
    }

    // Calls a function while the owner lives. Each call adds a listener.
    //     list->listen(list::Change, this, [this] { refresh(); });
    template <class Function>
    requires(!std::is_member_function_pointer_v<Function>) void listen(
        EventType type, const Owner* owner, Function function, ListenOptions options = {})
    {
        addListener(type, *owner, {}, listener(std::move(function)), options);
    }
    void unlistenAll(const Owner* owner); // every listener of that owner
    void unlistenAll(EventType type, const Owner* owner);

    bool hasListener(EventType type) const;

    // True unless a listener prevented the default action.
    bool dispatch(Event& event);
    bool dispatch(Event&& event) { return dispatch(event); }
    bool dispatch(EventType type, Value info = {}); // does not bubble
    bool dispatchBubbling(EventType type, Value info = {});

    // Who hears this one's bubbling events next.
    virtual EventDispatcher* eventParent(const Event& event) const { return nullptr; }

private:
    using MethodKey = std::array<char, 2 * sizeof(void*)>; // all zero: a function, told from every other
    struct Entry {
        EventType type;
        const Owner* owner;
        std::weak_ptr<const void> life;
        MethodKey method;
        std::shared_ptr<const Listener> call;
        ListenOptions options;
    };
    using Entries = std::vector<Entry>;
    struct Step;

    template <class Method>
    static MethodKey methodKey(Method method)
    {
        static_assert(sizeof(Method) <= sizeof(MethodKey));
        MethodKey key{};
        std::memcpy(key.data(), &method, sizeof(Method));
        return key;
    }
    template <class O, class Base, class R, class... E>
    static auto bound(O* owner, R (Base::*method)(E&...))
    {
        return [owner, method](E&... event) {
            (owner->*method)(event...);
        };
    }
    // What takes nothing hears every event, what takes a kind of event hears only that kind.
    template <class Function>
    static Listener listener(Function function)
    {
        if constexpr (std::is_invocable_v<Function&>)
            return [function = std::move(function)](Event&) mutable {
                function();
            };
        else if constexpr (std::is_invocable_v<Function&, Event&>)
            return function;
        else
            return special(std::function(std::move(function)));
    }
    template <class R, class E>
    static Listener special(std::function<R(E&)> function)
    {
        return [function = std::move(function)](Event& event) {
            if (auto* kind = dynamic_cast<E*>(&event))
                function(*kind);
        };
    }

    void addListener(EventType, const Owner&, const MethodKey&, Listener, ListenOptions);
    void removeListener(EventType, const Owner&, const MethodKey&, bool capture);
    template <class Matches>
    void removeIf(Matches matches);
    static void run(const Step& step, Event& event);

    // Replaced as a whole by every change, so that a dispatch under way keeps those it began with.
    std::shared_ptr<const Entries> _listeners;
};

} // namespace runtime
