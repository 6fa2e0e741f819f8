/*
 * Measures and places rows made of an optional head and cells in columns of one width. Measuring
 * asks for the room the rows take at the current number of folds, and laying out works with the
 * room that is really there. Laying out may find another number of folds; as that changes the
 * height, it then asks to be measured again.
 */
#include "engine/exercises/texts/ItemTable.h"

#include <algorithm>
#include <cmath>
#include <utility>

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

double ItemTable::rowsHeight() const
{
    double height = 0;
    for (const auto& row : _rows)
        height += row.height() + RowGap;
    return height;
}

QSizeF ItemTable::measure()
{
    // Rounded up, as the last fold may be shorter: 5 columns in 2 folds need room for 3 across.
    const auto across = std::ceil(double(columns()) / double(_folds));
    return { Indent + headWidth() + across * (cellWidth() + _gap), double(_folds) * rowsHeight() };
}

void ItemTable::layOut(QSizeF size)
{
    // Where there is too little room, the gaps give way first, then the texts break.
    const auto cell = cellWidth(), head = headWidth();
    auto count = columns();
    if (_narrow == Narrow::Fold && count > 0) {
        // Each column takes a cell and a gap. With 460 left beside indent and head, cells of 100
        // and gaps of 50 give 3.07, so 3 columns, and 5 columns then need (5 + 3 - 1) / 3 = 2
        // folds. At least one column stays, however narrow the room.
        const auto fitting = (size.width() - Indent - head) / (cell + _gap);
        count = std::clamp(std::size_t(std::max(1.0, fitting)), std::size_t(1), count);
        if (const auto folds = (columns() + count - 1) / count; std::exchange(_folds, folds) != folds)
            invalidateSize();
    }
    const auto free = size.width() - Indent - double(count) * cell;
    // The heads keep their full width while the gaps shrink, down to 16 or to a smaller gap that
    // was asked for.
    const auto gap = count > 0 ? std::clamp((free - head) / double(count), std::min(_gap, 16.0), _gap) : 0;
    const auto textWidth = std::clamp(free - double(count) * gap, std::min(LeastHead, head), head);

    double y = 0;
    for (std::size_t fold = 0; fold < _folds; ++fold) {
        for (const auto& row : _rows) {
            const auto height = row.height();
            const auto put = [&](View& view, double x, double width) {
                const auto own = view.preferredSize();
                place(view, { x, y + (height - own.height()) / 2, width, own.height() });
            };
            // Later folds leave the head's room empty, so their columns stand below the first
            // ones.
            if (row.head && fold == 0)
                put(*row.head, Indent, textWidth);
            auto x = Indent + textWidth + gap;
            for (auto at = fold * count; at < std::min(row.cells.size(), (fold + 1) * count); ++at) {
                const auto width = row.cells[at]->preferredSize().width();
                put(*row.cells[at], x + (cell - width) / 2, width);
                x += cell + gap;
            }
            y += height + RowGap;
        }
    }
}

} // namespace engine
