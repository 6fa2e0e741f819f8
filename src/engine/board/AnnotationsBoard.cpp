#include "engine/board/AnnotationsBoard.h"

#include "engine/board/AnnotationsBoardSkin.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {

AnnotationsBoard::AnnotationsBoard()
{
    addBoardSkins();
}

void AnnotationsBoard::partAdded(const PartSlot& part)
{
    if (part == sensibleArea) {
        sensibleArea->setKeepsPress(true); // a hand that rests on the board makes no pinch
        sensibleArea->listen(pointer::Press, this, &AnnotationsBoard::draw);
    } else if (part == drawArea) {
        drawArea->listen(pointer::Press, this, &AnnotationsBoard::drag);
        drawArea->listen(pointer::Click, this, &AnnotationsBoard::erase);
    }
    armLayers();
}

// ---- Tools

void AnnotationsBoard::disableAll()
{
    enter(Mode::None);
}

void AnnotationsBoard::toolsDisable()
{
    enter(Mode::Pointer);
}

void AnnotationsBoard::toolDraw(const ToolProperties& tool)
{
    enter(Mode::Draw, tool);
}

void AnnotationsBoard::toolShape(const ToolProperties& tool)
{
    enter(Mode::Draw, tool);
}

void AnnotationsBoard::toolSpot(const ToolProperties&)
{
    enter(Mode::None);
}

void AnnotationsBoard::toolPostIt(const ToolProperties&)
{
    enter(Mode::None);
}

void AnnotationsBoard::toolText(const ToolProperties&)
{
    enter(Mode::None);
}

void AnnotationsBoard::toolEraser()
{
    enter(Mode::Eraser);
}

void AnnotationsBoard::toolTrash()
{
    enter(Mode::None);
    setAnnotationsData(nullptr);
    update();
}

void AnnotationsBoard::enter(Mode mode, const ToolProperties& tool)
{
    _drag.reset();
    if (drawArea) {
        drawArea->drop();
        drawArea->letGo();
    }
    _mode = mode;
    _tool = tool;
    armLayers();
}

void AnnotationsBoard::armLayers()
{
    const bool hasPointer = _mode == Mode::Pointer || _mode == Mode::Eraser;
    if (drawArea)
        drawArea->setPressable(hasPointer, false);
    if (sensibleArea)
        sensibleArea->setPressable(_mode != Mode::None && _mode != Mode::Pointer);
}

// ---- Under the finger

void AnnotationsBoard::follow(const PointerDrag::Handler& moved, const PointerDrag::Handler& ended)
{
    _drag = std::make_unique<PointerDrag>(*stage(), moved, [this, ended](PointerEvent& lift) {
        const auto drag = std::exchange(_drag, nullptr);
        ended(lift);
    });
}

void AnnotationsBoard::draw(PointerEvent& press)
{
    press.stopPropagation();
    if (_mode != Mode::Draw)
        return;
    drawArea->begin(_tool, press.pointIn(*drawArea));
    follow([this](PointerEvent& move) { drawArea->leadTo(move.pointIn(*drawArea)); },
        [this](PointerEvent& lift) {
            drawArea->end(lift.pointIn(*drawArea));
            update();
        });
}

void AnnotationsBoard::drag(PointerEvent& press)
{
    press.stopPropagation();
    const auto start = press.pointIn(*drawArea);
    const auto index = drawArea->indexAt(start);
    if (index < 0)
        return;
    const auto grabbed = start - drawArea->placeOf(index);
    follow([this, index, grabbed](
               PointerEvent& move) { drawArea->setPlace(index, move.pointIn(*drawArea) - grabbed); },
        [this](PointerEvent&) {
            drawArea->letGo();
            update();
        });
}

void AnnotationsBoard::erase(PointerEvent& click)
{
    if (_mode != Mode::Eraser)
        return;
    click.stopPropagation();
    if (const auto index = drawArea->indexAt(click.pointIn(*drawArea)); index >= 0) {
        drawArea->erase(index);
        update();
    }
}

// ---- The document

BoardScale AnnotationsBoard::scale() const
{
    return _usePercent ? BoardScale{ width() / _targetPercentW, height() / 100 } : BoardScale();
}

void AnnotationsBoard::setUsePercent(bool usePercent)
{
    _usePercent = usePercent;
    invalidateLayout();
}

void AnnotationsBoard::setTargetPercentW(double percent)
{
    _targetPercentW = percent;
    invalidateLayout();
}

void AnnotationsBoard::layOut(QSizeF size)
{
    Component::layOut(size);
    if (_waiting)
        show();
    else if (drawArea && scale().isValid())
        drawArea->setScale(scale());
}

void AnnotationsBoard::setAnnotationsData(const XmlNode::Ptr& document)
{
    _drag.reset();
    _waiting = AnnotationsVO();
    if (document && document->child(u"annotations")) {
        _waiting = AnnotationsVO::fromXML(*document);
        _waiting->source = document->deepCopy();
    }
    show();
}

void AnnotationsBoard::show()
{
    if (!drawArea || !scale().isValid())
        return;
    const auto all = *std::exchange(_waiting, std::nullopt);
    drawArea->setScale(scale());
    drawArea->setElements(all);
    _given = all;
    _given = read();
    _given.source = all.source;
}

AnnotationsVO AnnotationsBoard::read() const
{
    auto all = _given;
    all.source = nullptr;
    all.drawDataArray = drawArea->records();
    all.drawDataPositions = drawArea->positions();
    return all;
}

AnnotationsVO AnnotationsBoard::annotationsData() const
{
    if (_waiting)
        return *_waiting;
    if (!drawArea)
        return {};
    auto all = read();
    return all.isSame(_given) ? _given : all;
}

void AnnotationsBoard::update()
{
    dispatch(AnnotationsEvent(
        AnnotationsEvent::ANNOTATIONS_UPDATE, std::make_shared<AnnotationsVO>(annotationsData())));
}

} // namespace engine
