/*
 * Drives the exercise window over a copy of the sample book and checks what it saves, brings back
 * and shows to pupils and teachers. open() asks the engine for a resource by its code and waits
 * until it is ready; the tests then click, type and draw on the shared stage. They read the
 * outcome from the window's exercise, from its annotations board, or by counting the links stored
 * in the book. Several tests close the window and open the same code again, because only what was
 * really stored can come back that way.
 */
#include "engine/core/EngineTest.h"

#include "engine/exercises/fill/FillDisplays.h"
#include "engine/exercises/viewer/ExerciseMediator.h"
#include "engine/media/player/TovrinMediaPlayer.h"
#include "reader/Asker.h"
#include "runtime/components/Skin.h"
#include "runtime/values/Json.h"
#include "runtime/views/StageScene.h"

namespace engine {
namespace {

using runtime::Value;
using Tell = BookApplicationEvent;

// The exercises of the sample book, in the application's own window.
class ExerciseWindow : public EngineTest {
protected:
    // Runs before SetUp(), so the book is in its place when it is opened. Answers and drawings go
    // into this copy, and each test starts with none.
    ExerciseWindow() { QFile::copy(TESSARO_BUILD "/samples/terre.zarn", path("book.zarn")); }
    void SetUp() override
    {
        // Needs the qualified name: the open() of this class would be found first, and it wants a
        // resource code.
        OpenBook::open();
        // The page comes through the event loop, so it has to be waited for. With no time given,
        // qWaitFor gives up after five seconds.
        ASSERT_TRUE(QTest::qWaitFor([this] { return hasPage(); }));
    }

