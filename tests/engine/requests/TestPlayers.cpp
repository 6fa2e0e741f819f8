/*
 * Asks for what the players need to show a resource of the sample book: addresses of files, texts,
 * bytes of pages and saved settings. Resources are named by their code, which is turned into an id
 * before the request runs. Files are compared by name through fileAt(), whereas parts of pages
 * arrive as bytes and are compared with the same file read from the package. Where the book has no
 * fitting case, a test adds the resource itself.
 */
#include "SampleBookTest.h"

#include "books/ZarnMng.h"
#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/BrowserDataRequest.h"
#include "engine/requests/CropDataRequest.h"
#include "engine/requests/CropUserDataGetRequest.h"
#include "engine/requests/CropUserDataSetRequest.h"
#include "engine/requests/ExternalResourceDataRequest.h"
#include "engine/requests/GalleryDataRequest.h"
#include "engine/requests/InaDataRequest.h"
#include "engine/requests/KaraokeDataRequest.h"
#include "engine/requests/SwfDataRequest.h"
#include "engine/requests/VideoDataRequest.h"

namespace engine {
namespace {

using runtime::Value;

// What the players of the resources are given, from the sample book.
class Players : public SampleBookTest {
protected:
    template <class R>
    Value play(const char* code)
    {
        return run<R>(Value::object({ { "resource_id", idOf(code) } }));
    }

