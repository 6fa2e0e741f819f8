/*
 * Offers a palette of 216 colours and a field for hexadecimal ones. Both write to one candidate:
 * the palette through its Hover event, the field as its text changes. A click in the palette or
 * Enter in the field closes the callout with that candidate, so it has to be up to date before
 * either of them is handled.
 */
#include "engine/board/editor/ColorPickerCallout.h"

#include "runtime/looks/Theme.h"

#include <QPainter>

using namespace runtime;

namespace engine {
namespace {

constexpr int Columns = 18, Rows = 12;
constexpr double Cell = 24;

// Six squares of six by six: the red grows from square to square.
unsigned colorAt(int index)
{
    const int column = index % Columns, row = index / Columns;
    // Index 100 is column 10, row 5: red step 1, green step 4 and blue step 5, which makes
    // 0x33CCFF. The lower three squares go on with red steps 3 to 5.
    const auto red = unsigned(column / 6 + row / 6 * 3);
    return red * 0x330000 + unsigned(column % 6) * 0x3300 + unsigned(row % 6) * 0x33;
}

QRectF cellAt(int index)
{
    return { index % Columns * Cell, double(index / Columns) * Cell, Cell, Cell };
}

} // namespace

Palette::Palette()
{
    resizeTo(Columns * Cell, Rows * Cell);
    // A press counts like a move, because a finger may touch a cell without having hovered over
    // it.
    for (const auto type : { pointer::Move, pointer::Press, pointer::Click })
        listen(type, this, &Palette::onPointer);
    listen(pointer::RollOut, this, [this] { pointAt(-1); });
}

void Palette::onPointer(PointerEvent& event)
{
    const auto point = event.pointIn(*this);
    if (!box().contains(point))
        return;
    // The box includes its far edges: x = 432 would give column 18, so it's held at 17. This runs
    // before Choose is sent, so that a cell just entered has announced its colour by then.
    pointAt(
        std::min(int(point.y() / Cell), Rows - 1) * Columns + std::min(int(point.x() / Cell), Columns - 1));
    if (event.type() == pointer::Click)
        dispatch(Choose);
}

void Palette::pointAt(int index)
{
    // Moves within the same cell end here. Leaving the palette passes -1, which removes the mark
    // but sends no Hover, so the last candidate remains.
    if (std::exchange(_hovered, index) == index)
        return;
    redraw();
    if (index >= 0)
        dispatch(Hover, double(colorAt(index)));
}

void Palette::draw(QPainter& painter)
{
    for (int index = 0; index < Columns * Rows; ++index)
        painter.fillRect(cellAt(index).adjusted(0.5, 0.5, -0.5, -0.5), theme::rgb(colorAt(index)));
    if (_hovered < 0)
        return;
    // Two frames of different colours, one within the other, so that the mark stands out on light
    // and dark cells.
    painter.setPen(QPen(theme::Paper, 2));
    painter.drawRect(cellAt(_hovered).adjusted(1, 1, -1, -1));
    painter.setPen(QPen(theme::Graphite, 1));
    painter.drawRect(cellAt(_hovered).adjusted(-0.5, -0.5, 0.5, 0.5));
}

ColorPickerCallout::ColorPickerCallout()
{
    content().setLayout(column());
    _palette = content().make<Palette>();
    auto line = content().make<View>();
    line->setLayout(row({ .across = Align::Center }));
    _preview = line->make<Plate>(theme::rgb(0), theme::Corner, Border{ theme::Hairline });
    _preview->resizeTo(2 * theme::Touch, theme::Touch);
    _field = line->make<TextInput>();
    _field->setWidth(120);
    _field->setPrompt("ff9300");

    _palette->listen(
        Palette::Hover, this, [this](Event& event) { preview(unsigned(event.info().toNumber())); });
    _palette->listen(Palette::Choose, this, &ColorPickerCallout::choose);
    _field->listen(text::Change, this, &ColorPickerCallout::readField);
    _field->listen(text::Enter, this, &ColorPickerCallout::choose);
}

QColor ColorPickerCallout::previewColor() const
{
    return theme::rgb(_candidate);
}

void ColorPickerCallout::preview(unsigned rgb)
{
    _candidate = rgb;
    _preview->setFill(previewColor());
    // Leading zeros are dropped: 0x0033FF appears as 33ff, which readField() reads as the same
    // colour.
    _field->setText(QString::number(rgb, 16));
}

void ColorPickerCallout::readField()
{
    const auto text = _field->text();
    const bool isHex = std::all_of(text.begin(), text.end(),
        [](QChar sign) { return sign.isDigit() || (sign.toLower() >= 'a' && sign.toLower() <= 'f'); });
    // Any other sign, such as a #, gives black, and so does an empty field. Only the last six
    // digits count: 1ff9300 gives ff9300. Short forms aren't widened: f00 is 0x000F00, a dark
    // green.
    _candidate = isHex ? unsigned(text.toULongLong(nullptr, 16) & 0xFFFFFF) : 0;
    _preview->setFill(previewColor());
}

} // namespace engine
