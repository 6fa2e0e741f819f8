#include "runtime/components/TextInput.h"

#include "runtime/views/Stage.h"

#include <QTextCursor>

namespace runtime {
namespace {

// All fields that a finger could press now, in the order of the tree.
void collectFields(View& view, std::vector<TextInput*>& fields)
{
    auto* field = dynamic_cast<TextInput*>(&view);
    if (field && field->contains(field->stage()->viewAt(field->toStage(field->box().center()))))
        fields.push_back(field);
    for (const auto& child : view.children())
        collectFields(*child, fields);
}

} // namespace

TextInput::TextInput()
    : TextInput(false)
{
}

TextInput::TextInput(bool hasLines)
    : _view(std::make_shared<TextView>())
{
    _rules.hasLines = hasLines;
    _view->native().setRules(_rules);
    _view->setWrapped(hasLines);
    setPadding({});
    setFocusable(true);
    listen(pointer::Press, this, &TextInput::onPress);
    listen(pointer::DoubleClick, this, &TextInput::onDoubleClick);
    listen(key::Down, this, &TextInput::onKey);
    listen(focus::In, this, &TextInput::onFocusIn);
    listen(focus::Out, this, &TextInput::onFocusOut);

    auto* native = &_view->native();
    QObject::connect(native, &NativeText::edited, native, [this] { onEdited(); });
    QObject::connect(native, &NativeText::enterPressed, native, [this] { onEnter(); });
}

void TextInput::setText(const QString& text)
{
    _view->native().setText(text);
    _view->showStart();
    _textBefore = text;
}

void TextInput::setMasked(bool masked)
{
    _rules.isMasked = masked;
    _view->native().setRules(_rules);
}

void TextInput::setMaxLength(int length)
{
    _rules.maxLength = length;
    _view->native().setRules(_rules);
}

void TextInput::setAccepts(std::function<bool(const QString&)> accepts)
{
    _rules.accepts = std::move(accepts);
    _view->native().setRules(_rules);
}

void TextInput::setEditable(bool editable)
{
    _view->native().setTextInteractionFlags(
        editable ? Qt::TextEditorInteraction : Qt::TextSelectableByMouse | Qt::TextSelectableByKeyboard);
}

void TextInput::selectAll()
{
    auto cursor = _view->native().textCursor();
    cursor.select(QTextCursor::Document);
    _view->native().setTextCursor(cursor);
}

void TextInput::setTextSize(double pixels)
{
    _view->setFont(theme::font(pixels));
}

void TextInput::setPadding(QMarginsF padding)
{
    _view->wish([&](auto& wish) {
        wish.left = padding.left(), wish.right = padding.right();
        wish.top = padding.top(), wish.bottom = padding.bottom();
    });
}

// ---- The focus

void TextInput::takeFocus()
{
    if (stage())
        stage()->setFocus(this);
}

// The frame belongs to the text, a button in it doesn't.
bool TextInput::isForText(const PointerEvent& event) const
{
    const auto* target = event.targetAs<View>();
    return target == this || target == _view.get()
        || (target && declaring(*target) == this && !dynamic_cast<const Component*>(target));
}

void TextInput::onPress(PointerEvent& event)
{
    if (isForText(event))
        _view->press(event);
}

void TextInput::onDoubleClick(PointerEvent& event)
{
    if (isForText(event))
        _view->doubleClick(event);
}

void TextInput::onKey(KeyEvent& event)
{
    const bool isBack = event.key == Qt::Key_Backtab;
    if (_rules.hasLines || (event.key != Qt::Key_Tab && !isBack))
        return;
    event.preventDefault();
    std::vector<TextInput*> fields;
    collectFields(*stage(), fields);
    const auto mine = std::find(fields.begin(), fields.end(), this);
    if (mine == fields.end())
        return;
    const auto next = std::size_t(mine - fields.begin()) + (isBack ? fields.size() - 1 : 1);
    fields[next % fields.size()]->takeFocus();
}

void TextInput::onFocusIn()
{
    _textBefore = text();
    _hasFocus = true;
    _view->beginEdit();
    invalidateSkinState();
}

void TextInput::onFocusOut()
{
    _hasFocus = false;
    _view->endEdit();
    invalidateSkinState();
    if (text() != _textBefore)
        dispatch(text::Commit);
}

void TextInput::enabledChanged()
{
    Component::enabledChanged();
    _view->setAlpha(isEnabled() ? 1 : 0.5);
}

// ---- The skin

QString TextInput::skinState() const
{
    return isEnabled() && _hasFocus ? QStringLiteral("focused") : Component::skinState();
}

void TextInput::partAdded(const PartSlot& part)
{
    if (part == textDisplay)
        textDisplay->add(_view);
}

void TextInput::partRemoved(const PartSlot& part)
{
    if (part == textDisplay)
        _view->removeFromParent();
}

} // namespace runtime
