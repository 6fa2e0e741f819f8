#pragma once

#include <memory>

namespace runtime {

// Whoever owns listeners, timers and completions: none of them is called once its owner is gone.
class Owner : public std::enable_shared_from_this<Owner> {
public:
    Owner() = default;
    virtual ~Owner() = default;
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;

    // Expires with this object. Works already in its constructor, and for objects that nobody shares.
    std::weak_ptr<const void> life() const
    {
        if (!_life)
            _life = std::make_shared<char>();
        return _life;
    }

    // This object as a counted one of class T; none when nobody shares it.
    template <class T>
    std::shared_ptr<T> self()
    {
        return std::dynamic_pointer_cast<T>(weak_from_this().lock());
    }

private:
    mutable std::shared_ptr<const void> _life;
};

} // namespace runtime
