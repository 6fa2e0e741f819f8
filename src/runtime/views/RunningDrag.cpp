/*
 * Steers one drag: each move looks for the view that takes it. Candidates are asked with Enter,
 * from the topmost view up through its parents; the first to accept becomes the target and hears
 * Over until another takes its place. end() closes with Drop or Exit for the target and End for
 * the source. Views are held weakly and may go meanwhile.
 */
#include "runtime/views/RunningDrag.h"

#include "runtime/views/Stage.h"

#include <algorithm>

namespace runtime {

RunningDrag::RunningDrag(Stage& stage, const std::shared_ptr<View>& source, DragStartEvent::Answer what)
    : _stage(stage)
    , _what(std::move(what))
    , _source(source)
{
    if (!_what.picture)
        return;
    _what.picture->setPressable(false, false); // what lies beneath is asked
    stage.overlay().add(_what.picture);
}

RunningDrag::~RunningDrag()
{
    if (_what.picture)
        _what.picture->removeFromParent();
}

void RunningDrag::moveTo(QPointF point)
{
    if (_what.picture) {
        const auto corner = point - _what.grabPoint;
        _what.picture->moveTo(corner);
    }

    const auto before = _target.lock();
    // _target still names the old one here, which findTarget() needs; a new target hears Enter
    // before the old one hears Exit.
    const auto target = findTarget(point);
    _target = target;
    if (before && before != target)
        send(*before, drag::Exit, point);
    if (target)
        send(*target, drag::Over, point);
}

std::shared_ptr<View> RunningDrag::findTarget(QPointF point)
{
    auto* topmost = _stage.viewAt(point);
    // Who refused isn't asked again on each move, only after the finger has left it and come back.
    std::erase_if(_unwilling, [topmost](const auto& weak) {
        const auto view = weak.lock();
        return !view || !view->contains(topmost);
    });
    for (auto* place = topmost; place; place = place->parent()) {
        const auto view = place->self<View>();
        const bool isUnwilling = std::any_of(
            _unwilling.begin(), _unwilling.end(), [&](const auto& weak) { return weak.lock() == view; });
        if (isUnwilling)
            continue;
        if (view == _target.lock() || send(*view, drag::Enter, point))
            return view;
        _unwilling.push_back(view);
    }
    return nullptr;
}

void RunningDrag::end(QPointF point, bool isDropped)
{
    // The drop may come at a point that no move has reported, so the target is found once more.
    if (isDropped)
        moveTo(point);
    if (_what.picture)
        _what.picture->removeFromParent();

    const auto target = _target.lock();
    if (target)
        send(*target, isDropped ? drag::Drop : drag::Exit, point);
    // End counts as accepted only after a drop on a living target.
    if (const auto source = _source.lock())
        send(*source, drag::End, point, isDropped && target);
}

bool RunningDrag::send(View& view, EventType type, QPointF point, bool isAccepted)
{
    DragEvent event(type, point, _what.data, _source.lock());
    if (isAccepted)
        event.accept();
    view.dispatch(event);
    return event.isAccepted();
}

} // namespace runtime
