/*
 * Tests what happens in a real window, where Qt itself sends the mouse, key and touch events. The
 * fixture opens the stage's window and waits until it is shown, and the tests then aim at its
 * viewport in window coordinates. They cover keys that reach the right field, second taps on
 * things that have changed meanwhile, pans and pinches with several fingers, and the shift that
 * keeps a field above the screen keyboard. The last one compares the window's pixels with a
 * snapshot of the stage.
 */
#include "runtime/components/Button.h"
#include "runtime/components/Label.h"
#include "runtime/components/List.h"
#include "runtime/components/TextInput.h"
#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"

#include <QBackingStore>
#include <QGraphicsView>
#include <QInputMethodEvent>
#include <QPointingDevice>
#include <QStyleHints>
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

// Notes its size when it is painted first.
class Witness : public View {
public:
    std::optional<QSizeF> painted;

protected:
    void draw(QPainter&) override
    {
        // Keeps the first size, since later paintings would hide one that came too early.
        if (!painted)
            painted = size();
    }
    // Claims a large area whatever the size. A view that is still empty would otherwise not be
    // painted at all, and a too early painting would go unnoticed.
    QRectF drawnArea() const override { return { 0, 0, 1000, 1000 }; }
};

// What Qt's own events do in a shown window.
class WindowTest : public testing::Test {
protected:
    WindowTest()
    {
        stage->openWindow("Test");
        // Keys go to the active window, so the tests that type depend on it.
        QApplication::setActiveWindow(stage->window());
        // Before this nothing has been painted, and the tests that look at the picture would find
        // none.
        EXPECT_TRUE(QTest::qWaitForWindowExposed(stage->window()));
    }
    // A QGraphicsView gets its mouse and touch events through its viewport, so the tests send them
    // there and not to the window.
    QWidget* viewport() const { return qobject_cast<QGraphicsView*>(stage->window())->viewport(); }

    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
};

} // namespace

TEST_F(WindowTest, whatIsNewHasItsPlaceWhenItIsPainted)
{
    auto witness = stage->content().make<Witness>();
    witness->fillParent();
    // No update is asked for: the window paints by itself, and by then the view must have been
    // laid out.
    ASSERT_TRUE(QTest::qWaitFor([&] { return witness->painted.has_value(); }));
    EXPECT_EQ(*witness->painted, stage->size());
}

TEST_F(WindowTest, mouseAndKeysReachATextField)
{
    auto login = stage->content().make<TextInput>(), password = stage->content().make<TextInput>();
    password->moveTo(0, 60);
    password->setMasked(true);
    stage->update();
    QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 50, 20 });
    QTest::keyClicks(viewport(), "eleve");
    // The password field must get the focus through the key alone; it is never clicked.
    QTest::keyClick(viewport(), Qt::Key_Tab);
    QTest::keyClicks(viewport(), "secret");
    QTest::keyClick(viewport(), Qt::Key_Backspace);
    EXPECT_EQ(login->text(), "eleve");
    EXPECT_EQ(password->text(), "secre");
}

// Qt alone would give them to the text that was written in last.
TEST_F(WindowTest, keysReachNoFieldThatWasLeft)
{
    auto field = stage->content().make<TextInput>();
    auto& window = *stage->window();
    // A child widget that can hold the keyboard focus itself, so the window can lose it and get it
    // back while the stage's own focus is handled apart.
    QWidget page(&window); // that has its own keys, as web pages do
    page.show();
    // Ways in which Qt gives the window the focus, or input, after the field was left. Each is a
    // chance for Qt to wake its last focused text again.
    const std::pair<const char*, std::function<void()>> ways[] = {
        { "Tab",
            [&] {
                QTest::keyClick(&window, Qt::Key_Tab);
            } },
        { "a composed word",
            [&] {
                QInputMethodEvent composed("un", {});
                QApplication::sendEvent(&window, &composed);
            } },
        { "Tab at the end of a page",
            [&] {
                page.setFocus();
                window.setFocus(Qt::TabFocusReason);
            } },
        { "left while a page had the keys",
            [&] {
                // Differs from the others in its order: the stage's focus is dropped at a time
                // when the window doesn't have the keys.
                field->takeFocus();
                page.setFocus();
                stage->setFocus(nullptr);
                window.setFocus();
            } },
    };
    for (const auto& [name, comeBack] : ways) {
        field->takeFocus();
        stage->setFocus(nullptr);
        comeBack();
        // Sent as an event of our own, because QTest's helpers don't give it back to ask whether
        // it was accepted.
        QKeyEvent key(QEvent::KeyPress, Qt::Key_X, {}, "x");
        QApplication::sendEvent(&window, &key);
        EXPECT_EQ(field->text().toStdString(), "") << name;
        EXPECT_FALSE(key.isAccepted()) << name << ": others may use it";
    }
}

