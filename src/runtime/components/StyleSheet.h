#pragma once

#include <QHash>
#include <QString>

#include <initializer_list>
#include <utility>

namespace runtime {

class Component;

// Which skin a component wears. One sheet serves the whole application; it knows the runtime's own
// components already.
//
//     StyleSheet::shared().addDefaults({
//         { "SearchBar", "SearchBarSkin" }, // a class
//         { "Button.save", "SaveButton" }, // a class with a style name
//     });
class StyleSheet {
public:
    static StyleSheet& shared();

    using Rules = std::initializer_list<std::pair<QString, QString>>;
    void add(Rules rules); // of the application: they replace all others
    void addDefaults(Rules rules); // what each component brings, once
    QString skinName(const Component& component) const; // empty: it wears none

private:
    QHash<QString, QString> _rules;
};

} // namespace runtime
