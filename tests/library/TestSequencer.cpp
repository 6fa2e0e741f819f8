/*
 * Runs scripted sequences and compares what their steps saw with an expected list. The fixture
 * holds the frame clock, so time passes only when a test steps it, and steps made by note() add
 * their step number, status and incoming result to one shared list. ScriptedDelegate answers when
 * the test calls succeed() or fail(), so an answer can come in time, too late or twice. Some tests
 * leave a sequence waiting at their end, and the fixture abandons these before it goes.
 */
#include "library/Logger.h"
#include "library/Sequencer.h"

#include <gtest/gtest.h>

using namespace library;
using runtime::FrameClock;

namespace {

class Caller : public ISequencable {
public:
    QString toString() const override { return "Caller"; }
};

// Answers when the test says so.
class ScriptedDelegate : public IDelegate {
public:
    // Gives no answer, so the calling sequence keeps waiting until succeed() or fail() dispatches
    // one.
    void callService(const Request&) override { }
    void succeed(runtime::Value data) { dispatch(DelegateEvent(DelegateEvent::SUCCESS, std::move(data))); }
    void fail(const QString& reason) { dispatch(DelegateEvent(DelegateEvent::FAILED, reason)); }
};

class SequencerTest : public testing::Test {
protected:
    SequencerTest()
    {
        Logger::getInstance().setLogMethods({});
        FrameClock::instance().hold();
    }
    ~SequencerTest() override
    {
        // Steps made by note() hold a pointer to this fixture, so waiting sequences have to go
        // while it still exists.
        Sequencer::abandonAll();
        FrameClock::instance().release();
        Logger::getInstance().setLogMethods({ Logger::TRACE_LOG, Logger::MONSTERTRACE_LOG });
    }

    void start(std::vector<Sequencer::Step> steps, Sequencer* parent = nullptr)
    {
        Sequencer::start(parent, std::make_shared<Caller>(), "test", std::move(steps));
    }

    // A step that writes down what it sees and goes on as told.
    Sequencer::Step note(std::function<void(Sequencer&)> next = [](Sequencer& s) { s.stepOk(); })
    {
        // The entry is written before next() is called: that call may move the sequence on, and
        // the list has to keep the order of the steps.
        return [this, next = std::move(next)](Sequencer& sequencer) {
            const auto result = sequencer.result();
            // A result without text is written as its value, and "-" stands for neither. After
            // stepOk("one") in step 1, step 2 writes "2:1:one".
            auto text = result.text().isEmpty() ? result.value().toText("-") : result.text();
            seen.append(QStringLiteral("%1:%2:%3").arg(sequencer.step()).arg(sequencer.status()).arg(text));
            next(sequencer);
        };
    }

