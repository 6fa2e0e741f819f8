/*
 * Turns a TextView into a component: pointer, key and focus events are passed to the view, and
 * what its native text reports goes out as text events. Gaining the focus remembers the content,
 * and losing it compares the two to decide on a Commit. The view belongs to this component and is
 * only lent to the skin's textDisplay, so the text outlives a change of skin.
 */
#include "runtime/components/EditableText.h"

#include "runtime/views/Stage.h"

#include <QTextCursor>

namespace runtime {
namespace {

// All fields that a finger could press now, in the order of the tree.
void collectFields(View& view, std::vector<EditableText*>& fields)
{
    auto* field = dynamic_cast<EditableText*>(&view);
    // The hit test at the field's centre has to find the field or something inside it, which
    // leaves out a field that is covered there. The tree has to be on a stage.
    if (field && field->contains(field->stage()->viewAt(field->toStage(field->box().center()))))
        fields.push_back(field);
    for (const auto& child : view.children())
        collectFields(*child, fields);
}

} // namespace

EditableText::EditableText(std::shared_ptr<TextView> view, bool hasLines)
    : _view(std::move(view))
{
    _rules.hasLines = hasLines;
    native().setRules(_rules);
    _view->setWrapped(hasLines);
    setPadding({});
    setFocusable(true);
    listen(pointer::Press, this, &EditableText::onPress);
    listen(pointer::DoubleClick, this, &EditableText::onDoubleClick);
    listen(key::Down, this, &EditableText::onKey);
    listen(focus::In, this, &EditableText::onFocusIn);
    listen(focus::Out, this, &EditableText::onFocusOut);
    QObject::connect(&native(), &NativeText::edited, &native(), [this] { edited(); });
    QObject::connect(&native(), &NativeText::caretMoved, &native(), [this] { dispatch(text::Select); });
    QObject::connect(&native(), &NativeText::enterPressed, &native(), [this] { dispatch(text::Enter); });
}

void EditableText::textSet()
{
    // The new text also becomes the baseline, so setting it from code during an edit doesn't cause
    // a Commit by itself.
    _view->showStart();
    _contentBefore = content();
}

void EditableText::setMasked(bool masked)
{
    // The rules are kept here and handed over as a whole, so changing one leaves the others as
    // they were.
    _rules.isMasked = masked;
    native().setRules(_rules);
}

void EditableText::setMaxLength(int length)
{
    _rules.maxLength = length;
    native().setRules(_rules);
}

void EditableText::setAccepts(std::function<bool(const QString&)> accepts)
{
    _rules.accepts = std::move(accepts);
    native().setRules(_rules);
}

void EditableText::setEnterEnds(bool ends)
{
    _rules.enterEnds = ends;
    native().setRules(_rules);
}

void EditableText::setEditable(bool editable)
{
    native().setTextInteractionFlags(
        editable ? Qt::TextEditorInteraction : Qt::TextSelectableByMouse | Qt::TextSelectableByKeyboard);
}

void EditableText::selectAll()
{
    auto cursor = native().textCursor();
    cursor.select(QTextCursor::Document);
    native().setTextCursor(cursor);
}

void EditableText::setTextSize(double pixels)
{
    _view->setFont(theme::font(pixels));
}

void EditableText::setPadding(QMarginsF padding)
{
    _view->wish({ .left = padding.left(),
        .right = padding.right(),
        .top = padding.top(),
        .bottom = padding.bottom() });
}

// ---- The focus

void EditableText::takeFocus()
{
    // Off the stage the request is dropped, not kept for later.
    if (stage())
        stage()->setFocus(this);
}

// The frame belongs to the text, a button in it doesn't.
bool EditableText::isForText(const PointerEvent& event) const
{
    // The skin's own plain views count as text, since declaring() leads from them to this
    // component. A button fails because it is a Component itself, and the views of its skin
    // because they were declared by the button.
    const auto* target = event.targetAs<View>();
    return target == this || target == _view.get()
        || (target && declaring(*target) == this && !dynamic_cast<const Component*>(target));
}

void EditableText::onPress(PointerEvent& event)
{
    if (isForText(event))
        _view->press(event);
}

void EditableText::onDoubleClick(PointerEvent& event)
{
    if (isForText(event))
        _view->doubleClick(event);
}

void EditableText::onKey(KeyEvent& event)
{
    if (isEnter(event.key))
        _view->endComposition(); // what it does, it does with the whole word
    const bool isBack = event.key == Qt::Key_Backtab;
    if (_rules.hasLines || (event.key != Qt::Key_Tab && !isBack))
        return;
    // Comes before the search, so Tab is swallowed even when there is no other field to go to.
    event.preventDefault();
    std::vector<EditableText*> fields;
    collectFields(*stage(), fields);
    const auto mine = std::find(fields.begin(), fields.end(), this);
    if (mine == fields.end())
        return;
    // Going back adds size - 1 instead of subtracting 1, which would wrap below zero. With three
    // fields, back from 0 gives 2, and forward from 2 gives 3 % 3 = 0.
    const auto next = std::size_t(mine - fields.begin()) + (isBack ? fields.size() - 1 : 1);
    fields[next % fields.size()]->takeFocus();
}

void EditableText::onFocusIn()
{
    _contentBefore = content();
    _hasFocus = true;
    _view->beginEdit();
    invalidateSkinState();
}

void EditableText::onFocusOut()
{
    // Cleared before the skin state is asked for again, as skinState() reads it; Commit goes out
    // last, when the edit is over.
    _hasFocus = false;
    _view->endEdit();
    invalidateSkinState();
    if (content() != _contentBefore)
        dispatch(text::Commit);
}

void EditableText::enabledChanged()
{
    Component::enabledChanged();
    // The text isn't made by the skin, so it is dimmed here.
    _view->setAlpha(isEnabled() ? 1 : 0.5);
}

// ---- The skin

QString EditableText::skinState() const
{
    return isEnabled() && _hasFocus ? QStringLiteral("focused") : Component::skinState();
}

void EditableText::partAdded(const PartSlot& part)
{
    if (part == textDisplay)
        textDisplay->add(_view);
}

void EditableText::partRemoved(const PartSlot& part)
{
    // Taken out before the part goes, ready for the next skin's textDisplay.
    if (part == textDisplay)
        _view->removeFromParent();
}

} // namespace runtime
