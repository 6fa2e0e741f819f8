#include "app/TourSteps.h"

namespace app {
namespace {

void showBothWays(Tour& tour, const QString& picture)
{
    tour.picture(picture);
    tour.turn(Portrait);
    tour.picture(picture + "-portrait");
    tour.turn(Landscape);
}

void playAFilm(Tour& tour)
{
    tour.press("Du magma à la lave"); // marks go by the titles of what they open
    tour.see("videoDisplay");
    tour.press("playPauseButton");
    tour.rest(Tour::Seconds(3));
    tour.press("playPauseButton");
    showBothWays(tour, "film");
    tour.press("closeButton");
}

void hearASound(Tour& tour)
{
    tour.press("Le grondement d’une éruption");
    tour.press("volumeSliderToggle");
    tour.picture("son");
    tour.press("closeButton");
}

} // namespace

void playMedia(Tour& tour)
{
    playAFilm(tour);
    hearASound(tour);
}

} // namespace app
