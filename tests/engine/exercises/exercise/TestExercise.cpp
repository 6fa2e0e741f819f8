/*
 * Runs whole exercises on a stage, mostly with two plain gaps, and checks which buttons are
 * offered, how attempts are counted, what is saved and restored, and how teachers see pupils and
 * classes. open() gives the same exercise new content and new gaps, so a test can call it again to
 * start afresh or to restore saved data. Presses go through the stage, followed by an update where
 * the buttons have to change. The tests of the key pad and of the options parse an exercise from
 * XML instead.
 */
#include "engine/exercises/activity/Gaps.h"
#include "engine/exercises/choice/QcmDisplay.h"
#include "engine/exercises/exercise/ExerciseSkin.h"
#include "engine/exercises/format/ExeParser.h"
#include "runtime/values/Json.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

#include <QGuiApplication>
#include <QStyleHints>

using namespace engine;
using runtime::Stage;
using runtime::Value;
using tests::Gaps;

namespace {

class ExerciseTest : public testing::Test {
protected:
    ExerciseTest()
    {
        // This setting belongs to the application and outlives a test, so it is set for each one.
        // With the usual interval, presses in quick succession would be taken for double taps and
        // not be counted.
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(0); // each tap counts, however quick
        exercise->fillParent();
        stage->update();
        exercise->listen(ExerciseEvent::SAVE_EXERCISE_PLAYER_DATA, exercise.get(), [this] { ++saves; });
    }

    // An exercise of two gaps.
    void open(ExerciseSettings pupils = {}, bool isTeacher = false)
    {
        exercise->setTeacherModeEnabled(isTeacher);
        exercise->setContent({ .settings = { .student = std::move(pupils) } });
        // New gaps come with each call, so a reference to a display from before must not be used
        // afterwards.
        gaps = std::make_shared<Gaps>(QStringList{ "a", "b" });
        exercise->addActivity(gaps);
        exercise->setTeacherModeActive(isTeacher);
        stage->update();
    }
    void press(const runtime::View& button)
    {
        stage->click(button);
        stage->update();
    }
    // The buttons that are there, in capitals when they can be pressed.
    QString buttons() const
    {
        QStringList shown;
        for (const auto* part : { &exercise->checkButton, &exercise->solutionsButton,
                 &exercise->answersButton, &exercise->resetButton }) {
            // Cuts off the six letters of "Button", so that checkButton becomes "check".
            const auto name = QString(part->name()).chopped(6);
            if ((*part)->isVisible())
                shown << ((*part)->isEnabled() ? name.toUpper() : name);
        }
        return shown.join(' ');
    }
    // Texts that are told in popups.
    QString told() const { return told(*exercise->skin()); }
    // Goes down through the views until it meets popups, and does not look inside them for more.
    // Hidden popups add nothing, and the texts of several visible ones run together. The first
    // child of a popup has to be a label, or the cast throws.
    static QString told(const runtime::View& view)
    {
        QString text;
        for (const auto& child : view.children()) {
            if (!dynamic_cast<PopupMessage*>(child.get()))
                text += told(*child);
            else if (child->isVisible())
                text += dynamic_cast<runtime::Label&>(*child->children().at(0)).text();
        }
        return text;
    }

    std::shared_ptr<Stage> stage = Stage::create({ 1024, 768 });
    // Must stay below the stage, from which it is made: members are set up in the order in which
    // they are declared.
    std::shared_ptr<Exercise> exercise = stage->make<Exercise>();
    std::shared_ptr<Gaps> gaps;
    int saves = 0;
};

} // namespace

TEST_F(ExerciseTest, CountsTheChecksUpToTheLimit)
{
    open({ .attempts = 3,
        .attemptsMessageWithSolutions = "encore $ sur $",
        .singleAttemptMessageWithSolutions = "encore un",
        .noMoreAttemptsMessageWithSolutions = "fini" });
    EXPECT_EQ(buttons(), "CHECK RESET");
    press(*exercise->checkButton);
    // Of three attempts two are left, and that number replaces the first sign only. With one left,
    // the text for a single attempt is used instead.
    EXPECT_EQ(told(), "encore 2 sur $");
    press(*exercise->checkButton);
    EXPECT_EQ(told(), "encore un");

    // Two presses before anything is drawn anew.
    stage->click(*exercise->checkButton);
    // The button is still on the stage when it is clicked for the fourth time. This click must not
    // count, so there are three attempts and three saves in the end.
    stage->click(*exercise->checkButton);
    stage->update();
    EXPECT_EQ(told(), "fini");
    EXPECT_EQ(exercise->attempts(), 3);
    EXPECT_EQ(saves, 3);
    EXPECT_FALSE(gaps->display("a")->isEnabled());
    EXPECT_EQ(buttons(), "SOLUTIONS RESET");

    press(*exercise->resetButton);
    EXPECT_EQ(buttons(), "CHECK RESET");
    EXPECT_TRUE(gaps->display("a")->isEnabled());
}

