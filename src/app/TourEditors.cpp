/*
 * Gathers the steps that the tours of several editors share. Places on the sheet are worked out
 * from the view named backGround and given in stage coordinates, as Tour::drag expects them.
 */
#include "app/TourEditors.h"

#include "runtime/components/List.h"
#include "runtime/system/FileDialog.h"

using namespace runtime;

namespace app {
namespace {

// A pupil who takes the proposed name.
class TemporaryPlace : public FileDialog {
protected:
    // Answers at once, since the tour can't work a dialog of the system. The file goes to the
    // temporary folder.
    void ask(Purpose, const QString& name, const Chosen& chosen) override
    {
        chosen(QDir::temp().filePath(name));
    }
};

} // namespace

QPointF onPaper(Tour& tour, double x, double y)
{
    // Measured at each call, because a turn moves and resizes the paper; 0.5, 0.5 stays its
    // middle.
    const auto paper = tour.see("backGround").stageBox();
    return paper.topLeft() + QPointF(x * paper.width(), y * paper.height());
}

View& drawerOfPaper(Tour& tour)
{
    // Searches from the paper's parent, as the page has a drawer of the same name that a search of
    // the whole stage could find.
    return *tour.see("backGround").parent()->find("resourcesPanel");
}

void addResource(Tour& tour, int row, QPointF place)
{
    auto& list = dynamic_cast<List&>(*drawerOfPaper(tour).find("list"));
    // The row may not have been made yet, and its picture can't be looked up before.
    tour.waitFor("the drawer", [&] { return list.rowAt(row) != nullptr; });
    tour.rest(Tour::Seconds(0.5)); // for its signs
    tour.drag(list.rowAt(row)->find("img")->stageBox().center(), place);
}

void exportPdf(Tour& tour, const QString& picture)
{
    // Must come before the export asks for a file, and stays in place afterwards.
    FileDialog::replace(std::make_unique<TemporaryPlace>());
    tour.press("exportPdfBtn");
    tour.see("confirmBtn");
    showBothWays(tour, picture);
    tour.press("confirmBtn");
}

void leaveEditor(Tour& tour)
{
    tour.press("closeButton");
    tour.rest(Tour::Seconds(0.5)); // or it would be a double tap, which closes the document alone
    tour.press("closeButton");
    tour.press("bookToolsBtn");
}

} // namespace app
