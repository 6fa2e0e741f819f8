/*
 * Gives a component its skin, fills its declared parts from it and keeps its state current. The
 * skin is looked up on joining the stage or at the first commit, whichever comes first, and a
 * later change of style or skin name replaces it. Parts are held in slots that form a linked list;
 * putting on a skin fills them, and taking it off empties them before the skin goes.
 */
#include "runtime/components/Component.h"

#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/components/ToolTip.h"
#include "runtime/views/Stage.h"

#include <stdexcept>

namespace runtime {
namespace {

// What holds a container's own children, wherever in the skin it lies.
class Content : public View {
public:
    explicit Content(Component& owner)
        : owner(owner)
    {
    }
    Component& owner;
};

} // namespace

// Each slot puts itself at the head of its component's list, so the slots are walked in reverse
// order of construction.
PartSlot::PartSlot(Component& component, const char* name, Need need)
    : _name(name)
    , _need(need)
    , _next(std::exchange(component._firstPart, this))
{
}

Component::Component() = default;

Component::~Component() = default;

// ---- Finding the skin

void Component::setStyleName(const QString& name)
{
    if (name == _styleName)
        return;
    _styleName = name;
    // Without a skin there is nothing to replace yet; the first lookup will use the new name.
    if (_skin)
        findSkin();
}

void Component::setSkinName(const QString& name)
{
    if (name == _skinName)
        return;
    _skinName = name;
    if (_skin)
        findSkin();
}

void Component::findSkin()
{
    // A name set on the component itself wins over the style sheet.
    const auto name = _skinName.isEmpty() ? StyleSheet::shared().skinName(*this) : _skinName;
    auto skin = name.isEmpty() ? nullptr : skins::make(name);
    const bool isFound = skin != nullptr;
    setSkin(std::move(skin));
    // With no skin, setSkin returns before its own check, so a missing required part is reported
    // from here.
    if (!isFound)
        checkParts(); // fine for a component that lays out its own children
}

void Component::setSkin(std::shared_ptr<Skin> skin)
{
    dropSkin();
    if (!skin)
        return;
    try {
        wear(std::move(skin));
        checkParts();
    } catch (...) {
        // A skin that lacks a part, or has one of the wrong class, is taken off again, so the
        // component is never left half dressed.
        dropSkin();
        throw;
    }
}

void Component::wear(std::shared_ptr<Skin> skin)
{
    _skin = std::move(skin);
    insert(0, _skin);
    _skin->attach(*this);
    // Cleared first because the current state is entered right below; the next commit need not
    // enter it again.
    _stateChanged = false;
    _skin->enter(skinState());
}

void Component::dropSkin()
{
    if (!_skin)
        return;
    for (auto* slot = _firstPart; slot; slot = slot->_next) {
        if (!slot->_part)
            continue;
        // Told while the slot still holds the part, so subclasses can detach what they put into
        // it. Emptying the slot first would leave them nothing to reach.
        partRemoved(*slot);
        // A part may be held elsewhere and outlive the skin; it must not go on calling this
        // component.
        if (auto* dispatcher = dynamic_cast<EventDispatcher*>(slot->_part.get()))
            dispatcher->unlistenAll(this);
        slot->accept(nullptr);
        slot->_part.reset();
    }
    remove(_skin.get());
    _skin.reset();
}

void Component::refuse(const PartSlot& slot, const char* fault) const
{
    const auto name = styleClasses().value(0, "component");
    throw std::logic_error(
        "The skin of a " + name.toStdString() + " has the part \"" + slot.name().data() + "\" " + fault);
}

void Component::checkParts() const
{
    for (const auto* slot = _firstPart; slot; slot = slot->_next) {
        // A part that is absent for now passes as long as the skin offers its name.
        if (slot->isRequired() && !slot->_part && !(_skin && _skin->offers(slot->name())))
            refuse(*slot, "missing");
    }
}

// A name that no slot declares is ignored: skins may have parts their host doesn't ask for.
void Component::addPart(const QString& name, const std::shared_ptr<Owner>& part)
{
    for (auto* slot = _firstPart; slot; slot = slot->_next) {
        if (slot->name() != name)
            continue;
        if (!slot->accept(part.get()))
            refuse(*slot, "of another class than it needs");
        slot->_part = part;
        partAdded(*slot);
        return;
    }
}

// Finds the component whose skin the view was declared in, or null outside any skin. For a button
// among the children of a panel that itself lies in a window's skin, the walk jumps from the
// content to the panel, then upwards, and returns the window.
Component* Component::declaring(const View& view)
{
    for (const auto* place = &view; place; place = place->parent()) {
        if (const auto* content = dynamic_cast<const Content*>(place))
            place = &content->owner;
        else if (const auto* skin = dynamic_cast<const Skin*>(place))
            return &skin->host();
    }
    return nullptr;
}

// ---- The update

void Component::joinedStage()
{
    if (!_skin)
        findSkin();
}

QString Component::skinState() const
{
    static const QString normal = "normal", disabled = "disabled";
    return isEnabled() ? normal : disabled;
}

void Component::invalidateSkinState()
{
    // Only noted here; several changes before the next commit enter the skin's state once.
    _stateChanged = true;
    invalidateProperties();
}

void Component::commitProperties()
{
    if (!_skin)
        findSkin(); // measured before it is shown
    if (_skin && std::exchange(_stateChanged, false))
        _skin->enter(skinState());
}

// Once a component has children of its own besides the skin, measuring and layout fall back to
// those of a plain view.
bool Component::wearsOnlySkin() const
{
    return _skin && children().size() == 1;
}

QSizeF Component::measure()
{
    return wearsOnlySkin() ? _skin->preferredSize() : View::measure();
}

void Component::layOut(QSizeF size)
{
    if (wearsOnlySkin())
        place(*_skin, { {}, size });
    else
        View::layOut(size);
}

// ---- The tool tip

void Component::setToolTip(const QString& text)
{
    if (text == _toolTip)
        return;
    _toolTip = text;
    listen(pointer::RollOver, this, &Component::updateToolTip);
    listen(pointer::RollOut, this, &Component::updateToolTip);
    updateToolTip();
}

void Component::updateToolTip()
{
    if (stage())
        ToolTip::follow(*stage());
}

// ---- Containers

Container::Container()
    : _content(std::make_shared<Content>(*this))
{
    _content->fillParent();
}

Container::~Container() = default;

void Container::partAdded(const PartSlot& part)
{
    if (part == contentGroup)
        contentGroup->add(_content);
}

void Container::partRemoved(const PartSlot& part)
{
    // Taken out before the old skin is dropped, ready for the next one's group.
    if (part == contentGroup)
        _content->removeFromParent();
}

} // namespace runtime