TEST_F(ExerciseTest, TakesADoubleTapForOneTry)
{
    auto& clock = runtime::FrameClock::instance();
    // Overrides the 0 of the fixture for this test, so that quick taps are taken together.
    QGuiApplication::styleHints()->setMouseDoubleClickInterval(400);
    // With the clock held, time passes only by the steps below, and the result does not depend on
    // how fast the test runs.
    clock.hold();
    open({ .attempts = 3, .attemptsMessageWithSolutions = "encore $" });
    for (int tries = 1; tries <= 2; ++tries) {
        // A second is longer than the interval of 400, so the first tap of this round is a new
        // try. The two after it follow at 200 each and are not counted.
        clock.step(std::chrono::seconds(1));
        for (int tap = 0; tap < 3; ++tap) {
            press(*exercise->checkButton);
            clock.step(std::chrono::milliseconds(200));
            EXPECT_EQ(exercise->attempts(), tries);
            // After the first try two attempts are left and the text is shown, even after the
            // further taps. After the second try one is left, for which no text was given, so
            // nothing is told.
            EXPECT_EQ(told().isEmpty(), tries == 2) << "after tap " << tap; // it stays to be read
        }
    }
    // The clock is shared, so later tests would stand still if it were not let go.
    clock.release();
}

TEST_F(ExerciseTest, OffersWhatItsSettingsAllow)
{
    struct Case {
        ExerciseSettings settings;
        QString atFirst, checked, solved, answered;
    };
    // An empty text stands for a step that can't be taken. With 0 attempts, checking goes on and
    // solutions are offered from the start. With 1, the check button gives way to the solutions,
    // unless both are to stay, in which case one of them is greyed out. Without a solutions
    // button, the used-up check button stays, greyed out.
    const Case cases[] = {
        { { .attempts = 0 }, "CHECK SOLUTIONS RESET", "CHECK SOLUTIONS RESET", "check ANSWERS RESET",
            "check SOLUTIONS RESET" },
        { { .attempts = 1 }, "CHECK RESET", "SOLUTIONS RESET", "ANSWERS RESET", "SOLUTIONS RESET" },
        { { .showCheckAndSolutionButtons = true,
              .enableSolutionWithCheckButtonWhenLimitedAttemps = false,
              .attempts = 1 },
            "CHECK solutions RESET", "check SOLUTIONS RESET", "check ANSWERS RESET",
            "check SOLUTIONS RESET" },
        { { .enableSolutionsButton = false, .attempts = 1 }, "CHECK RESET", "check RESET", "", "" },
        { { .enableCheckButton = false }, "SOLUTIONS RESET", "", "ANSWERS RESET", "SOLUTIONS RESET" },
    };
    for (const auto& [settings, atFirst, checked, solved, answered] : cases) {
        open(settings);
        EXPECT_EQ(buttons(), atFirst);
        if (!checked.isEmpty()) {
            press(*exercise->checkButton);
            EXPECT_EQ(buttons(), checked);
        }
        if (solved.isEmpty())
            continue;
        press(*exercise->solutionsButton);
        EXPECT_EQ(buttons(), solved);
        press(*exercise->answersButton);
        EXPECT_EQ(buttons(), answered);
    }
}

TEST_F(ExerciseTest, IsFoundAsItWasLeft)
{
    open({ .attempts = 2 });
    gaps->answer("a", "ja");
    press(*exercise->checkButton);
    const auto saved = exercise->data();
    // The attempts are saved with the answers, otherwise opening the exercise again would give
    // them all back.
    EXPECT_EQ(runtime::json::parse(saved.toText())->operator[]("attempts"), 1);

    open({ .attempts = 2 });
    // The check above has already saved once. Counting from 0 shows whether restoring alone causes
    // a save.
    saves = 0;
    exercise->setData(saved);
    stage->update();
    EXPECT_EQ(exercise->data(), saved);
    EXPECT_EQ(gaps->display("a")->feedback(), Feedback::Correct);
    EXPECT_EQ(told(), "");
    EXPECT_EQ(saves, 0); // nothing is new

    exercise->setData("no JSON");
    // Data that can't be read empties the gaps and gives the attempts back, rather than leave what
    // was restored before. The comma stands between two empty answers.
    EXPECT_EQ(gaps->answers(), ",");
    EXPECT_EQ(exercise->attempts(), 0);
    press(*exercise->checkButton);
    press(*exercise->checkButton);
    const auto usedUp = exercise->data();
    open({ .attempts = 2 });
    // The limit was reached before saving, so the gaps are locked at once and checking is no
    // longer offered.
    exercise->setData(usedUp);
    stage->update();
    EXPECT_EQ(buttons(), "SOLUTIONS RESET");
    EXPECT_FALSE(gaps->display("a")->isEnabled());
}