TEST_F(WindowTest, aDoubleTapThatClosesSomethingPressesNothingBeneath)
{
    int presses = 0;
    const auto beneath = stage->content().make<Button>();
    beneath->fillParent();
    beneath->listen(pointer::Click, beneath.get(), [&] { ++presses; });
    const auto window = stage->content().make<Button>();
    window->fillParent();
    // The click takes its own button away, so the one beneath lies open when the second tap comes.
    window->listen(pointer::Click, window.get(), [&] { window->removeFromParent(); });
    stage->update();

    QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 50, 20 });
    // Near the first tap and right after it, so it is taken for its second half, though it is two
    // units off.
    QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 52, 21 });
    EXPECT_EQ(presses, 0);
    QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 150, 20 });
    EXPECT_EQ(presses, 1) << "elsewhere it is another one";
    // Another quick second tap, but on the button that was there at the first one: it counts.
    QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 150, 20 });
    EXPECT_EQ(presses, 2);
}

TEST_F(WindowTest, aDoubleTapPressesNothingThatHasMovedBeneathIt)
{
    auto& strip = *stage->content().make<View>();
    QString pressed;
    for (int index = 0; index < 3; ++index) {
        const auto card = strip.make<Button>();
        // Cards of 90 at every 100 units, so the tap at x = 10 meets card 0, 1 or 2 when the strip
        // stands at 0, -100 or -200.
        card->moveTo(100 * index, 0);
        card->resizeTo(90, 90);
        card->listen(pointer::Click, card.get(), [&, index] { pressed += QString::number(index); });
    }
    stage->update();
    const auto tap = [this] {
        QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 10, 20 });
    };
    tap();
    tap();
    EXPECT_EQ(pressed, "00") << "it has stayed";
    // Card 0 now reaches from -5 to 85 and is still under the tap, so a small shift doesn't
    // matter.
    strip.moveTo(-5, 0);
    tap();
    EXPECT_EQ(pressed, "000") << "it is still beneath";
    // Card 1 has come to where card 0 was, and the tap follows at once: it was meant for card 0
    // and presses nothing.
    strip.moveTo(-100, 0);
    tap();
    EXPECT_EQ(pressed, "000");

    // A finger that pulls things away comes back for the next one.
    QTest::mousePress(viewport(), Qt::LeftButton, {}, { 10, 60 });
    strip.moveTo(-200, 0);
    // 100 units below the press, so this was a pull and no tap. The click right after it is the
    // beginning of something new and reaches card 2.
    QTest::mouseRelease(viewport(), Qt::LeftButton, {}, { 10, 160 });
    QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 10, 60 });
    EXPECT_EQ(pressed, "0002");
}

// The second tap was made at once, but is heard when what the first one has asked for is there.
TEST_F(WindowTest, aDoubleTapPressesNothingThatTookLongToOpen)
{
    FrameClock::instance().hold();
    int presses = 0;
    const auto book = stage->content().make<Button>();
    const auto cover = stage->content().make<Button>();
    for (const auto& button : { book, cover })
        button->resizeTo(90, 90);
    // Listens to the press, not to the click, since the events below have no release.
    book->listen(pointer::Press, book.get(), [&] { ++presses; });
    stage->update();
    const auto press = [this](quint64 time) {
        QMouseEvent event(QEvent::MouseButtonPress, { 10, 20 }, viewport()->mapToGlobal(QPointF(10, 20)),
            Qt::LeftButton, Qt::LeftButton, {});
        // Sets the time at which the finger touched, independent of the frame clock and of when
        // the event is handled.
        event.setTimestamp(time);
        QApplication::sendEvent(viewport(), &event);
    };

    press(5000);
    // Stands for an action that the first tap has started and that ends two seconds later by the
    // frame clock.
    cover->removeFromParent();
    FrameClock::instance().step(std::chrono::seconds(2));
    // 200 ms after the first press by its own time stamp, though two seconds have passed on the
    // clock. The stamp decides, so this is still the second half of a double tap; the press at
    // 6000 is not.
    press(5200);
    EXPECT_EQ(presses, 0);
    press(6000);
    EXPECT_EQ(presses, 1);
    FrameClock::instance().release();
}

