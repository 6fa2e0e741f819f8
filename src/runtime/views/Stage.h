#pragma once

#include "runtime/events/FrameClock.h"
#include "runtime/views/InputEvents.h"
#include "runtime/views/View.h"

#include <optional>

class QWidget;

namespace runtime {

class RunningDrag;
class StageScene;
class StageWindow;

// The root of the display tree and the surface that shows it. Finds who is pressed, sends what the
// user does through the tree, and keeps the update cycle. Works without a window.
class Stage : public View {
public:
    // Stages are counted like every view.
    static std::shared_ptr<Stage> create(QSizeF size = { 1024, 768 });
    ~Stage() override;

    // Popups stand above the content, in a layer of their own.
    View& content() { return *_content; }
    View& overlay() { return *_overlay; }

    void openWindow(const QString& title);
    QWidget* window() const; // none before openWindow()
    void setStageSize(QSizeF size); // of a stage without a window; a window says it itself
    bool isLandscape() const { return width() >= height(); }

    // Input, as the window reports it. Tests and tours press with the same calls.
    void press(QPointF point, Qt::KeyboardModifiers modifiers = {});
    void move(QPointF point, Qt::KeyboardModifiers modifiers = {});
    void release(QPointF point, Qt::KeyboardModifiers modifiers = {});
    void leave(); // the pointer left the window
    void wheel(QPointF point, QPointF pixels, Qt::KeyboardModifiers modifiers = {});
    void click(QPointF point);
    void click(const View& view) { click(view.toStage(view.box().center())); }
    void drag(QPointF from, QPointF to); // straight on, in two moves
    bool keyDown(int key, const QString& text = {}, Qt::KeyboardModifiers modifiers = {}); // true: handled
    bool keyUp(int key, const QString& text = {}, Qt::KeyboardModifiers modifiers = {});
    void type(const QString& text); // into what has the focus; "\n" is the Enter key
    bool back(); // true: somebody handled it
    bool mayClose(); // what the window's close button asks

    QPointF pointerPoint() const { return _pointer; }
    // A scroller or a gesture takes the running press over: for all others it ends, without a click.
    // From then on it hears the moves on the stage, and a "lift" when the finger leaves.
    void takeOverPress();
    void cancelPress(); // ends it for everybody, without a click

    // Two fingers, for the view where they began: a whole pinch at once, or its steps one by one.
    void pinch(QPointF center, double factor, QPointF moved = {});
    bool beginPinch(QPointF center); // false: the pressed view keeps its press
    void stepPinch(QPointF center, double factor, QPointF moved = {}); // since the step before
    void endPinch();

    View* hovered() const; // the topmost view under the pointer; none: it is away, or a finger that pans
    QCursor pointerPicture() const; // that of the view under the pointer

    // The topmost view for a press at a point; none where nobody is, or where a disabled view is on top.
    View* viewAt(QPointF point) const;

    // The focus. Who is about to get it is announced before it moves.
    View* focus() const { return _focus; }
    void setFocus(View* view);

    void requestUpdate();
    void update(); // what is marked, at once
    void showNow(); // the same, and paints the window: before work that holds everything up

    StageScene& scene() { return *_scene; }

private:
    friend class View;

    explicit Stage(QSizeF size);
    void forget(View& view); // left, hidden or disabled: no focus, no press, no hovering there
    View* findAt(View& view, QPointF point, bool& blocked) const;
    void lift(Qt::KeyboardModifiers modifiers, bool isTakenOver = false);
    void askForDrag();
    void endDrag(bool isDropped);
    void sendPinch(EventType type, double factor = 1, QPointF moved = {});
    void hover(View* view);
    void showPointerPicture();
    void sendClick(View* released, QPointF point, Qt::KeyboardModifiers modifiers);
    bool sendKey(EventType type, int key, const QString& text, Qt::KeyboardModifiers modifiers);

    // Before all views, which leave it when they go.
    std::unique_ptr<StageScene> _scene;
    std::unique_ptr<StageWindow> _window;
    std::shared_ptr<View> _content;
    std::shared_ptr<View> _overlay;

    enum class Finger { Up, Pressing, TakenOver };
    using Way = std::vector<std::weak_ptr<Owner>>; // from a view up to the stage

    QPointF _pointer;
    Finger _finger = Finger::Up;
    std::weak_ptr<Owner> _pressed; // where the running press began
    std::optional<QPointF> _pressPoint; // until somebody was asked for something to drag
    std::shared_ptr<RunningDrag> _drag;
    Way _hovered;
    Way _pinched; // empty: no pinch is under way
    QPointF _pinchCenter;
    View* _focus = nullptr;

    struct LastClick {
        std::weak_ptr<Owner> view;
        FrameClock::Milliseconds time{ 0 };
        QPointF point;
    } _lastClick;
};

} // namespace runtime
