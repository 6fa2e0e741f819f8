#include "engine/exercises/fill/EditingBox.h"

#include "engine/exercises/activity/ItemText.h"
#include "runtime/views/Stage.h"

#include <QTextCursor>

using namespace runtime;

namespace engine {

EditingBox::EditingBox()
{
    setVisible(false);
    listen(text::Change, this, &EditingBox::typed);
    listen(focus::Out, this, &EditingBox::hide);
}

void EditingBox::joinedStage()
{
    TextArea::joinedStage();
    stage()->listen(view::Resize, this, &EditingBox::hide); // a keyboard or a rotation
}

void EditingBox::edit(const std::shared_ptr<IFillDisplay>& gap)
{
    _gap = gap;
    const auto& item = gap->item();
    setTextSize(item.styleOptions.fontSize);
    setTextColor(theme::rgb(item.styleOptions.fontColor));
    setAlign(alignOf(item.styleOptions));
    setAccepts([this](const QString& typed) {
        const auto gap = _gap.lock();
        // The gap shows the word already while it is composed here.
        return gap && gap->accepts(typed, text().size() - native().textCursor().selectedText().size());
    });
    setText(item.userText);

    const auto area = gap->editingArea();
    moveTo(area.topLeft());
    resizeTo(area.size());
    setVisible(true);
    bringToFront();
    takeFocus();
}

void EditingBox::typed()
{
    const auto gap = _gap.lock();
    if (!gap)
        return;
    gap->answer(text());
    // The keyboard gives the whole word once more when it is complete.
    if (!native().isComposing() && gap->text() != text())
        setText(gap->text()); // more doesn't fit
}

void EditingBox::hide()
{
    setVisible(false);
    _gap.reset();
}

} // namespace engine