TEST_F(WindowTest, aFingerThatComesBackLaterPressesWhatLiesThereNow)
{
    // The caller owns the device that QTest creates. It is declared before the touch sequence that
    // uses it, so it outlives it.
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    int presses = 0;
    const auto book = stage->content().make<Button>();
    const auto cover = stage->content().make<Button>();
    for (const auto& button : { book, cover })
        button->resizeTo(90, 90);
    book->listen(pointer::Click, book.get(), [&] { ++presses; });
    cover->listen(pointer::Click, cover.get(), [&] { cover->removeFromParent(); });
    stage->update();
    // The false turns off sending by itself: a step of the sequence goes out when commit() is
    // called, so several fingers can be put into one event.
    auto touch = QTest::touchEvent(viewport(), screen.get(), false);
    const auto tap = [&] {
        touch.press(0, { 10, 20 }, viewport()).commit();
        touch.release(0, { 10, 20 }, viewport()).commit();
    };

    tap();
    tap();
    EXPECT_EQ(presses, 0);
    // A little longer than the system's own double click time, whatever that is set to here.
    QTest::qWait(QGuiApplication::styleHints()->mouseDoubleClickInterval() + 50);
    tap();
    EXPECT_EQ(presses, 1);
}

TEST_F(WindowTest, aFingerPansAListAndASecondOneEndsIt)
{
    auto list = stage->content().make<List>();
    list->fillParent();
    list->setItems<TitleRow>(std::vector<QString>(100, "Titre"));
    stage->update();
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    auto touch = QTest::touchEvent(viewport(), screen.get(), false);

    touch.press(0, QPoint(50, 250), viewport()).commit();
    // Moves up by 100 units in ten steps. More than 50 is asked for and not the full 100, as the
    // list may take a little way to tell a pan from a tap.
    for (int y = 240; y >= 150; y -= 10)
        touch.move(0, QPoint(50, y), viewport()).commit();
    const auto panned = list->scroller().position().y();
    EXPECT_GT(panned, 50);
    EXPECT_TRUE(list->scroller().isMoving());

    // A second finger ends the pan at once. The list then stays where it is, even while the first
    // finger moves on by another 100 units.
    touch.stationary(0).press(1, QPoint(200, 150), viewport()).commit();
    EXPECT_FALSE(list->scroller().isMoving());
    touch.move(0, QPoint(50, 50), viewport()).move(1, QPoint(200, 250), viewport()).commit();
    EXPECT_EQ(list->scroller().position().y(), panned);
    touch.release(0, QPoint(50, 50), viewport()).release(1, QPoint(200, 250), viewport()).commit();
    // Neither finger may count as a tap on a row when it is lifted.
    EXPECT_EQ(list->selectedIndex(), -1);
}

TEST_F(WindowTest, twoFingersPinchWithAFactorForEachStep)
{
    QStringList heard;
    for (const auto type : { gesture::PinchBegin, gesture::Pinch, gesture::PinchEnd }) {
        stage->listen(type, stage.get(), [&](Event& event) {
            const auto& pinch = dynamic_cast<PinchEvent&>(event);
            heard << QString("%1 %2 at %3 by %4")
                         .arg(pinch.type().text())
                         .arg(pinch.factor)
                         .arg(pinch.stageCenter.x())
                         .arg(pinch.moved.x());
        });
    }
    // Nothing of these may turn up in the list: two fingers that land together are a pinch from
    // the start.
    for (const auto type : { pointer::Press, pointer::Click })
        stage->listen(type, stage.get(), [&, type] { heard << type.text(); });

    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    auto touch = QTest::touchEvent(viewport(), screen.get(), false);
    auto at = [](int x) {
        return QPoint(x, 100);
    };
    touch.press(0, at(100), viewport()).press(1, at(200), viewport()).commit();
    // The distance grows from 100 to 200, so the factor is 2, and the centre stays at 150.
    touch.move(0, at(50), viewport()).move(1, at(250), viewport()).commit();
    // Factors count from the step before and not from the beginning: 200 shrinks to 150, which is
    // 0.75. The centre between 100 and 250 is 175, a shift of 25.
    touch.move(0, at(100), viewport()).stationary(1).commit();
    touch.release(0, at(100), viewport()).stationary(1).commit();
    touch.move(1, at(300), viewport()).commit(); // the finger that stays presses nothing
    touch.release(1, at(300), viewport()).commit();
    EXPECT_EQ(heard,
        QStringList({ "pinchBegin 1 at 150 by 0", "pinch 2 at 150 by 0", "pinch 0.75 at 175 by 25",
            "pinchEnd 1 at 175 by 0" }));
}

