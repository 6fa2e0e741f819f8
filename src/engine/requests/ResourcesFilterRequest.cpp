/*
 * Turns the choices of the panel into one or two questions, the last answer being the result. With
 * a `user` it asks once, for resources that pass a filter. Otherwise it asks for the links of the
 * target; for a collection these are the result, and for a book they only supply the further
 * targets of a second question. A null answer to the first ends the request without the second.
 */
#include "engine/requests/ResourcesFilterRequest.h"

namespace engine {
namespace {

// What isn't a resource to a user: the parts of a book, and what is kept for the application's own use.
const std::pair<const char*, int> Hidden[] = {
    { "settings", resourceType::Settings },
    { "download_part", resourceType::DownloadPart },
    { "glossary", resourceType::Glossary },
    { "slide", resourceType::Slide },
    { "readytouse", resourceType::ReadyToUse },
    { "folder", resourceType::Folder },
    { "page", resourceType::Page },
    { "book", resourceType::Book },
    { "book_structure", resourceType::BookStructure },
    { "exercise_user_data", resourceType::ExerciseUserData },
    { "graphic_annotation", resourceType::GraphicAnnotation },
    { "text_annotation", resourceType::TextAnnotation },
    { "favorites", resourceType::Favorites },
};

} // namespace

void ResourcesFilterRequest::start()
{
    if (request()["user"].isTruthy())
        return findOwn();

    const auto links = withGiven({ { "excludeMissingAssets", request()["hasBookParts"] } }, { "target" });
    if (isOfCollection())
        finishWith(Ask::GET_LINKS, links);
    else
        ask(Ask::GET_LINKS, links, [this](const Value& children) { findInBook(children); });
}

void ResourcesFilterRequest::findOwn()
{
    // GET_RESOURCES is told the hidden types by number, GET_LINKS in findInBook() by code; so each
    // entry of Hidden carries both.
    auto hidden = Value::list();
    for (const auto& [code, id] : Hidden)
        hidden.append(id);
    QStringList chosen;
    for (const auto& type : request()["learning_types"].items())
        chosen.append(type["learning_type_id"].toText());
    auto filter = withGiven({ { "user_id", request()["user"] }, { "exclude_resource_type_id", hidden },
                                { "exclude_learning_type_id", Value::list({ 0 }) } },
        { "search_text" });
    // Types 3 and 5 become "3,5". With none chosen the key is left out, so that no type is asked
    // for.
    if (!chosen.isEmpty())
        filter.set("learning_type_id", chosen.join(','));
    finishWith(Ask::GET_RESOURCES, filter);
}

void ResourcesFilterRequest::findInBook(const Value& children)
{
    auto hidden = Value::list();
    for (const auto& [code, id] : Hidden)
        hidden.append(code);
    const auto target = request()["target"];
    // A single target becomes a list of one, to which the children can be added.
    auto targets = target.isList() ? Value::list(target.items()) : Value::list({ target });
    for (const auto& child : children.items()) {
        // With target 7, a chapter 8 and a collection 9 below it, the targets are 7 and 8. Only
        // direct children are added, as the answer isn't followed further down.
        if (child["resource_type_id"] != resourceType::Collection)
            targets.append(child["resource_id"]);
    }
    constexpr int book = 1; // the user who owns what came with it
    finishWith(Ask::GET_LINKS,
        withGiven({ { "target", targets }, { "user", book }, { "remove_duplicate", true },
                      { "excludeTypes", hidden }, { "excludeMissingAssets", request()["hasBookParts"] } },
            { "learning_types", "search_text" }));
}

} // namespace engine
