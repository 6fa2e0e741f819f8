/*
 * Makes a map of titled nodes, resources and labelled links, then finds it in the list, opens it
 * again and exports it. Nodes are known by their titles alone: addNode types them and join looks
 * them up, so makeNodes has to come before the links.
 */
#include "app/TourEditors.h"
#include "engine/players/base/Player.h"

using namespace runtime;

namespace app {
namespace {

// A fresh node is found by its default title, Titre. It has to be renamed before the next one is
// added, or two nodes would answer to that name.
void addNode(Tour& tour, const QString& tool, QPointF place, const QString& title)
{
    tour.drag(tour.see(tool).stageBox().center(), place);
    tour.press("Titre");
    tour.type(title);
}

// The node is pressed first because the link's handle is looked up only after that. The label is
// typed straight after the drop, without naming a field, so no step may come between them.
void join(Tour& tour, const QString& from, const QString& to, const QString& label)
{
    tour.press(from);
    tour.drag(tour.see("linkDefObj").stageBox().center(), tour.see(to).stageBox().center());
    tour.type(label);
}

void lookForMore(Tour& tour)
{
    tour.press(*drawerOfPaper(tour).find("newResourceBtn"));
    // The map's window has a closeButton too, which makeAMap presses later. This one is therefore
    // searched for inside the player that holds the list.
    auto& panel = *tour.see("resourcesDatagroup").ancestor<engine::PlayerView>();
    tour.picture("carte-chercher-ressource");
    tour.press(*panel.find("closeButton"));
}

void makeNodes(Tour& tour)
{
    addNode(tour, "createTool1", onPaper(tour, 0.4, 0.1), "Séismes");
    addNode(tour, "createTool0", onPaper(tour, 0.15, 0.3), "Ondes");
    addNode(tour, "createTool2", onPaper(tour, 0.2, 0.75), "Dégâts");
    tour.picture("carte-texte");
    tour.press(*drawerOfPaper(tour).find("collapseButton"));
    lookForMore(tour);
    addResource(tour, 0, onPaper(tour, 0.45, 0.35));
    addResource(tour, 1, onPaper(tour, 0.45, 0.65));
    tour.rest(Tour::Seconds(1)); // for their pictures
    tour.picture("carte-ressource");
    tour.press(*drawerOfPaper(tour).find("collapseButton"));
}

} // namespace

void makeAMap(Tour& tour)
{
    tour.press("bookToolsBtn");
    tour.press("mapsButton");
    tour.see("newMapBtn");
    tour.picture("cartes-aucune");
    tour.press("newMapBtn");
    tour.type("mapNameTxt", "Les séismes");
    makeNodes(tour);
    join(tour, "Séismes", "Ondes", "envoie des");
    tour.press("colorPicker");
    tour.picture("carte-lien");
    tour.press("color9245");
    join(tour, "Ondes", "Dégâts", "causent");
    tour.press("closeButton");

    // Waiting for the title makes sure that the list is back before its picture is taken.
    tour.see("Les séismes");
    showBothWays(tour, "cartes");
    tour.press("Les séismes");
    showBothWays(tour, "carte");
    exportPdf(tour, "carte-exportee");
    leaveEditor(tour);
}

} // namespace app
