/*
 * Runs an open lesson: it holds the records of the slides, shows one of them in a desk and reports
 * every change to the host by events. The slide in view is simply the record whose id _desk holds,
 * so closing or swapping desks changes it. On the way to another slide, leaveSlide() takes over
 * what was typed and drawn and sends the changed records; then show() opens the new one and
 * showInView() brings strips and board in line with it. While the lesson is played, a hidden
 * second desk loads the slide that follows. Answers of the host come in through setReturnData(),
 * which clears the flags of what is stored.
 */
#include "engine/lessons/WorkSpace.h"

#include "engine/dialogs/CloseAlert.h"
#include "engine/dialogs/CustomAlert.h"
#include "engine/lessons/CourseEvent.h"
#include "engine/lessons/CoursePrj.h"
#include "engine/lessons/LessonSkins.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine::lessons {

using editors::EditorEvent;

constexpr double StripHeight = 72;

WorkSpace::WorkSpace(CourseData course)
    : _course(std::move(course))
{
    addLessonSkins();
    _nextDesk->setVisible(false);
    for (const auto& desk : { _desk, _nextDesk })
        desk->fillParent();
    _drawContainer->listen(EditorEvent::CHANGED, this, [this] {
        if (auto* shown = record())
            shown->isChanged = true;
    });
    // Put off until the READY event has been dealt with, since reading ahead opens a document in
    // the other desk. READY of the hidden desk comes through here too and does no harm, as
    // readAhead() tests everything again.
    _drawContainer->listen(EditorEvent::READY, this, [this] { callLater([this] { readAhead(); }); });
    makeStrips();
    makeBoard();
}

void WorkSpace::start()
{
    if (const auto* first = _course.getFirstSlideData())
        show(*first);
    else
        doNewSlide(SlideData::TYPE_SIMPLE);
}

// ---- What lies below and over the slide

void WorkSpace::makeStrips()
{
    auto strip = _panels->make<Plate>(theme::Graphite);
    strip->wish({ .left = 0, .right = 0, .bottom = 0, .height = StripHeight });
    _controlPanel = strip->make<ControlPanel>();
    _player = strip->make<View>();
    _player->setLayout(row({ .gap = theme::Step, .across = Align::Center }));
    for (const auto& part : { std::static_pointer_cast<View>(_controlPanel), _player })
        part->wish({ .left = theme::Gap, .right = theme::Gap, .top = 0, .bottom = 0 });

    _playControlPanel = _player->make<PlayControlPanel>();
    _playControlPanel->wish({ .percentWidth = 100, .percentHeight = 100 });
    _previewDrawingToolsTb = _player->make<ToggleButton>();
    _previewDrawingToolsTb->setName("previewDrawingToolsTb");
    _previewDrawingToolsTb->setSkinName("lessons.PreviewDrawingToolsTbSkin");
    _previewDrawingToolsTb->setToolTip("Dessiner et écrire");
    _playLeftBtn = playButton("playLeftBtn", "lessons.PlayLeftButtonSkin", "Page précédente", -1);
    _playRightBtn = playButton("playRightBtn", "lessons.PlayRightButtonSkin", "Page suivante", 1);

    using Tell = CourseEvent;
    // These listeners sit on the strip because it is the parent of both the editing and the
    // playing panel, so that one set of them serves both.
    strip->listen(
        Tell::NEW_SLIDE, this, [this](Event& event) { doNewSlide(event.info()["slideType"].toText()); });
    strip->listen(
        Tell::SLIDE_SELECTED, this, [this](Event& event) { doOpenSlide(event.info()["slideId"].toText()); });
    strip->listen(Tell::SLIDE_DELETE, this,
        [this](Event& event) { askToDeleteSlide(event.info()["slideId"].toText()); });
    strip->listen(Tell::SLIDE_CHANGE_POSITION, this, [this](Event& event) {
        doChangeSlidePosition(event.info()["slideId"].toText(), event.info()["newPosition"].toInt());
    });
}

std::shared_ptr<Button> WorkSpace::playButton(const char* name, const char* look, const char* help, int way)
{
    auto button = _player->make<Button>();
    button->setName(name);
    button->setSkinName(look);
    button->setToolTip(help);
    button->listen(pointer::Click, this, [this, way] {
        // The position is looked up at the click, not when the button is made: from slide 3 the
        // buttons ask for 2 or 4. A slide is in view whenever they can be clicked, as showInView()
        // hides _player without one.
        if (const auto* next = _course.getSlideDataByPosition(slide()->position + way))
            doOpenSlide(next->id);
    });
    return button;
}

