/*
 * Draws on a page with each tool, turns the page and comes back, and then erases everything, first
 * in landscape and then in portrait. A table holds the plain strokes; notes, texts and masks need
 * steps of their own. Points are parts of the page viewer, so the same values serve both
 * orientations.
 */
#include "app/TourSteps.h"

namespace app {
namespace {

struct Stroke {
    const char* tool;
    QStringList choices; // in its panel
    std::vector<QPointF> way; // over the page
};

// The ways lie apart on the page, from 0.2 of its height down to 0.65, so that each stroke can be
// told from the others in the pictures.
const Stroke strokes[] = {
    { "markerBtn", { "colorsBar2", "sizesBar2" }, { { 0.1, 0.2 }, { 0.4, 0.2 } } },
    { "pencilBtn", { "colorsBar2", "sizesBar2" },
        { { 0.1, 0.3 }, { 0.2, 0.4 }, { 0.3, 0.3 }, { 0.4, 0.4 } } },
    { "lineBtn", { "colorsBar3", "sizesBar3", "arrowsBar3" }, { { 0.1, 0.5 }, { 0.4, 0.45 } } },
    { "squareShapeBtn", { "colorsBar4", "alphasBar2" }, { { 0.1, 0.55 }, { 0.2, 0.65 } } },
    { "roundShapeBtn", { "colorsBar5", "alphasBar3" }, { { 0.25, 0.55 }, { 0.4, 0.65 } } },
};

void drawWithEveryTool(Tour& tour)
{
    for (const auto& stroke : strokes) {
        tour.press(stroke.tool);
        for (const auto& choice : stroke.choices)
            tour.press(choice);
        // True only of the line, with its colour, size and arrow, so its picture is taken once in
        // each orientation.
        if (stroke.choices.size() > 2)
            tour.picture("outil-ligne");
        tour.draw("pageViewer", stroke.way);
    }

    tour.press("postitBtn");
    tour.press("colorsBar3");
    // A single point makes a tap.
    tour.draw("pageViewer", { { 0.55, 0.2 } });
    tour.rest(Tour::Seconds(0.1)); // it opens to be written
    tour.type("Les plaques bougent de quelques centimètres par an.");
    tour.picture("note");
    tour.press("saveBtn");

    tour.press("textBtn");
    tour.draw("pageViewer", { { 0.1, 0.75 } });
    // The button shows that the editor is open, so the text typed next has somewhere to go.
    tour.see("closeTextEditorButton");
    tour.type("À revoir pour le contrôle");
    tour.picture("bloc-de-texte");
    tour.press("closeTextEditorButton");
    tour.press("pointerBtn");
    tour.picture("dessins");

    // Comes after the picture of the drawings, over which the masks are drawn.
    for (const auto* mask : { "squareShapeMaskBtn", "roundShapeMaskBtn" }) {
        tour.press(mask);
        tour.draw("pageViewer", { { 0.1, 0.1 }, { 0.45, 0.7 } });
        tour.picture("cache");
    }
}

void turnThePageAndComeBack(Tour& tour)
{
    tour.press("nextPage");
    tour.picture("page-sans-dessin");
    tour.press("prevPage");
    tour.rest(Tour::Seconds(0.5));
    tour.picture("dessins-retrouves");
}

void eraseAll(Tour& tour)
{
    tour.press("deleteAll");
    tour.picture("tout-effacer");
    // Pressing deleteAll only brings up the question; this answers it.
    tour.press("confirmButton");
}

} // namespace

void drawOnPages(Tour& tour)
{
    tour.press("drawingToolsBtn");
    for (const auto orientation : { Landscape, Portrait }) {
        tour.turn(orientation);
        tour.rest(Tour::Seconds(0.5));
        drawWithEveryTool(tour);
        turnThePageAndComeBack(tour);
        eraseAll(tour);
    }
    // The loop ends in portrait. The second press on the tools' button then undoes the one at the
    // start.
    tour.turn(Landscape);
    tour.press("drawingToolsBtn");
}

} // namespace app
