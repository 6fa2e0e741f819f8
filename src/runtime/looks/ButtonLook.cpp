/*
 * Works out where the parts of a button lie and how large it is, and keeps the table of looks.
 * Place::in() treats both directions alike through placed(), and sizeFor() weighs fixed, least and
 * natural lengths through held(). looks::add() fills the table, and the pointers that find() and
 * all() give out lead into its rows.
 */
#include "runtime/looks/ButtonLook.h"

#include "runtime/looks/Names.h"

#include <QHash>

#include <algorithm>
#include <list>

namespace runtime {
namespace {

struct Span {
    double start, length;
};

// One direction of a place: stretched without a length, else at the start, in the middle or at the end.
Span placed(double room, double before, double after, double length, bool atStart, bool atEnd)
{
    const auto free = room - before - after;
    // Room 100 with margins 10 and 20 gives start 10 and length 70. Margins wider than the room
    // give length 0, not a negative one.
    if (length <= 0)
        return { before, std::max(0.0, free) };
    if (atStart)
        return { before, length };
    if (atEnd)
        return { room - after - length, length };
    // Centred between the margins, not in the box: length 30 in that room starts at 10 + (70 - 30)
    // / 2 = 30. A longer one sticks out equally on both sides.
    return { before + (free - length) / 2, length };
}

double held(double fixed, double least, double natural)
{
    // A fixed length holds even below the minimum.
    return fixed > 0 ? fixed : std::max(least, natural);
}

struct Table {
    std::list<ButtonLook> rows; // keeps their addresses
    QHash<QString, const ButtonLook*> byName;
    std::vector<const ButtonLook*> all;
};

Table& table()
{
    static Table table;
    return table;
}

} // namespace

Fill Fill::gradient(std::vector<Stop> stops, double angle)
{
    Fill fill;
    fill.stops = std::move(stops);
    fill.angle = angle;
    return fill;
}

Fill Fill::ofButton()
{
    Fill fill;
    fill.isOfButton = true;
    return fill;
}

QRectF Place::in(QSizeF box) const
{
    const auto x = placed(box.width(), margins.left(), margins.right(), size.width(),
        align.testFlag(Qt::AlignLeft), align.testFlag(Qt::AlignRight));
    const auto y = placed(box.height(), margins.top(), margins.bottom(), size.height(),
        align.testFlag(Qt::AlignTop), align.testFlag(Qt::AlignBottom));
    return { x.start, y.start, x.length, y.length };
}

Place Place::movedBy(double x, double y) const
{
    auto moved = *this;
    // What one margin gains the opposite one loses, so a stretched place keeps its size and every
    // alignment moves by the same distance.
    moved.margins += QMarginsF(x, y, -x, -y);
    return moved;
}

QFont LabelLook::font() const
{
    auto font = theme::font(size, weight);
    font.setUnderline(isUnderlined);
    return font;
}

const LabelLook* ButtonLook::labelIn(ButtonState state) const
{
    // Searched from the back, so a later row overrides an earlier one that names the same state.
    const auto label = std::find_if(labels.rbegin(), labels.rend(),
        [state](const auto& candidate) { return candidate.states.testFlag(state); });
    return label == labels.rend() ? nullptr : &*label;
}

QSizeF ButtonLook::sizeFor(QSizeF label) const
{
    // Starts as -1 by -1, so without a label the minimum holds.
    QSizeF natural;
    if (!labels.empty() && !label.isEmpty()) {
        // The first label look counts whatever the state, so the size doesn't change with it. A
        // label 50 wide with 10 on either side asks for 70.
        const auto& margins = labels.front().place.margins;
        natural = label + QSizeF(margins.left() + margins.right(), margins.top() + margins.bottom());
    }
    return { held(fixed.width(), minimum.width(), natural.width()),
        held(fixed.height(), minimum.height(), natural.height()) };
}

void looks::add(std::vector<ButtonLook> rows)
{
    auto& all = table();
    for (auto& row : rows) {
        // A row whose name is refused is left out entirely; the rest are still added.
        if (!names::take("skin", row.name))
            continue;
        // The row has been moved from here on, so its name is read from the kept one.
        const auto* kept = &all.rows.emplace_back(std::move(row));
        all.byName.insert(kept->name, kept);
        all.all.push_back(kept);
    }
}

const ButtonLook* looks::find(const QString& name)
{
    return table().byName.value(name);
}

const std::vector<const ButtonLook*>& looks::all()
{
    return table().all;
}

} // namespace runtime
