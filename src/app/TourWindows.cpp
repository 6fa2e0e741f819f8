/*
 * Tour steps that open media from the pages: two from marks, and between them a gallery that is
 * added as a user resource first. openWindows() goes one page on for its last mark and one back,
 * so the next step finds the page on which this one began.
 */
#include "app/TourSteps.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/RequestController.h"
#include "runtime/values/Json.h"

namespace app {
namespace {

using runtime::Value;

constexpr Tour::Seconds ForAFile{ 3 }; // until movies live and pictures are read

void open(Tour& tour, const QString& mark, const QString& picture)
{
    tour.press(mark);
    tour.see("closeButton");
    tour.rest(ForAFile);
    showBothWays(tour, picture);
    tour.press("closeButton");
}

// Books have galleries only among their user's resources.
void leafThroughAGallery(Tour& tour)
{
    auto& page = tour.see("pageViewer");
    const auto pictures = runtime::json::parse(
        R"([{ "use": "launch_file", "filename": "zarn:/ressources/galerie/galerie.xml" }])");
    const auto request = std::make_shared<engine::AddResourceRequest>();
    request->setRequest(Value::object({ { "resource_type", "gallery" },
        { "title", "Quatre images de la Terre" }, { "assets", *pictures } }));
    // The id of the gallery exists only once the request has answered, so the event that plays it
    // is sent from the callback. It names the gallery by that id and its type code.
    engine::runRequest(page, request, [&page](engine::ITabroRequest& added) {
        const auto gallery
            = Value::object({ { "resource_id", added.data() }, { "resource_type_code", "gallery" } });
        page.dispatch(
            engine::BookNavigationEvent(engine::BookNavigationEvent::PLAY_RESOURCE_REQUEST, gallery, true));
    });
    tour.rest(ForAFile);
    // Moves the gallery on before the pictures are taken.
    tour.press("nextButton");
    showBothWays(tour, "galerie");
    tour.press("closeButton");
}

} // namespace

void openWindows(Tour& tour)
{
    open(tour, "Les mots du volcan, au bon endroit", "animation");
    leafThroughAGallery(tour);
    tour.press("nextPage");
    open(tour, "Le simulateur d’éruptions", "page-web");
    tour.press("prevPage");
}

} // namespace app
