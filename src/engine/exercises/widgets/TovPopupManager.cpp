/*
 * Puts the pictures in one container and, if the popup has a button, a toggle for them in another.
 * Without a button nothing is connected here, and the owner opens the pictures through
 * showPopup().
 */
#include "engine/exercises/widgets/TovPopupManager.h"

using namespace runtime;

namespace engine {

TovPopupManager::TovPopupManager(ExercisePopup popup, View& popupContainer, View& buttonContainer)
    : _gallery(popupContainer.make<ImageGallery>(std::move(popup.images), popup.button.has_value()))
{
    if (!popup.button)
        return;
    const auto& [text, area, alpha] = *popup.button;
    _button = buttonContainer.make<ToggleButton>(text);
    _button->setName(text);
    _button->setSkinName("PopupToggleButtonSkin");
    _button->moveTo(area.topLeft());
    // An empty area gives only the place, and the button keeps its own size.
    if (!area.isEmpty())
        _button->resizeTo(area.size());
    _button->setAlpha(alpha);
    _button->listen(pointer::Click, this, [this] { showPopup(_button->isSelected()); });
    // The window's own close button must also release the toggle, or it would look pressed with
    // nothing open.
    _gallery->listen(ImageGallery::Close, this, [this] {
        showPopup(false);
        _button->setSelected(false);
    });
}

void TovPopupManager::setButtonY(double y)
{
    if (_button)
        _button->moveTo(_button->x(), y);
}

} // namespace engine
