/*
 * Keeps a user's note in step between its stored JSON, the text and open flag held here, and an
 * editable box. Loading a note or tapping sets the fields, and commitProperties() makes or updates
 * the box from them. Typing flows back through changed(), which rewrites the JSON and dispatches
 * NoteChange. From the moment the box gets focus, a listener on the stage waits for a click
 * outside to end the editing.
 */
#include "engine/viewer/page/ZoomEditButton.h"

#include "runtime/values/Json.h"
#include "runtime/views/Stage.h"

#include <algorithm>

using namespace runtime;

namespace engine {
namespace {

constexpr QSizeF CloseButton(20, 20);

bool isOn(const View& view, const View* pressed)
{
    return pressed && view.contains(pressed);
}

} // namespace

void ZoomEditButton::setNote(const QString& note)
{
    _note = note;
    const auto content = json::parse(note).value_or(Value());
    _text = content["text"].toText();
    // The open flag counts only together with text: a stored note with "opened" true and an empty
    // "text" loads closed.
    setOpened(content["opened"] == Value(true) && !_text.isEmpty());
}

void ZoomEditButton::changed()
{
    _note = json::write(Value::object({ { "text", _text }, { "opened", _opened && !_text.isEmpty() } }));
    dispatch(NoteChange);
}

void ZoomEditButton::setOpened(bool isOpened)
{
    _opened = isOpened;
    invalidateProperties();
}

void ZoomEditButton::commitProperties()
{
    PageButton::commitProperties();
    if (_opened && !_box)
        makeBox();
    if (!_box)
        return;
    _box->setVisible(_opened);
    showIcon(!_opened); // which would stand in the text
    // After typing, _text already equals the box's text, so the box is not written to under the
    // user's hands.
    if (_box->text() != _text)
        _box->setText(_text);
}

// ---- The box

void ZoomEditButton::makeBox()
{
    _box = make<TextArea>();
    _box->setStyleName("zoomEditTextArea");
    _box->resizeTo(width(), height());
    if (const auto size = detail("zoom_edit_fontsize"); size && *size > 0)
        _box->setTextSize(*size);
    _box->listen(text::Change, this, [this] {
        _text = _box->text();
        changed();
    });
    _box->listen(focus::In, this, &ZoomEditButton::edit);

    _closeButton = make<Button>();
    _closeButton->setSkinName("ZoomEditCloseButton");
    _closeButton->resizeTo(CloseButton);
    _closeButton->setScale(iconScale());
    _closeButton->moveTo(
        width() - CloseButton.width() * iconScale() / 2, -CloseButton.height() * iconScale() / 2);
    _closeButton->setVisible(false);
    _closeButton->listen(pointer::Click, this, &ZoomEditButton::close);
}

void ZoomEditButton::edit()
{
    // Focus may come in again during editing. Going on would record the front position as _place
    // and lose the real one.
    if (_closeButton->isVisible())
        return;
    _closeButton->setVisible(true);
    const auto& marks = parent()->children();
    // Must be taken before bringToFront() changes the order, since stopEditing() puts the button
    // back at this index.
    _place = std::size_t(std::ranges::find(marks, self<View>()) - marks.begin());
    bringToFront(); // the button stands half outside
    // Capturing lets onStageClick() see the click before the view under it does, so that it can
    // still be withheld from another PageButton.
    stage()->listen(pointer::Click, this, &ZoomEditButton::onStageClick, { .capture = true });
}

void ZoomEditButton::stopEditing()
{
    _closeButton->setVisible(false);
    if (!stage())
        return;
    stage()->unlisten(pointer::Click, this, &ZoomEditButton::onStageClick, true);
    if (isOn(*this, stage()->focus()))
        stage()->setFocus(nullptr);
    parent()->insert(_place, self<View>()); // the user may have placed something over the box
}

void ZoomEditButton::onStageClick(PointerEvent& event)
{
    const auto* clicked = event.targetAs<View>();
    if (isOn(*this, clicked))
        return;
    if (dynamic_cast<const PageButton*>(clicked))
        event.stopPropagation(); // this tap only ends the writing
    stopEditing();
}

void ZoomEditButton::close(Event& click)
{
    click.stopPropagation(); // a tap on the place itself opens it
    setOpened(false);
    stopEditing();
    changed();
}

void ZoomEditButton::clicked(PointerEvent&)
{
    if (_opened)
        return;
    setOpened(true);
    validateNow(); // there is a box from now on
    _box->takeFocus();
    // Without text changed() would write the note as closed, so an empty box is reported only once
    // something is typed.
    if (!_text.isEmpty())
        changed(); // that it is open
}

} // namespace engine
