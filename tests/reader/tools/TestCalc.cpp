/*
 * Tests the calculator in two layers. Calcolatrice is fed with key codes alone, through typed(),
 * and its display is compared with a table. Calc is put on a stage and used by clicks, keyboard
 * and dragging, to see which input reaches it, when it moves and what it announces on closing.
 */
#include "reader/tools/Calc.h"

#include "runtime/views/Stage.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QWidget>

#include <gtest/gtest.h>

using namespace runtime;
using reader::Calc;
using reader::Calcolatrice;

namespace {

class CalcTest : public testing::Test {
protected:
    void SetUp() override { stage->update(); }
    void key(const QString& name)
    {
        auto* button = calc->find(name);
        ASSERT_TRUE(button) << name.toStdString();
        stage->click(*button);
    }

    std::shared_ptr<Stage> stage = Stage::create({ 800, 600 });
    std::shared_ptr<Calc> calc = stage->content().make<Calc>();
};

// Keys as they are pressed; blanks only part them.
QString typed(const QString& keys)
{
    Calcolatrice calculator;
    for (const auto sign : keys) {
        // Signs that aren't listed go on with their own character code. That includes blanks, sent
        // as 32, so the table relies on azione passing over them.
        const auto code = sign == u'√' ? Calcolatrice::Sqrt
            : sign == u'×'             ? '*'
            : sign == u'÷'             ? '/'
            : sign == u'='             ? Calcolatrice::Equals
            : sign == u'C'             ? Calcolatrice::Clear
                                       : sign.unicode();
        calculator.azione(code);
    }
    return calculator.txt();
}

} // namespace

TEST(Calcolatrice, computesInTheOrderOfTheKeys)
{
    // Each operator works on the result so far, without precedence: 2 + 3 × 4 is 5 × 4 = 20. A
    // repeated = applies the last operation again, so 2 × 3 gives 6, 18 and 54. After a result a
    // new number takes the right side: 2 + 3 = and 4 = give 5 + 4 = 9. A second operator replaces
    // the first, and an entry stops at 16 digits.
    const std::pair<const char*, const char*> cases[] = {
        { "5 + 3 +", "8" },
        { "5 + 3 + 2 =", "10" },
        { "2 + 3 × 4 =", "20" },
        { "2 × 3 = = =", "54" },
        { "5 + =", "10" },
        { "2 + 3 = 4 =", "9" },
        { "2 + × 4 =", "8" },
        { "9 + 16 √", "4" },
        { "9 + 16 √ =", "2" },
        { "0 0 0", "0" },
        { "0 . 0 0 0", "0.000" },
        { ". 5", "0.5" },
        { "8 + . 5 =", "8.5" },
        { "2 + 3 = . 5 =", "5.5" },
        { "5 , 5 × 2 =", "11" },
        { "1 . 2 . 3", "1.23" },
        { "1 2 3 4 5 6 7 8 9 0 1 2 3 4 5 6 7 8 9 .", "1234567890123456" },
        { "0.1 + 0.2 =", "0.30000000000000004" },
        { "0.0000001 × 1 =", "1e-7" },
        { "1000000 × 1000000000000000 =", "1e+21" },
        { "1 ÷ 0 =", "Infinity" },
        { "1 ÷ 0 = + 1 =", "Infinity" },
        { "0 ÷ 0 =", "NaN" },
        { "0 - 4 = √", "NaN" },
        { "+ 5 =", "5" },
        { "5 + 3 C = 2 =", "2" },
    };
    for (const auto& [keys, display] : cases)
        EXPECT_EQ(typed(keys), display) << keys;
}

TEST_F(CalcTest, hearsItsKeysAndTheKeyboardUntilSomethingElseHasTheFocus)
{
    // The buttons are named by character codes: 49 is "1" and 54 is "6", so the root of 16 is
    // shown. The keyboard then adds 1 to that 4.
    for (const auto* name : { "btn_49", "btn_54", "btn_sqrt" })
        key(name);
    EXPECT_EQ(calc->text(), "4");

    for (const auto* text : { "+", "1", "\r" })
        stage->keyUp(0, text);
    EXPECT_EQ(calc->text(), "5");

    // A press in the far corner of the stage, beside the calculator, takes the focus away, so the
    // 7 must change nothing.
    stage->press({ 790, 590 });
    stage->release({ 790, 590 });
    stage->keyUp(0, "7");
    EXPECT_EQ(calc->text(), "5");
}

TEST_F(CalcTest, takesSignsWhoseShiftIsReleasedFirst)
{
    stage->openWindow("Test");
    // The key code stays 0, so place, given as the native scan code, is what ties a release to its
    // press.
    const auto send = [this](QEvent::Type type, quint32 place, const char* text) {
        QKeyEvent key(type, 0, {}, place, 0, 0, text);
        QCoreApplication::sendEvent(stage->window(), &key);
    };
    send(QEvent::KeyPress, 12, "3");
    send(QEvent::KeyPress, 17, "*"); // before the other one is up
    send(QEvent::KeyRelease, 12, "3");
    // The release brings "8", as Shift is already up, but place 17 was pressed as "*". The sign of
    // the press has to count: 3 * 4 = 12.
    send(QEvent::KeyRelease, 17, "8");
    stage->type("4\r");
    EXPECT_EQ(calc->text(), "12");
}

TEST_F(CalcTest, isPulledByItsTopAlone)
{
    calc->wish({ .right = 100, .verticalCenter = 0 });
    stage->update();
    // The point is given in the calculator's own coordinates, and the result is how far it has
    // moved once the layout has run again.
    const auto drag = [&](QPointF from) {
        const auto before = calc->stageBox().topLeft();
        stage->drag(calc->toStage(from), calc->toStage(from) + QPointF(-30, 20));
        stage->update();
        return calc->stageBox().topLeft() - before;
    };
    EXPECT_EQ(drag({ 150, 10 }), QPointF(-30, 20));
    EXPECT_EQ(drag({ 150, 75 }), QPointF()) << "on the display";
    EXPECT_EQ(drag({ 4, 200 }), QPointF()) << "beside the keys";
}

TEST_F(CalcTest, saysThatItCloses)
{
    QStringList events;
    // The listener drops the fixture's pointer in the middle of the click. CLOSE_CALC must still
    // follow, so the calculator has to outlast its own first event.
    calc->listen(Calc::CLOSE, stage.get(), [&] {
        events << "close";
        calc->removeFromParent();
        calc.reset();
    });
    calc->listen(Calc::CLOSE_CALC, stage.get(), [&] { events << "CLOSE_CALC"; });
    key("btnClose");
    EXPECT_EQ(events, QStringList({ "close", "CLOSE_CALC" }));
}
