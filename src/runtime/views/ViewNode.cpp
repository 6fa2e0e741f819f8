#include "runtime/views/ViewNode.h"

#include "runtime/events/Guard.h"
#include "runtime/views/View.h"

#include <QPainter>

namespace runtime {

ViewNode::ViewNode(View& view)
    : _view(view)
{
}

ViewNode::~ViewNode()
{
    // An item deletes the items below it with itself; those of our views belong to their views.
    const auto items = childItems();
    for (auto* item : items) {
        if (dynamic_cast<ViewNode*>(item))
            item->setParentItem(nullptr);
    }
}

QRectF ViewNode::boundingRect() const
{
    return _view.drawnArea();
}

QPainterPath ViewNode::shape() const
{
    QPainterPath path;
    path.addRect(_view.box());
    return path;
}

void ViewNode::paint(QPainter* painter, const QStyleOptionGraphicsItem*, QWidget*)
{
    guarded("paint", [&] { _view.draw(*painter); });
}

} // namespace runtime