TEST_F(WindowTest, aHandThatDrawsMayRestOnTheGlass)
{
    auto paper = stage->content().make<Plate>(Qt::white);
    paper->fillParent();
    // With this the view holds on to its first finger, and a second one begins no pinch and ends
    // no stroke.
    paper->setKeepsPress(true);
    stage->update();
    QStringList heard;
    for (const auto type : { pointer::Press, pointer::Move, pointer::Lift, gesture::PinchBegin })
        stage->listen(type, stage.get(), [&, type] { heard << type.text(); });

    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    auto touch = QTest::touchEvent(viewport(), screen.get(), false);
    const QPoint palm(200, 200);
    touch.press(0, QPoint(10, 10), viewport()).commit();
    touch.stationary(0).press(1, palm, viewport()).commit();
    touch.move(0, QPoint(20, 10), viewport()).stationary(1).commit();
    touch.release(0, QPoint(20, 10), viewport()).stationary(1).commit();
    // The palm still lies there, so this finger is the second on the glass. It must be heard as a
    // new press all the same.
    touch.press(0, QPoint(50, 50), viewport()).stationary(1).commit(); // the next stroke
    touch.release(0, QPoint(50, 50), viewport()).release(1, palm, viewport()).commit();
    EXPECT_EQ(heard, QStringList({ "press", "move", "lift", "press", "lift" }));
}

TEST_F(WindowTest, anEditGoesOnWhenTheWindowTurns)
{
    auto field = stage->content().make<TextInput>();
    field->wish({ .left = 8, .right = 8 });
    stage->update();
    QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 50, 20 });
    QTest::keyClicks(viewport(), "un ");
    QInputMethodEvent composed("deux", {});
    // The second word is left as a composition on purpose, to see that it survives the window's
    // change of size.
    QCoreApplication::sendEvent(&stage->scene(), &composed);

    stage->window()->resize(300, 400);
    // A window may take its new size later, so the test waits for it: 300 - 8 - 8 = 284.
    EXPECT_TRUE(QTest::qWaitFor([&] { return field->width() == 284; }));
    EXPECT_EQ(stage->focus(), field.get());
    // This place exists only in the turned window, which is now 400 high. The press ends the edit
    // and takes the composed word into the text.
    QTest::mouseClick(viewport(), Qt::LeftButton, {}, { 50, 350 });
    EXPECT_EQ(field->text(), "un deux");
}

