/*
 * Goes through the classes as a pupil who hands an exercise in and as a teacher who gives one and
 * looks at the work. The classes are a web page, pressed at fixed points of the window, while
 * exercises open in views that are found by name.
 */
#include "app/TourSteps.h"

namespace app {
namespace {

// On the page of the stand-in's classes.
constexpr QPointF BackToTheBook{ 80, 28 }, FirstExercise{ 810, 156 }, FirstPupil{ 190, 210 },
    FirstOffer{ 810, 364 };

void openTheClasses(Tour& tour, const QString& picture)
{
    tour.press("virtualClassesBtn");
    tour.rest(Tour::Seconds(2)); // the engine starts
    showBothWays(tour, picture);
}

void closeTheExercise(Tour& tour, const QString& picture)
{
    tour.press("closeButton");
    // The web page has no views to wait for, so the time is fixed.
    tour.rest(Tour::Seconds(1));
    tour.picture(picture);
    tour.pressPage(BackToTheBook);
}

} // namespace

void handAnExerciseIn(Tour& tour)
{
    openTheClasses(tour, "classe");
    tour.pressPage(FirstExercise);
    // The first press waits until the exercise has opened from the page.
    for (const auto* option : { "MMC_1_1", "MMC_2_2", "MMC_3_2" })
        tour.press(option);
    tour.picture("classe-exercice");
    closeTheExercise(tour, "classe-rendu");
}

void giveAnExercise(Tour& tour)
{
    tour.press("collapseButton"); // of the drawer
    tour.dragTo("Les mots de la mer", "resourceSidePanel");
    tour.press("collapseButton");
    openTheClasses(tour, "classe-professeur");
    tour.pressPage(FirstOffer);
    tour.rest(Tour::Seconds(0.5));
    tour.picture("classe-donner");
}

// Begins on the page of the classes, where giveAnExercise ends, and doesn't open it itself.
void lookAtWhatIsHandedIn(Tour& tour)
{
    tour.pressPage(FirstPupil);
    tour.see("MMC_1_1");
    tour.rest(Tour::Seconds(1));
    tour.picture("classe-travail");
    closeTheExercise(tour, "classe-retour");
}

} // namespace app