    // The file has to be in the package, as the result is used without a check.
    static Value packed(const char* name) { return *books::ZarnMng::getInstance().getFile(name); }
};

TEST_F(Players, GetAFile)
{
    const auto film = play<VideoDataRequest>("film-eruption");
    EXPECT_EQ(film["title"], "Du magma à la lave");
    EXPECT_EQ(fileAt(film["source"]), "eruption.mp4");

    // The code of the type is handed back with the source, so it is given here beside the id.
    const auto image = run<SwfDataRequest>(
        Value::object({ { "resource_id", idOf("volcan-image") }, { "resource_type_code", "img" } }));
    EXPECT_EQ(fileAt(image["source"]), "volcan.jpg");
    EXPECT_EQ(image["resource_type_code"], "img");

    EXPECT_EQ(fileAt(play<ExternalResourceDataRequest>("fiche")["source"]), "fiche-laboratoire.pdf");
    // A code that the book doesn't have ends in null, not in a row without a source.
    EXPECT_TRUE(play<ExternalResourceDataRequest>("none").isNull());
}

TEST_F(Players, GetPagesOfTheBookAndOfTheWeb)
{
    EXPECT_EQ(fileAt(play<BrowserDataRequest>("bouchon")["source"]), "bouchon.html");

    // The two simulators differ in where they are opened: the first stays in the window, the
    // second has to go to the browser.
    const auto inWindow = play<BrowserDataRequest>("simulateur");
    EXPECT_EQ(fileAt(inWindow["source"]), "index.html");
    EXPECT_FALSE(inWindow["forceExternal"].toBool());
    EXPECT_TRUE(play<BrowserDataRequest>("simulateur-navigateur")["forceExternal"].toBool());

    const auto site = play<BrowserDataRequest>("site");
    // Compared as a whole, so that an additional or missing key is noticed. An address of the web
    // is passed on unchanged and marked with web_url.
    EXPECT_EQ(runtime::json::write(site),
        R"({"title":"Le site du manuel","forceExternal":true,)"
        R"("source":"https://la-terre-en-mouvement.example/seismes","web_url":true})");
    // A note has no page to open, so only its title is left, without even an empty source.
    EXPECT_EQ(runtime::json::write(play<BrowserDataRequest>("note-volcans")), R"({"title":"Ma réponse"})");
}

TEST_F(Players, GetWhatBelongsTogether)
{
    const auto poem = play<KaraokeDataRequest>("poeme");
    EXPECT_EQ(fileAt(poem["media_file"]), "poeme.mp3");
    EXPECT_EQ(fileAt(poem["captions_file"]), "poeme.xml");
    EXPECT_EQ(fileAt(poem["image"]), "mer.jpg");
    EXPECT_EQ(poem["display"], "type1");
    // The sample text has an image and a display besides its sound, but no key for a title.
    EXPECT_FALSE(poem.has("title"));

    const auto news = play<InaDataRequest>("bulletin");
    EXPECT_EQ(fileAt(news["source"]), "bulletin.mp3");
    EXPECT_EQ(news["media_type"], "audio");
    EXPECT_EQ(news["diffuseur"], "Radio Collège");

    // Once with the gallery alone and once with an image as a second asset. The source has to be
    // the gallery both times.
    for (const auto* also : { "", R"(, {"use": "image", "filename": "zarn:/ressources/poeme/mer.jpg"})" }) {
        // The placeholder takes the additional asset, or nothing, before the list is parsed.
        const auto assets = runtime::json::parse(
            QString(R"([{"use": "launch_file", "filename": "zarn:/ressources/galerie/galerie.xml"}%1])")
                .arg(also));
        const auto id = run<AddResourceRequest>(
            Value::object({ { "resource_type", "gallery" }, { "title", "Images" }, { "assets", *assets } }));
        const auto gallery = run<GalleryDataRequest>(Value::object({ { "resource_id", id } }));
        EXPECT_EQ(gallery["title"], "Images");
        EXPECT_EQ(fileAt(gallery["source"]), "galerie.xml");
        // The gallery names its images relative to itself, so they must lie beside it under their
        // own names. ocean.jpg is not among the assets and still has to be there.
        EXPECT_EQ(fileAt(gallery["source"].toText().replace("galerie.xml", "ocean.jpg")), "ocean.jpg");
    }
}

TEST_F(Players, GetPartsOfPages)
{
    const auto solutions = play<CropDataRequest>("solutions-volcans");
    EXPECT_EQ(solutions["title"], "Les solutions de la page 8");
    // Places and sizes are parts of the whole page: the area starts at 0.02 and is 0.46 wide, so
    // it ends at 0.48 of the width.
    EXPECT_EQ(solutions["displayAreaX"], 0.02);
    EXPECT_EQ(solutions["displayAreaY"], 0.11);
    EXPECT_EQ(solutions["displayAreaPercentWidth"], 0.46);
    EXPECT_EQ(solutions["displayAreaPercentHeight"], 0.74);
    EXPECT_EQ(solutions["displayAreaSource"], packed("pages/p008-p009.swf"));
    // The page with the solutions comes from a file of its own, beside the plain one.
    EXPECT_EQ(solutions["displayAreaSourceCorrect"], packed("pages/p008-p009-solutions.swf"));

    const auto picture = play<CropDataRequest>("consignes");
    EXPECT_EQ(picture["title"], "Les gestes qui protègent");
    // Here an image is shown instead of a page, and in its full width.
    EXPECT_EQ(picture["displayAreaPercentWidth"], 1);
    EXPECT_EQ(picture["displayAreaSource"], packed("ressources/images/consignes.png"));

    // Makes an area that goes on from pages 8 and 9 to the page given as target1. Only that second
    // page changes between the calls.
    const auto capture = [&](const Value& nextPage) {
        const auto content = R"({"x": 80, "y": 10, "width": 40, "height": 20, "zoom_correct": true})";
        const auto id = run<AddResourceRequest>(Value::object({ { "resource_type", "crop" },
            { "content", content }, { "target", idOf("p008-p009") }, { "target1", nextPage } }));
        return run<CropDataRequest>(
            Value::object({ { "resource_id", id }, { "resource_type_code", "crop" } }));
    };
    const auto across = capture(idOf("p010-p011"));
    EXPECT_EQ(across["displayAreaSource"], packed("pages/p008-p009.swf"));
    EXPECT_EQ(across["displayAreaSource2"], packed("pages/p010-p011.swf"));
    // The second source is there because of target1. A title is missing, since none was given when
    // the resource was added.
    EXPECT_EQ(across.keys().join(' '),
        "displayAreaX displayAreaY displayAreaPercentWidth displayAreaPercentHeight resource_type_code "
        "displayAreaSourceCorrect displayAreaSource displayAreaSource2");
    // A page without any file. If the second half can't be read the whole result is null, and the
    // first half isn't shown alone.
    const auto blank = run<AddResourceRequest>(Value::object({ { "resource_type", "page" } }));
    EXPECT_TRUE(capture(blank).isNull());

    // The film exists but is no part of a page.
    EXPECT_TRUE(play<CropDataRequest>("film-eruption").isNull());
}

TEST_F(Players, KeepHowAPartOfAPageIsArranged)
{
    const auto crop = idOf("zoom-foyer");
    // The settings have to be valid JSON, as the parsed value is used without a check. The text
    // "null" gives a null value, which clears what was saved.
    const auto save = [&](int set, const char* settings) {
        run<CropUserDataSetRequest>(Value::object(
            { { "resource_id", crop }, { "order", set }, { "data", *runtime::json::parse(settings) } }));
    };
    // Written as text again, so that "null" stands for nothing saved.
    const auto saved = [&](int set) {
        return runtime::json::write(
            run<CropUserDataGetRequest>(Value::object({ { "target", crop }, { "order", set } })));
    };
    EXPECT_EQ(saved(0), "null");

    // Each order keeps settings of its own. The third call replaces the first, 4 by 6, and leaves
    // the 5 of the other order alone.
    save(0, R"({"topClip":4})");
    save(1, R"({"topClip":5})");
    save(0, R"({"topClip":6})");
    EXPECT_EQ(saved(0), R"({"topClip":6})");
    EXPECT_EQ(saved(1), R"({"topClip":5})");

    // Saving null removes the settings of order 0 and must not touch those of order 1.
    save(0, "null");
    EXPECT_EQ(saved(0), "null");
    EXPECT_EQ(saved(1), R"({"topClip":5})");
}

} // namespace
} // namespace engine
