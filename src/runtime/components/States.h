#pragma once

#include "runtime/views/View.h"

#include <functional>
#include <utility>
#include <vector>

namespace runtime {

namespace states {
// From the view whose state changed, once the new one is applied; info is { from, to }.
inline const EventType Changed = "stateChanged";
} // namespace states

// The named states of a view, with children that are there only in some of them. Such a child is made
// when the first of its states is entered; afterwards it leaves and comes back as it was.
//
//     States _states{ *this };
//     _states.only<List>({ "grid" }, "gridList", [this](List& list) { _gridList = &list; });
//     _states.set("grid");
class States {
public:
    using Made = std::function<void(const QString& name, const std::shared_ptr<View>& view)>;

    // `made` hears of each named child when it is made.
    explicit States(View& view, Made made = {})
        : _view(view)
        , _made(std::move(made))
    {
    }

    void set(const QString& state);
    const QString& current() const { return _current; }

    // Several states under one name; a state may be in many groups.
    void group(const QString& name, const QStringList& states) { _groups.emplace_back(name, states); }
    bool isIn(const QString& stateOrGroup) const;

    // Its place among its siblings is where it was declared, in the view itself or in one below it.
    template <class V>
    void only(const QStringList& states, const QString& name = {}, std::function<void(V&)> setUp = {},
        View* parent = nullptr)
    {
        declare(states, name, parent, [setUp = std::move(setUp)]() -> std::shared_ptr<View> {
            auto view = std::make_shared<V>();
            if (setUp)
                setUp(*view);
            return view;
        });
    }
    bool declares(const QString& name) const;

private:
    struct Child {
        QStringList states;
        QString name;
        std::function<std::shared_ptr<View>()> make;
        std::shared_ptr<View> view; // none before its first state
        std::shared_ptr<View> placeholder; // keeps the place while the view is away
    };

    void declare(const QStringList& states, const QString& name, View* parent,
        std::function<std::shared_ptr<View>()> make);
    bool isWanted(const Child& child) const;
    void apply(std::size_t index);

    View& _view;
    Made _made;
    QString _current;
    std::vector<std::pair<QString, QStringList>> _groups;
    std::vector<Child> _children;
};

} // namespace runtime
