/*
 * Keeps the tree of views in step with a matching tree of ViewNode graphics items, and notes what
 * the next update has to do. Setters store a value, tell the node where Qt needs to know, and mark
 * work that is also noted in the ancestors. Joining or leaving a stage calls handlers that can
 * change the tree, so links between parent and child are put right before setStage() runs, and are
 * looked at again after it.
 */
#include "runtime/views/View.h"

#include "runtime/events/Guard.h"
#include "runtime/views/Stage.h"
#include "runtime/views/TreePainter.h"
#include "runtime/views/ViewEffect.h"
#include "runtime/views/ViewNode.h"
#include "runtime/views/ViewUpdate.h"

#include <QGraphicsScene>
#include <QPainter>

#include <algorithm>

namespace runtime {

View::View()
    : _node(std::make_unique<ViewNode>(*this))
{
}

// Children may be held elsewhere and outlive this view, so their way up is cut. A graphics item
// deletes its child items, but each node belongs to its own view; left in place, they would be
// deleted twice.
View::~View()
{
    for (auto& child : _children) {
        child->_parent = nullptr;
        child->_node->setParentItem(nullptr);
    }
}

// ---- The tree

EventDispatcher* View::eventParent(const Event&) const
{
    return _parent;
}

// A copy of the child, since it may be given by the very list that changes here.
// NOLINTNEXTLINE(performance-unnecessary-value-param)
void View::insert(std::size_t index, std::shared_ptr<View> child)
{
    if (!child || child->contains(this)) {
        qWarning("A view can't be added to itself or to what lies inside it");
        return;
    }
    // A child that is already here leaves its old place first, which shifts the later ones down.
    // In [a, b, c], moving a to index 2 makes it index 1 and gives [b, a, c].
    const auto before = std::find(_children.begin(), _children.end(), child);
    if (std::size_t(before - _children.begin()) < index)
        --index;
    child->removeFromParent();
    if (child->_parent || child->contains(this))
        return; // a listener has put one of them elsewhere

    // Handlers may have shortened the list during the removal, and an index past the end means on
    // top.
    index = std::min(index, _children.size());
    _children.insert(_children.begin() + index, child);
    child->_parent = this;
    // A new parent puts the node on top of its siblings. stackBefore() works only between
    // siblings, so it has to come after.
    child->_node->setParentItem(_node.get());
    if (index + 1 < _children.size())
        child->_node->stackBefore(_children[index + 1]->_node.get());

    // What the child marked while it had no parent was noted nowhere above; now the ancestors get
    // it.
    markAbove(child->_pending | child->_pendingBelow);
    invalidateSize();
    invalidateLayout();
    if (_stage)
        child->setStage(_stage);
}

void View::remove(View* child)
{
    if (child && child->_parent == this)
        detach(child);
}

void View::removeChildren()
{
    // The list is read anew each time, since handlers that detach() calls may change it.
    while (!_children.empty())
        detach(_children.back().get());
}

void View::removeFromParent()
{
    if (_parent)
        _parent->detach(this);
}

void View::detach(View* child)
{
    const auto place = std::find_if(_children.begin(), _children.end(),
        [child](const auto& candidate) { return candidate.get() == child; });
    // The list may have held the last reference; this one keeps the child alive to the end of the
    // function.
    const auto hold = *place;
    _children.erase(place);
    child->_parent = nullptr;
    child->_node->setParentItem(nullptr);
    invalidateSize();
    invalidateLayout();
    if (child->_stage) {
        // Without a parent item the node would stay in the scene as a top-level item.
        if (auto* scene = child->_node->scene())
            scene->removeItem(child->_node.get());
        child->setStage(nullptr); // last: who hears of it may drop this view
    }
}

void View::bringToFront()
{
    if (!_parent || _parent->_children.back().get() == this)
        return;
    auto& siblings = _parent->_children;
    const auto place = std::find_if(
        siblings.begin(), siblings.end(), [this](const auto& sibling) { return sibling.get() == this; });
    // The others keep their order: in [a, b, c], a to the front gives [b, c, a]. The view never
    // leaves its stage here, so no stage events are sent.
    std::rotate(place, place + 1, siblings.end());
    // Setting the parent anew puts an item on top of its siblings.
    auto* above = _parent->_node.get();
    _node->setParentItem(nullptr);
    _node->setParentItem(above);
    _parent->invalidateLayout();
}

bool View::contains(const View* other) const
{
    while (other && other != this)
        other = other->_parent;
    return other == this;
}

View* View::find(const QString& name)
{
    // A hidden view also ends the search for all that lies below it.
    if (!_visible)
        return nullptr;
    if (_name == name)
        return this;
    for (const auto& child : _children) {
        if (auto* found = child->find(name))
            return found;
    }
    return nullptr;
}

void View::setStage(Stage* stage)
{
    if (_stage == stage)
        return;
    // A handler may drop the last reference to this view while the function still uses it.
    const auto hold = weak_from_this().lock();
    // The new stage is stored before anyone is called, so handlers already see it.
    auto* left = std::exchange(_stage, stage);

    if (left) {
        left->forget(*this);
        guarded("view that leaves", [this] { leftStage(); });
        dispatch(view::RemovedFromStage);
    }
    if (stage) {
        stage->requestUpdate();
        guarded("view that joins", [this] { joinedStage(); });
        dispatch(view::AddedToStage);
    }
    const auto children = _children; // the handlers above may change them
    for (const auto& child : children) {
        // Skips a child that a handler has moved away, and stops handing on a stage that a handler
        // has replaced in the meantime.
        if (child->_parent == this && _stage == stage)
            child->setStage(stage);
    }
}

// ---- Place and size

void View::moveTo(QPointF place)
{
    if (_place == place)
        return;
    _place = place;
    // Marks no layout, so a parent can place its children in layOut() without asking for another
    // pass by it.
    _node->setPos(_place);
}

void View::setRotation(double degrees)
{
    if (std::exchange(_rotation, degrees) != degrees)
        transformChanged();
}

void View::setScale(double scaleX, double scaleY)
{
    const QPointF scale(scaleX, scaleY);
    if (std::exchange(_scale, scale) != scale)
        transformChanged();
}

void View::transformChanged()
{
    // The call made last acts first on a point: it is scaled, then turned. With a scale of (2, 1)
    // and 90 degrees, (1, 0) becomes (2, 0) and then (0, 2).
    QTransform turned;
    turned.rotate(_rotation);
    turned.scale(_scale.x(), _scale.y());
    _node->setTransform(turned);
    if (_parent && _wish.inLayout && (_parent->_layout || _wish.hasPlace())) {
        _parent->invalidateSize();
        _parent->invalidateLayout();
    }
}

void View::setWidth(double width)
{
    // A set width and a percentage replace each other. A set width also takes effect at once,
    // before any layout; Unset leaves the present width until a layout gives another.
    wish({ .width = width, .percentWidth = Unset });
    if (isSet(width))
        resize({ width, height() });
}

void View::setHeight(double height)
{
    wish({ .height = height, .percentHeight = Unset });
    if (isSet(height))
        resize({ width(), height });
}

void View::resizeTo(double width, double height)
{
    setWidth(width);
    setHeight(height);
}

void View::wish(const WishChange& change)
{
    // The change is tried on a copy, so one that alters nothing marks nothing.
    auto wish = _wish;
    change.applyTo(wish);
    if (wish == _wish)
        return;
    _wish = wish;
    invalidateSize();
    if (_parent) {
        _parent->invalidateSize();
        _parent->invalidateLayout();
    }
}

void View::fillParent()
{
    wish({ .percentWidth = 100, .percentHeight = 100 });
}

void View::centerInParent()
{
    wish({ .horizontalCenter = 0, .verticalCenter = 0 });
}

QSizeF View::preferredSize() const
{
    // std::clamp needs its lower bound not to exceed the upper, so where the limits cross, the
    // upper one wins: 40 measured with a least of 50 and a most of 30 gives 30.
    auto length = [](double set, double measured, double least, double most) {
        return std::clamp(isSet(set) ? set : measured, std::min(least, most), most);
    };
    return { length(_wish.width, _measured.width(), _wish.minWidth, _wish.maxWidth),
        length(_wish.height, _measured.height(), _wish.minHeight, _wish.maxHeight) };
}

void View::place(View& child, const QRectF& area)
{
    child.moveTo(area.topLeft());
    child.resize(area.size());
}

void View::resize(QSizeF size)
{
    // Negative lengths become 0: (-5, 20) is stored as (0, 20).
    size = size.expandedTo({ 0, 0 });
    if (_size == size)
        return;
    // Must come before the new size is stored: Qt has to learn of the old area to repaint what the
    // view leaves.
    drawnAreaChanges();
    _size = size;
    redraw();
    invalidateLayout();
    if (hasListener(view::Resize))
        dispatch(view::Resize);
}

void View::setLayout(std::shared_ptr<Layout> layout)
{
    _layout = std::move(layout);
    invalidateSize();
    invalidateLayout();
}

const Layout& View::layout() const
{
    static const FreeLayout byWishes;
    return _layout ? *_layout : static_cast<const Layout&>(byWishes);
}

QSizeF View::measure()
{
    return layout().measure(*this);
}
void View::layOut(QSizeF size)
{
    layout().layOut(*this, size);
}

// ---- Flags and looks

void View::setVisible(bool visible)
{
    if (std::exchange(_visible, visible) == visible)
        return;
    _node->setVisible(visible);
    if (!visible && _stage)
        _stage->forget(*this);
}

void View::show(bool isShown)
{
    setVisible(isShown);
    wish({ .inLayout = isShown });
}

void View::setEnabled(bool enabled)
{
    if (std::exchange(_enabled, enabled) == enabled)
        return;
    if (!enabled && _stage)
        _stage->forget(*this);
    enabledChanged();
}

void View::setPressable(bool self, bool children)
{
    _pressable = self;
    _childrenPressable = children;
}

void View::setPointerPicture(std::optional<QCursor> picture)
{
    _pointerPicture = std::move(picture);
    if (_stage)
        _stage->showPointerPicture();
}

void View::setAlpha(double alpha)
{
    alpha = std::clamp(alpha, 0.0, 1.0);
    if (std::exchange(_alpha, alpha) != alpha)
        effectChanged();
}

void View::setFilters(Filters filters)
{
    if (filters == _filters)
        return;
    _filters = std::move(filters);
    effectChanged();
}

void View::setMultiplied(bool multiplied)
{
    if (std::exchange(_multiplied, multiplied) != multiplied)
        effectChanged();
}

void View::effectChanged()
{
    // The cast relies on the node having no effect but those set here. The node owns its effect
    // and deletes it when another or none is set.
    auto* effect = static_cast<ViewEffect*>(_node->graphicsEffect());
    if (!ViewEffect::isNeeded(*this)) {
        _node->setGraphicsEffect(nullptr);
    } else if (effect) {
        effect->filtersChanged();
        effect->update();
    } else {
        _node->setGraphicsEffect(new ViewEffect(*this));
    }
}

void View::setClipped(bool clipped)
{
    _clipped = clipped;
    // The flag clips in the scene; TreePainter reads _clipped and clips by itself.
    _node->setFlag(QGraphicsItem::ItemClipsChildrenToShape, clipped);
}

Value View::style(const QString& name) const
{
    for (const auto* view = this; view; view = view->_parent) {
        for (const auto& [key, value] : view->_styles) {
            if (key == name)
                return value;
        }
    }
    return {};
}

void View::setStyle(const QString& name, Value value)
{
    const auto place = std::find_if(
        _styles.begin(), _styles.end(), [&](const auto& style) { return style.first == name; });
    if (place == _styles.end())
        _styles.emplace_back(name, std::move(value));
    else if (place->second == value)
        return;
    else
        place->second = std::move(value);
    styleChanged(name);
}

void View::styleChanged(const QString& name)
{
    // Goes on even below views with their own value for this style. An override that doesn't call
    // this one keeps the news from its children.
    for (const auto& child : _children)
        child->styleChanged(name);
}

// ---- The update

void View::redraw()
{
    _node->update();
}

void View::redraw(const QRectF& area)
{
    if (!area.isEmpty()) // an empty one would mean all of it
        _node->update(area);
}

void View::drawnAreaChanges()
{
    _node->prepareGeometryChange();
}

void View::mark(Pending what)
{
    // Report goes with every kind of work: Size gives 2 | 8 = 10. If all these bits are set, the
    // way up has been marked before and nothing more is needed.
    const auto bits = static_cast<unsigned char>(what | Report);
    if ((_pending & bits) == bits)
        return;
    _pending |= bits;
    if (_parent)
        _parent->markAbove(bits);
    if (_stage)
        _stage->requestUpdate();
}

void View::markAbove(unsigned char what)
{
    // Stops at the first view that has all the bits, trusting that those above it have them too;
    // whatever clears them has to keep that rule. Where 10 is wanted and only 2 is there, the walk
    // goes on.
    for (auto* view = this; view && (view->_pendingBelow & what) != what; view = view->_parent)
        view->_pendingBelow |= what;
}

void View::callLater(std::function<void()> task)
{
    FrameClock::instance().callLater(*this, std::move(task));
}

void View::validateNow()
{
    // Listeners may drop this view during the update.
    const auto hold = weak_from_this().lock();
    ViewUpdate(*this).run();
}

// ---- Geometry and pictures

QTransform View::transform() const
{
    // The left factor acts first, so the view turns and scales about its own corner and then
    // moves. At place (10, 5) with scale 2, (1, 1) becomes (2, 2) and then (12, 7).
    return _node->transform() * QTransform::fromTranslate(_place.x(), _place.y());
}

QTransform View::stageTransform() const
{
    QTransform result;
    for (const auto* view = this; view; view = view->_parent)
        result *= view->transform();
    return result;
}

QGraphicsItem* View::graphicsItem() const
{
    return _node.get();
}

void View::paintTree(QPainter& painter)
{
    TreePainter(painter).draw(*this);
}

QImage View::snapshot(double scale, QColor background)
{
    // Comes before the picture is made, since the update may change _size.
    validateNow();
    // At least one pixel each way, as QPainter can't paint on a null image. Lengths are rounded:
    // 10.4 by 20 at scale 2 gives 21 by 40.
    QImage picture((_size * scale).toSize().expandedTo({ 1, 1 }), QImage::Format_ARGB32_Premultiplied);
    picture.fill(background);
    QPainter painter(&picture);
    painter.setRenderHints(
        QPainter::Antialiasing | QPainter::TextAntialiasing | QPainter::SmoothPixmapTransform);
    painter.scale(scale, scale);
    paintTree(painter);
    return picture;
}

} // namespace runtime
