/*
 * Holds the whole tour in order: a pupil signs in, looks at the library and the menu, reads a book
 * and signs out, then a teacher signs in and goes through a class. walk calls the parts one after
 * the other, and each relies on the screen that the previous one leaves. Steps are expected to
 * begin and end in landscape, which showBothWays restores after its upright picture.
 */
#include "app/TourSteps.h"

namespace app {
namespace {

// The variables let a tour use other accounts. The default stands in only when a variable is not
// set; one that is set but empty is typed as empty.
void signIn(Tour& tour, const QString& login)
{
    tour.type("loginTI", login);
    tour.type("pwdTI", qEnvironmentVariable("TESSARO_TOUR_PASSWORD", "tessaro"));
    tour.picture("identification");
    tour.press("connectBtn");
}

void signInAsPupil(Tour& tour)
{
    tour.see("studentBtn");
    tour.picture("profil");
    tour.press("studentBtn");
    tour.rest(Tour::Seconds(0.4));
    // Pressed before anything is typed, to picture how empty fields are answered; signIn then
    // fills them.
    tour.press("connectBtn");
    tour.picture("champs-vides");
    signIn(tour, qEnvironmentVariable("TESSARO_TOUR_LOGIN", "eleve"));
}

void signInAsTeacher(Tour& tour)
{
    tour.press("teacherBtn");
    tour.rest(Tour::Seconds(0.4));
    signIn(tour, qEnvironmentVariable("TESSARO_TOUR_TEACHER", "professeur"));
}

void lookAtTheLibrary(Tour& tour)
{
    tour.see("btnDL");
    tour.rest(Tour::Seconds(1)); // for the covers
    tour.picture("bibliotheque");
    tour.press("btnDL");
    // A missing progress bar alone could mean that the download has not begun, so the book's menu
    // must answer too.
    tour.waitFor("a downloaded book", [&] { return !tour.sees("progressBar") && tour.canPress("menuBtn"); });
    tour.picture("manuel-telecharge");

    tour.turn(Portrait);
    tour.picture("bibliotheque-portrait");
    tour.press("listBtn");
    tour.picture("liste-portrait");
    tour.turn(Landscape);
    tour.picture("liste");
    tour.press("infoBtn");
    tour.see("closeBtn");
    tour.picture("informations");
    tour.press("closeBtn");
    tour.press("btnRemove");
    tour.press("yesBtn");
    tour.picture("suppression");
    // The removal is called off at its last question, since readABook needs this book.
    tour.press("cancelBtn");
    tour.press("gridBtn");
}

void lookAtTheMenu(Tour& tour)
{
    tour.press("menuBtn");
    tour.see("aboutBtn");
    tour.picture("menu");
    tour.press("aboutBtn");
    tour.picture("a-propos");
    tour.back();
    tour.press("menuBtn");
    tour.press("helpBtn");
    tour.picture("aide");
    tour.press("backBtn");
}

void closeTheBook(Tour& tour)
{
    tour.back();
    tour.picture("quitter");
    // The first attempt to leave is called off after its picture; backToLibrary then really
    // leaves.
    tour.press("cancelButton");
    tour.press("backToLibrary");
}

void openTheShelf(Tour& tour)
{
    tour.see("image");
    tour.rest(Tour::Seconds(0.5));
    tour.press("image");
    tour.see("cover");
}

// At its first lesson, which closes the index.
void openTheBookAgain(Tour& tour)
{
    openTheShelf(tour);
    tour.rest(Tour::Seconds(0.5));
    tour.press("cover");
    auto& index = tour.see("bookIndex");
    // The index can be there before its lines are. The search stays inside it, so a lbl elsewhere
    // is not pressed.
    tour.waitFor("the lines of the index", [&] { return index.find("lbl") != nullptr; });
    tour.press(*index.find("lbl"));
}

// The order matters: searchResources deletes one of the resources that addOwnMaterial saves, and
// leafing goes forward from lookAtFigures to readTheAnnexes. The book is closed and opened again
// before findTheLesson, which shows that the lesson outlasts it.
void readABook(Tour& tour)
{
    openTheShelf(tour);
    tour.picture("etagere");
    tour.press("creditsBtn");
    tour.picture("credits");
    tour.press("loader");
    tour.turn(Portrait);
    tour.picture("etagere-portrait");
    tour.turn(Landscape);
    tour.rest(Tour::Seconds(0.25));
    tour.press("cover");
    readPages(tour);
    drawOnPages(tour);
    addOwnMaterial(tour);
    makeAMap(tour);
    searchResources(tour);
    makeALesson(tour);
    lookAtFigures(tour);
    readTheAnnexes(tour);
    doExercises(tour);
    handAnExerciseIn(tour);
    closeTheBook(tour);

    openTheBookAgain(tour);
    findTheLesson(tour);
    tour.press("backToLibrary");
}

void teach(Tour& tour)
{
    openTheBookAgain(tour);
    lookAtAClass(tour);
    giveAnExercise(tour);
    lookAtWhatIsHandedIn(tour);
}

void signOut(Tour& tour)
{
    tour.press("profilBtn");
    tour.see("yesBtn");
    tour.picture("deconnexion");
    tour.press("yesBtn");
    // The choice of profile must be back before signInAsTeacher can press its button.
    tour.see("studentBtn");
}

} // namespace

// Expects landscape on entry, as the first picture is taken without turning. The name cartes, for
// example, gives cartes and cartes-portrait.
void showBothWays(Tour& tour, const QString& picture)
{
    tour.picture(picture);
    tour.turn(Portrait);
    tour.picture(picture + "-portrait");
    tour.turn(Landscape);
}

// The pupil comes before the teacher, so that handAnExerciseIn has run by the time teach reaches
// lookAtWhatIsHandedIn. lookAtButtons draws on its own stage and can stand last.
void walk(Tour& tour)
{
    signInAsPupil(tour);
    lookAtTheLibrary(tour);
    lookAtTheMenu(tour);
    readABook(tour);
    signOut(tour);
    signInAsTeacher(tour);
    teach(tour);
    lookAtButtons(tour);
}

} // namespace app
