/*
 * Opens a film, a sound and a text with its recording by their marks, and closes each again. Each
 * helper ends on the page where it began, because the next one looks for its mark there.
 */
#include "app/TourSteps.h"

namespace app {
namespace {

void playAFilm(Tour& tour)
{
    tour.press("Du magma à la lave"); // marks go by the titles of what they open
    tour.see("videoDisplay");
    tour.press("playPauseButton");
    tour.rest(Tour::Seconds(3));
    // Paused first, so that both pictures show the same moment of the film.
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

void followAText(Tour& tour)
{
    tour.press("nextPage");
    tour.press("Pline le Jeune raconte le Vésuve");
    tour.press("tapescriptButton");
    tour.press("playPauseButton");
    tour.rest(Tour::Seconds(2));
    showBothWays(tour, "karaoke");
    tour.press("closeButton");
    tour.press("prevPage");
}

} // namespace

void playMedia(Tour& tour)
{
    playAFilm(tour);
    hearASound(tour);
    followAText(tour);
}

} // namespace app
