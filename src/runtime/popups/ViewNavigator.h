#pragma once

#include "runtime/popups/Screen.h"

namespace runtime {

// Shows one screen at a time. A screen that another one covers is dropped, and made anew with the same
// values when the user comes back to it, so that no hidden screen holds memory or hears events.
//
//     navigator->push<ProductScreen>(product);
class ViewNavigator : public View {
public:
    using Make = std::function<std::shared_ptr<Screen>()>;

    // The values are kept as long as the screen may come back.
    template <class S, class... Values>
    void push(Values... values)
    {
        push(maker<S>(std::move(values)...));
    }
    void push(Make make);
    template <class S, class... Values>
    void replace(Values... values) // the screen in front, which won't come back
    {
        replace(maker<S>(std::move(values)...));
    }
    void replace(Make make);
    void pop(); // back to the one before, or to none
    void popAll();

    Screen* active() const { return _active.get(); }
    std::size_t depth() const { return _makers.size(); }

    // For the back key: the screen's own way back, else the screen before. False: there is none.
    bool back();

private:
    template <class S, class... Values>
    static Make maker(Values... values)
    {
        return [... values = std::move(values)] {
            return std::make_shared<S>(values...);
        };
    }
    void leave();
    void enter();

    std::vector<Make> _makers; // of all screens, the one in front last
    std::shared_ptr<Screen> _active;
};

} // namespace runtime
