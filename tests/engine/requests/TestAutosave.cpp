/*
 * Drives an Autosave with a pretended disk and a clock that moves only when a test steps it.
 * Typing sets the text and reports a change; Autosave reads the text through one callback and
 * hands page and work to write() through the other, which answers whether it was stored. isFull
 * makes the disk refuse, and isSlow holds its answers back until answerAll(). Notices about
 * storing are gathered in told.
 */
#include "engine/events/BookApplicationEvent.h"
#include "engine/requests/Autosave.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using runtime::Value;
using namespace std::chrono_literals;

// Somebody writes on pages. What arrives on the disk is in `stored`: "page text".
class AutosaveTest : public testing::Test {
protected:
    AutosaveTest()
    {
        clock.hold();
        desk->listen(notice::WorkStorage, stage.get(), [this](runtime::Event& event) {
            told << (event.info()["isStored"].toBool() ? "stored" : "not stored");
        });
    }
    // The clock is shared by the whole process, so it has to run again for later tests.
    ~AutosaveTest() override { clock.release(); }

    void open(const char* page, const char* loaded)
    {
        // Work that is not stored yet wins over what was loaded, so it is asked for before the
        // page is opened.
        text = notes.newest(page, loaded);
        notes.open(page, loaded);
    }
    void type(const char* typed)
    {
        text = typed;
        notes.changed();
    }
    void write(const Value& page, const Value& work, const Autosave::Answer& answer)
    {
        ++writings;
        const auto finish = [=, this] {
            // isFull is read when the answer is given, not when the writing was asked for.
            if (!isFull)
                stored << page.toText() + ' ' + work.toText();
            answer(!isFull);
        };
        isSlow ? waiting.push_back(finish) : finish();
    }
    void answerAll()
    {
        // The list is emptied first, as an answer can start the next writing, which is added to
        // waiting.
        for (const auto& finish : std::exchange(waiting, {}))
            finish();
    }

    runtime::FrameClock& clock = runtime::FrameClock::instance();
    std::shared_ptr<runtime::Stage> stage = runtime::Stage::create({ 100, 100 });
    std::shared_ptr<runtime::View> desk = stage->content().make<runtime::View>();
    Value text;
    bool isFull = false, isSlow = false;
    int writings = 0;
    QStringList stored, told;
    std::vector<std::function<void()>> waiting;
    // Declared last, so it is destroyed first and its callbacks don't outlive the fields they use.
    Autosave notes{ *desk, "vos notes", [this] { return text; },
        [this](const Value& page, const Value& work, const Autosave::Answer& answer) {
            write(page, work, answer);
        } };
};

TEST_F(AutosaveTest, storesThreeSecondsAfterTheFirstChangeAndWhenItIsLeft)
{
    open("1", "a");
    for (const auto* typed : { "ab", "abc", "abcd" }) {
        type(typed);
        clock.step(2s); // never a pause
    }
    // The change at 0s is due at 3s, so the step to 4s stores abc; abcd, typed at 4s, is not yet
    // due at 6s.
    EXPECT_EQ(stored, QStringList("1 abc"));
    EXPECT_TRUE(notes.close());
    EXPECT_EQ(stored, QStringList({ "1 abc", "1 abcd" }));
    clock.step(10s);
    notes.save();
    EXPECT_EQ(writings, 2) << "what is stored isn't written again";
}

TEST_F(AutosaveTest, triesAgainUntilItIsStoredAndTellsOnce)
{
    open("1", "a");
    isFull = true;
    type("b");
    EXPECT_FALSE(notes.close());
    open("2", "x");
    type("y");
    clock.step(10s);
    EXPECT_EQ(told, QStringList("not stored"));

    notes.close();
    open("1", "a"); // as the disk still has it
    EXPECT_EQ(text, "b");
    isFull = false;
    clock.step(4s);
    // Sorted, because the order in which the two pages are tried again is left open.
    stored.sort();
    EXPECT_EQ(stored, QStringList({ "1 b", "2 y" }));
    EXPECT_EQ(told, QStringList({ "not stored", "stored" }));
    EXPECT_TRUE(notes.save());
}

TEST_F(AutosaveTest, lateAnswerLeavesAloneWhatCameAfterIt)
{
    isSlow = true;
    open("1", "a");
    type("b");
    EXPECT_FALSE(notes.save());
    type("c"); // waits for the answer: something new has no id before
    EXPECT_FALSE(notes.close());
    open("2", "x");
    type("y");
    EXPECT_EQ(writings, 1);
    // The first round answers b, which lets c be written; the second answers c.
    answerAll();
    answerAll();
    EXPECT_EQ(stored, QStringList({ "1 b", "1 c" }));
    EXPECT_FALSE(notes.save());
    answerAll();
    EXPECT_EQ(stored.last(), "2 y");
}

TEST_F(AutosaveTest, forgetsWhatWasNotSavedWhenAnotherPlaceIsOpened)
{
    open("1", "a");
    type("b");
    // No close() came before, so b is dropped and not written.
    open("2", "x"); // the first is gone
    clock.step(4s);
    EXPECT_EQ(writings, 0);
}

TEST_F(AutosaveTest, triesOnceMoreWhenTheBookIsLeft)
{
    open("1", "a");
    isFull = true;
    type("b");
    notes.close();
    isFull = false;
    // Leaving tries again at once, without a step of the clock.
    desk->dispatch(notice::LeaveWork);
    EXPECT_EQ(stored, QStringList("1 b"));
}

} // namespace
} // namespace engine