void WorkSpace::makeBoard()
{
    _annotationsBoard->setName("playBoard");
    _annotationsBoard->listen(AnnotationsEvent::ANNOTATIONS_UPDATE, this, &WorkSpace::drawn);
    _annotationsBoard->listen(text::Change, this, &WorkSpace::drawn);
    _toolsBar->setName("playToolsBar");
    _toolsBar->setSkinName(ToolsBarSkinName);
    _toolsBar->wish({ .bottom = StripHeight + theme::Step, .horizontalCenter = 0 });
    _toolsBar->setToolComponent(_annotationsBoard);
    // Measured in the units of _panels, as StripHeight is, so the bar can be moved about
    // everywhere but over the strip.
    _toolsHandle.setBounds([this] { return _panels->box().adjusted(0, 0, 0, -StripHeight); });
    _toolsBar->setVisible(false);
    _toolsBar->listen(ToolsBar::Closed, this, [this] { showTools(false); });
    _previewDrawingToolsTb->listen(
        pointer::Click, this, [this] { showTools(_previewDrawingToolsTb->isSelected()); });
    _playControlPanel->listen(PlayControlPanel::Open, this, [this] { showTools(false); });
}

// Keeps the toggle, the bar and the play panel in step, whichever of them the user touched. The
// bar and the unfolded play panel exclude each other: showing the bar collapses the panel, and
// opening the panel comes back here with false.
void WorkSpace::showTools(bool areShown)
{
    _previewDrawingToolsTb->setSelected(areShown);
    _toolsBar->setVisible(areShown);
    if (areShown)
        _playControlPanel->collapse();
    else
        _toolsBar->disableTools(); // a tap opens what lies on the slide again, and leaves no dot there
}

void WorkSpace::layOut(QSizeF size)
{
    const auto unit = PlatformInfo::current().scaleFactor();
    View::layOut(size);
    _panels->setScale(unit);
    // The panels are laid out in the smaller size and then scaled up, while the slide isn't
    // scaled. With a factor of 2 and a size of 800 by 600, the panels get 400 by 300, and the
    // slide gets 600 - 72 * 2 = 456 in height.
    place(*_panels, { {}, size / unit });
    place(*_drawContainer, { 0, 0, size.width(), std::max(0.0, size.height() - StripHeight * unit) });
}

// ---- The slides

const SlideData* WorkSpace::slide() const
{
    // The cast lets both forms share one lookup; record() itself alters nothing.
    return const_cast<WorkSpace*>(this)->record();
}

void WorkSpace::doNewSlide(const QString& type)
{
    leaveSlide();
    _new = {};
    _new.type = type;
    // Positions count from 1, so the slide after three others gets 4.
    _new.position = int(_course.slides.size()) + 1;
    tell(CoursePrj::CMD_CREATE_SLIDE, _new);
    // The answer has to come while tell() runs: setReturnData() then calls slideAdded(), which
    // fills in the id. If it is still empty here, no slide was made.
    if (!_new.id.isEmpty())
        return;
    std::make_shared<CustomAlert>(
        "La page n’a pas pu être créée : vérifiez qu’il reste de la place sur l’appareil.")
        ->open(*this, true);
    // An older slide just stays in view. Only when there is none must the strips be set to their
    // empty state.
    if (!slide())
        showInView();
}

void WorkSpace::slideAdded(const QString& id)
{
    _new.id = id;
    _new.definitionXml = XmlNode::text({});
    // The flag also makes SlideDesk::open() take the empty definition set above instead of asking
    // the host for one.
    _new.isChanged = true; // its title isn't stored yet
    _course.slides.push_back(_new);
    show(_course.slides.back());
    changed();
}

void WorkSpace::doOpenSlide(const QString& id)
{
    const auto* wanted = _course.getSlideDataById(id);
    if (!wanted || id == _desk->slideId())
        return;
    leaveSlide();
    show(*wanted);
}

void WorkSpace::doChangeSlidePosition(const QString& id, int position)
{
    _course.moveSlideData(id, position);
    showInView();
    changed();
}

