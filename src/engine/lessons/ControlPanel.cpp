/*
 * Shows the slides of a course as thumbnails, in one panel for the author and one for the player.
 * Both build them with thumbnails(), and a click on one dispatches the selection from the
 * thumbnail itself. The author's panel adds new slides, and lets the selected one be deleted or
 * dragged elsewhere. The panels only dispatch what is wanted; the strip is filled anew by the next
 * setData().
 */
#include "engine/lessons/ControlPanel.h"

#include "engine/lessons/CourseEvent.h"
#include "engine/lessons/LessonSkins.h"

using namespace runtime;

namespace engine::lessons {
namespace {

constexpr QSizeF Thumbnail(70, 50);
constexpr QSizeF SmallThumbnail(50, 28);

void tell(View& view, const EventType& type, const QString& slideId, int newPosition = 0)
{
    view.dispatch(
        CourseEvent(type, Value::object({ { "slideId", slideId }, { "newPosition", newPosition } }), true));
}

// In the order in which they follow each other.
std::vector<std::shared_ptr<SlideController>> thumbnails(
    const CourseData& course, const QString& selectedId, QSizeF size)
{
    // Positions count from 1 and must use each number up to the size of the list once, since each
    // is the place in this vector: position 3 goes to index 2.
    std::vector<std::shared_ptr<SlideController>> all(course.slides.size());
    for (const auto& slide : course.slides) {
        auto thumbnail = std::make_shared<SlideController>(slide, slide.id == selectedId, size);
        // The listener holds a plain pointer, as a shared one kept inside the thumbnail would keep
        // it alive for good.
        thumbnail->listen(pointer::Click, thumbnail.get(), [thumbnail = thumbnail.get()] {
            tell(*thumbnail, CourseEvent::SLIDE_SELECTED, thumbnail->slideId());
        });
        all[std::size_t(slide.position - 1)] = thumbnail;
    }
    return all;
}

} // namespace

// ---- For the author

ControlPanel::ControlPanel()
{
    setLayout(row({ .gap = theme::Gap, .across = Align::Center }));
    auto add = make<ToggleButton>();
    add->setName("newSlideBtn");
    add->setSkinName("lessons.NewSlideBtnSkin");
    add->setToolTip("Nouvelle page");
    _newOptionsContainer->setToggle(*add);
    _newOptionsContainer->content().setLayout(column({ .gap = 0 }));
    addChoice(
        "newSimpleSlideBtn", "lessons.NewSimpleSlideTbSkin", "Page de ressources", SlideData::TYPE_SIMPLE);
    addChoice("newMapSlideBtn", "lessons.NewMapSlideTbSkin", "Carte mentale", SlideData::TYPE_MAP);
    _slidesCont = make<SlideStrip>();
    _slidesCont->wish({ .percentWidth = 100, .percentHeight = 100 });
}

void ControlPanel::addChoice(const char* name, const char* look, const char* help, const QString& type)
{
    auto choice = _newOptionsContainer->content().make<Button>();
    choice->setName(name);
    choice->setSkinName(look);
    choice->setToolTip(help);
    choice->setLabel(help);
    choice->listen(pointer::Click, this, [this, type] {
        _newOptionsContainer->close(true);
        dispatch(CourseEvent(CourseEvent::NEW_SLIDE, Value::object({ { "slideType", type } }), true));
    });
}

void ControlPanel::setData(const CourseData& course, const QString& selectedId)
{
    // A drag under way refers to a thumbnail that is about to be replaced, so it ends first.
    _finger.reset();
    const auto slides = thumbnails(course, selectedId, Thumbnail);
    for (const auto& slide : slides) {
        slide->showPosition();
        // Only the selected slide can be dragged or deleted, and not when it is the last one left.
        if (!slide->isSelected() || slides.size() == 1)
            continue;
        slide->listen(pointer::Press, this, [this, slide = slide.get()](PointerEvent& press) {
            // A press on a child, such as the delete button, must not start a drag.
            if (press.target() == slide)
                drag(*slide, press);
        });
        slide->addDeleteButton()->listen(pointer::Click, this, [slide = slide.get()](Event& click) {
            // Otherwise the click would go on to the thumbnail, and select the slide that is being
            // deleted.
            click.stopPropagation();
            tell(*slide, CourseEvent::SLIDE_DELETE, slide->slideId());
        });
    }
    _slidesCont->setSlides(slides);
}

void ControlPanel::drag(SlideController& slide, PointerEvent& press)
{
    // Shared by the two functions below: each move writes the position that the strip reports, and
    // the end reads it.
    const auto position = std::make_shared<int>(slide.position());
    const auto moved = [=, this, &slide, grabbed = press.pointIn(slide)](QPointF point) {
        *position = _slidesCont->hold(slide, point, grabbed);
    };
    const auto ended = [=, this, &slide](bool isLifted) {
        _finger.reset();
        _slidesCont->letGo();
        // Nothing is asked for if the drag was broken off, or if the slide was dropped where it
        // was. Dragged from 4 to 2, it asks for position 2.
        if (isLifted && *position != slide.position())
            tell(slide, CourseEvent::SLIDE_CHANGE_POSITION, slide.slideId(), *position);
    };
    _finger = std::make_unique<HeldFinger>(slide, press, moved, ended);
}

// ---- For the player

PlayControlPanel::PlayControlPanel()
{
    setLayout(row({ .gap = theme::Gap, .across = Align::Center }));
    _showPreviewBtn = make<ToggleButton>();
    _showPreviewBtn->setName("showPreviewBtn");
    _showPreviewBtn->setSkinName("lessons.ShowPreviewTbSkin");
    _showPreviewBtn->setToolTip("Toutes les pages");
    _slidesCont = make<SlideStrip>();
    _slidesCont->wish({ .percentWidth = 100, .percentHeight = 100 });
    _slidesCont->setVisible(false);
    // Open is dispatched when the strip appears, not when it is hidden.
    _showPreviewBtn->listen(pointer::Click, this, [this] {
        _slidesCont->setVisible(_showPreviewBtn->isSelected());
        if (_showPreviewBtn->isSelected())
            dispatch(Open);
    });
}

void PlayControlPanel::setData(const CourseData& course, const QString& selectedId)
{
    _slidesCont->setSlides(thumbnails(course, selectedId, SmallThumbnail));
}

// Changes the button and the strip together, as a click would, so the next click opens the strip
// again.
void PlayControlPanel::collapse()
{
    _showPreviewBtn->setSelected(false);
    _slidesCont->setVisible(false);
}

} // namespace engine::lessons