    QStringList seen; // "step:status:result"
};

TEST_F(SequencerTest, EachStepSeesWhatTheOneBeforeReported)
{
    start({
        note([](Sequencer& s) { s.stepOk("one"); }),
        note([](Sequencer& s) { s.stepFailed(); }),
        nullptr, // counts as a failed step
        note(),
        note(),
    });
    // Steps count from 1, and the first one starts with status 1. Step 3 is null and writes
    // nothing, so the list jumps from 2 to 4, where -1 is the failure of step 3. Step 5 sees 1
    // again: a failure neither ends the sequence nor lasts beyond the next step.
    EXPECT_EQ(seen, QStringList({ "1:1:-", "2:1:one", "4:-1:-", "5:1:-" }));
}

TEST_F(SequencerTest, ANestedSequenceEndsInTheStepThatStartedIt)
{
    struct Case {
        const char* name;
        std::function<void(Sequencer&)> lastStep;
        const char* parentSees;
    };
    // The parent learns only how the nested sequence ended: stop() counts as success, abort() as
    // failure, and the "lost" given to stepOk() arrives as "-".
    const Case cases[] = {
        { "success", [](Sequencer& s) { s.stepOk("lost"); }, "2:1:-" },
        { "failure", [](Sequencer& s) { s.stepFailed(); }, "2:-1:-" },
        { "abort", [](Sequencer& s) { s.abort(); }, "2:-1:-" },
        { "stop", [](Sequencer& s) { s.stop(); }, "2:1:-" },
    };
    for (const auto& test : cases) {
        seen.clear();
        QString handedOn;
        start({
            [&](Sequencer& sequencer) {
                // This step reports nothing itself. The end of the nested sequence is what moves
                // the parent on.
                start({ [&](Sequencer& inner) {
                    inner.global["answer"] = QStringLiteral("kept");
                    test.lastStep(inner);
                } },
                    &sequencer);
            },
            note([&](Sequencer& sequencer) {
                handedOn = sequencer.global["answer"].text();
                sequencer.stepOk();
            }),
        });
        EXPECT_EQ(seen, QStringList(test.parentSees)) << test.name;
        // Whatever the ending, global is shared by both sequences, so it is the way to hand a
        // value to the parent.
        EXPECT_EQ(handedOn, "kept") << test.name;
    }
}

TEST_F(SequencerTest, AnEmptyNestedSequenceSucceeds)
{
    // With no inner step to report an end, the parent would wait forever if an empty list didn't
    // end at once.
    start({ [&](Sequencer& sequencer) { start({}, &sequencer); }, note() });
    EXPECT_EQ(seen, QStringList("2:1:-"));
}

TEST_F(SequencerTest, WaitsForTheAnswerOfADelegate)
{
    auto good = std::make_shared<ScriptedDelegate>();
    auto bad = std::make_shared<ScriptedDelegate>();
    start({
        [&](Sequencer& sequencer) { sequencer.callService(good, Request("a")); },
        note([&](Sequencer& sequencer) { sequencer.callService(bad, Request("b")); }),
        note(),
    });
    EXPECT_TRUE(seen.isEmpty());

    good->succeed("answer");
    good->succeed("again"); // nobody waits for it any more
    // The call to bad has no time limit, so even an hour brings no timeout and step 3 still sees
    // the failure with its reason.
    FrameClock::instance().step(std::chrono::hours(1));
    bad->fail("reason");
    EXPECT_EQ(seen, QStringList({ "2:1:answer", "3:-1:reason" }));
}

TEST_F(SequencerTest, ALateAnswerReachesNobody)
{
    auto slow = std::make_shared<ScriptedDelegate>();
    auto quick = std::make_shared<ScriptedDelegate>();
    start({
        [&](Sequencer& sequencer) { sequencer.callService(quick, Request("a"), 1000); },
        note([&](Sequencer& sequencer) { sequencer.callService(slow, Request("b"), 1000); }),
        note([](Sequencer&) {}), // waits for good
    });
    FrameClock::instance().step(std::chrono::milliseconds(900));
    quick->succeed("in time");
    FrameClock::instance().step(std::chrono::milliseconds(900));
    EXPECT_EQ(seen, QStringList("2:1:in time"));

    // Each limit runs from its own call. The second call starts at 900 ms, has waited 900 ms at
    // 1800 and 1100 ms at 2000, which is over its 1000, so step 3 gets the timeout status -2.
    FrameClock::instance().step(std::chrono::milliseconds(200));
    slow->succeed("too late");
    EXPECT_EQ(seen, QStringList({ "2:1:in time", "3:-2:-" }));
}

TEST_F(SequencerTest, AReleasedSequenceRunsNoStepWhenItsAnswerComes)
{
    auto delegate = std::make_shared<ScriptedDelegate>();
    start({
        [&](Sequencer& sequencer) {
            start(
                {
                    [&](Sequencer& inner) {
                        inner.callService(delegate, Request("a"));
                        // The nested sequence ends while its call is still open. The later answer
                        // must not run its second step, which would add another entry beginning
                        // with "2:".
                        inner.abort();
                    },
                    note(),
                },
                &sequencer);
        },
        note([](Sequencer&) {}),
    });
    delegate->succeed("late");
    EXPECT_EQ(seen, QStringList("2:-1:-"));
}

TEST_F(SequencerTest, ParametersBelongToOneSequence)
{
    start({ [&](Sequencer& sequencer) {
        sequencer.addParam("a", "old");
        sequencer.addParam("a", "new");
        EXPECT_EQ(sequencer.getParam("a").text(), "new");
        EXPECT_FALSE(sequencer.existParam("b"));
        start({ [](Sequencer& inner) {
            // Parameters, unlike global, don't reach a nested sequence. Asking for a missing one
            // gives an empty result.
            EXPECT_TRUE(inner.getParam("a").isEmpty());
            inner.stepOk();
        } },
            &sequencer);
    } });
}

} // namespace
