/*
 * Ties kinds of resources to what opens them, as one constant table that allPlayers() hands out by
 * reference. A row joins names and numbers with a request or a notice, with traits, and with
 * either a factory for a player or a method of ResourcesMediator. Several names or numbers may
 * share a row: "link_web" and "browser", or 7 and 23, lead to the same browser request.
 */
#include "engine/AllPlayers.h"

#include "engine/core/ResourcesMediator.h"
#include "engine/exercises/viewer/ExerciseMediator.h"
#include "engine/lessons/LessonsMediator.h"
#include "engine/maps/MapsMediator.h"
#include "engine/panel/ResourcesPanelMediator.h"
#include "engine/players/browser/BrowserResourceMediator.h"
#include "engine/players/crop/CropMediator.h"
#include "engine/players/gallery/GalleryFactory.h"
#include "engine/players/image/SwfFactory.h"
#include "engine/players/ina/InaMediator.h"
#include "engine/players/karaoke/KaraokeFactory.h"
#include "engine/players/video/MediaFactories.h"

namespace engine {

// A row without a player says that its resources can't be opened yet.
const ResourcePlayers& allPlayers()
{
    using Open = BookApplicationEvent;
    // Traits are joined with |, as in the video row, which has both ClosesCalculator and IsHeard;
    // Plain stands alone in its rows.
    constexpr auto Plain = ResourcePlayer::Plain;
    constexpr auto ClosesCalculator = ResourcePlayer::ClosesCalculator;
    constexpr auto IsMadeAnew = ResourcePlayer::IsMadeAnew;
    constexpr auto IsHeard = ResourcePlayer::IsHeard;

    // Fields go by position, so a row without a player still needs nullptr before its method:
    // pages go to openPage, "ani" to showAlert. No name or number occurs in two rows.
    static const ResourcePlayers players{
        { { "exercise" }, { 5 }, Open::OPEN_EXERCISE_PLAYER_REQUEST, Plain, makePlayer<ExerciseFactory> },
        { { "video" }, { 2 }, Open::OPEN_VIDEO_PLAYER_REQUEST, ClosesCalculator | IsHeard,
            makePlayer<VideoFactory> },
        { { "audio" }, { 1 }, Open::OPEN_AUDIO_PLAYER_REQUEST, IsHeard, makePlayer<AudioFactory> },
        { { "img" }, { 3 }, Open::OPEN_SWF_PLAYER_REQUEST, ClosesCalculator, makePlayer<SwfFactory> },
        { { "gallery" }, { 24 }, Open::OPEN_GALLERY_PLAYER_REQUEST, ClosesCalculator,
            makePlayer<GalleryFactory> },
        { { "karaoke" }, { 25 }, Open::OPEN_KARAOKE_REQUEST, ClosesCalculator | IsHeard,
            makePlayer<KaraokeFactory> },
        { { "crop" }, { 26 }, Open::OPEN_CROP_REQUEST, ClosesCalculator, makePlayer<CropFactory> },
        { { "ina" }, { 40 }, Open::OPEN_INA_REQUEST, IsHeard, makePlayer<InaFactory> },
        { { "external" }, { 8 }, Open::OPEN_EXTERNAL_PLAYER_REQUEST, Plain, makePlayer<ExternalFactory> },
        { { "link_web", "browser" }, { 7, 23 }, Open::OPEN_BROWSER_REQUEST, ClosesCalculator,
            makePlayer<BrowserFactory> },
        { { "collection" }, { 20 }, Open::OPEN_COLLECTION_PLAYER_REQUEST, ClosesCalculator,
            makePlayer<panel::ResourcesPanelFactory> },
        { { "cmap" }, { 11 }, Open::OPEN_MAPS_PLAYER_REQUEST, ClosesCalculator | IsMadeAnew,
            makePlayer<maps::MapsFactory> },
        { { "lesson" }, { 9 }, Open::OPEN_LESSONS_PLAYER_REQUEST, ClosesCalculator | IsMadeAnew,
            makePlayer<lessons::LessonsFactory> },
        { { "link_in", "hidden_link", "page" }, { 6, 14 }, Open::OPEN_PAGE_REQUEST, ClosesCalculator, nullptr,
            &ResourcesMediator::openPage },
        { { "ani" }, { 4 }, notice::ShowAlert, Plain, nullptr, &ResourcesMediator::showAlert },
    };
    // Built on the first call and kept to the end of the program, so callers may hold on to the
    // reference.
    return players;
}

} // namespace engine
