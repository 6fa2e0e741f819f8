/*
 * Shows a page that can be pinched, marked with buttons and drawn on with a marker. The sheet
 * stacks page, drawn lines and marks, so one move or scale carries all three. setMarker switches
 * what a press means: armed, it draws a line; otherwise it goes on to the marks.
 */
#include "PageDesk.h"

#include "runtime/components/Button.h"

using namespace runtime;

// Owns its lines, so a picture already handed out does not change when the desk adds points.
Lines::Lines(QSizeF page, std::vector<QPolygonF> lines)
    : _page(page)
    , _lines(std::move(lines))
{
}

void Lines::draw(QPainter& painter) const
{
    painter.setPen(QPen(theme::rgb(0xFFE97A), 24, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    for (const auto& line : _lines)
        painter.drawPolyline(line);
}

PageDesk::PageDesk(const Picture::Ptr& page)
{
    setClipped(true);
    _sheet->resizeTo(page->size());
    _sheet->make<PictureSurface>(page)->fillParent();
    _board = _sheet->make<PictureSurface>();
    _board->fillParent();
    _board->setCompositionMode(QPainter::CompositionMode_Multiply); // letters stay black beneath
    _marks = _sheet->make<View>();
    _marks->fillParent();

    listen(gesture::Pinch, this, &PageDesk::zoom);
    // Capturing lets the desk see a press before the marks do, so a line can begin on top of one.
    listen(pointer::Press, this, &PageDesk::beginLine, { .capture = true });
    listen(pointer::Click, this, &PageDesk::keepClick, { .capture = true });
}

void PageDesk::zoom(const PinchEvent& pinch)
{
    // What was between the fingers stays between them.
    const auto center = fromStage(pinch.stageCenter), before = fromStage(pinch.stageCenter - pinch.moved);
    // With the corner at 0, fingers moved from 100 to 110 and a factor of 2, the corner goes to
    // 110 - 200 = -90. The sheet's point 100 then lies at -90 + 200 = 110, under the fingers.
    const auto corner = center + (QPointF(_sheet->x(), _sheet->y()) - before) * pinch.factor;
    _sheet->moveTo(corner);
    _sheet->setScale(_sheet->scaleX() * pinch.factor);
}

void PageDesk::addMark(const QString& name, QPointF place)
{
    auto mark = _marks->make<Button>(name);
    mark->moveTo(place);
    mark->setFilters({ { .color = theme::rgb(0x000000, 90), .blur = 6, .distance = 2 } });
    mark->listen(pointer::Click, this, [this, name] { dispatchBubbling(MarkChosen, name); });
}

void PageDesk::setMarker(bool isArmed)
{
    _isArmed = isArmed;
    _marks->setAlpha(isArmed ? 0.5 : 1); // all of them as one picture
    setKeepsPress(isArmed); // a hand that rests on the page makes no pinch
}

void PageDesk::beginLine(PointerEvent& press)
{
    if (!_isArmed)
        return;
    press.stopPropagation();
    // Points are kept in the sheet's own coordinates, so lines stay in place on the page at any
    // zoom.
    _lines.push_back({ press.pointIn(*_sheet) });
    _drag.begin([this](const PointerEvent& move) {
        _lines.back() << move.pointIn(*_sheet);
        _board->setPicture(std::make_shared<Lines>(_sheet->size(), _lines));
    });
}

void PageDesk::keepClick(PointerEvent& click)
{
    // While the marker is armed, the click that ends a stroke over a mark must not choose that
    // mark.
    if (_isArmed)
        click.stopPropagation();
}
