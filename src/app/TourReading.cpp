/*
 * Leads through the reading of a book: index, collections, links, bookmarks, note sets, drawer,
 * zoom, cropped figures and the comparison of pictures. The steps share the page in view, and each
 * starts where the one before left it. leafTo finds marks by turning pages forward only, so steps
 * that use it have to follow the order of the book. Helpers that turn the screen upright bring it
 * back to landscape.
 */
#include "app/TourSteps.h"

#include "runtime/components/TextInput.h"

namespace app {
namespace {

constexpr Tour::Seconds ForAPage{ 0.5 }; // to be read and drawn

// The page is known by the label in the search field, compared without surrounding spaces. The
// text is read afresh at each try, and the cast throws if the view of that name is no text input.
void waitForPage(Tour& tour, const QString& label)
{
    const auto& field = dynamic_cast<runtime::TextInput&>(tour.see("searchInputText"));
    tour.waitFor("page " + label, [&] { return field.text().trimmed() == label; });
    tour.rest(ForAPage); // which follows its label
}

// It is open when a book is opened.
void useTheIndex(Tour& tour)
{
    tour.see("bookIndex");
    tour.rest(ForAPage); // for its pictures
    tour.picture("sommaire");
    tour.turn(Portrait);
    tour.rest(ForAPage);
    tour.picture("sommaire-portrait");
    tour.press("lbl");
    waitForPage(tour, "4");
    tour.turn(Landscape);
    // Upright, one page is shown, here 4; in landscape it becomes the spread 4 - 5. Going back
    // then moves by spreads, to 2 - 3 and to the cover with page 1. Each label is awaited so that
    // no press falls while a page is still turning.
    waitForPage(tour, "4 - 5");
    tour.press("prevPage");
    waitForPage(tour, "2 - 3");
    tour.press("prevPage");
    waitForPage(tour, "Couverture - 1");
}

void lookAtTheCollections(Tour& tour)
{
    tour.press("resourcesBtn");
    tour.rest(ForAPage); // for its signs
    tour.picture("types-de-ressources");
    tour.press("favoritesBtn");
    tour.see("closeBtn");
    showBothWays(tour, "ressources-aide");
    tour.press("closeBtn");
    tour.picture("ressources-favoris");
    tour.press("closeButton");
    tour.turn(Portrait);
    tour.picture("types-de-ressources-portrait");
    tour.turn(Landscape);
    tour.rest(ForAPage);
    tour.press("resourcesBtn");
}

// Until a page has that mark.
void leafTo(Tour& tour, const QString& mark)
{
    for (int waits = 1; !tour.sees(mark); ++waits) {
        // A page gets time to show its marks before it is left. The first press comes after four
        // rests, or 2 seconds, and later ones after five, or 2.5 seconds. Pages are never turned
        // back, so the mark must be on this page or a later one.
        if (waits % 5 == 0) // it isn't on this one
            tour.press("nextPage");
        tour.rest(ForAPage);
    }
}

void followALink(Tour& tour)
{
    leafTo(tour, "10 - 11");
    tour.press("10 - 11"); // marks go by the titles of what they open
    tour.see("backTopBar");
    tour.rest(ForAPage);
    tour.picture("lien-suivi");
    tour.press("backTopBar");
    // The bar is there only while a link has been followed, so its going shows that the return is
    // done.
    tour.waitFor("the page that the link has led away from", [&] { return !tour.sees("backTopBar"); });
}

void keepABookmark(Tour& tour)
{
    tour.press("favoriteButton");
    tour.picture("menu-signet");
    tour.press("toggleBtn");
    // The menu is opened a second time, as the bookmark has to be set before the list can show
    // one.
    tour.press("favoriteButton");
    tour.press("showBtn");
    tour.see("deleteAll");
    tour.picture("signets");
    tour.press("deleteAll");
    tour.press("topBar"); // beside the list, which closes it
}

void zoom(Tour& tour)
{
    tour.pinch("pageViewer", 2.5);
    tour.picture("zoom");
    tour.press("resetZoomBtn");
    tour.picture("double-page");
}

// The figure is cropped and drawn on, closed, then opened again to show that both are kept. The
// second opening needs no leafing, since its mark is still on the page in view.
void workOnACrop(Tour& tour)
{
    const auto* figure = "Deux types d’éruptions";
    leafTo(tour, figure);
    tour.press(figure);
    tour.see("areaDisplay");
    tour.rest(ForAPage);
    tour.picture("figure");
    tour.press("activateButton");
    tour.drag(tour.see("rightButton"), { -420, 0 });
    tour.picture("figure-recadree");
    tour.press("drawingToolsButton");
    tour.press("markerBtn");
    tour.drag(tour.see("annotationsBoard"), { -200, -60 });
    tour.picture("figure-dessinee");
    tour.press("closeButton");
    tour.press(figure);
    tour.see("areaDisplay");
    tour.rest(ForAPage);
    tour.picture("figure-retrouvee");
    tour.press("closeButton");
}

void comparePictures(Tour& tour)
{
    tour.press("comparatorPanel");
    tour.see("backButton");
    tour.picture("comparateur-vide");
    tour.press("backButton");
    // The marks are listed in the order of the book, because leafTo cannot go back. The first is
    // the figure used by workOnACrop, which ends on its page.
    for (const auto* mark :
        { "Deux types d’éruptions", "Le fond des océans", "Les grands courants de surface" }) {
        leafTo(tour, mark);
        tour.dragTo(mark, "comparatorPanel");
    }
    tour.press("comparatorPanel");
    tour.see("activateButton");
    tour.rest(ForAPage);
    tour.picture("comparateur");
    tour.press("VerticalAlignButtonSkin");
    tour.press("activateButton");
    tour.drag(tour.see("rightButton"), { -120, 0 });
    tour.picture("comparateur-recadre");
    tour.press("backButton");
}

void nameASet(Tour& tour)
{
    tour.press("annotationsPanel");
    tour.press("newBtn");
    tour.type("textInput", "Exposé sur les volcans");
    tour.picture("jeu-nouveau");
    tour.press("saveBtn");
    tour.press("annotationsPanel");
    tour.press("Exposé sur les volcans"); // the one in view: it offers to be renamed and removed
    tour.picture("jeux");
    tour.press("deleteBtn");
    tour.picture("jeu-suppression");
    // Only the question is shown; the set itself stays.
    tour.press("cancelButton");
}

void putAside(Tour& tour)
{
    tour.press("collapseButton");
    tour.picture("tiroir-vide");
    tour.dragTo("Le grondement d’une éruption", "resourceSidePanel");
    tour.picture("tiroir");
    tour.press("collapseButton");
}

void readUpright(Tour& tour)
{
    // In this orientation nextPage goes one page on, and the tour does not turn back, so later
    // steps start from there.
    tour.turn(Portrait);
    tour.rest(ForAPage);
    tour.picture("page-portrait");
    tour.press("nextPage");
    tour.picture("page-suivante-portrait");
    tour.pinch("pageViewer", 2);
    tour.picture("zoom-portrait");
    tour.press("annotationsPanel");
    tour.picture("jeux-portrait");
    tour.press("annotationsPanel");
    tour.press("collapseButton");
    tour.picture("tiroir-portrait");
    tour.press("collapseButton");
    tour.turn(Landscape);
}

} // namespace

// The page reached by nextPage must carry the marks that playMedia opens. playMedia comes back to
// it, and putAside later drags one of those same marks, the sound, into the drawer.
void readPages(Tour& tour)
{
    useTheIndex(tour);
    lookAtTheCollections(tour);
    followALink(tour);
    tour.press("nextPage");
    playMedia(tour);
    openWindows(tour);
    keepABookmark(tour);
    nameASet(tour);
    putAside(tour);
    zoom(tour);
    readUpright(tour);
}

// The crop goes first because comparePictures leafs on past its figure.
void lookAtFigures(Tour& tour)
{
    workOnACrop(tour);
    comparePictures(tour);
}

void readTheAnnexes(Tour& tour)
{
    const auto* clip = "Flash spécial : le volcan se réveille";
    leafTo(tour, clip);
    tour.press(clip);
    tour.see("inaBtn");
    showBothWays(tour, "extrait-de-radio");
    tour.press("closeButton");
}

} // namespace app
