/*
 * Works out where a tile or target rests, and keeps a tile linked both ways to the target it lies
 * on. A place given by setHome or a text overrides the one from the item's style.
 */
#include "engine/exercises/drag/DragDisplay.h"

#include "engine/exercises/drag/TargetDisplay.h"

namespace engine {

using namespace runtime;

namespace {

constexpr double Above = 4, Beside = 10; // what lies around an item in a text

} // namespace

QRectF HomeDisplay::home() const
{
    const auto& style = item().styleOptions;
    return _home.value_or(
        QRectF({ isSet(style.x) ? style.x : 0, isSet(style.y) ? style.y : 0 }, preferredSize()));
}

void HomeDisplay::setHome(const QRectF& home)
{
    if (_home == home)
        return;
    _home = home;
    parent()->invalidateSize();
    parent()->invalidateLayout();
}

void HomeDisplay::setSizeInText(QSizeF size)
{
    // placeInText takes the same margins off again: 80 by 30 asks for 90 by 38, and gets 80 by 30
    // back.
    _room = size + QSizeF(Beside, 2 * Above);
}

void HomeDisplay::placeInText(const QRectF& place)
{
    setHome(place.adjusted(0, Above, -Beside, -Above));
}

DragDisplay::DragDisplay(DragObject tile, bool isCopy)
    : HomeDisplay(std::move(tile))
    , _isCopy(isCopy)
{
    listen(pointer::Press, this, [this] { showFeedback(Feedback::None); });
}

void DragDisplay::setTarget(TargetDisplay* target)
{
    // Leaving the old list first keeps the tile from being listed twice, even when it is put on
    // the same target again.
    if (_target)
        std::erase(_target->children(), this);
    _target = target;
    const auto& place = target ? target->item() : item();
    face().setCapital(target && place.options.capitalize);
    setRotation(target && place.options.container ? 0 : place.styleOptions.rotation);
    if (target)
        target->children().push_back(this);
    else
        showFeedback(Feedback::None);
}

} // namespace engine