// One slip of a finger would cost an evening's work.
void WorkSpace::askToDeleteSlide(const QString& id)
{
    const auto* asked = _course.getSlideDataById(id);
    if (!asked)
        return;
    const auto& drawn = asked->playAnnotationXml;
    // Deletes without a question only if the slide is in view, can be read, and has neither
    // contents nor drawings. Of any other slide the sheet can't tell whether it is empty, so the
    // user is asked.
    if (asked == slide() && _desk->isReadable() && _desk->sheet().isEmpty()
        && !(drawn && !drawn->children().empty()))
        return doDeleteSlide(id);
    const auto question = std::make_shared<CloseAlert>(
        "Supprimer la page « %1 » et tout ce qu’elle contient ?", asked->title);
    question->listen(CloseAlert::CONFIRM, this, [this, id] { doDeleteSlide(id); });
    question->open(*this, true);
}

void WorkSpace::doDeleteSlide(const QString& id)
{
    // A copy, because the record has left the lesson by the time tell() reads from it.
    const auto deleted = *_course.getSlideDataById(id);
    if (_desk->slideId() == id)
        _desk->close(); // nothing of it is stored again
    // It may hold the deleted slide, or one that no longer comes next now that the positions have
    // moved up.
    _nextDesk->close();
    _course.removeSlideData(id);
    tell(CoursePrj::CMD_DELETE_SLIDE, deleted);
    changed();
    // There is no slide in view only if the deleted one was; then the first is opened, or a new
    // one made if the lesson is empty.
    if (slide())
        showInView();
    else
        start();
}

void WorkSpace::leaveSlide()
{
    // The order matters: text that is still being typed has to reach the sheet before
    // storeSlides() reads the XML from it.
    finishWriting();
    storeSlides();
}

void WorkSpace::show(const SlideData& slide)
{
    // Asked before the desks are swapped, so that the drawer stays open or shut from one slide to
    // the next.
    const bool isDrawerOpen = _desk->isDrawerOpen();
    if (isPlayed() && _nextDesk->slideId() == slide.id) {
        // The slide was read ahead and is there at once. The old desk is now the hidden one and
        // keeps its slide until readAhead() gives it another, so an immediate step back swaps them
        // again.
        std::swap(_desk, _nextDesk);
        _desk->setVisible(true);
        _nextDesk->setVisible(false);
    } else {
        _desk->open(slide, _displayMode);
    }
    _desk->setDrawerOpen(isDrawerOpen);
    showInView();
}

void WorkSpace::showInView()
{
    auto* shown = record();
    if (!shown) { // all that is left is to try again
        _controlPanel->setData(_course, {});
        _player->setVisible(false);
        return (void)dispatch(InViewChange);
    }
    // An untitled slide in third place becomes "Page 3". This alone doesn't mark it as changed.
    if (shown->title.isEmpty())
        shown->title = QString("Page %1").arg(shown->position);

    const bool isPlayed = this->isPlayed();
    _controlPanel->setVisible(!isPlayed);
    _player->setVisible(isPlayed);
    if (isPlayed) {
        _playControlPanel->setData(_course, shown->id);
        _playLeftBtn->setVisible(shown->position > 1);
        _playRightBtn->setVisible(shown->position < int(_course.slides.size()));
    } else {
        _controlPanel->setData(_course, shown->id);
        showTools(false);
        _annotationsBoard->removeFromParent();
    }
    if (isPlayed && _desk->isReadable()) {
        // The one board moves to the sheet now in view and is filled from its record. What was
        // drawn on the slide before must be in that slide's record by now, which leaveSlide() sees
        // to.
        _desk->sheet().addBoard(_annotationsBoard);
        _annotationsBoard->setAnnotationsData(shown->playAnnotationXml);
    }
    dispatch(InViewChange);
    // A desk that was swapped in may have sent its READY before it was shown, so that event alone
    // wouldn't start the next reading.
    callLater([this] { readAhead(); });
}

// Once the slide in view is there.
void WorkSpace::readAhead()
{
    const auto* shown = slide();
    const auto* next = shown && isPlayed() ? _course.getSlideDataByPosition(shown->position + 1) : nullptr;
    // Waits for the slide in view, so that the hidden one doesn't compete with it. The last test
    // makes repeated calls harmless: a slide already asked for isn't asked for again.
    if (next && _desk->isReady() && _nextDesk->slideId() != next->id)
        _nextDesk->open(*next, _displayMode);
}

void WorkSpace::setDisplayMode(const QString& mode)
{
    if (!slide())
        return;
    // Must come before the mode changes: the board is still in place, and tell() sends the mode
    // along with each slide.
    leaveSlide();
    _displayMode = mode;
    // What was read ahead was opened in the old mode.
    _nextDesk->close();
    _desk->setDisplayMode(mode);
    showInView();
}

