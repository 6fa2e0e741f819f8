/*
 * Carries Qt's input and window events to the Stage, and its answers back to Qt. The scene's
 * event() offers mouse, wheel, touch and key events to the stage first; keys that it doesn't take
 * go on to QGraphicsScene, where native text items get them. The window gives the stage its
 * viewport's size, updates the stage before each paint and moves the shown part up while a
 * keyboard covers the focused field. Both hold the Stage by reference, so it must be there as long
 * as events can reach them.
 */
#include "runtime/views/StageScene.h"

#include "runtime/views/Stage.h"

#include <QCloseEvent>
#include <QCoreApplication>
#include <QGraphicsSceneMouseEvent>
#include <QGraphicsSceneWheelEvent>
#include <QGuiApplication>
#include <QInputMethod>
#include <QTouchEvent>

namespace runtime {

StageScene::StageScene(Stage& stage)
    : _stage(stage)
    , _fingers(stage)
{
    // Without an index Qt has none to keep up while items move; it looks through them all instead.
    setItemIndexMethod(NoIndex);
    // Without a window nobody else would say so, and no text field could take the focus.
    QEvent activate(QEvent::WindowActivate);
    QCoreApplication::sendEvent(this, &activate);
}

bool StageScene::event(QEvent* event)
{
    switch (event->type()) {
    case QEvent::GraphicsSceneMousePress:
    case QEvent::GraphicsSceneMouseDoubleClick:
    case QEvent::GraphicsSceneMouseMove:
    case QEvent::GraphicsSceneMouseRelease:
        return mouse(*event);
    case QEvent::GraphicsSceneWheel: {
        const auto& wheel = static_cast<QGraphicsSceneWheelEvent&>(*event);
        const bool isAcross = wheel.orientation() == Qt::Horizontal;
        // Qt counts a turn away from the user as positive, so the sign flips: a notch of 120
        // becomes -60.
        const double pixels = -wheel.delta() * 0.5;
        _stage.wheel(wheel.scenePos(), isAcross ? QPointF(pixels, 0) : QPointF(0, pixels), wheel.modifiers());
        return true;
    }
    case QEvent::TouchBegin:
    case QEvent::TouchUpdate:
    case QEvent::TouchEnd:
    case QEvent::TouchCancel:
        event->accept(); // or Qt makes up mouse events beside them
        _fingers.touch(static_cast<QTouchEvent&>(*event));
        return true;
    case QEvent::KeyPress: {
        const auto& key = static_cast<QKeyEvent&>(*event);
        if (key.key() == Qt::Key_Back)
            return true; // the release counts
        _typed[key.nativeScanCode()] = key.text();
        if (_stage.keyDown(key.key(), key.text(), key.modifiers()))
            return true;
        break;
    }
    case QEvent::KeyRelease: {
        const auto& key = static_cast<QKeyEvent&>(*event);
        if (key.key() == Qt::Key_Back) {
            // Repeats are swallowed, so a key held down goes back once. A stage that returns false
            // here ends the application.
            if (!key.isAutoRepeat() && !_stage.back())
                QCoreApplication::quit();
            return true;
        }
        // A held key may send releases between its repeats; they must not take the text out of
        // _typed before the real one comes.
        if (key.isAutoRepeat())
            break;
        // take() also removes the entry. A release whose press was never seen here comes with an
        // empty text.
        if (_stage.keyUp(key.key(), _typed.take(key.nativeScanCode()), key.modifiers()))
            return true;
        break;
    }
    case QEvent::Leave:
        _stage.leave();
        break;
    case QEvent::GraphicsSceneContextMenu:
    case QEvent::GraphicsSceneHoverEnter:
    case QEvent::GraphicsSceneHoverMove:
    case QEvent::GraphicsSceneHoverLeave:
        return true;
    case QEvent::FocusIn:
        // The base goes first, since it is what restores the old focus; only then can the line
        // below undo that.
        QGraphicsScene::event(event);
        if (!_stage.focus())
            setFocusItem(nullptr); // Qt has given it back to the text that had it last
        return true;
    default:
        break;
    }
    // Where no text has the focus, Qt turns to the one that had it last.
    const bool isTyped = event->type() == QEvent::KeyPress || event->type() == QEvent::InputMethod;
    if (isTyped && !focusItem()) {
        event->ignore();
        return true;
    }
    return QGraphicsScene::event(event); // text fields get their keys and compositions here
}

// Moves go on whatever button is down; of presses and releases only the left button's reach the
// stage. Qt sends a double click in place of the second press, so it is taken as a press too.
// LastTap may hold a press back, but its release still goes on, so the stage can hear a release
// without a press.
bool StageScene::mouse(QEvent& event)
{
    const auto& mouse = static_cast<QGraphicsSceneMouseEvent&>(event);
    if (event.type() == QEvent::GraphicsSceneMouseMove) {
        _stage.move(mouse.scenePos(), mouse.modifiers());
    } else if (mouse.button() != Qt::LeftButton) {
        return true;
    } else if (event.type() == QEvent::GraphicsSceneMouseRelease) {
        _lastTap.lift(mouse.scenePos());
        _stage.release(mouse.scenePos(), mouse.modifiers());
    } else if (_lastTap.takesAnother(_stage, mouse.scenePos(), mouse.timestamp())) {
        _stage.press(mouse.scenePos(), mouse.modifiers());
    }
    event.accept();
    return true;
}

StageWindow::StageWindow(Stage& stage)
    : QGraphicsView(&stage.scene())
    , _stage(stage)
{
    // A frame, scroll bars or centring would each shift the scene against the viewport's top-left
    // corner.
    setFrameStyle(QFrame::NoFrame);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setAlignment(Qt::AlignLeft | Qt::AlignTop);
    setViewportUpdateMode(SmartViewportUpdate);
    setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing | QPainter::SmoothPixmapTransform);
    // With this off, Qt saves and restores the painter around each item, so what one of them sets
    // doesn't reach the next.
    setOptimizationFlag(DontSavePainterState, false);
    // Qt would otherwise report moves only while a button is down.
    viewport()->setMouseTracking(true);
    viewport()->setAttribute(Qt::WA_AcceptTouchEvents);

