#include "runtime/components/Label.h"
#include "runtime/components/List.h"
#include "runtime/components/TextInput.h"
#include "runtime/views/Stage.h"

#include <QGraphicsView>
#include <QPointingDevice>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;

namespace {

class TitleRow : public ListRow {
public:
    TitleRow() { setHeight(50); }
    void setItem(const QString& title) { _title->setText(title); }

private:
    std::shared_ptr<Label> _title = make<Label>();
};

// What Qt's own events do in a shown window.
class WindowTest : public testing::Test {
protected:
    WindowTest()
    {
        stage->openWindow("Test");
        QApplication::setActiveWindow(stage->window());
        EXPECT_TRUE(QTest::qWaitForWindowExposed(stage->window()));
    }
    QWidget* viewport() const { return qobject_cast<QGraphicsView*>(stage->window())->viewport(); }

    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
};

} // namespace

TEST_F(WindowTest, mouseAndKeysReachATextField)
{
    auto login = stage->content().make<TextInput>(), password = stage->content().make<TextInput>();
    password->moveTo(0, 60);
    password->setMasked(true);
    stage->update();
    QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 50, 20 });
    QTest::keyClicks(viewport(), "eleve");
    QTest::keyClick(viewport(), Qt::Key_Tab);
    QTest::keyClicks(viewport(), "secret");
    QTest::keyClick(viewport(), Qt::Key_Backspace);
    EXPECT_EQ(login->text(), "eleve");
    EXPECT_EQ(password->text(), "secre");
}

TEST_F(WindowTest, aFingerPansAListAndASecondOneEndsIt)
{
    auto list = stage->content().make<List>();
    list->fill();
    list->setItems<TitleRow>(std::vector<QString>(100, "Titre"));
    stage->update();
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    auto touch = QTest::touchEvent(viewport(), screen.get(), false);

    touch.press(0, QPoint(50, 250), viewport()).commit();
    for (int y = 240; y >= 150; y -= 10)
        touch.move(0, QPoint(50, y), viewport()).commit();
    const auto panned = list->scroller().position().y();
    EXPECT_GT(panned, 50);
    EXPECT_TRUE(list->scroller().isMoving());

    touch.stationary(0).press(1, QPoint(200, 150), viewport()).commit();
    EXPECT_FALSE(list->scroller().isMoving());
    touch.move(0, QPoint(50, 50), viewport()).move(1, QPoint(200, 250), viewport()).commit();
    EXPECT_EQ(list->scroller().position().y(), panned);
    touch.release(0, QPoint(50, 50), viewport()).release(1, QPoint(200, 250), viewport()).commit();
    EXPECT_EQ(list->selectedIndex(), -1);
}
