/*
 * Checks the pad of special characters and the windows that show an exercise's pictures, both on a
 * bare stage without a book. The pad tests click its keys and drag its frame. The picture tests
 * write image files, hand them to popup managers and follow size, place and order of the galleries
 * those add to the popup layer. Pictures take a while to load, so their sizes are waited for,
 * whereas drags are checked at once after an update.
 */
#include "engine/exercises/widgets/KeyPad.h"
#include "engine/exercises/widgets/TovPopupManager.h"
#include "runtime/components/TextInput.h"
#include "runtime/views/Stage.h"

#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace engine;
using namespace runtime;

namespace {

// The second point is a distance and not a target: from (20, 5) by (-100, -50) ends at (-80, -45).
void drag(Stage& stage, QPointF from, QPointF by)
{
    stage.drag(from, from + by);
    stage.update();
}

// Looks at the view itself first and then goes down child by child, so the first match in drawing
// order wins. Null means that no button has this label, which tests use as an answer.
Button* buttonIn(View& view, const QString& label)
{
    if (auto* button = dynamic_cast<Button*>(&view); button && button->label() == label)
        return button;
    for (const auto& child : view.children()) {
        if (auto* found = buttonIn(*child, label))
            return found;
    }
    return nullptr;
}

} // namespace

TEST(KeyPad, typesIntoTheTextThatHasTheFocus)
{
    auto stage = Stage::create({ 800, 400 });
    auto text = stage->content().make<TextInput>();
    text->resizeTo(200, 40);
    auto keyPad = stage->content().make<KeyPad>();
    keyPad->wish({ .right = 20, .bottom = 20 });
    keyPad->setChars("é,, ç,œ,a,b,c");
    stage->update();

    QString typed;
    keyPad->listen(KeyPad::Change, keyPad.get(), [&] { typed += keyPad->selectedChar(); });
    stage->click(*text);
    // The keys are the children of the pad's last child. The characters are split at the commas:
    // the empty piece types nothing, while " ç" keeps its space, hence "é çœabc".
    for (const auto& key : keyPad->children().back()->children())
        stage->click(*key);
    EXPECT_EQ(typed, "é çœabc"); // nothing for the empty keys
    // The keys were only announced to the listener, so the text is still empty. That "a" arrives
    // in it shows that clicking them left the focus where it was.
    stage->type("a");
    EXPECT_EQ(text->text(), "a");

    // Its frame moves it, its keys don't.
    const auto before = keyPad->stageBox();
    drag(*stage, before.topLeft() + QPointF(20, 5), { -100, -50 });
    EXPECT_EQ(keyPad->stageBox(), before.translated(-100, -50));
    drag(*stage, buttonIn(*keyPad, "é")->stageBox().center(), { 50, 50 });
    EXPECT_EQ(keyPad->stageBox(), before.translated(-100, -50));

    keyPad->setChars("à");
    stage->update();
    EXPECT_FALSE(buttonIn(*keyPad, "é"));
    EXPECT_TRUE(buttonIn(*keyPad, "à"));
}

// As with the exercise that it belongs to.
TEST(KeyPad, mayGoWhileAFingerMovesIt)
{
    // The first move shifts the pad by 40 - 20 = 20. After its removal the move to 60 must neither
    // crash nor shift it, so it comes back at 20.
    auto stage = Stage::create({ 800, 400 });
    auto keyPad = stage->content().make<KeyPad>();
    keyPad->setChars("é,à");
    stage->update();
    stage->press({ 20, 5 });
    stage->move({ 40, 5 });
    keyPad->removeFromParent();
    stage->move({ 60, 5 });
    stage->release({ 60, 5 });
    stage->content().add(keyPad);
    EXPECT_EQ(keyPad->x(), 20);
}

