/*
 * Keeps a node's record and its view in step while a finger moves or resizes it, and gets the
 * resource it shows. The request goes out through the sheet with the node's id, and the answer
 * comes to setResourceData(). Each step of a move or resize writes the record, then the view, then
 * calls nodeMoved(); the change itself is told once, when the finger lifts.
 */
#include "engine/editors/SheetNode.h"

#include "engine/editors/EditorEvent.h"
#include "engine/editors/EditorSheet.h"
#include "engine/editors/EditorSkins.h"
#include "runtime/views/Stage.h"

#include <cmath>

using namespace runtime;

namespace engine::editors {

using Tell = EditorEvent;

constexpr double Slip = 6; // pixels; a finger that moves less has tapped

SheetNode::SheetNode()
{
    listen(pointer::Press, this, &SheetNode::press);
    listen(pointer::Click, this, &SheetNode::click);
}

void SheetNode::showRecord()
{
    // area() stands in for the raw numbers, so a place that is not a number becomes 0 and one too
    // far away is pulled back.
    moveTo(data().area().topLeft());
    resizeTo(shownSize());
}

// ---- Its resource

void SheetNode::joinedStage()
{
    if (!_media)
        askForMedia();
}

void SheetNode::setMedia(const MediaData& media)
{
    // The record comes first because askForMedia() reads it. Off the stage nothing is asked;
    // joinedStage() does so later, as the box is gone.
    record().media = media;
    if (const auto before = std::exchange(_media, nullptr))
        before->removeFromParent();
    if (stage())
        askForMedia();
}

void SheetNode::askForMedia()
{
    const auto& media = data().media;
    if (!media.isEmpty() && sheet())
        sheet()->tell(Tell::REQUEST_RESOURCE_DATA,
            Value::object(
                { { "nodeId", data().id }, { "resourceId", media.id }, { "resourceCode", media.code } }));
}

void SheetNode::setResourceData(const Value& resource)
{
    auto& media = record().media;
    if (media.isEmpty())
        return; // taken off meanwhile
    // The answer may name the resource by another id than the document did. If there is none, the
    // record keeps its reference.
    if (!resource.isNothing()) {
        media.id = resource["id"].toText();
        media.type = resource["type"].toText();
        media.code = resource["code"].toText();
    }
    // One box serves all later answers, so its listener is added only once.
    if (!_media) {
        _media = make<MediaBox>();
        _media->listen(MediaBox::Ready, this, [this] {
            mediaReady();
            if (sheet())
                sheet()->nodeReady();
        });
    }
    _media->setResource(resource);
}

void SheetNode::showResource()
{
    if (!data().media.isEmpty() && !(_media && _media->isMissing()))
        sheet()->tell(Tell::SHOW_RESOURCE, Value::object({ { "resourceId", data().media.id } }));
}

// ---- Moved by a finger

void SheetNode::press(PointerEvent& press)
{
    // Kept for click(): by then this very press may have selected the node, and its first tap
    // would pass for a tap on a selected one.
    _wasSelected = isSelected();
    if (!isEditable() || _wasSelected)
        return;
    sheet()->select(nullptr);
    drag(press);
}

void SheetNode::click(PointerEvent& click)
{
    if (!isEditable())
        showResource();
    else if (_wasSelected)
        tapped(click);
}

void SheetNode::drag(const PointerEvent& press)
{
    // Where the finger holds the node. Without it the corner would jump to the finger: held at 10,
    // 5 and moved to 110, 65, the corner goes to 100, 60.
    const auto grip = press.pointIn(*this);
    const auto moved = [this, grip, start = press.stagePoint()](const PointerEvent& move) {
        if (!_drag.hasTakenOver()) {
            if (QLineF(start, move.stagePoint()).length() <= Slip)
                return;
            _drag.takeOver(); // no click follows
        }
        const auto place = keptOnPaper(move.pointIn(*parent()) - grip);
        record().x = place.x();
        record().y = place.y();
        moveTo(place);
        sheet()->nodeMoved(*this);
    };
    const auto ended = [this](const PointerEvent& lift) {
        // A move is told as a change, a plain tap selects, and a press that something else took
        // over does neither.
        if (_drag.hasTakenOver())
            tellChanged();
        else if (!lift.isTakenOver)
            sheet()->select(this);
    };
    _drag.begin(moved, ended);
}

// In whole units: on paper that is shown larger or smaller, fingers come to stand between them.
QPointF SheetNode::keptOnPaper(QPointF corner) const
{
    const auto paper = sheet()->paperArea();
    const auto outline = outlineOf({ corner, size() });
    const auto inside = [](double from, double length, double first, double last) {
        // The shift that brings a span back inside. On paper from 0 to 500, a span of 50 at 480
        // gets -30 and one at -20 gets 20. A span longer than the paper is aligned with its first
        // edge.
        return std::max(first - from, std::min(0.0, last - from - length));
    };
    corner += { inside(outline.x(), outline.width(), paper.left(), paper.right()),
        inside(outline.y(), outline.height(), paper.top(), paper.bottom()) };
    return { std::round(corner.x()), std::round(corner.y()) };
}

void SheetNode::moveOntoPaper()
{
    if (!sheet()->isLaidOut())
        return; // the paper will have room for all that lies on it
    const auto place = keptOnPaper(area().topLeft());
    // A node that already lies well is left alone, so the sheet hears nothing of it.
    if (place == area().topLeft())
        return;
    record().x = place.x();
    record().y = place.y();
    showRecord();
    sheet()->nodeMoved(*this);
}

// ---- Resized

ElementTool SheetNode::resizer()
{
    auto handle = std::make_shared<Button>();
    handle->setName("resizer");
    handle->setSkinName(ResizerSkinName);
    handle->setPointerPicture(Qt::SizeFDiagCursor);
    handle->listen(pointer::Press, this, &SheetNode::resize);
    return { handle, [this] {
                return outline().bottomRight();
            } };
}

void SheetNode::resize(const PointerEvent& press)
{
    // Each size is reckoned from where the press began, not from the last step, so rounding and
    // refused sizes don't add up.
    const auto moved = [this, start = press.pointIn(*parent()), before = size()](const PointerEvent& move) {
        const auto by = move.pointIn(*parent()) - start;
        takeSize(sizeFor(before + QSizeF(by.x(), by.y())));
    };
    _drag.begin(moved, [this](PointerEvent&) { tellChanged(); });
}

void SheetNode::takeSize(QSizeF size)
{
    size = { std::round(size.width()), std::round(size.height()) };
    // Unlike a move, which is pushed back, a size that would leave the paper is refused and the
    // last one stays.
    if (!sheet()->paperArea().contains(outlineOf({ area().topLeft(), size })))
        return;
    record().width = size.width();
    record().height = size.height();
    showRecord();
    sheet()->nodeMoved(*this);
}

} // namespace engine::editors
