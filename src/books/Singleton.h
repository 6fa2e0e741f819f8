#pragma once

#include <memory>

namespace books {

// The one instance of a class T, which derives from this and makes it a friend: made when it is first
// asked for, and anew after dispose().
template <class T>
class Singleton {
public:
    static T& getInstance()
    {
        if (!instance())
            instance().reset(new T);
        return *instance();
    }
    static void dispose() { instance().reset(); }

private:
    static std::unique_ptr<T>& instance()
    {
        static std::unique_ptr<T> single;
        return single;
    }
};

} // namespace books
