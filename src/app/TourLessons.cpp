/*
 * Drives the editor through making a lesson, playing it and exporting it, and later through
 * finding it again. makeALesson names the lesson, then adds its contents slide by slide, each
 * helper working on the slide that is open when it is called. findTheLesson searches for the very
 * title that makeALesson types, so it must run later in the same tour. Both start from the book
 * tools and end with leaveEditor.
 */
#include "app/TourEditors.h"

using namespace runtime;

namespace app {
namespace {

void makeASlideOfResources(Tour& tour)
{
    tour.press(*drawerOfPaper(tour).find("collapseButton"));
    addResource(tour, 0, onPaper(tour, 0.08, 0.12));
    tour.rest(Tour::Seconds(1)); // for its picture, which says how large it is
    // The first resource is stretched to end at 0.6 across, which leaves the strip from 0.66 on
    // free for the two that follow.
    tour.drag(tour.see("resizer").stageBox().center(), onPaper(tour, 0.6, 0.8));
    addResource(tour, 1, onPaper(tour, 0.66, 0.12));
    addResource(tour, 2, onPaper(tour, 0.66, 0.4));
    tour.press(*drawerOfPaper(tour).find("collapseButton"));
    tour.rest(Tour::Seconds(1));
    tour.type("commentTa", "Que remarquez-vous ?");
    showBothWays(tour, "cours-ressources");
}

// kind is the name of the button that makes the slide. It is waited for before the picture, so
// that the choices are on view when it is taken.
void addSlide(Tour& tour, const QString& kind)
{
    tour.press("newSlideBtn");
    tour.see(kind);
    tour.rest(Tour::Seconds(0.3));
    tour.picture("cours-nouvelle-page");
    tour.press(kind);
}

void makeAMapSlide(Tour& tour)
{
    addSlide(tour, "newMapSlideBtn");
    tour.drag(tour.see("createTool1").stageBox().center(), onPaper(tour, 0.4, 0.3));
    tour.press("Titre");
    // No field is named here: the text goes where the press on Titre has just led.
    tour.type("Nos questions");
}

void makeASlideOfText(Tour& tour)
{
    addSlide(tour, "newSimpleSlideBtn");
    tour.press("toolsBtn");
    tour.press("textTool");
    tour.press("textBtn");
    tour.picture("cours-outils");
    // A single point is a tap, not a stroke; the text editor it calls up is awaited before typing.
    tour.draw("annotationsBoard", { { 0.2, 0.3 } });
    tour.see("closeTextEditorButton");
    tour.type("À vos cahiers : dessinez un volcan.");
    tour.press("closeTextEditorButton");
    tour.press("toolsBtn");
    tour.type("slideNameTxt", "Au travail");
}

void playIt(Tour& tour)
{
    tour.press("previewBtn");
    tour.press("showPreviewBtn");
    showBothWays(tour, "cours-joue");
    tour.press("playRightBtn");
    tour.press("previewDrawingToolsTb");
    tour.press("markerBtn");
    tour.press("colorsBar3");
    // The fifth point repeats the first, which closes the rectangle from 0.1 to 0.4 across and 0.1
    // to 0.5 down.
    tour.draw("playBoard", { { 0.1, 0.1 }, { 0.4, 0.1 }, { 0.4, 0.5 }, { 0.1, 0.5 }, { 0.1, 0.1 } });
    showBothWays(tour, "cours-dessins");
    tour.press("previewBtn");
}

} // namespace

void makeALesson(Tour& tour)
{
    tour.press("bookToolsBtn");
    tour.press("lessonButton");
    tour.see("newMapBtn");
    tour.picture("cours-aucun");
    tour.press("newMapBtn");
    tour.type("courseNameTxt", "Les volcans en classe");
    makeASlideOfResources(tour);
    makeAMapSlide(tour);
    makeASlideOfText(tour);
    // This needs all the slides made above, as both names must be found.
    tour.dragTo("slide3", "slide2");
    showBothWays(tour, "cours");
    playIt(tour);
    exportPdf(tour, "cours-exporte");
    leaveEditor(tour);
}

void findTheLesson(Tour& tour)
{
    tour.press("bookToolsBtn");
    tour.press("lessonButton");
    tour.see("Les volcans en classe");
    showBothWays(tour, "cours-liste");
    tour.press("Les volcans en classe");
    tour.press("previewBtn");
    tour.press("playRightBtn");
    tour.rest(Tour::Seconds(1));
    showBothWays(tour, "cours-retrouve");
    leaveEditor(tour);
}

} // namespace app
