/*
 * Brings a view and all below it up to date in rounds: properties from the top down, sizes from
 * the bottom up, layout from the top down. The marks sit in the views, one set for the view itself
 * and one for what lies below it, so branches without marks are skipped. When none of these three
 * marks is left, the reports go out; what they mark starts another round.
 */
#include "runtime/views/ViewUpdate.h"

#include "runtime/events/Guard.h"
#include "runtime/views/Stage.h"

namespace runtime {

void ViewUpdate::run()
{
    // Each pass may ask for more. Views that never come to rest must not stop the application.
    for (int round = 0; round < 50; ++round) {
        if (!hasWork()) {
            report(_root);
            if (!hasWork())
                return;
        }
        commit(_root);
        measure(_root);
        if (!_root._parent && !_root._stage) // nobody gives this view its size
            _root.resize(_root.preferredSize());
        arrange(_root);
    }
    qWarning("A view asks for ever new updates; the rest waits for the next frame");
    if (_root._stage)
        _root._stage->requestUpdate();
}

bool ViewUpdate::hasWork() const
{
    // Report isn't among these: run() turns to the reports when the other marks are gone.
    return (_root._pending | _root._pendingBelow) & (View::Properties | View::Size | View::Arrangement);
}

bool ViewUpdate::take(View& view, unsigned char mark)
{
    // Cleared before the work is done, so a view that marks itself meanwhile comes up again.
    const bool isMarked = view._pending & mark;
    view._pending &= ~mark;
    return isMarked;
}

template <class Pass>
void ViewUpdate::passBelow(View& view, unsigned char mark, Pass pass)
{
    if (!(view._pendingBelow & mark))
        return;
    view._pendingBelow &= ~mark;
    const auto children = view._children; // a pass may change them
    for (const auto& child : children)
        pass(*child);
}

void ViewUpdate::commit(View& view)
{
    if (take(view, View::Properties))
        guarded("view's properties", [&] { view.commitProperties(); });
    passBelow(view, View::Properties, commit);
}

void ViewUpdate::measure(View& view)
{
    // Children first: measureNow() may mark their parent, and take() below finds that mark in the
    // same pass.
    passBelow(view, View::Size, measure);
    if (take(view, View::Size))
        measureNow(view);
}

void ViewUpdate::measureNow(View& view)
{
    const auto& wish = view._wish;
    const auto before = view.preferredSize();
    // One size given isn't enough: measure() still has to find the other.
    const bool isFixed = isSet(wish.width) && isSet(wish.height);
    if (!isFixed)
        guarded("view's measuring", [&] { view._measured = view.measure(); });
    if (view.preferredSize() != before && view._parent && wish.inLayout) {
        view._parent->mark(View::Size);
        view._parent->mark(View::Arrangement);
    }
    if (!wish.inLayout)
        view.resize(view.preferredSize());
}

void ViewUpdate::arrange(View& view)
{
    if (take(view, View::Arrangement))
        guarded("view's layout", [&] { view.layOut(view._size); });
    passBelow(view, View::Arrangement, arrange);
}

void ViewUpdate::report(View& view)
{
    passBelow(view, View::Report, report);
    if (!take(view, View::Report))
        return;
    // Set before created() is called, so a report from inside it can't run it a second time.
    if (!std::exchange(view._created, true)) {
        guarded("created view", [&] { view.created(); });
        if (view.hasListener(view::CreationComplete))
            view.dispatch(view::CreationComplete);
    }
    if (view.hasListener(view::UpdateComplete))
        view.dispatch(view::UpdateComplete);
}

} // namespace runtime
