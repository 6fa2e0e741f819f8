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
}

} // namespace app