    // Turns the code into the resource's id, since that is what the request carries. A usersList
    // with "students" opens the window as a teacher has it; left out, it is a pupil's own. A
    // failed ASSERT in here ends this helper but not the test that called it.
    void open(const char* code, const Value& usersList = {})
    {
        const auto found = engine().make<tests::Asker>()->ask(
            Tell::GET_RESOURCES, Value::object({ { "resource_code", code } }));
        bool isReady = false;
        auto& listener = *engine().make<runtime::View>();
        // Has to listen before the request goes out, or an exercise that is ready at once would be
        // missed and the wait below would run to its end.
        engine().listen(Tell::RESOURCE_READY, &listener, [&] { isReady = true; });
        reader().dispatch(BookApplicationEvent(Tell::PLAY_RESOURCE_REQUEST,
            Value::object({ { "resource_id", found.at(0)["id"] }, { "resource_type_code", "exercise" },
                { "usersList", usersList } })));
        ASSERT_TRUE(QTest::qWaitFor([&] { return isReady; }));
        // The handler writes to isReady, which lives on the stack of this call, so its view goes
        // before the return.
        listener.removeFromParent();
        stage->update();
    }
    ExerciseViewerView& window() { return the<ExerciseViewerView>(engine()); }
    ExerciseMediator& mediator() { return the<ExerciseMediator>(engine()); }
    // Adds one stroke to the board and puts the pencil away, so that later clicks reach the
    // exercise and not the board.
    void drawLine()
    {
        auto& board = the<AnnotationsBoard>(window());
        board.toolDraw({ .type = "pencil" });
        stage->drag({ 500, 500 }, { 600, 500 });
        board.toolsDisable();
    }
    // Gives null when the open exercise has no such item, which tests use to see which exercise is
    // shown. The pointer is good only as long as that exercise is, so look it up again after each
    // open().
    ItemDisplay* displayOf(const char* item) { return window().exercise->activities().display(item); }
    // Counts the current user's links of answers to this resource. The count tells a record that
    // was replaced (same number) from one that was added (one more).
    qsizetype savedAnswers(const char* code)
    {
        const auto id = [&](const char* code) {
            return engine()
                .make<tests::Asker>()
                ->ask(Tell::GET_RESOURCES, Value::object({ { "resource_code", code } }))
                .at(0)["id"];
        };
        return engine()
            .make<tests::Asker>()
            ->ask(Tell::GET_LINKS,
                Value::object({ { "target", id(code) }, { "user", "current" },
                    { "resource_type", "exercise_user_data" } }))
            .size();
    }
};

} // namespace

TEST_F(ExerciseWindow, SaysWhatItCannotShow)
{
    open("volcan-image"); // a photo, no exercise
    // A resource that can't be played still opens the window, with an alert in place of the
    // exercise, its title in the label and no answers to save.
    EXPECT_EQ(window().skin()->state(), "showAlert");
    EXPECT_EQ(window().titleLabel->text().text(), "Un volcan dans la nuit");
    EXPECT_TRUE(window().exerciseUserData().isNull());
    stage->click(*window().closeButton);
    // Looking up a window that isn't there throws, so this is how the tests say that it has
    // closed.
    EXPECT_ANY_THROW(window());
}

TEST_F(ExerciseWindow, FindsTheAnswersAgain)
{
    // Each answer runs after its item was clicked. For the multiple choice that click is already
    // the answer, so its function is empty. The last member is the feedback expected once the
    // exercise is opened again, not the one right after the check.
    const struct {
        const char *code, *item;
        std::function<void(ItemDisplay&)> answer;
        Feedback found;
    } cases[] = {
        { "exo-volcans-qcm", "q2_vrai", [](ItemDisplay&) {}, Feedback::Correct },
        { "exo-volcans-texte", "fill_1", [this](ItemDisplay&) { stage->type("magma"); }, Feedback::Correct },
        { "exo-seismes-foyer", "faille", [this](ItemDisplay&) { stage->type("la faille"); },
            Feedback::Correct }, // over a picture
        { "exo-seismes-liste", "tend_1",
            [this](ItemDisplay& gap) {
                // The click on the gap opens its list, which has its place only after a layout
                // pass. The point then lies 20 below the gap's lower edge: for a gap 30 high, at y
                // = 50.
                stage->update();
                stage->click(gap.toStage({ 30, gap.height() + 20 })); // the first line of its list
            },
            Feedback::None }, // lists don't say it again before the next check
    };
    for (const auto& [code, item, answer, found] : cases) {
        open(code);
        stage->click(*displayOf(item));
        answer(*displayOf(item));
        stage->click(*window().exercise->checkButton);
        EXPECT_EQ(displayOf(item)->feedback(), Feedback::Correct) << code;
        // Kept as a value, because the window it comes from is closed before the comparison.
        const auto saved = window().exerciseUserData();
        stage->click(*window().closeButton);
        EXPECT_ANY_THROW(window());

        open(code);
        EXPECT_EQ(window().exerciseUserData(), saved) << code;
        EXPECT_EQ(displayOf(item)->feedback(), found) << code;
        // An answer that was checked stays locked after it comes back, just as it was before the
        // window closed.
        EXPECT_FALSE(displayOf(item)->isEnabled()) << code;
        stage->click(*window().closeButton);
    }
}

TEST_F(ExerciseWindow, FindsStrokesOfTheMarkerAgain)
{
    // Compares pixels, not data: the picture covers everything between the two words, so a stroke
    // that came back shifted, or spilled onto the words before, would differ too. The update comes
    // first so that the snapshot shows the latest state.
    const auto look = [&] {
        stage->update();
        const auto area = displayOf("marker_005")->stageBox() | displayOf("marker_009")->stageBox();
        return stage->snapshot().copy(area.toRect());
    };
    open("exo-oceans-marquer");
    const auto unmarked = look();
    const auto middle = [&](const char* word) {
        return displayOf(word)->toStage(displayOf(word)->box().center());
    };
    stage->drag(middle("marker_008"), middle("marker_009"));
    const auto marked = look();
    // Without this the last comparison would also hold if the marker had drawn nothing at all.
    EXPECT_NE(marked, unmarked);
    stage->click(*window().exercise->checkButton);
    stage->click(*window().closeButton);

    open("exo-oceans-marquer");
    EXPECT_EQ(look(), marked);
}

TEST_F(ExerciseWindow, SavesWhatIsHalfDoneByEveryRoad)
{
    open("exo-volcans-texte");
    stage->click(*displayOf("fill_1"));
    stage->type("mag");
    // There is no close between the two exercises, so the half typed word must be saved when the
    // next one takes its place.
    open("exo-volcans-qcm"); // in the same window
    EXPECT_TRUE(displayOf("q1_vrai"));
    EXPECT_FALSE(displayOf("fill_1"));
    open("exo-volcans-texte");
    EXPECT_EQ(dynamic_cast<IFillDisplay&>(*displayOf("fill_1")).text(), "mag");
    EXPECT_EQ(savedAnswers("exo-volcans-texte"), 1);

    // What comes before the next check takes the place of what was saved before it.
    for (const auto* text : { "m", "a" }) {
        stage->click(*displayOf("fill_2"));
        stage->type(text);
        // The window learns of the typing a little later. A set chosen before that would find
        // nothing to save.
        EXPECT_TRUE(QTest::qWaitFor([&] { return !window().exerciseUserData().isNull(); }));
        mediator().setAnnotationsList(Value::object({ { "selectedId", 0 } })); // saves, too
    }
    // One record is left from the first visit with "mag". This visit saved twice, first "m" and
    // then "ma", but the second took the place of the first: 1 + 1 = 2, not 3.
    EXPECT_EQ(savedAnswers("exo-volcans-texte"), 2);
    stage->click(*window().closeButton);
    EXPECT_EQ(savedAnswers("exo-volcans-texte"), 2); // nothing new
}

TEST_F(ExerciseWindow, LosesNothingOnAnyRoadOut)
{
    // Each road ends the window in another way, and none of them asks for a save by itself.
    const std::function<void()> roads[] = {
        [this] { stage->click(*window().closeButton); },
        [this] { say(notice::CloseReaderClick); }, // back to the shelf
        [this] { host->stopReader(); },
        [this] { stage->content().removeChildren(); }, // logged out
        [this] { stage->dispatch(runtime::Event(runtime::window::Quit, false, true)); },
    };
    // What should be there by now. Both grow with each road, so after the third they are "ééé" and
    // 3, and a loss on one road shows at the start of the next pass.
    QString typed;
    std::size_t strokes = 0;
    const auto expectAll = [&] {
        open("exo-volcans-texte");
        EXPECT_EQ(dynamic_cast<IFillDisplay&>(*displayOf("fill_1")).text(), typed);
        EXPECT_EQ(the<AnnotationsBoard>(window()).annotationsData().drawDataArray.size(), strokes);
    };
    for (const auto& leave : roads) {
        expectAll();
        drawLine();
        ++strokes;
        stage->click(*displayOf("fill_1"));
        // The first argument is the text still being composed; no commit string is set. The field
        // has to take the letter over itself when it is left.
        QInputMethodEvent composed("é", {}); // and not yet confirmed
        QCoreApplication::sendEvent(&stage->scene(), &composed);
        typed += "é";
        leave();
        // The whole book is closed and read again, so that the answers come from its file and not
        // from a window still in memory.
        close();
        OpenBook::open();
        ASSERT_TRUE(QTest::qWaitFor([this] { return hasPage(); }));
    }
    // The loop checks a road at the start of the following pass, so the last one needs this call.
    expectAll();
}

TEST_F(ExerciseWindow, SavesANoteWhileItIsWritten)
{
    open("exo-volcans-qcm");
    auto& board = the<AnnotationsBoard>(window());
    board.toolPostIt({});
    stage->click(board);
    stage->update();
    the<AnnotationsBoardPostIt>(board).textArea->takeFocus();
    stage->type("à ");
    // With the clock held, four seconds pass in one step. Whatever is saved after a pause in the
    // writing thus happens between the two parts of the text: the space at the end of "à " must
    // survive it, and "revoir" must still be added to the same note.
    auto& clock = runtime::FrameClock::instance();
    clock.hold();
    clock.step(std::chrono::seconds(4));
    clock.release();
    stage->type("revoir");
    stage->click(*window().closeButton);

    open("exo-volcans-qcm");
    EXPECT_EQ(the<AnnotationsBoardPostIt>(window()).textArea->text(), "à revoir");
}

TEST_F(ExerciseWindow, KeepsWhatWasDrawnOverAClassReport)
{
    open("exo-volcans-qcm");
    drawLine();
    // The request puts the user's own answers back after a report. The stroke drawn before it has
    // to stay on the board all the same.
    window().exercise->dispatch(ExerciseEvent(ExerciseEvent::EXERCISE_RESTORE_DATA_REQUEST, nullptr, true));
    EXPECT_EQ(the<AnnotationsBoard>(window()).annotationsData().drawDataArray.size(), 1u);
}

TEST_F(ExerciseWindow, ShowsATeacherTheWorkOfOnePupilAtATime)
{
    // An empty list of students is enough to open the window as a teacher.
    open("exo-volcans-texte", Value::object({ { "students", Value::list() } }));
    // Keeps the callbacks instead of answering, so that the test can answer in an order of its
    // own.
    std::vector<Value> asked; // the classes answer when they like
    window().listen(Tell::VC_USER_DATA_REQUEST, &window(), [&](runtime::Event& event) {
        if (event.info().has("callback"))
            asked.push_back(event.info()["callback"]);
    });
    const auto answerOf = [](const char* text) {
        const auto record = Value::object({ { "id", "fill_1" }, { "userText", text } });
        const auto entry
            = Value::object({ { "activity", "fillActivity" }, { "data", Value::list({ record }) } });
        return Value::object({ { "userData", Value::list({ entry }) } });
    };
    for (int pupil = 1; pupil <= 2; ++pupil)
        window().usersPanel->dispatch(
            BookApplicationEvent(Tell::VC_USER_DATA_REQUEST, Value::object({ { "user_id", pupil } }), true));
    ASSERT_EQ(asked.size(), 2u);
    // The second pupil's work comes first and is shown. The first pupil's comes after it and must
    // be dropped, since he is no longer the one chosen.
    asked[1].call({ answerOf("magma") });
    asked[0].call({ answerOf("too late") });
    EXPECT_EQ(dynamic_cast<IFillDisplay&>(*displayOf("fill_1")).text(), "magma");

    stage->update();
    stage->click(*window().exercise->checkButton);
    stage->click(*window().closeButton);
    // Even a check and a close store nothing while a pupil's work is on view.
    EXPECT_EQ(savedAnswers("exo-volcans-texte"), 0); // it isn't the teacher's own
}

TEST_F(ExerciseWindow, SaysWhoseWorkATeacherSees)
{
    const auto pupil = Value::object({ { "id", 7 }, { "first_name", "Inès Roy" } });
    open("exo-volcans-texte", Value::object({ { "students", Value::list({ pupil }) } }));
    int asked = 0;
    const auto answers = R"([{"activity":"fillActivity","data":[{"id":"fill_1","userText":"magma"}]}])";
    window().listen(Tell::VC_USER_DATA_REQUEST, &window(), [&](runtime::Event& event) {
        if (!event.info().has("callback"))
            return;
        ++asked;
        event.info()["callback"].call(
            { Value::object({ { "userData", *runtime::json::parse(QString(answers)) } }) });
    });
    // Joins the gap's text and the owner's label, so one comparison covers both: "magma" and " –
    // Inès Roy" give "magma – Inès Roy", and the result is empty only if both are.
    const auto seen = [&] {
        return dynamic_cast<IFillDisplay&>(*displayOf("fill_1")).text() + window().ownerLabel->text();
    };
    const auto say = [&](const runtime::EventType& type, const Value& info = nullptr) {
        window().exercise->dispatch(ExerciseEvent(type, info, true));
    };
    EXPECT_EQ(seen(), "");
    window().usersPanel->choosePupil(pupil);
    EXPECT_EQ(seen(), "magma – Inès Roy");

    // The class's results on and off: his work again.
    say(ExerciseEvent::EXERCISE_REPORT_REQUEST);
    EXPECT_EQ(window().ownerLabel->text(), "");
    say(ExerciseEvent::EXERCISE_USER_VIEW_REQUEST,
        Value::object({ { "nome", "Léa" }, { "cognome", "Blanc" } }));
    // This work is handed to the window directly, so the listener above isn't asked and its count
    // stays as it was.
    window().setExerciseUserView(answers);
    EXPECT_EQ(seen(), "magma – Léa Blanc");
    say(ExerciseEvent::EXERCISE_REPORT_REQUEST);
    say(ExerciseEvent::EXERCISE_RESTORE_DATA_REQUEST);
    // Once when the pupil was chosen and once when his work was restored after the report.
    EXPECT_EQ(asked, 2);
    EXPECT_EQ(seen(), "magma – Inès Roy");

    // What isn't his any longer: a tap on him brings it back.
    const std::function<void()> changes[] = {
        [&] { stage->click(*window().exercise->resetButton); },
        [&] { window().exercise->setTeacherModeActive(false); },
    };
    // Both changes must clear the answer and the name together. Choosing the same pupil afterwards
    // has to fetch his work again, although he was the last one chosen.
    for (const auto& change : changes) {
        stage->update();
        change();
        EXPECT_EQ(seen(), "");
        window().usersPanel->choosePupil(pupil);
        EXPECT_EQ(seen(), "magma – Inès Roy");
    }
}

TEST_F(ExerciseWindow, ShowsNoClassReportOverTheWorkOfAPupil)
{
    const auto pupil = Value::object({ { "id", 7 }, { "first_name", "Inès" } });
    open("exo-oceans-glisser", Value::object({ { "students", Value::list({ pupil }) } }));
    window().exercise->setTeacherModeEnabled(true);
    // In the first pass a pupil is chosen between the request for the report and its arrival; in
    // the second the report arrives undisturbed.
    for (const bool isPupilChosen : { true, false }) {
        stage->update();
        stage->click(*window().exercise->reportButton);
        if (isPupilChosen) // before it comes
            window().usersPanel->choosePupil(pupil);
        window().setExerciseReportData(R"({"reportItemClass":{"drag_01":0.5}})");
        // The two must be opposites: with a pupil chosen the mark of the report is missing,
        // without one it is there.
        EXPECT_NE(bool(window().find("report_drag_01")), isPupilChosen);
    }
}

TEST_F(ExerciseWindow, KeepsTheDrawingOfEachSet)
{
    open("exo-volcans-qcm");
    const auto choose = [&](int set) {
        mediator().setAnnotationsList(Value::object({ { "selectedId", set } }));
    };
    const auto strokes = [&] {
        return the<AnnotationsBoard>(window()).annotationsData().drawDataArray.size();
    };
    // Set 1 gets the stroke, set 2 starts empty, and going back to set 1 must bring its stroke
    // again.
    choose(1);
    drawLine();
    choose(2);
    EXPECT_EQ(strokes(), 0u);
    choose(1);
    EXPECT_EQ(strokes(), 1u);
}

TEST_F(ExerciseWindow, KeepsTheStarThatTheUserHasGiven)
{
    open("exo-volcans-qcm");
    stage->click(*window().favoriteButton);
    EXPECT_TRUE(window().favoriteButton->isSelected());
    window().setAnnotationsList(Value::list()); // another change of the window
    stage->update();
    EXPECT_TRUE(window().favoriteButton->isSelected());
}

TEST_F(ExerciseWindow, PlaysAFilmOfTheBookAndASoundOfItsOwn)
{
    open("exo-oceans-tsunami");
    // Each container holds a player of its own, so the two lookups can't find the same one.
    auto& film = the<TovrinMediaPlayer>(*window().exercise->activitiesContainer);
    auto& sound = the<TovrinMediaPlayer>(*window().exercise->audioContainer);
    for (auto* player : { &film, &sound }) {
        EXPECT_TRUE(QTest::qWaitFor([&] { return player->media().isReady(); })) << qPrintable(player->mode());
        stage->click(*player->playPauseButton);
        EXPECT_TRUE(QTest::qWaitFor([&] { return player->media().isPlaying(); }))
            << qPrintable(player->mode());
    }
    // The size settles only some time after the film is known, hence the update within the wait.
    // At a width of 480 a 16:9 picture is 480 * 9 / 16 = 270 high, and the bar is added below it.
    EXPECT_TRUE(QTest::qWaitFor([&] {
        stage->update();
        return film.size() == QSizeF(480, 270 + TovrinMediaPlayer::BAR_H); // as wide as the exercise says
    }));
}

TEST_F(ExerciseWindow, ShowsNothingBeforeItStandsInItsPlace)
{
    open("exo-volcans-qcm");
    // Upright first and then back, so that the layout has to shrink and to grow within one open
    // window.
    for (const auto& size : { QSizeF(768, 1024), QSizeF(1024, 768) }) {
        stage->resizeTo(size);
        stage->update();
        const auto paper = window().exercise->activitiesContainer->stageBox();
        EXPECT_EQ(paper.width(), size.width()); // nothing to scroll across
        for (const auto* item : { "q1_vrai", "q4_faux" }) {
            const auto box = displayOf(item)->stageBox();
            EXPECT_TRUE(paper.contains(box)) << item;
            // Strictly less: the items keep a distance from the right edge.
            EXPECT_LT(box.right(), size.width()) << item;
        }
    }
}

} // namespace engine
