/*
 * Turns what the user has chosen in the panel into the parameters of a search and into a French
 * text that sums it up. Text and learning types narrow the search whatever place is chosen.
 */
#include "engine/panel/ResourceFilters.h"

using runtime::Value;

namespace engine::panel {

const QStringList& ResourceFilters::origins()
{
    static const QStringList titles{ "Ressources du manuel", "Ressources personnelles" };
    return titles;
}

Value ResourceFilters::arguments() const
{
    auto arguments = Value::object();
    // At most one place goes in, the first that applies. With origin Book and chapter 2 the target
    // is that chapter with its sections, not the book; with origin Nowhere and no chapter there is
    // no place at all.
    if (areFavorites)
        arguments.set("favorites", true);
    else if (chapter >= 0)
        arguments.set("target", chapters.withSections(chapter));
    else if (origin == Book)
        arguments.set("target", book);
    else if (origin == Own)
        arguments.set("user", "current");

    auto chosen = Value::list();
    // Chosen types are positions in types, so both must change together: at() throws for a
    // position past its end.
    for (const auto place : chosenTypes) {
        const auto& type = types.at(std::size_t(place));
        chosen.append(
            Value::object({ { "learning_type", type["name"] }, { "learning_type_id", type["id"] } }));
    }
    if (!chosenTypes.empty())
        arguments.set("learning_types", chosen);
    if (!text.isEmpty())
        arguments.set("search_text", text);
    return arguments;
}

QString ResourceFilters::summary() const
{
    QString summary;
    if (!text.isEmpty())
        summary = '"' + text + '"';
    if (areFavorites)
        summary += "\n- Se\u0301lection: Favoris";
    else if (origin != Nowhere)
        summary += "\n- Se\u0301lection: " + origins().at(origin);
    if (!areFavorites && chapter >= 0)
        summary += " > " + chapters.all().at(std::size_t(chapter)).title;

    QStringList names;
    for (const auto type : chosenTypes)
        names << types.at(std::size_t(type))["name"].toText();
    if (!names.isEmpty())
        summary += "\n- Type de ressources: " + names.join(", ");
    return summary.isEmpty() ? summary : "Recherche " + summary;
}

} // namespace engine::panel
