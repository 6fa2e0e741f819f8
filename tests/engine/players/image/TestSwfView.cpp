/*
 * Checks the window for single pictures: the size in which they appear, and what happens when one
 * cannot be read. The tests wait for the loader to have a picture or for the error to be reported,
 * as loading goes on after the window has opened.
 */
#include "engine/players/image/SwfFactory.h"

#include "engine/players/WindowTest.h"

namespace engine {
namespace {

class ImageWindow : public WindowTest<SwfFactory> {
protected:
    bool isShown(const QString& name)
    {
        // Having a picture is not enough, as it could belong to another source; the name has to
        // fit as well.
        const auto& loader = *window<SwfView>().loader;
        return QTest::qWaitFor([&] { return loader.picture().picture() && loader.source().endsWith(name); });
    }
};

TEST_F(ImageWindow, ShowsPicturesInTheirOwnSizeUnlessNothingSaysThatTheyArePictures)
{
    const auto id = idOf("volcan-image");
    for (const bool isPicture : { true, false }) {
        auto play = Value::object({ { "resource_id", id } });
        if (isPicture)
            play.set("resource_type_code", "img");
        open(play);
        ASSERT_TRUE(isShown("volcan.jpg"));
        stage->update();
        const auto& picture = window<SwfView>().loader->picture();
        // The same picture is opened twice. Its own size is required with the type code "img", and
        // has to differ without it.
        EXPECT_EQ(picture.size() == picture.picture()->size(), isPicture);
    }
}

TEST_F(ImageWindow, ReportsWhatCannotBeRead)
{
    QStringList reports;
    engine().listen(BookApplicationEvent::REGISTER_DEBUG, stage.get(),
        [&](runtime::Event& event) { reports << event.info()["functionName"].toText(); });
    open("volcan-image");
    window<SwfView>().setData(Value::object({ { "source", "file:///nowhere.png" } }));
    stage->update();
    EXPECT_TRUE(QTest::qWaitFor([&] { return reports.contains("onLoaderIOError"); }));
    stage->update();
    stage->click(*stage->overlay().find("confirmButton"));
    EXPECT_FALSE(factory.mediator()->view()) << "no empty window stays";
}

} // namespace
} // namespace engine
