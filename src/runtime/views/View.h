#pragma once

#include "runtime/events/EventDispatcher.h"
#include "runtime/views/Filter.h"
#include "runtime/views/Layout.h"

#include <QColor>
#include <QCursor>
#include <QImage>
#include <QPointF>
#include <QRectF>
#include <QTransform>

#include <limits>
#include <optional>

class QGraphicsItem;
class QPainter;

namespace runtime {

class Stage;
class ViewNode;

// Types of the events that the runtime sends for every view.
namespace view {
inline const EventType AddedToStage = "addedToStage";
inline const EventType RemovedFromStage = "removedFromStage";
inline const EventType CreationComplete = "creationComplete"; // laid out for the first time, children first
inline const EventType UpdateComplete = "updateComplete"; // after each update that changed something here
inline const EventType Resize = "resize";
} // namespace view

// Everything that a user sees, and the invisible helpers that live in the tree. Counted by
// std::shared_ptr: a parent holds its children, a child knows its parent without holding it.
//
// Setters store and mark; the next update of the stage runs three passes over what is marked:
// commitProperties(), parents first; measure(), children first; layOut(), parents first.
class View : public EventDispatcher {
public:
    View();
    ~View() override;

    // The tree. A view that is added elsewhere leaves its old parent first.
    View* parent() const { return _parent; }
    Stage* stage() const { return _stage; } // none: not on a stage
    const std::vector<std::shared_ptr<View>>& children() const { return _children; } // the topmost last
    template <class V>
    std::shared_ptr<V> add(std::shared_ptr<V> child)
    {
        insert(_children.size(), child);
        return child;
    }
    template <class V, class... Arguments>
    std::shared_ptr<V> make(Arguments&&... arguments) // a new child on top
    {
        return add(std::make_shared<V>(std::forward<Arguments>(arguments)...));
    }
    void insert(std::size_t index, std::shared_ptr<View> child);
    void remove(View* child);
    void removeChildren();
    void removeFromParent();
    void bringToFront();
    bool contains(const View* other) const; // itself, or anywhere below
    template <class V>
    V* ancestor() const // the nearest one of that class above
    {
        for (auto* above = _parent; above; above = above->_parent) {
            if (auto* found = dynamic_cast<V*>(above))
                return found;
        }
        return nullptr;
    }
    EventDispatcher* eventParent(const Event& event) const override;

    // A name to find a view by, for tests, tours and logs; skins give their parts the parts' names.
    const QString& name() const { return _name; }
    void setName(const QString& name) { _name = name; }
    View* find(const QString& name); // itself or the first one below that is visible

    // Place. Turning and scaling go about the top-left corner.
    double x() const { return _place.x(); }
    double y() const { return _place.y(); }
    void moveTo(double x, double y) { moveTo({ x, y }); }
    void moveTo(QPointF place);
    double rotation() const { return _rotation; } // degrees, clockwise
    void setRotation(double degrees);
    double scaleX() const { return _scale.x(); }
    double scaleY() const { return _scale.y(); }
    void setScale(double scaleX, double scaleY);
    void setScale(double scale) { setScale(scale, scale); }
    bool isTransformed() const { return _rotation != 0 || _scale != QPointF(1, 1); }

    // Size: what the layout gave, or what was set.
    double width() const { return _size.width(); }
    double height() const { return _size.height(); }
    QSizeF size() const { return _size; }
    QRectF box() const { return { QPointF(), _size }; }
    void setWidth(double width); // Unset: back to the natural width
    void setHeight(double height);
    void resizeTo(double width, double height);
    void resizeTo(QSizeF size) { resizeTo(size.width(), size.height()); }

    // What the view wishes of its parent's layout. What a change doesn't name stays as it was:
    //     view->wish({ .left = 8, .percentWidth = 100 });
    const LayoutWish& wish() const { return _wish; }
    void wish(const WishChange& change);
    void fillParent(); // 100 % by 100 %
    void centerInParent();
    QSizeF preferredSize() const; // set, or measured and kept between the limits
    QSizeF measuredSize() const { return _measured; }

    // How the children are laid out. Without one, by their own wishes alone.
    void setLayout(std::shared_ptr<Layout> layout);
    const Layout& layout() const;

