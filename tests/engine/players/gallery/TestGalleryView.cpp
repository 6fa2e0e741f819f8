/*
 * Checks that a gallery window shows the pictures listed in its document, and none from outside
 * the folder of that document. One test registers a new resource with a gallery of the sample
 * book; the other writes a document of its own and gives it to an open window. Both update the
 * stage while they wait, until the gallery has taken the document in.
 */
#include "engine/players/gallery/GalleryFactory.h"
#include "engine/requests/AddResourceRequest.h"

#include "engine/players/WindowTest.h"

namespace engine {
namespace {

using GalleryWindow = WindowTest<GalleryFactory>;

TEST_F(GalleryWindow, ShowsThePicturesOfItsDocument)
{
    const auto assets = runtime::json::parse(
        R"([{"use": "launch_file", "filename": "zarn:/ressources/galerie/galerie.xml"}])");
    const auto id = run<AddResourceRequest>(
        Value::object({ { "resource_type", "gallery" }, { "title", "Images" }, { "assets", *assets } }));
    open(Value::object({ { "resource_id", id } }));

    auto& view = window<GalleryView>();
    const auto& player = *view.galleryPlayer;
    ASSERT_TRUE(QTest::qWaitFor([&] {
        stage->update();
        return player.loader->shown()->picture() != nullptr;
    }));
    EXPECT_EQ(view.titleLabel->text().text(), "Images");
    EXPECT_EQ(player.navigatorLabel->text(), "1 / 4");
    EXPECT_EQ(player.captionLabel->text(), "La Terre, coupée comme un fruit");

    click(*view.closeButton);
    EXPECT_EQ(heard.last(), "RESOURCE_CLOSED");
    EXPECT_EQ(closed, id);
}

TEST_F(GalleryWindow, TakesNoPictureFromOutsideItsFolder)
{
    const auto write = [&](const QString& name, const QByteArray& text) {
        QFile file(path(name));
        file.open(QFile::WriteOnly);
        file.write(text);
    };
    write("secret.png", "");
    // The document gets a folder of its own, so that "../secret.png" names a file that does exist,
    // but outside it.
    QDir(path("")).mkdir("gallery");
    write("gallery/data.xml",
        "<g><image><src>../secret.png</src></image><image><src> </src></image>"
        "<image><src>/etc/x.png</src></image></g>");
    open("volcan-image");
    auto& view = window<GalleryView>();
    view.setData(Value::object({ { "source", runtime::fileAddress(path("gallery/data.xml")) } }));
    stage->update();
    ASSERT_TRUE(QTest::qWaitFor([&] {
        stage->update();
        return view.galleryPlayer->navigatorLabel->text() == "1 / 2";
    }));
    // Of the three entries two are counted, and the one on show has no source: the path out of the
    // folder was not taken over.
    EXPECT_EQ(view.galleryPlayer->loader->shown()->source(), "");
}

} // namespace
} // namespace engine
