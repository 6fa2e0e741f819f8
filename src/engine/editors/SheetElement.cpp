#include "engine/editors/SheetElement.h"

#include "engine/editors/EditorEvent.h"
#include "engine/editors/EditorSheet.h"

using namespace runtime;

namespace engine::editors {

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
    auto button = std::make_shared<Button>();
    button->setName(name);
    button->setSkinName(look);
    button->setToolTip(help);
    button->setPointerPicture(Qt::PointingHandCursor);
    if (clicked)
        button->listen(pointer::Click, button.get(), std::move(clicked));
    return button;
}

} // namespace engine::editors
