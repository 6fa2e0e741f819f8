#include "runtime/popups/ViewNavigator.h"

namespace runtime {

ViewNavigator* Screen::navigator() const
{
    return ancestor<ViewNavigator>();
}

void ViewNavigator::push(Make make)
{
    leave();
    _makers.push_back(std::move(make));
    enter();
}

void ViewNavigator::replace(Make make)
{
    leave();
    if (!_makers.empty())
        _makers.pop_back();
    _makers.push_back(std::move(make));
    enter();
}

void ViewNavigator::pop()
{
    if (_makers.empty())
        return;
    leave();
    _makers.pop_back();
    enter();
}

void ViewNavigator::popAll()
{
    leave();
    _makers.clear();
}

bool ViewNavigator::back()
{
    const auto front = _active;
    if (front && front->back())
        return true;
    if (depth() < 2)
        return false;
    pop();
    return true;
}

// The old screen goes before the new one is made: both may be of the same kind and want the same things.
void ViewNavigator::leave()
{
    const auto left = std::exchange(_active, nullptr);
    if (!left)
        return;
    left->dispatch(screen::Deactivate);
    remove(left.get());
}

void ViewNavigator::enter()
{
    if (_makers.empty())
        return;
    const auto make = _makers.back(); // the new screen may push the next one
    _active = make();
    // Last, so that the screen's own listeners have set it up.
    _active->listen(view::CreationComplete, this,
        [this](Event& event) {
            if (event.target() == _active.get())
                _active->dispatch(screen::Activate);
        },
        { .priority = -1000 });
    add(_active);
}

} // namespace runtime
