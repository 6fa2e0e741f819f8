/*
 * Draws the small slides and lays them out in a strip that scrolls. While one is dragged, the row
 * keeps a gap where it would land, and hold returns that place as a position. Nothing here changes
 * the lesson: the order in the row stays as it was until setSlides brings a new one.
 */
#include "engine/lessons/SlideController.h"

#include "engine/lessons/CourseEvent.h"
#include "engine/lessons/LessonSkins.h"
#include "runtime/components/Icon.h"

#include <QPainter>

using namespace runtime;

namespace engine::lessons {

SlideController::SlideController(const SlideData& slide, bool isSelected, QSizeF size)
    : _id(slide.id)
    , _position(slide.position)
    , _isSelected(isSelected)
{
    setName("slide" + QString::number(slide.position));
    setPointerPicture(isSelected ? Qt::OpenHandCursor : Qt::PointingHandCursor);
    resizeTo(size.width(), size.height());
    make<Icon>(slide.type == SlideData::TYPE_MAP ? "map" : "gallery", 24, theme::Graphite)->centerInParent();
}

void SlideController::showPosition()
{
    // Filled up to two digits: 7 becomes 07, while 12 stays as it is.
    auto label = make<Label>(QString("%1").arg(_position, 2, 10, QChar('0')), 14, theme::Graphite);
    label->wish({ .left = 5, .bottom = 3 });
}

std::shared_ptr<Button> SlideController::addDeleteButton()
{
    auto button = make<Button>();
    button->setName("deleteBtn");
    button->setSkinName(DeleteSlideSkinName);
    button->setToolTip("Supprimer cette page");
    button->wish({ .right = 2, .top = 2 });
    return button;
}

bool SlideController::hits(QPointF point) const
{
    // A slide lower than a fingertip can be hit above and below its edges. Were Touch 44 and the
    // slide 30 high, it would be 7 on either side. A higher slide gets no margin, never a negative
    // one.
    const auto margin = std::max(0.0, (theme::Touch - height()) / 2);
    return box().adjusted(0, -margin, 0, margin).contains(point);
}

void SlideController::draw(QPainter& painter)
{
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(_isSelected ? QPen(theme::Accent, 3) : QPen(Qt::NoPen));
    painter.setBrush(theme::rgb(0xFFFFFF, _isSelected ? 255 : 128));
    // Half of the pen's width of 3 is taken off each side, so the frame isn't cut at the edge.
    painter.drawRoundedRect(box().adjusted(1.5, 1.5, -1.5, -1.5), 4, 4);
}

// ---- All of them

class SlideStrip::Row : public View {
public:
    std::vector<std::shared_ptr<SlideController>> slides;
    SlideController* held = nullptr;
    double heldAt = 0; // its left edge

    // An empty row gives 1, so that heldIndex can't divide by zero. The first slide stands for the
    // width of all.
    double step() const { return slides.empty() ? 1 : slides.front()->width() + theme::Step; }
    // To be asked only while a slide is held: in an empty row the upper bound would be -1, below
    // the lower one.
    int heldIndex() const { return std::clamp(qRound(heldAt / step()), 0, int(slides.size()) - 1); }

protected:
    QSizeF measure() override { return { step() * double(slides.size()), theme::Touch }; }
    void layOut(QSizeF size) override
    {
        // The held slide follows the finger and uses up no place; the others skip the one it is
        // over. With A, B, C and A held over index 1, B goes to 0 and C to 2.
        int index = 0;
        for (const auto& slide : slides) {
            const bool isHeld = slide.get() == held;
            if (!isHeld && held && index == heldIndex())
                ++index;
            const auto x = isHeld ? heldAt : step() * index++;
            place(*slide, { QPointF(x, (size.height() - slide->height()) / 2), slide->size() });
        }
    }
};

SlideStrip::SlideStrip()
    : Scroller(Qt::Horizontal)
    , _row(std::make_shared<Row>())
{
    setContent(_row);
}

const std::vector<std::shared_ptr<SlideController>>& SlideStrip::slides() const
{
    return _row->slides;
}

void SlideStrip::setSlides(const std::vector<std::shared_ptr<SlideController>>& slides)
{
    _row->removeChildren();
    _row->slides = slides;
    // The pointer doesn't own its slide, which may go with the old list.
    _row->held = nullptr;
    _row->invalidateSize();
    _row->invalidateLayout();
    for (const auto& slide : slides)
        _row->add(slide);
    // Scrolling to the selected slide needs its final place, so the layout is brought up to date
    // first.
    callLater([this] {
        validateNow();
        for (const auto& slide : _row->slides) {
            if (slide->isSelected())
                reveal(slide->transform().mapRect(slide->box()));
        }
    });
}

int SlideStrip::hold(SlideController& slide, QPointF stagePoint, QPointF grabbed)
{
    // Done once per drag. Coming to the front changes what is drawn on top, not the order in
    // `slides`, from which the places are reckoned.
    if (std::exchange(_row->held, &slide) != &slide)
        slide.bringToFront();
    // Less the point where the slide was grabbed, so it doesn't jump under the finger. At 250 in
    // the row, grabbed at 30, its left edge is at 220; with a step of 100 that is index 2, thus
    // position 3.
    _row->heldAt = _row->fromStage(stagePoint).x() - grabbed.x();
    _row->invalidateLayout();
    return _row->heldIndex() + 1;
}

void SlideStrip::letGo()
{
    // The slide returns to its old place unless a new order is set.
    _row->held = nullptr;
    _row->invalidateLayout();
}

} // namespace engine::lessons
