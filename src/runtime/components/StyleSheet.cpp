/*
 * Finds the skin of a component in one hash, keyed by a class or by a class and style name joined
 * with a dot. add() overwrites, while addDefaults() fills gaps, so the application's rule wins in
 * whichever order the two are called.
 */
#include "runtime/components/StyleSheet.h"

#include "runtime/components/Component.h"
#include "runtime/components/DefaultSkins.h"
#include "runtime/looks/Names.h"

namespace runtime {

StyleSheet& StyleSheet::shared()
{
    static auto sheet = defaultStyleSheet();
    return sheet;
}

void StyleSheet::add(Rules rules)
{
    for (const auto& [selector, skin] : rules)
        _rules.insert(selector, skin);
}

void StyleSheet::addDefaults(Rules rules)
{
    for (const auto& [selector, skin] : rules) {
        if (names::take("style class", selector) && !_rules.contains(selector))
            _rules.insert(selector, skin);
    }
}

QString StyleSheet::skinName(const Component& component) const
{
    const auto classes = component.styleClasses();
    // All classes are tried with the style name before one is tried alone: for ToggleButton,
    // Button and the style "save", a rule "Button.save" beats a plain "ToggleButton".
    if (!component.styleName().isEmpty()) {
        for (const auto& name : classes) {
            const auto rule = _rules.constFind(name + '.' + component.styleName());
            if (rule != _rules.cend())
                return *rule;
        }
    }
    for (const auto& name : classes) {
        const auto rule = _rules.constFind(name);
        if (rule != _rules.cend())
            return *rule;
    }
    return {};
}

} // namespace runtime
