/*
 * Turns the content of one exercise into views and runs the round of answering, checking and
 * looking at solutions. setContent() empties the component, fills it and ends in
 * setTeacherModeActive(), which picks the settings of the role and clears the answers by
 * setData(). What is on display is held in _showing and _showsReport; the button handlers change
 * them and invalidate the properties, and commitProperties() derives from them which buttons are
 * shown and enabled. Answers leave by data() and come back by setData(), while saving, restoring
 * and reports are asked for by events.
 */
#include "engine/exercises/exercise/Exercise.h"

#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/exercises/exercise/ExerciseSkin.h"
#include "engine/exercises/exercise/Kinds.h"
#include "engine/media/player/TovrinMediaPlayer.h"
#include "runtime/pictures/PictureView.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/values/Json.h"
#include "runtime/views/Nearest.h"

namespace engine {

using namespace runtime;

namespace {

// The skin listens to the same clicks and reads attempts() and checkClicked(). Were it called
// first, the first of 3 attempts would be told as 3 left instead of 2.
constexpr ListenOptions BeforeSkin{ .priority = 1 }; // which tells of what has been done

// Takes text or a finished value. Text that is no JSON becomes an empty value, so it counts as
// nothing given.
Value parsed(const Value& json)
{
    return json.isText() ? json::parse(json.toText()).value_or(Value()) : json;
}

} // namespace

Exercise::Exercise()
{
    // Registers looks and skin under once(), so each new exercise may call it.
    addExerciseSkin();
    listen(focus::Changing, this, &Exercise::onFocusChanging);
}

void Exercise::setContent(ExerciseContent content)
{
    // The component is used again for the next exercise, so views, activities, popups and answers
    // of the last one go first.
    dispose();
    for (auto& activity : content.activities)
        _activities.add(kinds::makeActivity(std::move(activity)));

    // Texts leave the room that the views need, so nothing moves once it is seen.
    const auto roomFor = [this](const QString& itemId) {
        // The activities must exist by now, as the texts ask them by item id how much room to
        // leave. An id that no activity knows gets an empty size.
        const auto* display = _activities.display(itemId);
        return display ? display->room() : QSizeF();
    };
    // The width 0 stands for no limit of its own, see addText().
    if (!content.html.isEmpty())
        addText(kinds::makeHtml(content.html, roomFor), *htmlContainer, 0);
    if (content.layout)
        addText(kinds::makeLayout(*content.layout, roomFor), *activitiesContainer, content.layoutWidth);
    if (const auto& background = content.background) {
        auto picture = backgroundMediaContainer->make<PictureView>(background->source);
        // The source is copied into the handler because the content is gone by the time loading
        // fails.
        picture->listen(picture::Error, this, [this, source = background->source](Event& error) {
            dispatch(BookApplicationEvent(BookApplicationEvent::REGISTER_DEBUG,
                Value::object({ { "debugName", "Exercise img loader" }, { "functionName", "onLoaderError" },
                    { "source", source }, { "value", error.info() } }),
                true));
        });
        picture->moveTo(background->area.topLeft());
        // A side that is not above 0 stays unset: an area of 400 by 0 fixes the width alone.
        picture->setWidth(background->area.width() > 0 ? background->area.width() : Unset);
        picture->setHeight(background->area.height() > 0 ? background->area.height() : Unset);
    }
    _activities.renderContent(*activitiesContainer);
    if (content.layout)
        _activities.arrangeBelow({}); // before answers are judged; the text says later where it ends
    for (auto& popup : content.popups)
        _popups.push_back(
            std::make_unique<TovPopupManager>(std::move(popup), *popupContainer, *backgroundMediaContainer));

    addMedia(content.audio, "audio");
    addMedia(content.video, "video");

    // Without gaps or on a tablet the characters are dropped, and skinState() then names a state
    // without a keypad.
    const bool canHaveKeyPad = _activities.hasGaps() && !PlatformInfo::current().isTablet();
    _specialChars = canHaveKeyPad ? content.specialChars : QString();
    _roles = std::move(content.settings);
    // A teacher starts in teacher mode. This comes last because it asks the finished activities
    // what they can correct, and clears the answers.
    setTeacherModeActive(_teacherModeEnabled);
}

// Adding an activity starts the exercise afresh: the answers of all activities and the count of
// attempts are cleared.
void Exercise::addActivity(std::shared_ptr<IActivity> activity)
{
    activity->renderContent(*activitiesContainer);
    _activities.add(std::move(activity));
    setData(nullptr);
}

void Exercise::dispose()
{
    for (auto* container : { activitiesContainer.get(), backgroundMediaContainer.get(), htmlContainer.get(),
             audioContainer.get(), popupContainer.get() })
        container->removeChildren();
    _activities.clear();
    _texts.clear();
    _popups.clear();
    _specialChars.clear();
    // Must be false before setData(), which would otherwise take the empty answers for somebody
    // else's and leave the exercise in Showing::Others.
    _showsReport = false;
    _roles = {};
    setData(nullptr);
}

// Texts are as wide as the exercise, or as they want to be at most.
void Exercise::addText(const std::shared_ptr<PlacedText>& text, View& container, double most)
{
    // Runs after each update of the text, so the items follow when its lines break anew. The text
    // itself sends the event, so the plain pointer is valid whenever this is called.
    text->listen(view::UpdateComplete, this, [this, text = text.get()] { placeItems(*text); });
    container.add(text);
    // Infinity lets std::min() in layOut() fall back to the width of the exercise.
    _texts.push_back({ text, most > 0 ? most : std::numeric_limits<double>::infinity() });
    invalidateLayout();
}

// Badges take a strip of 56 at the left, and texts move aside for it. In an exercise 800 wide, a
// text without limit gets 800, or 744 beside badges; one limited to 600 keeps 600 and merely
// starts at 56.
void Exercise::layOut(QSizeF size)
{
    Component::layOut(size);
    constexpr double BadgeWidth = 56;
    const auto left = _activities.hasBadges() ? BadgeWidth : 0;
    for (const auto& [text, most] : _texts)
        text->wish({ .left = left, .width = std::min(most, size.width() - left) });
}

// Brings the places that a text has left for items over to the item displays. Text and items may
// lie in different containers, so areas go from the text to the stage and from there into
// activitiesContainer; in Qt's order the left factor applies first.
void Exercise::placeItems(const PlacedText& text)
{
    const auto toItems = text.stageTransform() * activitiesContainer->stageTransform().inverted();
    for (const auto& [id, area] : text.places()) {
        auto* display = _activities.display(id);
        if (!display)
            continue;
        // Comes before setWords(), which needs the area of the words in the display's own
        // coordinates, and so its transform at the new place.
        display->placeInText(toItems.mapRect(area));
        display->setWords(display->transform().inverted().mapRect(toItems.mapRect(text.wordsOf(id))));
    }
    activitiesContainer->invalidateSize(); // moved views need another room
    // A corner of (0, 0) counts as none, and the activities are then not arranged again.
    if (const auto corner = text.getItemcontainerPos(); !corner.isNull())
        _activities.arrangeBelow(toItems.map(corner));
    const auto buttons = toItems.map(text.getImagesContainerPos());
    for (const auto& popup : _popups)
        popup->setButtonY(buttons.y());
}

// A medium is a file of the exercise, or belongs to another resource of the book, which the reader finds.
void Exercise::addMedia(const Value& info, const QString& mode)
{
    // Without info there is no player, and on iOS films are left out.
    const bool isFilm = mode == "video";
    if (info.isNothing() || (isFilm && PlatformInfo::current().isIos()))
        return;
    auto player = (isFilm ? activitiesContainer : audioContainer)->make<TovrinMediaPlayer>();
    player->setMode(mode);
    if (!isFilm)
        player->setStyleName("exeAudio");
    player->wish({ .left = info.has("x") ? info["x"].toNumber() : isFilm ? 10 : 5 });
    // A film without "y" gets no vertical wish, while a sound sits 5 above the bottom.
    if (info.has("y"))
        player->wish({ .top = info["y"].toNumber() });
    else if (!isFilm)
        player->wish({ .bottom = 5 });
    // A film is as high as it is then, or as wide.
    if (info.has("width") || !isFilm) {
        // The width wins if both sides are given: a film with width 480 and height 270 is set to
        // 480 and its height is ignored. With neither, a film gets height 300 and a sound width
        // 210.
        const auto width = info.has("width") ? info["width"].toNumber() : 210;
        player->wish({ .width = width, .maxWidth = width });
    } else {
        const auto height = info.has("height") ? info["height"].toNumber() : 300;
        player->wish({ .height = height, .maxHeight = height });
    }

    if (!info.has("resource_ref"))
        return player->setSource(info["source"].toText());
    // The reply may come after dispose() has removed the player. The weak pointer lets it go and
    // drops the reply.
    ask(*this, ExerciseEvent::RESOURCE_REF_REQUEST,
        Value::object({ { "resource_ref", info["resource_ref"] }, { "use", mode } }),
        [weak = std::weak_ptr(player)](const Value& found) {
            if (const auto player = weak.lock())
                player->setSource(found["source"].toText());
        });
}

// ---- Answers

Value Exercise::data() const
{
    // Null also keeps the answers of others, and whatever is on screen during a report, from being
    // saved as the user's own.
    if (_activities.isEmpty() || _showing == Showing::Others || _showsReport)
        return nullptr;
    if (_showing != Showing::Work)
        return _own;
    // The spelling of "activitesData" is part of the saved format, and setData() reads the same
    // key.
    return json::write(Value::object({ { "activitesData", _activities.data() }, { "attempts", _attempts } }));
}

// Puts the exercise into the state that the saved value describes; null gives a blank one. This is
// also the way back to Showing::Work after solutions were seen.
void Exercise::setData(const Value& saved)
{
    const auto answers = parsed(saved);
    // A bare list of entries is accepted besides the object that data() writes.
    const auto entries = answers.isList() ? answers : answers["activitesData"];
    const auto isMarked = [](const Value& entry) {
        return entry["showingReport"].toBool();
    };
    // One marked entry is enough to treat the whole set as somebody else's.
    const bool areOthers = _showsReport || std::ranges::any_of(entries.items(), isMarked);
    _activities.restore(entries);
    if (areOthers) {
        _activities.showAnswers();
        _activities.disable(); // also those who have answered nothing are only looked at
    }
    _showing = areOthers ? Showing::Others : Showing::Work;
    showSolutionPopup(false);
    _checkClicked = false;
    _attempts = std::max(0, answers["attempts"].toInt());
    // countCheck() adds the attempt again. With 2 saved, the count drops to 1, the check sets the
    // marks and raises it to 2, and a limit of 2 disables the activities as before.
    if (_attempts > 0 && !areOthers) { // the marks of the last check
        --_attempts;
        countCheck(false);
    }
    invalidateProperties();
    invalidateLayout();
}

// ---- Buttons

void Exercise::check()
{
    // Children tap twice. Nothing can have been corrected in between, so it is one try.
    if (!_checkTaps.takes() || isLimitReached() || _showing != Showing::Work)
        return;
    // Set here and not in countCheck(), so marks brought back by setData() don't pass for a click.
    _checkClicked = true;
    countCheck(true);
    // Sent after counting, so data() already holds the new number of attempts.
    dispatch(ExerciseEvent(ExerciseEvent::SAVE_EXERCISE_PLAYER_DATA, nullptr, true));
}

// Shared by a click and by restored answers; the flag tells the activities which it is. With a
// limit of 3, the third call makes the count 3 and disables them.
void Exercise::countCheck(bool isClicked)
{
    _activities.check(isClicked);
    ++_attempts;
    if (isLimitReached())
        _activities.disable();
    invalidateProperties();
}

void Exercise::showSolutions()
{
    if (_showing == Showing::Solutions)
        return;
    // Coming back from Showing::Answers, _own already holds the answers and must not be
    // overwritten. Input is finished first so that a half-composed word is included, and data()
    // must run while _showing is still Work, or it would return the old _own.
    if (_showing == Showing::Work) {
        finishInput();
        _own = data();
    }
    _activities.showSolutions();
    showSolutionPopup(true);
    _showing = Showing::Solutions;
    invalidateProperties();
}

// Leads to Showing::Answers and not back to Work: the solutions have been seen, so check() refuses
// and data() keeps returning _own.
void Exercise::showAnswers()
{
    _activities.showAnswers();
    showSolutionPopup(false);
    _showing = Showing::Answers;
    invalidateProperties();
}

void Exercise::toggleReport()
{
    if (reportButton->isSelected()) {
        // Must go out before _showsReport is set, since from then on data() returns null and the
        // answers could not be fetched any more.
        dispatch(ExerciseEvent(ExerciseEvent::ANSWERS_LEAVE, nullptr, true));
        _activities.disable(); // what is answered from now on would be lost
        // Set before the request, because setReportData() drops a report that arrives while this
        // is false.
        _showsReport = true;
        _showing = Showing::Work; // a pupil's answers may have been seen
        dispatch(ExerciseEvent(ExerciseEvent::EXERCISE_REPORT_REQUEST, nullptr, true));
        return;
    }
    leaveReport();
}

// The user's own answers are asked for, and come back by setData().
void Exercise::leaveReport()
{
    _activities.setReportData(nullptr, *activitiesContainer);
    // Must be false before the request, or setData() would take the returning answers for somebody
    // else's.
    _showsReport = false;
    invalidateProperties();
    invalidateLayout();
    dispatch(ExerciseEvent(ExerciseEvent::EXERCISE_RESTORE_DATA_REQUEST, nullptr, true));
}

bool Exercise::setReportData(const Value& report)
{
    if (!_showsReport)
        return true; // too late
    _activities.setReportData(parsed(report), *activitiesContainer);
    // A report without badges has nothing to show here, so the report ends at once.
    if (!_activities.hasBadges()) {
        leaveReport();
        return false;
    }
    invalidateProperties();
    // The badges need their strip beside the texts, which layOut() gives them.
    invalidateLayout();
    return true;
}

// Changes which buttons are offered, not the mode itself; that follows with setTeacherModeActive()
// or the next setContent().
void Exercise::setTeacherModeEnabled(bool isEnabled)
{
    _teacherModeEnabled = isEnabled;
    invalidateProperties();
}

void Exercise::setTeacherModeActive(bool isActive)
{
    // Announced while the old answers are still there; setData() below clears them.
    dispatch(ExerciseEvent(ExerciseEvent::ANSWERS_LEAVE, nullptr, true));
    _showsReport = false;
    _teacherModeActive = isActive;
    // Copied afresh on each change, so what is switched off below doesn't stick to the role.
    _settings = isActive ? _roles.teacher : _roles.student;
    _settings.showCheckAndSolutionButtons &= _activities.anyOwn(&IActivity::hasCorrectableItems);
    _settings.enableSolutionsButton &= _activities.anyOwn(&IActivity::hasSolutions);
    setData(nullptr);
    invalidateSkinState();
    dispatch(TeacherModeActiveChange);
}

// Called for one part at a time. Each line below compares its slot with the part, so a listener is
// added just to the button that has arrived.
void Exercise::partAdded(const PartSlot& part)
{
    const auto onClick = [&](const PartSlot& slot, Button* button, auto method) {
        if (part == slot)
            button->listen(pointer::Click, this, method, BeforeSkin);
    };
    onClick(checkButton, checkButton.get(), &Exercise::check);
    onClick(solutionsButton, solutionsButton.get(), &Exercise::showSolutions);
    onClick(answersButton, answersButton.get(), &Exercise::showAnswers);
    onClick(resetButton, resetButton.get(), [this] {
        setData(nullptr);
        dispatch(AnswersCleared);
        // Sent after clearing, so whoever asks for the answers now gets the blank ones.
        dispatch(ExerciseEvent(ExerciseEvent::ANSWER_CHANGED, nullptr, true));
    });
    onClick(reportButton, reportButton.get(), &Exercise::toggleReport);
    if (part == keyPad)
        keyPad->listen(KeyPad::Change, this, &Exercise::typeSign);
    invalidateProperties();
}

void Exercise::showSolutionPopup(bool isShown)
{
    for (const auto& popup : _popups) {
        if (popup->isForSolutions())
            popup->showPopup(isShown);
    }
}

// ---- The keypad

void Exercise::typeSign()
{
    _activities.insertText(keyPad->selectedChar());
}

// It is there for gaps only: whoever turns to something else has done with it.
void Exercise::onFocusChanging(Event& event)
{
    // Null when the focus goes nowhere or to a view outside an item. The keypad may be missing, as
    // the skin has it in some states only.
    const auto next = event.info().to<View>();
    const auto* item = nearest<ItemDisplay>(next.get());
    _activities.focusChanges(item);
    if (!item && keyPad)
        keyPad->close();
}

void Exercise::commitProperties()
{
    Component::commitProperties();
    const bool isWork = _showing == Showing::Work, isOthers = _showing == Showing::Others || _showsReport;
    const bool hasItems = _activities.anyOwn(&IActivity::hasItems);
    const bool hasSolutionPopup
        = std::ranges::any_of(_popups, [](const auto& popup) { return popup->isForSolutions(); });
    // An exercise without items of its own can still offer a popup with solutions.
    const bool offersSolutions = hasItems ? _settings.enableSolutionsButton : hasSolutionPopup;
    // Solutions take the place of Check once all attempts are used up. Without a limit that never comes.
    const bool offersBoth = _settings.showCheckAndSolutionButtons || _settings.attempts == 0;
    // With 3 attempts and showCheckAndSolutionButtons off, Check is shown alone for counts 0 to 2.
    // At 3 isLimitReached() turns showsCheck false, and the solutions button appears in its place.
    const bool showsCheck = _settings.enableCheckButton && _activities.anyOwn(&IActivity::hasCorrectableItems)
        && (offersBoth || !offersSolutions || (isWork && !isLimitReached()));
    // Both buttons are visible then, but with 3 attempts the solutions stay disabled until the
    // third check.
    const bool mustWait = _settings.attempts > 0 && _settings.showCheckAndSolutionButtons
        && !_settings.enableSolutionWithCheckButtonWhenLimitedAttemps;

    checkButton->show(showsCheck && !isOthers);
    checkButton->setEnabled(isWork && !isLimitReached());
    solutionsButton->show(
        offersSolutions && _showing != Showing::Solutions && (offersBoth || !showsCheck) && !isOthers);
    solutionsButton->setEnabled(!isWork || !mustWait || isLimitReached());
    answersButton->show(_showing == Showing::Solutions);
    resetButton->show(hasItems && !isOthers);

    switchModeButton->show(_teacherModeEnabled && hasItems);
    reportButton->show(_teacherModeEnabled && _activities.any(&IActivity::showsReport));
    // Released while a pupil's answers are shown, so the next click selects it again and
    // toggleReport() leads back to the report.
    reportButton->setSelected(_showsReport && _showing != Showing::Others);
    if (keyPad)
        keyPad->setChars(_specialChars);
}

// ExerciseSkin lists the two names ending in "WithKeyPad" as its keyPadStates, so both places must
// change together.
QString Exercise::skinState() const
{
    return QString(_settings.showCheckAndSolutionButtons ? "showCheckAndSolution" : "normal")
        + (_specialChars.isEmpty() ? "" : "WithKeyPad");
}

} // namespace engine