// Taps meet what is seen, though all of it has moved up.
TEST_F(WindowTest, whatIsWrittenStaysAboveTheKeyboard)
{
    auto& window = dynamic_cast<StageWindow&>(*stage->window());
    // Covers the lower part of the window, from y = 180 to 300, so there are 180 units left to
    // write in.
    const QRectF keyboard(0, 180, 400, 120);
    const auto add = [this](const QRectF& place) {
        auto field = stage->content().make<TextArea>();
        field->moveTo(place.topLeft());
        field->resizeTo(place.size());
        return field;
    };
    const auto above = add({ 0, 10, 200, 40 }), below = add({ 0, 200, 200, 60 }),
               tall = add({ 200, 0, 200, 300 });
    stage->update();
    const auto faded = below->make<Plate>(QColor(Qt::black)); // drawn in a picture of its own
    faded->resizeTo(20, 60);
    faded->setAlpha(0.5);
    stage->update();
    // stageBox() doesn't change when the picture is moved up; the shift shows up when the point is
    // mapped to the window.
    const auto topOf = [&](const View& field) { // in the window
        return window.mapFromScene(field.stageBox().topLeft()).y();
    };
    const auto write = [&](const View& field, int lines) {
        // Aims at where the field is seen now, not where it stands on the stage, so a shift from
        // the field before is allowed for.
        QTest::mouseClick(viewport(), Qt::LeftButton, {}, { int(field.x()) + 100, topOf(field) + 20 });
        EXPECT_EQ(stage->focus(), &field);
        for (int line = 0; line < lines; ++line)
            QTest::keyClick(viewport(), Qt::Key_Return);
        stage->update();
        return topOf(field);
    };
    window.setKeyboard(keyboard);
    stage->update();
    // Ends at 50 and needs no shift.
    EXPECT_EQ(write(*above, 1), 10);
    // Would end at 260, 80 below the keyboard's edge, so it moves up from 200 to 120.
    EXPECT_EQ(write(*below, 1), 120);
    const auto seen = viewport()->grab(QRect(10, 140, 1, 1)).toImage();
    // Black at half strength over white gives about 127. The point lies in the faded plate at its
    // new place, so the plate's own picture must have moved along.
    EXPECT_NEAR(seen.pixelColor(0, 0).red(), 127, 2);
    EXPECT_NEAR(write(*tall, 0), 0, 12) << "where its first line is written";
    // Higher than the room that is left, so the caret decides. For the last line the field's end
    // at 300 has to come up to 180, a shift of 120.
    EXPECT_EQ(write(*tall, 30), -120) << "and its last one";

    int clicks = 0, presses = 0;
    stage->listen(pointer::Press, stage.get(), [&] { ++presses; });
    const auto button = stage->content().make<Button>();
    button->moveTo(0, 150);
    button->resizeTo(100, 30);
    button->listen(pointer::Click, button.get(), [&] { ++clicks; });
    // Each of these ends the writing in its own way, and the window must go back to its place. The
    // one that removes the field has to stay last, as the loop gives that field the focus again
    // for each.
    const std::function<void()> ends[] = {
        [&] { // which takes the focus away
            const QPoint onButton(50, topOf(*button) + 15);
            QTest::mousePress(viewport(), Qt::LeftButton, {}, onButton);
            // The press takes the focus away, and this update could already move the button from
            // under the finger. The release must still make it a click.
            stage->update();
            QTest::mouseRelease(viewport(), Qt::LeftButton, {}, onButton);
            EXPECT_EQ(clicks, 1);
            stage->update();
            QTest::mouseClick(viewport(), Qt::LeftButton, {}, onButton);
            EXPECT_EQ(presses, 1) << "a quick second tap isn't for what has moved beneath it";
        },
        [&] { window.setKeyboard({}); },
        [&] { stage->setFocus(nullptr); },
        [&] { below->removeFromParent(); },
    };
    for (const auto& end : ends) {
        // Sets everything up anew, since the end before may have taken the keyboard or the focus
        // away.
        window.setKeyboard(keyboard);
        below->takeFocus();
        stage->update();
        EXPECT_EQ(topOf(*below), 120);
        end();
        stage->update();
        EXPECT_EQ(topOf(*above), 10);
    }
}

// Runs a second time with two device pixels to a unit.
TEST_F(WindowTest, showsTheSameAsItsPicture)
{
    auto& content = stage->content();
    content.make<Plate>(theme::Backdrop)->fillParent();
    auto card = content.make<Plate>(theme::Paper, theme::Corner);
    // A blurred shadow and, below, a half transparent group are the parts most likely to be drawn
    // differently in a window and in a picture.
    card->setFilters({ { .blur = 12, .distance = 4 } });
    card->resizeTo(120, 80);
    card->moveTo(20, 20);
    card->make<Label>("Les volcans", 20)->moveTo(10, 10);
    auto faded = content.make<View>();
    faded->moveTo(220, 180); // far from the corner
    faded->setAlpha(0.5);
    faded->make<Plate>(theme::Accent)->resizeTo(150, 90);
    faded->make<Button>("Lire")->moveTo(20, 20);
    stage->update();

    // Paints at once, so the backing store read next holds the finished picture.
    stage->showNow();
    // Relies on the window being drawn into a QImage; on a platform that uses another paint device
    // the cast throws.
    const auto& seen = dynamic_cast<QImage&>(*stage->window()->backingStore()->paintDevice());
    const auto ratio = stage->window()->devicePixelRatioF();
    EXPECT_EQ(ratio, qEnvironmentVariable("QT_SCALE_FACTOR", "1").toDouble());
    // Taken with the window's own ratio on white, so that both pictures have the same number of
    // pixels.
    const auto picture = stage->snapshot(ratio, Qt::white);
    ASSERT_EQ(seen.size(), picture.size());
    int different = 0;
    for (int y = 0; y < seen.height(); ++y) {
        for (int x = 0; x < seen.width(); ++x)
            different += std::abs(qGray(seen.pixel(x, y)) - qGray(picture.pixel(x, y))) > 24;
    }
    // One pixel in 500 may differ: fewer than 240 of the 120000 in a window of 400 by 300, or 960
    // at a ratio of 2.
    EXPECT_LT(different, seen.width() * seen.height() / 500);
}
