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

// They look like all others, whichever format the publisher has written them in.
void answerOlderOnes(Tour& tour)
{
    leafBackTo(tour, "La répartition des séismes");
    tour.press("La répartition des séismes");
    for (const auto* option : { "TF_1_1", "TF_2_2", "TF_3_1", "TF_4_1" })
        tour.press(option);
    tour.press("checkButton");
    tour.picture("exercice-ancien-tableau");
    tour.press("closeButton");

    leafBackTo(tour, "Je calcule");
    tour.press("Je calcule");
    const std::pair<const char*, const char*> answers[]
        = { { "fill_1", "3000" }, { "fill_2", "500" }, { "fill_3", "8" }, { "fill_4", "30" } };
    for (const auto& [gap, text] : answers)
        tour.type(gap, text);
    tour.press("checkButton");
    tour.picture("exercice-ancien-calcul");
    tour.turn(Portrait);
    tour.picture("exercice-ancien-portrait");
    tour.turn(Landscape);
    tour.press("closeButton");
}

} // namespace

void doExercises(Tour& tour)
{
    leafBackTo(tour, "Je lis un sismogramme");
    tour.press("Je lis un sismogramme");
    tour.see("checkButton");
    tour.press("lire_heure");
    tour.press("checkButton");
    tour.picture("exercice");
    tour.turn(Portrait);
    tour.picture("exercice-portrait");
    tour.turn(Landscape);
    tour.press("closeButton");
    answerOlderOnes(tour);
}

} // namespace app
