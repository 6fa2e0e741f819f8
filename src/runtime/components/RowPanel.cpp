/*
 * Builds views only for the rows near the visible window and reuses them as it scrolls. A change
 * of window, form or rows leads to commitProperties(), which works out the lines, puts aside rows
 * that left the range and shows those that entered it. Layout then measures the built rows,
 * corrects the guessed line lengths and places the rows. Lengths run along the scrolling direction
 * and breadths across it, so the same code serves both directions.
 */
#include "runtime/components/RowPanel.h"

#include <algorithm>
#include <cmath>

namespace runtime {
namespace {

// Up to this many rows are all built, whatever the window shows.
constexpr int FewRows = 40;
constexpr double FirstGuess = 48; // of a line's length, before any row was measured

} // namespace

// ---- What is shown

void RowPanel::setForm(const ListForm& form)
{
    _form = form;
    // Lengths measured in the old form may not hold in the new one, so guessing starts afresh.
    _usual = 0;
    _lengths.clear();
    invalidateProperties();
    invalidateSize();
    invalidateLayout();
}

void RowPanel::setRows(Rows rows)
{
    // Old views can serve new rows only if both sets name kinds, since show() matches by kind
    // alone and a fill may cast the view to its class unchecked.
    const bool mayReuse = rows.kind && _rows.kind;
    _rows = std::move(rows);
    _selected.clear();
    for (auto& [index, row] : _built)
        _spare.push_back(std::move(row));
    _built.clear();
    if (!mayReuse) {
        for (const auto& row : _spare)
            remove(row.view.get());
        _spare.clear();
    }
    _lengths.clear();
    invalidateProperties();
    invalidateSize();
    invalidateLayout();
}

void RowPanel::refill(int index)
{
    for (const auto& [at, row] : _built) {
        if (index < 0 || index == at)
            fill(at, *row.view);
    }
}

void RowPanel::select(std::vector<int> indexes)
{
    _selected = std::move(indexes);
    // Rows that aren't built learn of it from fill() when they are shown.
    for (const auto& [index, row] : _built)
        tell(index, *row.view);
}

bool RowPanel::isSelected(int index) const
{
    return std::find(_selected.begin(), _selected.end(), index) != _selected.end();
}

void RowPanel::fill(int index, View& row)
{
    _rows.fill(row, index);
    tell(index, row);
}

void RowPanel::tell(int index, View& row) const
{
    if (auto* listRow = dynamic_cast<ListRow*>(&row))
        listRow->setState(index, isSelected(index));
}

void RowPanel::setWindow(const QRectF& window)
{
    const auto before = wanted();
    _window = window;
    // Scrolling that stays within the same lines causes no update.
    if (wanted() != before)
        invalidateProperties();
}

RowPanel::Range RowPanel::wanted() const
{
    if (_rows.count <= FewRows || _starts.size() < 2)
        return { 0, std::min(_rows.count, FewRows) };
    // One line more at each end, so that nothing is missing while the next update is under way.
    const auto from = isDown() ? _window.top() : _window.left();
    const auto first = std::max(0, lineAt(from) - 1);
    const auto last = lineAt(from + along(_window.size())) + 2;
    return { first * _across, std::min(last * _across, _rows.count) };
}

void RowPanel::commitProperties()
{
    // First, because wanted() reads _across and _starts.
    updateLines();
    const auto range = wanted();
    for (auto row = _built.begin(); row != _built.end();) {
        if (row->first >= range.first && row->first < range.last) {
            ++row;
            continue;
        }
        // Told while still at hand: index -1 means not in use.
        tell(-1, *row->second.view);
        _spare.push_back(std::move(row->second));
        row = _built.erase(row);
    }
    // Runs after the rows that left were put aside, so they can serve those that enter.
    for (int index = range.first; index < range.last; ++index) {
        if (!_built.contains(index))
            show(index);
    }
    // Spare rows stay children of the panel and are only hidden, ready for show().
    for (const auto& row : _spare)
        row.view->setVisible(false);
}

void RowPanel::show(int index)
{
    // Without a kind function all rows share the empty kind, and any spare fits.
    const auto kind = _rows.kind ? _rows.kind(index) : QString();
    const auto spare
        = std::find_if(_spare.begin(), _spare.end(), [&](const Built& row) { return row.kind == kind; });
    Built row{ nullptr, kind };
    if (spare != _spare.end()) {
        row = std::move(*spare);
        _spare.erase(spare);
        row.view->setVisible(true);
    } else {
        row.view = add(_rows.make(kind));
    }
    fill(index, *row.view);
    _built.emplace(index, std::move(row));
    invalidateLayout();
}

std::shared_ptr<View> RowPanel::rowAt(int index) const
{
    const auto row = _built.find(index);
    return row == _built.end() ? nullptr : row->second.view;
}

// ---- Where they stand

QMarginsF RowPanel::turnedPadding() const
{
    // Swapped for a sideways list, so that left and right lie across the lines, top and bottom
    // along them.
    const auto& padding = _form.padding;
    return isDown() ? padding : QMarginsF(padding.top(), padding.left(), padding.bottom(), padding.right());
}

void RowPanel::updateLines()
{
    const auto padding = turnedPadding();
    const auto room = across(size()) - padding.left() - padding.right();
    const auto wished = isDown() ? _form.width : _form.height;
    // One gap is added to the room because the last row has none after it. Room 500, gap 10 and a
    // wish of 100 give 510 / 110, so 4 rows, each then widened to (500 - 30) / 4 = 117.5.
    _across = _form.across > 0 ? _form.across
                               : std::max(1, int((room + _form.gap) / std::max(1.0, wished + _form.gap)));
    _breadth = _form.across > 0 && wished > 0 ? wished : (room - _form.gap * (_across - 1)) / _across;

    const auto fixed = isDown() ? _form.height : _form.width;
    // A fixed length wins, then the first one measured, then the guess.
    const auto usual = fixed > 0 ? fixed : _usual > 0 ? _usual : FirstGuess;
    // Rounds up: 10 rows at 4 across make 3 lines. Lengths already known are kept, and new lines
    // get 0, which counts as not measured.
    _lengths.resize(std::size_t((_rows.count + _across - 1) / _across));
    // One start more than there are lines, so that the end of the last line can be read like any
    // other.
    _starts.resize(_lengths.size() + 1);
    _starts[0] = padding.top();
    for (std::size_t line = 0; line < _lengths.size(); ++line) {
        const auto length = fixed > 0 || _lengths[line] <= 0 ? usual : _lengths[line];
        _starts[line + 1] = _starts[line] + length + _form.gap;
    }
}

int RowPanel::lineAt(double position) const
{
    const auto after = std::upper_bound(_starts.begin(), _starts.end(), position);
    return std::clamp(int(after - _starts.begin()) - 1, 0, std::max(0, int(_starts.size()) - 2));
}

QRectF RowPanel::areaOf(int index) const
{
    const auto line = std::size_t(index / _across);
    if (index < 0 || line + 1 >= _starts.size())
        return {};
    const auto aside = turnedPadding().left() + index % _across * (_breadth + _form.gap);
    // The next start includes the gap, which isn't part of the row.
    const auto start = _starts[line], length = _starts[line + 1] - start - _form.gap;
    return isDown() ? QRectF(aside, start, _breadth, length) : QRectF(start, aside, length, _breadth);
}

int RowPanel::indexAt(QPointF point) const
{
    const auto line = lineAt(isDown() ? point.y() : point.x());
    for (int index = line * _across; index < std::min((line + 1) * _across, _rows.count); ++index) {
        if (areaOf(index).contains(point))
            return index;
    }
    // The point lies in a gap, in the padding or past the last row.
    return -1;
}

QSizeF RowPanel::measure()
{
    updateLines();
    const auto padding = turnedPadding();
    double breadth = 0;
    // Only built rows are asked, so the breadth can grow as others come into sight.
    for (const auto& [index, row] : _built)
        breadth = std::max(breadth, across(row.view->preferredSize()));
    breadth = breadth * _across + _form.gap * (_across - 1) + padding.left() + padding.right();
    // Takes off the gap after the last line: 3 lines of 48 with gap 10 end at 174, which makes 164
    // without padding.
    const auto length = _starts.back() - (_lengths.empty() ? 0 : _form.gap) + padding.bottom();
    return isDown() ? QSizeF(breadth, length) : QSizeF(length, breadth);
}

void RowPanel::layOut(QSizeF)
{
    // Before placing, since areaOf() depends on the lengths found here.
    takeLengths();
    for (const auto& [index, row] : _built)
        place(*row.view, areaOf(index));
}

void RowPanel::takeLengths()
{
    updateLines();
    if ((isDown() ? _form.height : _form.width) > 0)
        return;

    bool isChanged = false;
    // Takes a line at a time, which needs _built to be in order of index. The longest built row
    // sets the length of its line.
    for (auto row = _built.begin(); row != _built.end();) {
        const auto line = row->first / _across;
        double length = 0;
        for (; row != _built.end() && row->first / _across == line; ++row)
            length = std::max(length, along(row->second.view->preferredSize()));
        isChanged = isChanged || _lengths[std::size_t(line)] != length;
        _lengths[std::size_t(line)] = length;
        // The first length found becomes the guess for the lines not yet measured.
        if (_usual <= 0)
            _usual = length;
    }
    if (!isChanged)
        return;

    // Notes the line at the window's edge and its start before the lengths count.
    const auto seen = std::size_t(lineAt(isDown() ? _window.top() : _window.left()));
    const auto before = _starts[seen];
    updateLines();
    invalidateSize();
    invalidateProperties(); // there may be room for more, or for fewer
    const auto shift = _starts[seen] - before;
    // If two lines above, guessed at 48, turn out to be 60, everything below moves by 24;
    // scrolling by as much keeps the visible rows in place.
    if (shift != 0 && scrollBy)
        scrollBy(isDown() ? QPointF(0, shift) : QPointF(shift, 0));
}

} // namespace runtime
