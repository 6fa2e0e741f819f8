#include "app/TourSteps.h"
#include "engine/core/Player.h"
#include "runtime/components/List.h"
#include "runtime/system/FileDialog.h"

#include <QDir>

using namespace runtime;

namespace app {
namespace {

// A pupil who takes the proposed name.
class TemporaryPlace : public FileDialog {
protected:
    void ask(Purpose, const QString& name, const Chosen& chosen) override
    {
        chosen(QDir::temp().filePath(name));
    }
};

QPointF onPaper(Tour& tour, double x, double y) // in parts of it
{
    const auto paper = tour.see("backGround").stageBox();
    return paper.topLeft() + QPointF(x * paper.width(), y * paper.height());
}

void addNode(Tour& tour, const QString& tool, QPointF place, const QString& title)
{
    tour.drag(tour.see(tool).stageBox().center(), place);
    tour.press("Titre");
    tour.type(title);
}

View& drawer(Tour& tour) // of the map, not that of the page
{
    return *tour.see("backGround").parent()->find("resourcesPanel");
}

// What the pupil has added last stands first.
void addResource(Tour& tour, int row, QPointF place)
{
    auto& list = dynamic_cast<List&>(*drawer(tour).find("list"));
    tour.waitFor("the drawer", [&] { return list.rowAt(row) != nullptr; });
    tour.rest(Tour::Seconds(0.5)); // for its signs
    tour.drag(list.rowAt(row)->find("img")->stageBox().center(), place);
}

void join(Tour& tour, const QString& from, const QString& to, const QString& label)
{
    tour.press(from);
    tour.drag(tour.see("linkDefObj").stageBox().center(), tour.see(to).stageBox().center());
    tour.type(label);
}

void lookForMore(Tour& tour)
{
    tour.press(*drawer(tour).find("newResourceBtn"));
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
    tour.press(*drawer(tour).find("collapseButton"));
    lookForMore(tour);
    addResource(tour, 0, onPaper(tour, 0.45, 0.35));
    addResource(tour, 1, onPaper(tour, 0.45, 0.65));
    tour.rest(Tour::Seconds(1)); // for their pictures
    tour.picture("carte-ressource");
    tour.press(*drawer(tour).find("collapseButton"));
}

void exportIt(Tour& tour)
{
    FileDialog::replace(std::make_unique<TemporaryPlace>());
    tour.press("exportPdfBtn");
    tour.see("confirmBtn");
    showBothWays(tour, "carte-exportee");
    tour.press("confirmBtn");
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

    tour.see("Les séismes");
    showBothWays(tour, "cartes");
    tour.press("Les séismes");
    showBothWays(tour, "carte");
    exportIt(tour);
    tour.press("closeButton");
    tour.press("closeButton");
    tour.press("bookToolsBtn");
}

} // namespace app
