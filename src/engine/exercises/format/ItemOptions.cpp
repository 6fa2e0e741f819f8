/*
 * Reads looks and judging rules from an element, each function laying what it finds over the
 * options of the level above. The parent comes in by value, is changed in place and returned, so
 * the caller's own copy stays as it was. Options for dragging and filling first pass their common
 * part through getItemOptions() and then read what is their own.
 */
#include "engine/exercises/format/ItemOptions.h"

namespace engine {

using namespace reading;

StyleOptions getStyleOptions(const Xml& element, StyleOptions parent)
{
    const auto given = [&](QStringView name) {
        return element.attribute(name);
    };
    auto& style = parent;

    // The old value is the fallback here, and no bounds are given: a place may be negative, while
    // sizes, angles and opacities come with a range.
    style.x = number(given(u"x"), style.x);
    style.y = number(given(u"y"), style.y);
    take(given(u"width"), style.width, 0, 10000);
    take(given(u"height"), style.height, 0, 10000);
    take(given(u"rotation"), style.rotation, -360, 360);

    take(given(u"fontSize"), style.fontSize, 1, 400);
    takeColor(given(u"fontColor"), style.fontColor);
    take(given(u"fontStyle"), style.fontStyle);
    take(given(u"fontWeight"), style.fontWeight);
    take(given(u"align"), style.align);

    takeColor(given(u"borderColor"), style.borderColor);
    take(given(u"borderAlpha"), style.borderAlpha, 0, 1);
    take(given(u"borderRadius"), style.borderRadius, 0, 1000);
    take(given(u"borderWeight"), style.borderWeight, 0, 100);
    takeColor(given(u"backgroundColor"), style.backgroundColor);
    take(given(u"backgroundAlpha"), style.backgroundAlpha, 0, 1);

    take(given(u"direction"), style.direction);
    // The attribute has a shorter name than the member: it says how a chosen option is marked, not
    // how the item looks in general.
    take(given(u"style"), style.selectionStyle);
    return style;
}

ItemOptions getItemOptions(const Xml& element, ItemOptions parent)
{
    // These two are child elements, whereas the drag options below are attributes of the element
    // itself.
    take(element.childText(u"correctable"), parent.correctable);
    take(element.childText(u"proposed"), parent.proposed);
    return parent;
}

DragOptions getDragOptions(const Xml& element, DragOptions parent)
{
    // Just the common part is assigned through the base reference, so the drag members keep what
    // the parent gave them.
    static_cast<ItemOptions&>(parent) = getItemOptions(element, parent);
    take(element.attribute(u"duplicate"), parent.duplicate);
    take(element.attribute(u"container"), parent.container);
    take(element.attribute(u"container_layout"), parent.containerLayout);
    take(element.attribute(u"capitalize"), parent.capitalize);
    return parent;
}

// Entries are texts rather than single characters, as "E'" shows. The order within a class
// matters, since its first entry stands for the others: "|" and "\" both count as "/".
std::vector<QStringList> FillOptions::builtInEquivalences()
{
    return {
        { "È", "E'" },
        { "-", "\u2012", "\u2013", "\u2014", "\u2015", "\uE83A" },
        { "'", "\u2018", "\u2019", "\u201B", "\u2032" },
        { "\"", "\u2033", "«", "»", "“", "”" },
        { "/", "|", "\\" },
    };
}

FillOptions getFillOptions(const Xml& element, FillOptions parent)
{
    const auto child = [&](QStringView name) {
        return element.childText(name);
    };
    auto& options = parent;
    static_cast<ItemOptions&>(options) = getItemOptions(element, options);

    take(child(u"caseSensitive"), options.caseSensitive);
    take(child(u"spaceSensitive"), options.spaceSensitive);
    take(child(u"punctuationSensitive"), options.punctuationSensitive);
    // The list and the characters to add or remove are kept side by side; nothing is merged here.
    take(child(u"punctuationList"), options.punctuationList);
    take(child(u"addCharsToPunctuationList"), options.addCharsToPunctuationList);
    take(child(u"removeCharsFromPunctuationList"), options.removeCharsFromPunctuationList);
    // Classes in the element replace the inherited ones as a whole: a single "a,b" leaves that
    // class alone, without the built-in quotes and dashes. With none given, the inherited ones
    // stay.
    if (const auto classes = element.elements(u"charsEquivalences"); !classes.empty()) {
        options.charsEquivalences.clear();
        // The comma parts the entries, so it can't be an entry itself.
        for (const auto& one : classes)
            options.charsEquivalences.push_back(one->text().split(','));
    }

    take(child(u"validChars"), options.validChars);
    take(child(u"invalidChars"), options.invalidChars);
    // A missing element keeps the inherited limit; a given 0 lifts it.
    if (const auto most = child(u"maxChars"); !most.isEmpty())
        options.maxChars = int(number(most));

    take(element.attribute(u"draggable"), options.draggable);
    take(element.attribute(u"scrollable"), options.scrollable);
    take(element.attribute(u"unifbox"), options.unifBox);
    if (const auto text = element.child(u"fillFreeText"))
        options.freeAnswerText = text->text(); // an empty one counts
    return options;
}

} // namespace engine
