#pragma once

#include "runtime/components/Component.h"
#include "runtime/components/States.h"
#include "runtime/events/Once.h"

namespace runtime {

// The look of a component: a view that fills it, with named parts that the component works with.
//
//     class SearchBarSkin : public Skin {
//         void build() override
//         {
//             setLayout(row());
//             part<TextInput>("input")->fillParent();
//             partIn<Button>({ "normal" }, "clearButton", [](Button& button) { button.setLabel("Effacer");
//             });
//         }
//     };
class Skin : public View {
public:
    Skin();

    Component& host() const { return *_host; }
    const QString& state() const { return _states.current(); }
    bool isIn(const QString& stateOrGroup) const { return _states.isIn(stateOrGroup); }

protected:
    virtual void build() { } // once; the host is known, the state isn't yet
    virtual void stateApplied() { } // the parts of the state are there
    void stateGroup(const QString& name, const QStringList& states) { _states.group(name, states); }

    // A new child on top, offered under a name.
    template <class V, class... Arguments>
    std::shared_ptr<V> part(const QString& name, Arguments&&... arguments)
    {
        auto view = make<V>(std::forward<Arguments>(arguments)...);
        offer(name, view);
        return view;
    }
    // One that is there only in some states or groups of states; without a name it is decoration.
    template <class V>
    void partIn(const QStringList& states, const QString& name = {}, std::function<void(V&)> setUp = {},
        View* parent = nullptr)
    {
        _states.only<V>(states, name, std::move(setUp), parent);
    }
    // A view further down, a fill or a factory.
    void offer(const QString& name, const std::shared_ptr<Owner>& part);

private:
    friend class Component;

    void attach(Component& host);
    bool offers(const QString& name) const;
    void enter(const QString& state);

    Component* _host = nullptr;
    States _states;
    std::vector<std::pair<QString, std::shared_ptr<Owner>>> _offered;
};

// All skins by name. The looks of buttons are found here as well, without being added.
namespace skins {
using Make = std::function<std::shared_ptr<Skin>()>;
void add(const QString& name, const Make& make);
template <class S>
void add(const QString& name)
{
    add(name, [] { return std::make_shared<S>(); });
}
std::shared_ptr<Skin> make(const QString& name); // none, with a warning: no such skin
} // namespace skins

} // namespace runtime