TEST_F(ExerciseTest, GivesNoAnswersOfAPupilOut)
{
    open({}, true);
    // The data is marked as a report, so its answer is shown, but data() is null and no button is
    // left. Otherwise a pupil's answers could be saved as those of the teacher.
    exercise->setData(
        R"([{"activity":"fillActivity","showingReport":true,"data":[{"id":"a","userText":"x"}]}])");
    stage->update();
    EXPECT_EQ(gaps->answers(), "x,");
    EXPECT_TRUE(exercise->data().isNull());
    EXPECT_EQ(buttons(), "");
    // Setting nothing ends the report, and the exercise has data of its own again.
    exercise->setData(nullptr);
    EXPECT_TRUE(exercise->data().isText());
}

TEST_F(ExerciseTest, LetsATeacherSeeWhatPupilsSee)
{
    open({ .attempts = 1 }, true);
    // The limit of one attempt does not bind the teacher, who can see the solutions before a
    // check. A pupil gets only "CHECK RESET" here.
    EXPECT_EQ(buttons(), "CHECK SOLUTIONS RESET");
    EXPECT_TRUE(exercise->switchModeButton->isVisible());
    gaps->answer("a", "ja");
    const auto choose = [&](const char* mode) {
        press(*exercise->switchModeButton);
        press(*exercise->find(mode));
    };
    choose("teacherButton"); // as it was
    EXPECT_EQ(gaps->answers(), "ja,");
    QString leaving;
    // The answers are read while the event is being sent, as they are gone once the mode has
    // changed. The event must therefore come before the gaps are emptied.
    exercise->listen(ExerciseEvent::ANSWERS_LEAVE, gaps.get(), [&] { leaving = gaps->answers(); });
    choose("studentButton");
    EXPECT_EQ(leaving, "ja,"); // to be saved
    EXPECT_EQ(buttons(), "CHECK RESET");
    EXPECT_EQ(gaps->answers(), ",");

    open({ .attempts = 1 });
    EXPECT_FALSE(exercise->switchModeButton->isVisible());
}

TEST_F(ExerciseTest, TypesSignsIntoTheGapThatWasPressedLast)
{
    // The layout holds its gaps as escaped text, which has to be parsed once more to find them.
    // The gaps belong to separate activities, so the key pad has to know the last one pressed
    // across activities.
    const auto file = runtime::XmlNode::parse(R"(<exe><special_chars>é</special_chars>
        <layout><textlist><item>&lt;tov_item ref="fill_1"/> et &lt;tov_item ref="fill_2"/></item></textlist></layout>
        <fill><item id="fill_1"/></fill><fill><item id="fill_2"/></fill>
        <exe_link><fill><item id="fill_3"/></fill></exe_link></exe>)");
    exercise->setContent(*ExeParser(ExerciseDefaults(), "file:///book/").parse(file));
    stage->update();
    // The update after this is needed before a key can be clicked.
    exercise->keyPad->setVisible(true);
    stage->update();
    const auto& key = *exercise->keyPad->children().back()->children().front();
    // The cast is not checked, so this may only be asked of gaps to type into.
    const auto typed = [&](const char* gap) {
        return static_cast<const FillObject&>(exercise->activities().display(gap)->item()).userText;
    };
    for (const auto* gap : { "fill_1", "fill_2" }) {
        stage->click(*exercise->activities().display(gap));
        stage->click(key);
        EXPECT_EQ(typed(gap), "é");
    }
    // The second sign went to the other gap alone, although this one had been pressed earlier.
    EXPECT_EQ(typed("fill_1"), "é"); // once
    stage->click(*exercise->checkButton);
    EXPECT_FALSE(exercise->keyPad->isVisible());
}

