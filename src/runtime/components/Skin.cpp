/*
 * Gives a component its look by handing named parts to the host, and makes skins by name. What
 * build() offers is collected in _offered until attach passes it on; once a state is set, offer
 * tells the host directly.
 */
#include "runtime/components/Skin.h"

#include "runtime/components/ButtonSkin.h"
#include "runtime/looks/Names.h"

#include <QHash>

#include <algorithm>

namespace runtime {

Skin::Skin()
    : _states(*this, [this](const QString& name, const auto& view) { offer(name, view); })
{
    fillParent();
}

void Skin::attach(Component& host)
{
    _host = &host;
    build();
    // By index and with a copy of the pair, because addPart may make _offered grow, which would
    // invalidate iterators and references.
    for (std::size_t index = 0; index < _offered.size(); ++index) { // a part may bring more
        const auto [name, part] = _offered[index];
        _host->addPart(name, part);
    }
}

bool Skin::offers(const QString& name) const
{
    return _states.declares(name) || std::any_of(_offered.begin(), _offered.end(), [&](const auto& part) {
        return part.first == name;
    });
}

void Skin::offer(const QString& name, const std::shared_ptr<Owner>& part)
{
    // Fills and factories are offered too, but only views carry a name.
    if (auto* view = dynamic_cast<View*>(part.get()))
        view->setName(name);
    _offered.emplace_back(name, part);
    if (!_states.current().isEmpty())
        _host->addPart(name, part);
}

void Skin::enter(const QString& state)
{
    if (state == this->state())
        return;
    _states.set(state);
    // Listeners hear of the state last, when stateApplied has already run.
    stateApplied();
    if (_host->hasListener(states::Changed))
        _host->dispatch(states::Changed, Value::object({ { "to", state } }));
}

// ---- The registry

namespace {

QHash<QString, skins::Make>& registry()
{
    // Made at the first call, so skins can be added even while other static objects are being set
    // up.
    static QHash<QString, skins::Make> all;
    return all;
}

} // namespace

void skins::add(const QString& name, const Make& make)
{
    if (names::take("skin", name))
        registry().insert(name, make);
}

std::shared_ptr<Skin> skins::make(const QString& name)
{
    // An added skin goes before a button look of the same name.
    if (const auto known = registry().constFind(name); known != registry().cend())
        return (*known)();
    if (const auto* look = looks::find(name))
        return std::make_shared<ButtonSkin>(*look);
    qWarning("There is no skin \"%s\"", qUtf8Printable(name));
    return nullptr;
}

} // namespace runtime
