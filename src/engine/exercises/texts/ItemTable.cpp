#include "engine/exercises/texts/ItemTable.h"

#include <algorithm>

namespace engine {

constexpr double Indent = 40;
constexpr double RowGap = 12;
constexpr double LeastHead = 100;

double ItemTable::Row::height() const
{
    double height = head ? head->preferredSize().height() : 0;
    for (const auto& cell : cells)
        height = std::max(height, cell->preferredSize().height());
    return height;
}

double ItemTable::headWidth() const
{
    double width = 0;
    for (const auto& row : _rows)
        width = std::max(width, row.head ? row.head->preferredSize().width() : 0);
    return width;
}

double ItemTable::cellWidth() const
{
    double width = 0;
    for (const auto& row : _rows) {
        for (const auto& cell : row.cells)
            width = std::max(width, cell->preferredSize().width());
    }
    return width;
}

std::size_t ItemTable::columns() const
{
    std::size_t columns = 0;
    for (const auto& row : _rows)
        columns = std::max(columns, row.cells.size());
    return columns;
}

QSizeF ItemTable::measure()
{
    double height = 0;
    for (const auto& row : _rows)
        height += row.height() + RowGap;
    return { Indent + headWidth() + double(columns()) * (cellWidth() + _gap), height };
}

void ItemTable::layOut(QSizeF size)
{
    // Where there is too little room, the gaps give way first, then the texts break.
    const auto count = double(columns()), cell = cellWidth(), head = headWidth();
    const auto free = size.width() - Indent - count * cell;
    const auto gap = count > 0 ? std::clamp((free - head) / count, std::min(_gap, 16.0), _gap) : 0;
    const auto textWidth = std::clamp(free - count * gap, std::min(LeastHead, head), head);

    double y = 0;
    for (const auto& row : _rows) {
        const auto height = row.height();
        const auto put = [&](View& view, double x, double width) {
            const auto own = view.preferredSize();
            place(view, { x, y + (height - own.height()) / 2, width, own.height() });
        };
        if (row.head)
            put(*row.head, Indent, textWidth);
        auto x = Indent + textWidth + gap;
        for (const auto& one : row.cells) {
            const auto width = one->preferredSize().width();
            put(*one, x + (cell - width) / 2, width);
            x += cell + gap;
        }
        y += height + RowGap;
    }
}

} // namespace engine
