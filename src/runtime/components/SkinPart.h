#pragma once

#include "runtime/events/Owner.h"

#include <QLatin1String>

#include <functional>
#include <memory>

namespace runtime {

class Component;
class View;

enum class Need { Optional, Required };

// What a component expects of its skin, by name. It is filled when the skin has made the part.
class PartSlot {
public:
    PartSlot(const PartSlot&) = delete;
    PartSlot& operator=(const PartSlot&) = delete;

    QLatin1String name() const { return _name; }
    bool isRequired() const { return _need == Need::Required; }
    const std::shared_ptr<Owner>& part() const { return _part; }

    // Which part is it?  if (part == closeButton) …
    bool operator==(const PartSlot& other) const { return this == &other; }

protected:
    PartSlot(Component& component, const char* name, Need need);
    ~PartSlot() = default;

private:
    friend class Component;
    virtual bool accept(Owner* part) = 0; // false: not of the kind that the component needs

    QLatin1String _name;
    Need _need;
    PartSlot* _next; // of the same component
    std::shared_ptr<Owner> _part;
};

// A member of a component that names a part and points to it:
//     SkinPart<Button> closeButton{ *this, "closeButton" };
// Parts are views, fills (SharedFill) or factories (ViewFactory).
template <class T>
class SkinPart : public PartSlot {
public:
    SkinPart(Component& component, const char* name, Need need = Need::Optional)
        : PartSlot(component, name, need)
    {
    }
    explicit operator bool() const { return _typed != nullptr; }
    T* get() const { return _typed; }
    T* operator->() const { return _typed; }
    T& operator*() const { return *_typed; }

private:
    bool accept(Owner* part) override
    {
        _typed = dynamic_cast<T*>(part);
        return _typed || !part;
    }

    T* _typed = nullptr;
};

// A part that makes views whenever the component needs one more.
class ViewFactory : public Owner {
public:
    explicit ViewFactory(std::function<std::shared_ptr<View>()> make)
        : _make(std::move(make))
    {
    }
    std::shared_ptr<View> make() const { return _make(); }

private:
    std::function<std::shared_ptr<View>()> _make;
};

} // namespace runtime