TEST_F(ExerciseTest, ShowsToTeachersHowAClassDid)
{
    // Gaps beside which the results of a class can stand.
    struct ReportingGaps : Gaps {
        using Gaps::Gaps;
        bool showsReport() const override { return true; }
    };
    for (const bool isTeacher : { false, true }) {
        open({}, isTeacher);
        // The gaps a and b of open() stay beside this one, so the exercise has an activity that
        // can show a report and one that can't.
        const auto reporting = std::make_shared<ReportingGaps>(QStringList{ "c" });
        exercise->addActivity(reporting);
        stage->update();
        EXPECT_EQ(exercise->reportButton->isVisible(), isTeacher);
        if (!isTeacher)
            continue;

        QStringList heard;
        // The type is copied into the listener, because the parameter is gone when the event
        // comes. The ending "own" is added if the exercise gives out its data at that very moment.
        const auto listenFor = [&](const runtime::EventType& type) {
            exercise->listen(type, reporting.get(),
                [&, type] { heard << type.text() + (exercise->data().isText() ? " own" : ""); });
        };
        listenFor(ExerciseEvent::ANSWERS_LEAVE);
        listenFor(ExerciseEvent::EXERCISE_RESTORE_DATA_REQUEST);
        gaps->answer("a", "ja");
        press(*exercise->reportButton);
        EXPECT_FALSE(reporting->display("c")->isEnabled()); // while the report is on its way
        exercise->setReportData(R"({"reportItemClass":{"c":0.5}})");
        stage->update();
        // The gaps without badges are emptied too, or the teacher's answer would stand beside the
        // results of the class.
        EXPECT_EQ(gaps->answers(), ","); // also where no badge can stand
        EXPECT_TRUE(exercise->find("report_c"));
        EXPECT_TRUE(exercise->data().isNull());
        EXPECT_EQ(buttons(), "");
        press(*exercise->reportButton);
        EXPECT_FALSE(exercise->find("report_c"));
        // The teacher's own answers can be saved before, and come back after it.
        EXPECT_EQ(heard, QStringList({ "ANSWERS_LEAVE own", "EXERCISE_RESTORE_DATA_REQUEST own" }));

        // Nor does anything stay of a report that never came, or of a pupil who has answered nothing.
        press(*exercise->reportButton);
        // Passing null means that no report came. The call returns false, asks for the teacher's
        // own answers and releases the button, so no second press is needed.
        EXPECT_FALSE(exercise->setReportData(nullptr));
        EXPECT_EQ(heard.last(), "EXERCISE_RESTORE_DATA_REQUEST own");
        stage->update();
        EXPECT_FALSE(exercise->reportButton->isSelected());
        press(*exercise->reportButton);
        // A pupil without answers is still a pupil: the gaps stay locked and nothing is given out
        // until the button is pressed again.
        exercise->setData(nullptr);
        EXPECT_FALSE(reporting->display("c")->isEnabled());
        EXPECT_TRUE(exercise->data().isNull());
        press(*exercise->reportButton);

        // Whoever goes on as a pupil answers for himself, also when the report comes only then.
        press(*exercise->reportButton);
        // The mode changes while the report is still awaited. When it arrives it has to be
        // dropped, or it would lock the exercise and stop the answers from being saved.
        exercise->setTeacherModeActive(false);
        exercise->setReportData(R"({"reportItemClass":{"c":0.5}})");
        stage->update();
        EXPECT_FALSE(exercise->find("report_c"));
        EXPECT_TRUE(exercise->data().isText());
        EXPECT_NE(buttons(), "");
    }
}

TEST_F(ExerciseTest, TicksTheOptionWhoseWordsArePressed)
{
    const auto file = runtime::XmlNode::parse(QStringView(uR"(<exe><layout><list><item>
        <option ref="a">la première réponse</option><option ref="b">la seconde</option></item></list></layout>
        <qcm><group id="g"><item id="a"/><item id="b"/><solution>a</solution></group></qcm></exe>)"));
    exercise->setContent(*ExeParser(ExerciseDefaults(), "file:///book/").parse(file));
    stage->update();
    // Joins the ids of the ticked options, so a tick too many shows up as well as a missing one.
    const auto ticked = [&] {
        QString ids;
        for (const auto* id : { "a", "b" }) {
            if (dynamic_cast<const QcmDisplay&>(*exercise->activities().display(id)).isSelected())
                ids += id;
        }
        return ids;
    };
    const auto& second = *exercise->activities().display("b");
    // The point is measured from the corner of the option and lies on its words, which must work
    // like the box itself.
    stage->click(second.toStage({ 80, 12 }));
    EXPECT_EQ(ticked(), "b");
    // The words end before this point. A press here must neither tick the option nor take its tick
    // away.
    stage->click(second.toStage({ 400, 12 })); // beyond them
    EXPECT_EQ(ticked(), "b");
}
