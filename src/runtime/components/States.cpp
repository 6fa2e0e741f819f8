/*
 * Swaps child views in and out of their parents as the current state changes. Each declared child
 * has an invisible placeholder that holds its place among its siblings while the child is away.
 * set() stores the new state and then runs apply() over the children, which makes a view on first
 * need and exchanges it with its placeholder. The change event goes out last, so listeners find
 * the children already in place.
 */
#include "runtime/components/States.h"

#include <algorithm>

namespace runtime {

void States::set(const QString& state)
{
    if (state == _current)
        return;
    const auto before = std::exchange(_current, state);
    // By index, and with the size read anew on each turn, since making a child may declare more
    // and so grow the vector.
    for (std::size_t index = 0; index < _children.size(); ++index)
        apply(index);
    if (_view.hasListener(states::Changed))
        _view.dispatch(states::Changed, Value::object({ { "from", before }, { "to", state } }));
}

bool States::isIn(const QString& stateOrGroup) const
{
    // A group is matched against the current state alone: the name of another group inside it is
    // not followed.
    return stateOrGroup == _current || std::any_of(_groups.begin(), _groups.end(), [&](const auto& group) {
        return group.first == stateOrGroup && group.second.contains(_current);
    });
}

bool States::declares(const QString& name) const
{
    return std::any_of(
        _children.begin(), _children.end(), [&](const Child& child) { return child.name == name; });
}

void States::declare(
    const QStringList& states, const QString& name, View* parent, std::function<std::shared_ptr<View>()> make)
{
    auto placeholder = (parent ? *parent : _view).make<View>();
    placeholder->setVisible(false);
    placeholder->wish({ .inLayout = false });
    _children.push_back({ states, name, std::move(make), nullptr, placeholder });
    // While the state is still empty nothing is made; a child declared later is applied at once,
    // as no set() may follow.
    if (!_current.isEmpty())
        apply(_children.size() - 1);
}

bool States::isWanted(const Child& child) const
{
    return std::any_of(
        child.states.begin(), child.states.end(), [this](const QString& name) { return isIn(name); });
}

void States::apply(std::size_t index)
{
    auto swap = [](const std::shared_ptr<View>& out, const std::shared_ptr<View>& in) {
        auto* parent = out->parent();
        if (!parent)
            return; // somebody has taken it away altogether
        const auto& siblings = parent->children();
        // Found before the removal: with siblings a, out, c the place is 1, and inserting there
        // afterwards gives a, in, c.
        const auto place = std::find(siblings.begin(), siblings.end(), out) - siblings.begin();
        parent->remove(out.get());
        parent->insert(std::size_t(place), in);
    };

    const bool isWanted = this->isWanted(_children[index]);
    const bool isFirst = isWanted && !_children[index].view;
    if (isFirst) {
        auto view = _children[index].make(); // may declare more children
        view->setName(_children[index].name);
        _children[index].view = std::move(view);
    }
    // A copy, because a reference into the vector would dangle if more children were declared
    // during the swap or in _made.
    const auto child = _children[index];
    if (isWanted && child.placeholder->parent())
        swap(child.placeholder, child.view);
    else if (!isWanted && child.view)
        swap(child.view, child.placeholder);
    if (isFirst && _made && !child.name.isEmpty())
        _made(child.name, child.view);
}

} // namespace runtime
