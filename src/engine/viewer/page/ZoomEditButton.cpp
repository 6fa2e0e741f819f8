#include "engine/viewer/page/ZoomEditButton.h"

#include "books/ResourceType.h"
#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"
#include "runtime/values/Json.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {
namespace {

constexpr QSizeF CloseButton(20, 20);

bool isOn(const View& view, const View* pressed)
{
    return pressed && view.contains(pressed);
}

} // namespace

void ZoomEditButton::setData(const Value& row)
{
    PageButton::setData(row);
    _settingsId = nullptr;
    _isLoaded = false;
}

void ZoomEditButton::setText(const QString& text)
{
    _text = text;
    invalidateProperties();
}

void ZoomEditButton::setOpened(bool isOpened)
{
    _opened = isOpened;
    invalidateProperties();
}

void ZoomEditButton::commitProperties()
{
    PageButton::commitProperties();
    if (stage() && !std::exchange(_isLoaded, true))
        load();
    if (_opened && !_box)
        makeBox();
    if (!_box)
        return;
    _box->setVisible(_opened);
    if (_box->text() != _text)
        _box->setText(_text);
}

// ---- What is kept

Value ZoomEditButton::ask(const EventType& question, std::initializer_list<Value::Entry> info)
{
    const auto answer = std::make_shared<Value>();
    engine::ask(*this, question, Value::object(info), [answer](const Value& given) { *answer = given; });
    return *answer; // given before ask() returned
}

void ZoomEditButton::load()
{
    const auto links = ask(BookApplicationEvent::GET_LINKS,
        { { "target", data()["resource_id"] }, { "resource_type", "settings" } });
    if (links.size() == 0)
        return;
    _settingsId = links.at(links.size() - 1)["resource_id"];
    _stored = ask(BookApplicationEvent::RESOURCE_REQUEST, { { "resource", _settingsId } })
                  .at(0)["content"]
                  .toText();
    const auto content = json::parse(_stored);
    if (!content)
        return;
    setText((*content)["text"].toText());
    setOpened((*content)["opened"] == Value(true) && !_text.isEmpty());
}

void ZoomEditButton::save()
{
    const auto content
        = json::write(Value::object({ { "text", _text }, { "opened", _opened && !_text.isEmpty() } }));
    if (std::exchange(_stored, content) == content)
        return;
    if (_settingsId.isTruthy()
        && ask(BookApplicationEvent::UPDATE_RESOURCE, { { "content", content }, { "id", _settingsId } })
               .isTruthy())
        return;
    // There is none yet, or it has been removed.
    _settingsId = ask(BookApplicationEvent::ADD_RESOURCE,
        { { "content", content }, { "resource_type_id", books::resourceType::Settings },
            { "learning_type_id", 0 }, { "target", data()["resource_id"] } });
    if (!_settingsId.isTruthy())
        _stored.clear(); // the next change tries again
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
        save();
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
    if (_closeButton->isVisible())
        return;
    _closeButton->setVisible(true);
    bringToFront(); // the button stands half outside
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
    save();
}

void ZoomEditButton::clicked(PointerEvent&)
{
    if (_opened)
        return;
    setOpened(true);
    validateNow(); // there is a box from now on
    _box->takeFocus();
    if (!_text.isEmpty())
        save(); // that it is open
}

} // namespace engine
