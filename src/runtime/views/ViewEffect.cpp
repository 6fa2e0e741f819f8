#include "runtime/views/ViewEffect.h"

#include "runtime/views/FilterPainter.h"
#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"
#include "runtime/views/TreePainter.h"

#include <typeinfo>

namespace runtime {
namespace {

// A plain group that fades or multiplies nothing but one other view with an effect. That one does it for
// both, which saves a picture as large as the group in each frame.
bool leavesItToItsChild(const View& view)
{
    if (typeid(view) != typeid(View) || !ViewEffect::isNeeded(view) || !view.filters().empty())
        return false;
    const View* only = nullptr;
    for (const auto& child : view.children()) {
        if (child->isVisible() && std::exchange(only, child.get()))
            return false;
    }
    return only && ViewEffect::isNeeded(*only);
}

} // namespace

bool ViewEffect::isNeeded(const View& view)
{
    return view.alpha() < 1 || view.isMultiplied() || !view.filters().empty();
}

Blending ViewEffect::blendingOf(const View& view)
{
    return { view.alpha(),
        view.isMultiplied() ? QPainter::CompositionMode_Multiply : QPainter::CompositionMode_SourceOver,
        view.filters() };
}

// Also what changes inside the view changes its surroundings so far.
QRectF ViewEffect::boundingRectFor(const QRectF& area) const
{
    const auto reach = filterReach(_view.filters());
    return area.marginsAdded({ reach, reach, reach, reach });
}

void ViewEffect::draw(QPainter* painter)
{
    if (leavesItToItsChild(_view))
        return drawSource(painter);

    auto blending = blendingOf(_view);
    for (const auto* group = _view.parent(); group && leavesItToItsChild(*group); group = group->parent()) {
        blending.alpha *= group->alpha();
        blending.mode = blendingOf(*group).mode; // in a group of its own there is nothing to multiply with
    }
    paintAsOne(*painter, TreePainter::areaOf(_view), blending, [&](QPainter& inner) {
        // The source compares the two painters to find its place. It takes the first one for that of the
        // window, which inside another effect it is not.
        const auto toWindow = _view.stageTransform() * windowTransform(*_view.stage());
        inner.setWorldTransform(painter->worldTransform() * toWindow.inverted() * inner.worldTransform());
        drawSource(&inner);
    });
}

} // namespace runtime
