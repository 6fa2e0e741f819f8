/*
 * Keeps the drawn elements of a board and lets the user draw, move and resize them while one
 * picture of all is renewed behind. Records hold the document's units, elements the ink in pixels
 * made from them, so a new scale only needs new ink. begin, leadTo and end build a record by hand;
 * end gives its ink to a view above the picture, and cleanUp removes that view once the picture on
 * screen holds the element. setPlace and setBox take an element out of the picture, and letGo puts
 * it back.
 */
#include "engine/board/DrawArea.h"

#include "engine/board/InkInHand.h"
#include "engine/board/Placed.h"

#include <algorithm>
#include <cmath>

using namespace runtime;

namespace engine {
namespace {

constexpr double LeastSize = 10; // of a shape, in pixels

double atLeast(double length)
{
    // The direction is kept: 3 becomes 10, -4 becomes -10, and 0 counts as forward.
    if (std::abs(length) >= LeastSize)
        return length;
    return length < 0 ? -LeastSize : LeastSize;
}

QString unlessZero(double number)
{
    // A null text writes no element, and readNumber gives 0 for it again.
    return number != 0 ? numberText(number) : QString();
}

} // namespace

QRectF drawnBox(QPointF start, QPointF end)
{
    return { start, QSizeF(atLeast(end.x() - start.x()), atLeast(end.y() - start.y())) };
}

DrawArea::DrawArea()
{
    _all->fillParent();
    _all->setPressable(false);
    _all->listen(picture::Drawn, this, &DrawArea::cleanUp);
}

DrawArea::~DrawArea() = default;

// ---- All of them

void DrawArea::setElements(const AnnotationsVO& all)
{
    drop();
    _taken = 0;
    _records.clear();
    _elements.clear();
    // What can't be drawn is skipped by add, so an index here may differ from the one in the given
    // lists.
    for (std::size_t index = 0; index < all.drawDataArray.size(); ++index)
        add(all.drawDataArray[index], all.drawDataPositions[index]);
    showAll();
    // Numbers are never used twice, so no ink in hand finds its element any more and all of it
    // goes.
    cleanUp();
}

bool DrawArea::add(DrawRecord record, QPointF position)
{
    auto ink = Ink::of(record, _scale);
    if (!ink)
        return false;
    _records.push_back(std::move(record));
    // Numbers start at 1: 0 means that nothing is taken, and is also the number of a line or shape
    // still being drawn.
    _elements.push_back({ ++_lastNumber, position, std::move(ink) });
    return true;
}

std::vector<QPointF> DrawArea::positions() const
{
    std::vector<QPointF> positions;
    for (const auto& element : _elements)
        positions.push_back(element.position);
    return positions;
}

QPointF DrawArea::farthest() const
{
    QPointF farthest;
    for (const auto& [number, position, ink] : _elements) {
        const auto end = ink->middle().bottomRight() + _scale.toPixels(position);
        farthest = { std::max(farthest.x(), end.x()), std::max(farthest.y(), end.y()) };
    }
    return farthest;
}

void DrawArea::setScale(const BoardScale& scale)
{
    if (std::exchange(_scale, scale) == scale)
        return;
    drop();
    for (std::size_t index = 0; index < _elements.size(); ++index)
        _elements[index].ink = Ink::of(_records[index], _scale);
    showAll();
}

void DrawArea::layOut(QSizeF size)
{
    View::layOut(size);
    if (const auto& all = _all->picture(); all && all->size() != size)
        showAll();
}

void DrawArea::showAll()
{
    std::vector<InkPicture::Element> shown;
    for (const auto& [number, position, ink] : _elements) {
        if (number != _taken)
            shown.push_back({ number, ink, _scale.toPixels(position) });
    }
    _all->setPicture(shown.empty() ? nullptr : std::make_shared<InkPicture>(size(), std::move(shown)));
}

static bool holds(const Picture::Ptr& picture, int number)
{
    const auto* all = dynamic_cast<const InkPicture*>(picture.get());
    return all && all->has(number);
}

bool DrawArea::shows(int number) const
{
    return holds(_all->shownPicture(), number);
}

bool DrawArea::willShow(int number) const
{
    return holds(_all->picture(), number);
}

void DrawArea::cleanUp()
{
    // Ink in hand has to stay until the picture on screen holds its element, or the element would
    // vanish for a moment. That of an erased element goes at once.
    const auto isNeeded = [this](int number) {
        return !shows(number)
            && std::any_of(_elements.begin(), _elements.end(),
                [number](const Element& element) { return element.number == number; });
    };
    std::erase_if(_inHand, [&](const auto& ink) {
        if (isNeeded(ink->number()))
            return false;
        ink->removeFromParent();
        return true;
    });
}

void DrawArea::inHand(const Element& element)
{
    auto found = std::find_if(
        _inHand.begin(), _inHand.end(), [&](const auto& ink) { return ink->number() == element.number; });
    if (found == _inHand.end())
        found = _inHand.insert(_inHand.end(), make<InkInHand>(*this, element.number));
    const auto place = _scale.toPixels(element.position);
    (*found)->setInk(element.ink);
    (*found)->moveTo(place);
}

// ---- Drawing

void DrawArea::begin(const ToolProperties& tool, QPointF point)
{
    drop();
    _start = point;
    const auto corner = pointText(_scale.toDocument(point));
    // Only the lower 24 bits of the colour are written; alpha has a text of its own.
    _drawn = { tool.type, corner, QString::number(tool.colorType & 0xFFFFFF), unlessZero(tool.alphaType) };
    if (_drawn.isShape())
        return;
    _drawn.lineSize = unlessZero(tool.lineSize);
    if (_drawn.type == DrawRecord::Line) {
        // A missing alpha would read as 0 and make the line invisible.
        _drawn.alphaType = "1";
        _drawn.lineType = tool.lineType.isEmpty() ? QString() : tool.lineType;
        return;
    }
    auto stroke = make<RunningStroke>(*Ink::of(_drawn, _scale), point);
    stroke->resizeTo(width(), height());
    _running = stroke;
}

QPointF DrawArea::wayBack(const QRectF& area) const
{
    return _endsAtEdge ? wayInside(area.normalized(), box()) : QPointF();
}

// To the point, from where it began or from the last one.
QString DrawArea::dataTo(QPointF point) const
{
    point = kept(point);
    if (_drawn.isShape()) {
        // Even from a point that was kept inside, the least size can push the box out again: 98 to
        // 99 gives 98 to 108, which on a board 100 wide has to come back if drawing ends at the
        // edge.
        const auto box = drawnBox(_start, point);
        return boxText(_scale.toDocument(box.translated(wayBack(box))));
    }
    const auto end = '|' + pointText(_scale.toDocument(point));
    return (_drawn.type == DrawRecord::Line ? pointText(_scale.toDocument(_start)) : _drawn.drawData) + end;
}

void DrawArea::leadTo(QPointF point)
{
    if (auto* stroke = dynamic_cast<RunningStroke*>(_running.get()))
        return leadStroke(*stroke, point);
    _drawn.drawData = dataTo(point);
    if (!_running)
        _running = make<InkInHand>(*this, 0);
    // Only pencil and marker run as a RunningStroke, which has returned above, so this is an
    // InkInHand.
    static_cast<InkInHand&>(*_running).setInk(Ink::of(_drawn, _scale));
}

// It ends at the edge. Only if the hand comes back it follows the edge to there.
void DrawArea::leadStroke(RunningStroke& stroke, QPointF point)
{
    const auto draw = [&](QPointF to) {
        _drawn.drawData = dataTo(to);
        stroke.leadTo(kept(to));
    };
    // Say the hand goes beyond at B, on to C, and is inside again at D. B is drawn at the edge and
    // remembered, C is only remembered, and D first draws B and C along the edge, then itself.
    if (!isBeyond(point))
        std::ranges::for_each(std::exchange(_beyond, {}), draw);
    if (_beyond.empty())
        draw(point);
    if (isBeyond(point))
        _beyond.push_back(point);
}

void DrawArea::end(QPointF point)
{
    // A stroke that is let go beyond the edge stops where it first met it. Lines and shapes never
    // fill _beyond, so they always take the last point.
    if (_beyond.empty() || !isBeyond(point))
        _drawn.drawData = dataTo(point);
    const bool isDrawn = add(_drawn, {});
    drop();
    if (isDrawn) {
        inHand(_elements.back());
        showAll();
    }
}

void DrawArea::drop()
{
    _beyond.clear();
    if (const auto running = std::exchange(_running, nullptr))
        running->removeFromParent();
}

// ---- In place

int DrawArea::indexAt(QPointF point) const
{
    for (int index = int(_elements.size()) - 1; index >= 0; --index) {
        const auto& element = _elements[std::size_t(index)];
        if (element.ink->isAt(point - _scale.toPixels(element.position)))
            return index;
    }
    return -1;
}

bool DrawArea::hits(QPointF point) const
{
    return !(_others && _others(point)) && indexAt(point) >= 0;
}

void DrawArea::erase(int index)
{
    _records.erase(_records.begin() + index);
    _elements.erase(_elements.begin() + index);
    showAll();
    cleanUp();
}

void DrawArea::setPlace(int index, QPointF place)
{
    auto& element = _elements[std::size_t(index)];
    // The whole element is shifted back, judged by its middle, so a thick pen may still stick out
    // over the edge.
    element.position = _scale.toDocument(place + wayBack(element.ink->middle().translated(place)));
    take(element);
}

void DrawArea::setBox(int index, const QRectF& box)
{
    auto& element = _elements[std::size_t(index)];
    auto& record = _records[std::size_t(index)];
    const auto lies = box.translated(placeOf(index));
    // Each corner is brought back on its own, so the box is cut and not moved: 40 to 120 on a
    // board 100 wide becomes 40 to 100.
    const auto first = wayBack({ lies.topLeft(), lies.topLeft() });
    const auto last = wayBack({ lies.bottomRight(), lies.bottomRight() });
    record.drawData = boxText(_scale.toDocument(box.adjusted(first.x(), first.y(), last.x(), last.y())));
    element.ink = Ink::of(record, _scale);
    take(element);
}

// The others are drawn without it once, however often it changes.
void DrawArea::take(const Element& element)
{
    inHand(element);
    if (std::exchange(_taken, element.number) != element.number)
        showAll();
}

void DrawArea::letGo()
{
    // Its ink stays in hand until the new picture is drawn and cleanUp finds the element there.
    if (std::exchange(_taken, 0) != 0)
        showAll();
}

QPointF DrawArea::placeOf(int index) const
{
    return _scale.toPixels(_elements[std::size_t(index)].position);
}

std::optional<QRectF> DrawArea::boxOf(int index) const
{
    const auto& record = _records[std::size_t(index)];
    const auto box = record.isShape() ? readBox(record.drawData) : std::nullopt;
    return box ? std::optional(_scale.toPixels(*box)) : std::nullopt;
}

} // namespace engine
