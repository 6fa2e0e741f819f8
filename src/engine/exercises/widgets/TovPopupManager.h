#pragma once

#include "engine/exercises/widgets/ImageGallery.h"
#include "runtime/components/ToggleButton.h"

namespace engine {

// Pictures of an exercise in a window of their own, and the button that opens it. Those without a button open
// with the solutions.
class TovPopupManager : private runtime::Owner {
public:
    TovPopupManager(ExercisePopup popup, runtime::View& popupContainer, runtime::View& buttonContainer);

    bool isForSolutions() const { return !_button; }
    void showPopup(bool isShown) { _gallery->show(isShown); }
    void setButtonY(double y);

private:
    std::shared_ptr<ImageGallery> _gallery;
    std::shared_ptr<runtime::ToggleButton> _button; // none: opens with the solutions
};

} // namespace engine