namespace {

class Pictures : public testing::Test {
protected:
    Pictures()
    {
        stage->content().resizeTo(1024, 700);
        // The popups are made second and so lie above the buttons.
        for (auto* layer : { &buttons, &popups }) {
            *layer = stage->content().make<View>();
            (*layer)->fillParent();
        }
        stage->update();
    }
    // Writes a real file, because the gallery takes its size from the picture it loads.
    ExercisePicture picture(const QString& name, QSize size)
    {
        QImage image(size, QImage::Format_RGB32);
        image.fill(Qt::blue);
        image.save(folder.filePath(name));
        return { folder.filePath(name), {} };
    }
    ImageGallery& gallery(std::size_t at = 0)
    {
        return dynamic_cast<ImageGallery&>(*popups->children().at(at));
    }
    // Lays the stage out on each try, as the size follows only once the picture has been loaded.
    bool hasSize(QSizeF size, std::size_t at = 0)
    {
        return QTest::qWaitFor([&] {
            stage->update();
            return gallery(at).size() == size;
        });
    }

    // Declared first and so destroyed last: the files outlast the views that show them.
    QTemporaryDir folder;
    std::shared_ptr<Stage> stage = Stage::create({ 1024, 700 });
    std::shared_ptr<View> buttons, popups;
};

} // namespace

TEST_F(Pictures, openInAWindowThatFitsThem)
{
    const ExercisePopup::Button look{ "Voir", { 20, 50, 140, 20 }, 1 };
    TovPopupManager popup(
        { look, { picture("a.png", { 200, 100 }), picture("b.png", { 2000, 1500 }) } }, *popups, *buttons);
    EXPECT_FALSE(gallery().isVisible());
    auto* button = buttonIn(*buttons, "Voir");
    stage->click(*button);
    EXPECT_TRUE(gallery().isVisible());
    // The frame adds 52 to the width and 45 to the height: 200 x 100 becomes 252 x 145. The second
    // picture, 2000 x 1500, would be too large and is held to 1024 x 660 on this stage.
    EXPECT_TRUE(hasSize({ 252, 145 }));

    stage->click(*gallery().find("nextButton"));
    EXPECT_TRUE(hasSize({ 1024, 660 }));
    EXPECT_FALSE(gallery().find("nextButton")->isEnabled());

    stage->click(*gallery().find("closeButton"));
    EXPECT_FALSE(gallery().isVisible());
    EXPECT_FALSE(dynamic_cast<ToggleButton&>(*button).isSelected());
    stage->click(*button);
    stage->update();
    EXPECT_FALSE(gallery().find("nextButton")->isEnabled()); // the picture that was shown last
}

TEST_F(Pictures, moveWithAFingerAndComeToTheFront)
{
    TovPopupManager first({ {}, { picture("a.png", { 200, 100 }) } }, *popups, *buttons);
    TovPopupManager second({ {}, { picture("b.png", { 300, 200 }) } }, *popups, *buttons);
    first.showPopup(true);
    second.showPopup(true);
    ASSERT_TRUE(hasSize({ 352, 245 }, 1));
    // Keep the reference: once this gallery comes to the front, gallery(0) is the other one.
    auto& behind = gallery(0);

    drag(*stage, gallery(1).stageBox().center(), { 300, 200 });
    // The windows start at (0, 20), so a drag by (300, 200) ends at (300, 220).
    EXPECT_EQ(gallery(1).stageBox().topLeft(), QPointF(300, 220));
    drag(*stage, behind.stageBox().center(), { 250, 150 });
    EXPECT_EQ(behind.stageBox().topLeft(), QPointF(250, 170));
    EXPECT_EQ(popups->children().back().get(), &behind);

    // The right edges were at 300 + 352 = 652 and 250 + 252 = 502. Both are beyond 500 and have to
    // come back in.
    stage->content().resizeTo(500, 700); // turned
    EXPECT_TRUE(QTest::qWaitFor([&] {
        stage->update();
        return gallery(0).stageBox().right() == 500 && gallery(1).stageBox().right() == 500;
    }));
}