    // Flags of this view alone; what its ancestors say is their own matter.
    bool isVisible() const { return _visible; }
    void setVisible(bool visible);
    void show(bool isShown); // visible, with room in the layout, or neither
    bool isEnabled() const { return _enabled; }
    void setEnabled(bool enabled); // a disabled view and all below it hear no presses and no keys
    virtual void enabledChanged() { }
    bool isFocusable() const { return _focusable; }
    void setFocusable(bool focusable) { _focusable = focusable; }
    // Presses on it, or below, leave the focus and the selected text alone: for tools and keypads.
    bool keepsFocus() const { return _keepsFocus; }
    void setKeepsFocus(bool keeps) { _keepsFocus = keeps; }
    // A second finger makes no pinch while one that pressed it, or what lies below, is down: for drawing.
    bool keepsPress() const { return _keepsPress; }
    void setKeepsPress(bool keeps) { _keepsPress = keeps; }
    // What the mouse looks like over this view and all that lies in it; none: as around it.
    const std::optional<QCursor>& pointerPicture() const { return _pointerPicture; }
    void setPointerPicture(std::optional<QCursor> picture);
    // Whether presses reach this view; whether they reach its children or this view in their place.
    void setPressable(bool self, bool children = true);

    // Looks.
    double alpha() const { return _alpha; }
    void setAlpha(double alpha); // fades as one picture, whatever lies inside
    const Filters& filters() const { return _filters; }
    void setFilters(Filters filters);
    void setMultiplied(bool multiplied); // its colours multiply with what lies beneath
    bool isMultiplied() const { return _multiplied; }
    void setClipped(bool clipped); // nothing below it is drawn or pressed outside its box
    bool isClipped() const { return _clipped; }

    // Styles are inherited down the tree: the nearest view that has one says it.
    Value style(const QString& name) const;
    void setStyle(const QString& name, Value value);

    // The update.
    void invalidateProperties() { mark(Properties); }
    void invalidateSize() { mark(Size); }
    void invalidateLayout() { mark(Arrangement); }
    void redraw();
    void redraw(const QRectF& area); // where alone it looks different: a small change costs little
    void validateNow(); // this view and all below it, at once, on a stage or off
    void callLater(std::function<void()> task); // on the next frame, while this view lives

    // Geometry.
    QTransform transform() const; // from this view to its parent
    QTransform stageTransform() const;
    QPointF toStage(QPointF point) const { return stageTransform().map(point); }
    QPointF fromStage(QPointF point) const { return stageTransform().inverted().map(point); }
    QRectF stageBox() const { return stageTransform().mapRect(box()); }

    // Whether a press at this point, in the view's own units, is for it. A view without drawing lets
    // presses through.
    virtual bool hits(QPointF point) const { return false; }

    // This view and all below it as a picture, as it is now, on a stage or off; nothing around it.
    QImage snapshot(double scale = 1, QColor background = Qt::transparent);
    void paintTree(QPainter& painter); // in this view's own units

    // For the runtime's own views that hold a native item.
    QGraphicsItem* graphicsItem() const;

protected:
    virtual void commitProperties() { }
    virtual QSizeF measure(); // the natural size; by the layout
    virtual void layOut(QSizeF size); // by the layout
    static void place(View& child, const QRectF& area); // for layOut(): changes no wish
    virtual void draw(QPainter& painter) { } // this view alone, in its own units
    virtual void drawStill(QPainter& painter) { draw(painter); } // for pictures of it: in full, at once
    virtual void drawNative(QPainter& painter) { } // native items, for pictures of this view
    virtual QRectF drawnArea() const { return box(); } // all that draw() touches
    virtual void joinedStage() { }
    virtual void leftStage() { } // dropped or shown again later; never a destructor
    virtual void created() { } // just before others hear "creationComplete"
    virtual void styleChanged(const QString& name); // here or above
    void drawnAreaChanges(); // to be called before it does

private:
    friend class Layout;
    friend class Stage;
    friend class ViewNode;
    friend class ViewUpdate;
    friend class TreePainter;

    enum Pending : unsigned char { Properties = 1, Size = 2, Arrangement = 4, Report = 8, AllPending = 15 };

    void resize(QSizeF size);
    void mark(Pending what);
    void markAbove(unsigned char what);
    void setStage(Stage* stage);
    void detach(View* child);
    void transformChanged();
    void effectChanged();

    std::unique_ptr<ViewNode> _node;
    View* _parent = nullptr;
    Stage* _stage = nullptr;
    std::vector<std::shared_ptr<View>> _children;

    QString _name;

    QPointF _place;
    QSizeF _size{ 0, 0 };
    QSizeF _measured{ 0, 0 };
    double _rotation = 0;
    QPointF _scale{ 1, 1 };
    LayoutWish _wish;
    std::shared_ptr<Layout> _layout;

    double _alpha = 1;
    Filters _filters;
    std::vector<std::pair<QString, Value>> _styles;
    std::optional<QCursor> _pointerPicture;

    unsigned char _pending = AllPending;
    unsigned char _pendingBelow = 0;
    bool _created = false;
    bool _visible = true;
    bool _enabled = true;
    bool _focusable = false;
    bool _keepsFocus = false;
    bool _keepsPress = false;
    bool _pressable = true;
    bool _childrenPressable = true;
    bool _multiplied = false;
    bool _clipped = false;
};

} // namespace runtime