    const auto* keyboard = QGuiApplication::inputMethod();
    // A hidden keyboard counts as an empty rectangle, whatever the platform still reports for it.
    // Both signals lead here, since either value may change without the other.
    const auto follow = [this, keyboard] {
        setKeyboard(keyboard->isVisible() ? keyboard->keyboardRectangle() : QRectF());
    };
    connect(keyboard, &QInputMethod::visibleChanged, this, follow);
    connect(keyboard, &QInputMethod::keyboardRectangleChanged, this, follow);
    connect(keyboard, &QInputMethod::cursorRectangleChanged, this, [this] { _stage.requestUpdate(); });
}

void StageWindow::setKeyboard(const QRectF& keyboard)
{
    _keyboard = keyboard;
    _stage.requestUpdate();
}

// Say the stage is 800 high, the keyboard starts at 500 and the field ends at 620: all moves up by
// 120. If the field ends at 900, its foot counts as 800 and asks for 300, but with the caret's top
// at 200 the move stops at 200, or the caret would leave the window.
void StageWindow::clearField()
{
    const auto* field = _stage.focus();
    double up = 0;
    if (field && !_keyboard.isEmpty()) {
        // Qt answers in the viewport's units, which already include the present move. Adding the
        // scene rect's corner takes that out again, so one update's move doesn't feed into the
        // next.
        const auto caret
            = inputMethodQuery(Qt::ImCursorRectangle).toRectF().translated(sceneRect().topLeft());
        const auto foot = std::min(field->stageBox().bottom(), _stage.height());
        up = std::max(0.0, std::min(foot - _keyboard.top(), caret.top())); // a tall one may have no room
    }
    if (const auto shown = _stage.box().translated(0, std::round(up)); shown != sceneRect())
        setSceneRect(shown);
}

bool StageWindow::event(QEvent* event)
{
    if (event->type() == QEvent::UpdateRequest)
        _stage.update(); // or new views are painted before they have their place
    return QGraphicsView::event(event);
}

void StageWindow::resizeEvent(QResizeEvent* event)
{
    QGraphicsView::resizeEvent(event);
    _stage.setStageSize(viewport()->size());
}

void StageWindow::closeEvent(QCloseEvent* event)
{
    event->setAccepted(_stage.mayClose());
}

// Gives the identity where the stage has no QGraphicsView as its window, so callers can map
// without asking first.
QTransform windowTransform(const Stage& stage)
{
    const auto* window = qobject_cast<const QGraphicsView*>(stage.window());
    return window ? window->viewportTransform() : QTransform();
}

} // namespace runtime
