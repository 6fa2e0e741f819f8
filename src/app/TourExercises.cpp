#include "app/TourSteps.h"

namespace app {
namespace {

void leafBackTo(Tour& tour, const QString& mark)
{
    for (int waits = 1; !tour.sees(mark); ++waits) {
        if (waits % 5 == 0)
            tour.press("prevPage");
        tour.rest(Tour::Seconds(0.5));
    }
}

void openExercise(Tour& tour, const QString& title)
{
    leafBackTo(tour, title);
    tour.press(title);
    tour.see("checkButton");
}

void tick(Tour& tour)
{
    openExercise(tour, "Vrai ou faux ?");
    for (const auto* option : { "q1_faux", "q2_vrai", "q3_faux", "q4_faux" })
        tour.press(option);
    tour.press("checkButton");
    tour.picture("exercice-choix");
    tour.press("closeButton");
}

void fillIn(Tour& tour)
{
    openExercise(tour, "Les mots justes");
    tour.picture("exercice-texte");
    const std::pair<const char*, const char*> answers[] = { { "fill_1", "magma" }, { "fill_2", "chambre" },
        { "fill_3", "cheminee" }, { "fill_4", "Cratère" }, { "fill_5", "lave" }, { "fill_6", "gaz" },
        { "fill_7", "cendres" }, { "fill_libre", "À cause des gaz qui restent dans le magma." } };
    for (const auto& [gap, text] : answers)
        tour.type(gap, text);
    tour.press("keyPadButton");
    tour.picture("exercice-clavier");
    for (const auto* title : { "exercice-verifie", "exercice-un-essai", "exercice-fini" }) {
        tour.press("checkButton");
        tour.picture(title);
    }
    tour.press("solutionsButton");
    tour.picture("exercice-solutions");
    tour.press("answersButton");
    tour.press("closeButton");

    openExercise(tour, "Les mots justes"); // as it was left
    tour.picture("exercice-retrouve");
    tour.turn(Portrait);
    tour.picture("exercice-portrait");
    tour.turn(Landscape);
    tour.press("closeButton");
}

void choose(Tour& tour)
{
    openExercise(tour, "Je lis un sismogramme");
    tour.press("Le sismogramme");
    tour.picture("exercice-image");
    tour.press("Le sismogramme");
    tour.press("lire_heure");
    tour.press("tend_2");
    tour.picture("exercice-liste");
    tour.press("12 secondes");
    tour.press("checkButton");
    tour.turn(Portrait);
    tour.picture("exercice-liste-portrait");
    tour.turn(Landscape);
    tour.press("closeButton");
}

} // namespace

void doExercises(Tour& tour)
{
    choose(tour);
    fillIn(tour);
    tick(tour);
}

} // namespace app
