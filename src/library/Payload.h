#pragma once

#include "runtime/values/Value.h"

#include <any>
#include <concepts>
#include <memory>

namespace library {

// Whatever travels with a notification, a command or a sequence: a flag, a text, an answer of the
// service, or an object in its std::shared_ptr. What it doesn't hold reads as false, empty, undefined
// or none.
class Payload {
public:
    Payload() = default;
    template <class T>
    requires(!std::same_as<T, Payload>) Payload(T value)
        : _value(std::move(value))
    {
    }
    Payload(const char* utf8)
        : _value(QString::fromUtf8(utf8))
    {
    }

    bool isEmpty() const { return !_value.has_value(); }

    bool flag() const { return held<bool>(); }
    QString text() const { return held<QString>(); }
    runtime::Value value() const { return held<runtime::Value>(); }
    template <class T>
    std::shared_ptr<T> object() const
    {
        return held<std::shared_ptr<T>>();
    }

private:
    template <class T>
    T held() const
    {
        auto* value = std::any_cast<T>(&_value);
        return value ? *value : T{};
    }

    std::any _value;
};

} // namespace library
