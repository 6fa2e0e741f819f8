/*
 * Checks the frame that player windows share: title, owner, close button, tools and the place
 * where a small window opens. A small film window serves as the content and shows when data arrive
 * and when it is disposed of. Sizes and places are read after an update of the stage, since the
 * layout is not settled before.
 */
#include "engine/players/frame/WindowSkin.h"
#include "engine/players/frame/WindowView.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using namespace runtime;

struct Film : WindowView {
    // Runs for null data too; the source then becomes an empty text, which clears what was shown
    // before.
    void showData() override { source = data()["source"].toText(); }
    void dispose() override { isPlaying = false; }
    QString source;
    bool isPlaying = true;
};

class Window : public testing::Test {
protected:
    Window()
    {
        film->setSkin(std::make_shared<WindowSkin>());
        stage->content().add(film);
    }

    std::shared_ptr<Stage> stage = Stage::create({ 800, 600 });
    std::shared_ptr<Film> film = std::make_shared<Film>();
};

TEST_F(Window, ShowsWhatItIsGivenOrNothing)
{
    film->fillParent();
    film->setData(Value::object({ { "title", "La <i>grande</i> vague" }, { "source", "file:///wave.mp4" } }));
    stage->update();
    EXPECT_EQ(film->titleLabel->text().text(), "La grande vague");
    EXPECT_EQ(film->source, "file:///wave.mp4");

    film->setData(nullptr);
    stage->update();
    EXPECT_EQ(film->titleLabel->text().text(), "");
    EXPECT_EQ(film->source, "");
}

TEST_F(Window, AsksToBeClosedAndStopsOnEveryRoadOut)
{
    int closings = 0;
    film->fillParent();
    film->listen(notice::OnClickCloseButton, film.get(), [&] { ++closings; });
    stage->update();
    stage->click(*film->closeButton);
    EXPECT_EQ(closings, 1);
    // The button merely asks. The film goes on until the window is taken off the stage, which
    // disposes of it.
    EXPECT_TRUE(film->isPlaying);
    stage->content().removeChildren();
    EXPECT_FALSE(film->isPlaying);
}

TEST_F(Window, CanBeClosedOnASmallScreenWhateverItsTools)
{
    // A tool with a very long name that also wishes for the full width, so that it competes with
    // the title and the close button for 400 pixels.
    struct ToolsSkin : WindowSkin {
        void build() override
        {
            WindowSkin::build();
            tools()
                .make<Button>("Un jeu d’annotations dont le nom est très long")
                ->wish({ .percentWidth = 100 });
        }
    };
    stage->setStageSize({ 400, 600 });
    film->fillParent();
    film->setSkin(std::make_shared<ToolsSkin>());
    film->setData(Value::object({ { "title", "Le relief des océans et ses fosses" } }));
    stage->update();
    EXPECT_TRUE(stage->box().contains(film->closeButton->stageBox()));
    EXPECT_GT(film->titleLabel->width(), 50);

    // Whose work it is can be read beside a title that has to be cut.
    film->setOwner("Inès");
    stage->update();
    EXPECT_GT(film->titleLabel->width(), 20);
    // A short name keeps the full width it prefers, and the title gives way.
    EXPECT_EQ(film->ownerLabel->width(), film->ownerLabel->preferredSize().width());
    EXPECT_LT(film->ownerLabel->stageBox().right(), film->closeButton->stageBox().left());
    film->setOwner("Chloé Martin-Desgranges de la Rochefoucauld");
    stage->update();
    EXPECT_GT(film->titleLabel->width(), 20);
    // A name too long for the bar may not push into the close button, nor take the title's last 20
    // pixels.
    EXPECT_LT(film->ownerLabel->stageBox().right(), film->closeButton->stageBox().left());
}

TEST_F(Window, OpensBesideTheFingerWhenItIsSmall)
{
    stage->update();
    stage->click({ 700, 200 });
    placeNearPointer(*film);
    stage->update();
    // The window opens 30 below the pointer, at 200 + 30 = 230. To the right of 700 just 100
    // pixels are left, so it is moved back to 395.
    EXPECT_EQ(QPointF(film->x(), film->y()), QPointF(395, 230));
    stage->click({ 100, 580 });
    placeNearPointer(*film);
    stage->update();
    // Here there is room to the right, so x stays at 100. Below 580 there is none, so y goes up to
    // 450.
    EXPECT_EQ(QPointF(film->x(), film->y()), QPointF(100, 450));
}

} // namespace
} // namespace engine
