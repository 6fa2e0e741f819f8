/*
 * Goes through the requests in the order in which a reader needs them: settings, configuration,
 * the list of pages, a spread and the bar of collections. The configuration gives the ids for the
 * later requests, and the rows of the page list are handed on to ask for the pages. The second
 * test adds a file of the user and looks into the data manager to see that a row appears only when
 * the file was written.
 */
#include "HostTest.h"

#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/BootstrapDataRequest.h"
#include "engine/requests/CollectionsBarRequest.h"
#include "engine/requests/NavigationDataRequest.h"
#include "engine/requests/PageDataRequest.h"
#include "engine/requests/PageViewerSettingsRequest.h"
#include "runtime/system/Files.h"
#include "runtime/values/Xml.h"

namespace engine {
namespace {

using runtime::Value;

// All that the reader asks for until the first pages are shown.
class Pages : public HostTest {
protected:
    // Only the second page gets a file, so that a spread can have one page that is there and one
    // that isn't.
    Pages() { runtime::writeFile(path("book/pages/p0002.swf"), "the second page"); }
};

TEST_F(Pages, AreFoundAndReadFromThePackage)
{
    const auto settings = run<PageViewerSettingsRequest>().toXml();
    ASSERT_TRUE(settings);
    EXPECT_EQ(settings->child(u"page_display")->text(), "single");

    const auto config = run<BootstrapDataRequest>();
    const auto pages
        = run<NavigationDataRequest>(Value::object({ { "resource_id", config["book_resource_id"] } }));
    EXPECT_EQ(column(pages, "order"), "[1,2,3,4,5,6,7,8,9,10,11,12]");

    // The list counts from 0 and the pages from 1: rows 1 and 2 are the pages 2 and 3, hence the
    // label.
    const auto spread = run<PageDataRequest>(
        Value::object({ { "left", pages.at(1) }, { "right", pages.at(2) }, { "pageDisplay", "double" } }));
    EXPECT_EQ(spread["label"], "2 - 3");
    EXPECT_EQ(spread["leftPage"], QByteArray("the second page"));
    EXPECT_TRUE(spread["rightPage"].isNull()); // not in the package
    // A side that was not asked for has no key at all, whereas a page without its file has a null.
    EXPECT_FALSE(run<PageDataRequest>(Value::object({ { "left", pages.at(1) } })).has("rightPage"));

    const auto types = run<CollectionsBarRequest>(
        Value::object({ { "book_id", config["book_id"] }, { "target", config["book_resource_id"] } }));
    EXPECT_GT(types.size(), 1);
    EXPECT_GT(types.at(0)["assets"].size(), 0);
}

TEST_F(Pages, AFileOfTheUserIsAddedOnceItIsSaved)
{
    const auto add = [this](const char* name, const Value& bytes) {
        return run<AddResourceRequest>(Value::object({ { "resource_type", "img" }, { "title", "Photo" },
            { "file_upload", "file_upload" }, { "fileName", name }, { "data", bytes } }));
    };
    // The manager that the requests themselves work with, so what they add can be seen here
    // directly.
    const auto dataManager = run<BootstrapDataRequest>()["dataManager"].to<books::DBManagerV2>();
    // Asks again at each call, as the rows are compared before and after the file is added.
    const auto added = [&] {
        return dataManager->getResources(
            Value::object({ { "user", 99 }, { "resource_type_id", 3 }, { "includeAssets", true } }));
    };
    EXPECT_TRUE(add("..", QByteArray("a picture")).isNull()); // can't be written
    // Without bytes there is nothing to save. After both failures no row may be left that points
    // to a missing file.
    EXPECT_TRUE(add("forêt 1.png", nullptr).isNull());
    EXPECT_TRUE(added().isNull());

    const auto id = add("forêt 1.png", QByteArray("a picture"));
    // Has to hold before going on, since the next line takes the first row and its first asset.
    ASSERT_EQ(column(added(), "id"), '[' + id.toText().toStdString() + ']');
    const auto file = added().at(0)["asset"].at(0)["filename"].toText();
    EXPECT_TRUE(file.startsWith("userfile:/") && file.endsWith("/forêt 1.png")) << qPrintable(file);
    // The part after ":/" is the path below userfiles: "userfile:/x/forêt 1.png" would lie in
    // userfiles/x/forêt 1.png.
    EXPECT_TRUE(QFile::exists(path("userfiles/" + file.section(":/", 1))));
}

} // namespace
} // namespace engine
