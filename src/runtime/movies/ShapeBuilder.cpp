/*
 * Collects edges into runs of equal styles and turns them, layer by layer, into the areas and
 * lines of one shape. setStyles() and finish() close a layer: its areas are added first and its
 * lines after them, so the lines lie on top. Style numbers count from 1 within the current styles,
 * and 0 means none. Runs refer to _edges by index and pieces point into _runs, so both must stay
 * unchanged until the layer is done.
 */
#include "ShapeBuilder.h"

#include <tuple>

namespace runtime::movies {
namespace {

auto key(QPoint point)
{
    return std::pair(point.y(), point.x());
}

void addEdge(QPainterPath& path, QPoint from, QPoint control, QPoint to)
{
    // A control point on either end makes the edge straight.
    if (control == from || control == to)
        path.lineTo(to);
    else
        path.quadTo(control, to);
}

} // namespace

ShapeBuilder::ShapeBuilder(Qt::FillRule rule)
    : _rule(rule)
{
}

void ShapeBuilder::setStyles(Styles styles)
{
    // The runs so far carry numbers of the old styles, so they must be finished before those are
    // replaced.
    finishLayer();
    _styles = std::move(styles);
    _fill0 = _fill1 = _line = 0;
}

void ShapeBuilder::add(const EdgeReader::Step& step)
{
    if (step.kind == EdgeReader::Step::Kind::Edge) {
        // A run begins with its first edge, not with a change of style or place. Several changes
        // in a row therefore leave no empty run, and endOf() can count on at least one edge.
        if (_isNewRun)
            _runs.push_back({ _place, _edges.size(), _edges.size(), _fill0, _fill1, _line });
        _isNewRun = false;
        _edges.push_back({ step.control, step.to });
        _runs.back().end = _edges.size();
    } else {
        // What a step doesn't mention stays as it was.
        _fill0 = step.fill0.value_or(_fill0);
        _fill1 = step.fill1.value_or(_fill1);
        _line = step.line.value_or(_line);
        _isNewRun = true;
    }
    _place = step.to;
}

std::shared_ptr<const Shape> ShapeBuilder::finish()
{
    finishLayer();
    return _shape;
}

void ShapeBuilder::finishLayer()
{
    addAreas();
    addLines();
    _runs.clear();
    _edges.clear();
    _isNewRun = true;
}

void ShapeBuilder::addAreas()
{
    const int count = int(_styles.fills.size());
    // One more than there are fills, so that a style number is its own index; 0 stays unused.
    std::vector<std::vector<Piece>> pieces(size_t(count) + 1);
    std::vector<QPainterPath> seams(size_t(count) + 1);
    for (const auto& run : _runs) {
        // With the same fill on both sides, an edge lies inside the area and is no part of its
        // outline.
        if (run.fill0 == run.fill1)
            continue;
        if (run.fill1 > 0 && run.fill1 <= count)
            pieces[size_t(run.fill1)].push_back({ &run, false, run.start, endOf(run) });
        // Runs with the area on their other side are turned round, so all pieces of an outline go
        // the same way about and one's end can meet another's start.
        if (run.fill0 > 0 && run.fill0 <= count)
            pieces[size_t(run.fill0)].push_back({ &run, true, endOf(run), run.start });

        const int below = std::min(run.fill0, run.fill1), above = std::max(run.fill0, run.fill1);
        // An edge between two fills is a seam of the lower number, which is painted first. Between
        // fills 2 and 5 it goes to 2, and area 5 then covers its half of it.
        if (below > 0 && above <= count) {
            seams[size_t(below)].moveTo(run.start);
            append(seams[size_t(below)], run);
        }
    }
    for (size_t fill = 1; fill < pieces.size(); ++fill) {
        if (!pieces[fill].empty())
            _shape->add(Shape::Area{ joined(pieces[fill]), seams[fill], _styles.fills[fill - 1] });
    }
}

QPainterPath ShapeBuilder::joined(std::vector<Piece>& pieces) const
{
    auto isBefore = [](const Piece& piece, QPoint point) {
        return key(piece.from) < key(point);
    };
    // Sorted by where they start, so that take() can find the next piece by binary search.
    std::stable_sort(pieces.begin(), pieces.end(),
        [&](const Piece& one, const Piece& other) { return isBefore(one, other.from); });

    // Those that start at the same point are taken one after another.
    std::vector<size_t> taken(pieces.size());
    auto take = [&](QPoint from) -> const Piece* {
        const auto first = std::lower_bound(pieces.begin(), pieces.end(), from, isBefore);
        if (first == pieces.end())
            return nullptr;
        // The count is kept at the first piece of each starting point. With starts A, A, B, taking
        // from A gives piece 0, then piece 1; a third try meets B and gets nothing.
        const auto next = size_t(first - pieces.begin()) + taken[size_t(first - pieces.begin())];
        if (next == pieces.size() || pieces[next].from != from)
            return nullptr;
        ++taken[size_t(first - pieces.begin())];
        return &pieces[next];
    };

    QPainterPath path;
    path.setFillRule(_rule);
    // Follows pieces from end to start until none is left to go on with. Each is handed out once,
    // so for a square of four pieces the first round uses them all and the other three find
    // nothing.
    for (const auto& start : pieces) {
        const auto* piece = take(start.from);
        if (piece)
            path.moveTo(piece->from);
        for (; piece; piece = take(piece->to))
            piece->isReversed ? appendReversed(path, *piece->run) : append(path, *piece->run);
    }
    return path;
}

void ShapeBuilder::addLines()
{
    struct Outline {
        QPainterPath path;
        QPoint start, place;
        bool closes = true;
        void finish()
        {
            // Closing gives the corner a join, where a path that merely comes back would have two
            // ends.
            if (closes && !path.isEmpty() && place == start)
                path.closeSubpath();
        }
    };
    const int count = int(_styles.lines.size());
    std::vector<Outline> outlines(size_t(count) + 1);
    for (const auto& run : _runs) {
        if (run.line <= 0 || run.line > count)
            continue;
        auto& outline = outlines[size_t(run.line)];
        outline.closes = _styles.lines[size_t(run.line) - 1].closes;
        // A run that starts where the last one of the same line ended carries it on; otherwise a
        // new subpath begins, and the old one is finished first.
        if (outline.path.isEmpty() || outline.place != run.start) {
            outline.finish();
            outline.path.moveTo(run.start);
            outline.start = run.start;
        }
        append(outline.path, run);
        outline.place = endOf(run);
    }
    for (size_t line = 1; line < outlines.size(); ++line) {
        auto& outline = outlines[line];
        if (outline.path.isEmpty())
            continue;
        outline.finish();
        // A copy of the style, which now gets its path.
        auto shown = _styles.lines[line - 1];
        shown.path = std::move(outline.path);
        _shape->add(std::move(shown));
    }
}

// Adds edges only: the path must already stand at the run's start.
void ShapeBuilder::append(QPainterPath& path, const Run& run) const
{
    auto from = run.start;
    for (size_t i = run.first; i < run.end; ++i) {
        addEdge(path, from, _edges[i].control, _edges[i].to);
        from = _edges[i].to;
    }
}

void ShapeBuilder::appendReversed(QPainterPath& path, const Run& run) const
{
    // Walks the edges backwards, each from its end to the end of the one before, and the first
    // edge back to the run's start. S to A to B becomes B to A to S, with the same control points.
    for (size_t i = run.end; i-- > run.first;)
        addEdge(path, _edges[i].to, _edges[i].control, i == run.first ? run.start : _edges[i - 1].to);
}

} // namespace runtime::movies