// ---- What the user changes

void WorkSpace::rename(const QString& title)
{
    _course.title = title;
    _course.isChanged = true;
    changed();
}

void WorkSpace::renameSlide(const QString& title)
{
    // Call this only while a slide is in view.
    record()->title = title;
    record()->isChanged = true;
    changed();
}

void WorkSpace::drawn()
{
    // Kept apart from isChanged, so that tell() sends drawings only where there are new ones.
    if (auto* shown = record())
        shown->isDrawnOn = true;
    changed();
}

void WorkSpace::changed()
{
    dispatch(EditorEvent(EditorEvent::CHANGED, nullptr, true));
}

void WorkSpace::finishWriting()
{
    if (slide() && _desk->isReadable())
        _desk->sheet().finishWriting();
    if (stage() && contains(stage()->focus()))
        stage()->setFocus(nullptr); // also letters that are still being composed
}

void WorkSpace::keepSlide()
{
    auto* shown = record();
    // The desk holds no document of an unreadable slide, so its record must stay as it is.
    if (!shown || !_desk->isReadable())
        return;
    // Drawing alone is reason enough to fetch the definition, because tell() sends it with every
    // update. For a slide that came from the host, the XML is in the desk and not in the record.
    if (shown->isChanged || shown->isDrawnOn)
        shown->definitionXml = _desk->getXmlData();
    if (shown->isDrawnOn)
        shown->playAnnotationXml = _annotationsBoard->annotationsData().toXML()->child(u"annotations");
}

void WorkSpace::storeSlides()
{
    keepSlide();
    // Goes through a copy, since the host may answer within tell(), and setReturnData() then
    // changes the records themselves.
    for (const auto& slide : std::vector(_course.slides)) {
        if (slide.isChanged || slide.isDrawnOn)
            tell(CoursePrj::CMD_UPDATE_SLIDE, slide);
    }
}

// Turns true when the host has answered, not when the slides have been sent, because only
// setReturnData() clears these flags.
bool WorkSpace::isStored() const
{
    const auto& slides = _course.slides;
    return !_course.isChanged && std::none_of(slides.begin(), slides.end(), [](const auto& slide) {
        return slide.isChanged || slide.isDrawnOn;
    });
}

// ---- The host

void WorkSpace::tell(const QString& command, const SlideData& slide)
{
    dispatch(EditorEvent(EditorEvent::SEND_DATA,
        Value::object({ { "cmd", command }, { "displayMode", _displayMode }, { "slideId", slide.id },
            { "type", slide.type }, { "title", slide.title }, { "position", slide.position },
            { "definitionXml", slide.definitionXml },
            { "playAnnotationXml", slide.isDrawnOn ? slide.playAnnotationXml : nullptr } }),
        true));
}

void WorkSpace::setReturnData(const Value& answer)
{
    const auto command = answer["cmd"].toText();
    auto* slide = _course.getSlideDataById(answer["slideId"].toText());
    // Returns before the desks get the answer: slideAdded() opens the new slide itself, from its
    // record.
    if (command == CoursePrj::CMD_CREATE_SLIDE)
        return slideAdded(answer["slideId"].toText());
    if (command == CoursePrj::CMD_UPDATE_COURSE)
        _course.isChanged = false;
    if (command == CoursePrj::CMD_UPDATE_SLIDE && slide)
        slide->isChanged = slide->isDrawnOn = false;
    // Drawings that the host hasn't confirmed yet are newer than those in its answer and must not
    // be overwritten.
    if (command == CoursePrj::CMD_SLIDE_DATA && slide && !slide->isDrawnOn)
        slide->playAnnotationXml = answer["playAnnotationData"].toXml();
    // Both desks get the answer, and each one drops it unless it bears the id of its own slide.
    for (const auto& desk : { _desk, _nextDesk })
        desk->setReturnData(answer);
}

void WorkSpace::setConfigData(const Value& config)
{
    _annotationsBoard->setSymbolsList(config["special_chars"]);
    for (const auto& desk : { _desk, _nextDesk })
        desk->setConfigData(config);
}

void WorkSpace::setResourcesList(const Value& links)
{
    for (const auto& desk : { _desk, _nextDesk })
        desk->setResourcesList(links);
}

} // namespace engine::lessons
