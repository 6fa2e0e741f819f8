#pragma once

#include <QHash>
#include <QString>

#include <initializer_list>
#include <utility>

namespace runtime {

class Component;

// Which skin a component wears. One sheet serves the whole application; it knows the runtime's own
// components already. A later rule replaces an earlier one of the same selector.
//
//     StyleSheet::shared().add({
//         { "SearchBar", "SearchBarSkin" }, // a class
//         { "Button.save", "SaveButton" }, // a class with a style name
//     });
class StyleSheet {
public:
    static StyleSheet& shared();

    using Rules = std::initializer_list<std::pair<QString, QString>>;
    void add(Rules rules);
    void addDefaults(Rules rules); // a rule that is there already stays, whoever came first
    QString skinName(const Component& component) const; // empty: it wears none

private:
    QHash<QString, QString> _rules;
};

} // namespace runtime
