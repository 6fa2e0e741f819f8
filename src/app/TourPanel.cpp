/*
 * Searches the book's resources by chapter, type and words, opens a film and nested collections,
 * puts resources aside and deletes one of the pupil's own. addCollections first writes the
 * collections through engine events, since openCollections later looks for them by title. The
 * panel is closed and opened again between the main parts, and rows are found by title within a
 * named list.
 */
#include "app/TourSteps.h"
#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/panel/ResourcesPanelViewer.h"

using namespace runtime;

namespace app {
namespace {

using Tell = engine::BookApplicationEvent;

constexpr Tour::Seconds ForAFile{ 1 }; // for signs, and windows to open

// No book brings collections yet. One lies in the other, and the first in the chapter on volcanoes.
void addCollections(View& page)
{
    // The id is returned as soon as ask comes back, so this counts on the answer arriving during
    // the call. The callbacks hold references to locals and must not be called later. The code
    // must match a resource, as the first row is read unchecked.
    const auto idOf = [&page](const char* code) {
        Value id;
        engine::ask(page, Tell::GET_RESOURCES, Value::object({ { "resource_code", code } }),
            [&id](const Value& rows) { id = rows.at(0)["id"]; });
        return id;
    };
    constexpr int Book = 1; // the user who owns what came with it
    // Returns the new id, so that a collection can in turn be the target of another.
    const auto add = [&](const char* title, const char* description, const Value& target) {
        Value id;
        engine::ask(page, Tell::ADD_RESOURCE,
            Value::object(
                { { "resource_type", "collection" }, { "learning_type", "collection" }, { "title", title },
                    { "description", description }, { "target", target }, { "user_id", Book } }),
            [&id](const Value& added) { id = added; });
        return id;
    };
    const auto link = [&](const char* code, const Value& target) {
        engine::ask(page, Tell::ADD_LINK,
            Value::object({ { "resource_id", idOf(code) }, { "target_id", target }, { "user_id", Book } }),
            [](const Value&) {});
    };
    const auto outer = add("Autour du Vésuve", "De l’an 79 à nos jours : récits, sons et films.", idOf("u1"));
    link("pline", outer);
    link("film-eruption", outer);
    // The inner collection is added before the link is made, because its id is the link's target.
    // The sound then hangs under À écouter, that under the outer collection, and that under u1.
    link("son-eruption", add("À écouter", "Les yeux fermés.", outer));
}

void openThePanel(Tour& tour)
{
    // The bar may still be open from an earlier step, and pressing again could close it.
    if (!tour.sees("collectionBar"))
        tour.press("resourcesBtn");
    // The bar holds a button with the same name as the one that opens it, so the search is kept
    // within the bar.
    tour.press(*tour.see("collectionBar").find("resourcesBtn"));
    tour.see("resourcesDatagroup");
    tour.rest(ForAFile);
}

// The list is looked up anew at each try and again for the press, so a list that is rebuilt while
// it fills does no harm. The title also names what is being waited for.
void chooseIn(Tour& tour, const char* list, const char* title)
{
    tour.waitFor(title, [&] { return tour.see(list).find(title) != nullptr; });
    tour.press(*tour.see(list).find(title));
}

// Each tap waits for its row by itself, so the second does not rely on the row found for the
// first.
void openByTwoTaps(Tour& tour, const char* list, const char* title)
{
    chooseIn(tour, list, title);
    chooseIn(tour, list, title);
}

// Its close button is not the only one of that name.
void closeWindow(Tour& tour, const char* content)
{
    tour.press(*tour.see(content).ancestor<engine::PlayerView>()->find("closeButton"));
    tour.see("resourcesDatagroup");
}

void findAFilm(Tour& tour)
{
    tour.press("originBtn");
    chooseIn(tour, "originSubList", "Les océans");
    showBothWays(tour, "ressources-chapitre");
    tour.press("filesTypeBtn");
    chooseIn(tour, "typeList", "Vidéos");
    showBothWays(tour, "ressources-types");
    // In capitals, while the title wanted has tsunami in small letters: the search has to ignore
    // case.
    tour.type("searchTextInput", "TSUNAMI");
    tour.press("searchBtn");
    showBothWays(tour, "ressources-trouvees");
    openByTwoTaps(tour, "resourcesDatagroup", "Naissance d’un tsunami");
    tour.see("videoDisplay");
    tour.rest(ForAFile);
    tour.picture("ressource-ouverte");
    closeWindow(tour, "videoDisplay");
}

void openCollections(Tour& tour)
{
    // Written without its accent, yet it has to find Vésuve. The line break sends the search, in
    // place of the button that findAFilm presses.
    tour.type("searchTextInput", "vesuve\n");
    tour.rest(ForAFile);
    openByTwoTaps(tour, "resourcesDatagroup", "Autour du Vésuve");
    tour.see("collectionList");
    tour.rest(ForAFile);
    showBothWays(tour, "collection");
    openByTwoTaps(tour, "collectionList", "À écouter");
    // Both collections show a list of the same name, so seeing it does not tell them apart. Pline
    // was put in the outer one only, and its absence marks the change.
    tour.waitFor("the inner collection", [&] { return tour.see("collectionList").find("Pline") == nullptr; });
    tour.rest(ForAFile);
    showBothWays(tour, "collection-interieure");
    // Two collections are open, one over the other. Each turn looks the list up again, as the
    // first close takes one away.
    for (int back = 0; back < 2; ++back)
        tour.press(*tour.see("collectionList").ancestor<engine::panel::CollectionPlayer>()->closeButton);
}

void putAside(Tour& tour)
{
    auto& list = tour.see("resourcesDatagroup");
    for (const auto* title :
        { "Le grondement d’une éruption", "Du magma à la lave", "Un volcan dans la nuit" })
        chooseIn(tour, "resourcesDatagroup", title);
    const auto from = list.find("Le grondement d’une éruption")->stageBox().center();
    // One drag is made for the three chosen rows, starting from the sound's sign and ending 100
    // from the stage's right edge.
    tour.drag(from, { list.stage()->width() - 100, 300 }); // where the drawer opens
    tour.rest(ForAFile);
    showBothWays(tour, "ressources-tiroir");
    tour.press("collapseButton");
}

void deleteAPicture(Tour& tour)
{
    tour.press("originBtn");
    chooseIn(tour, "originList", "Ressources personnelles");
    tour.press("originBtn");
    tour.rest(ForAFile);
    auto& list = dynamic_cast<List&>(tour.see("resourcesDatagroup"));
    // There must be at least one personal resource. readABook sees to that by calling
    // addOwnMaterial, which saves some, before this search.
    tour.press(*list.rowAt(0));
    showBothWays(tour, "ressources-personnelles");
    tour.press(*list.ancestor<engine::panel::ResourcesPanelViewer>()->deleteButton);
    tour.see("confirmBtn");
    showBothWays(tour, "ressources-suppression");
    tour.press("confirmBtn");
}

} // namespace

// openCollections sets neither chapter nor type, so it must not inherit the choice of oceans and
// videos made by findAFilm; the panel is closed and reopened between them.
void searchResources(Tour& tour)
{
    addCollections(tour.see("pageViewer"));
    openThePanel(tour);
    findAFilm(tour);
    tour.press("closeButton");
    openThePanel(tour);
    openCollections(tour);
    tour.press("closeButton");
    openThePanel(tour);
    putAside(tour);
    deleteAPicture(tour);
    tour.press("closeButton");
    tour.press("resourcesBtn"); // the collections
}

} // namespace app
