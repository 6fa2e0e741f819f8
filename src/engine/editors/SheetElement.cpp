#include "engine/editors/SheetElement.h"

#include "engine/editors/EditorEvent.h"
#include "engine/editors/EditorSheet.h"
#include "runtime/views/DoubleTap.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine::editors {
namespace {

// Who taps an element twice means that, and not the button that has come beneath the finger.
class ToolButton : public Button {
protected:
    void joinedStage() override
    {
        Button::joinedStage();
        _finger = stage()->pointerPoint();
        _taps.takes(); // the one that brought it
    }
    void pressed() override
    {
        // In its own units, which grow on dense screens.
        const auto slip = QLineF(fromStage(_finger), fromStage(stage()->pointerPoint())).length();
        if (!_taps.takes() && slip <= theme::Touch / 2)
            stage()->takeOverPress(); // no click follows
    }

private:
    QPointF _finger; // where it was when the button came
    OnceForTwoTaps _taps;
};

} // namespace

EditorSheet* SheetElement::sheet() const
{
    return ancestor<EditorSheet>();
}

bool SheetElement::isEditable() const
{
    return sheet() && sheet()->isEditable();
}

void SheetElement::tellChanged()
{
    if (sheet())
        sheet()->tell(EditorEvent::CHANGED);
}

void SheetElement::setSelected(bool isSelected)
{
    _isSelected = isSelected;
    redraw();
    selectedChanged();
}

std::shared_ptr<Button> SheetElement::toolButton(
    const QString& name, const QString& look, const QString& help, std::function<void()> clicked)
{
    auto button = clicked ? std::make_shared<ToolButton>() : std::make_shared<Button>();
    button->setName(name);
    button->setSkinName(look);
    button->setToolTip(help);
    button->setPointerPicture(Qt::PointingHandCursor);
    if (clicked)
        button->listen(pointer::Click, button.get(), std::move(clicked));
    return button;
}

} // namespace engine::editors
