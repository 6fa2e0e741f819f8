/*
 * Wraps a native text item as a view, feeding it pointer events and scrolling it by moving it
 * about. A change of text or form invalidates the layout; layOut() then gives the document its
 * width, showCaret() corrects _scroll, and arrange() turns _scroll into the position of the item.
 * press() either starts to pan, for wrapped text that is only read and is higher than the view, or
 * sends mouse events to the item, which selects with them.
 */
#include "runtime/components/TextView.h"

#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"

#include <QAbstractTextDocumentLayout>
#include <QGraphicsSceneMouseEvent>
#include <QGuiApplication>
#include <QInputMethod>
#include <QPainter>
#include <QTextBlock>
#include <QTextDocument>
#include <QTextLayout>

#include <cmath>

namespace runtime {

// The item leaves its scene and its parent first: with deleteLater() it lives on for a while, and
// a graphics parent that went in the meantime would delete it too.
void TextView::Deleter::operator()(NativeText* native) const
{
    if (native->scene())
        native->scene()->removeItem(native);
    native->setParentItem(nullptr);
    if (native->isBusy())
        native->deleteLater(); // a listener dropped the field while it handled an event
    else
        delete native;
}

TextView::TextView()
    : _native(new NativeText(graphicsItem()))
{
    setClipped(true);
    setPointerPicture(Qt::IBeamCursor);
    setFont(theme::font());
    setColor(theme::Text);
    setWrapped(false);
    listen(pointer::Wheel, this, &TextView::onWheel);
    // The item is the context of both connections, so they end with it; the lambdas hold this
    // view, which the destructor takes care of.
    QObject::connect(_native.get(), &NativeText::caretMoved, _native.get(), [this] { showCaret(); });
    QObject::connect(_native->document(), &QTextDocument::contentsChanged, _native.get(), [this] {
        invalidateSize();
        invalidateLayout();
        redraw();
    });
}

TextView::~TextView()
{
    // A busy item outlives the view, and its signals would then call lambdas whose view is gone.
    _native->disconnect();
    _native->document()->disconnect(_native.get());
}

void TextView::setFont(const QFont& font)
{
    _native->setFont(font);
    invalidateSize();
    invalidateLayout();
}

void TextView::setColor(QColor color)
{
    _native->setDefaultTextColor(color);
}

void TextView::setAlign(Qt::Alignment align)
{
    // The vertical part is dropped, since arrange() and draw() take it from _isWrapped.
    _align = align & Qt::AlignHorizontal_Mask;
    formChanged();
}

void TextView::setWrapped(bool wrapped)
{
    _isWrapped = wrapped;
    formChanged();
}

void TextView::formChanged()
{
    // The option is replaced as a whole, so alignment and wrapping have to be set together.
    QTextOption option(_align);
    option.setWrapMode(_isWrapped ? QTextOption::WrapAtWordBoundaryOrAnywhere : QTextOption::NoWrap);
    _native->document()->setDefaultTextOption(option);
    invalidateLayout();
}

void TextView::setPrompt(const QString& prompt)
{
    _prompt = prompt;
    redraw();
}

// ---- Editing

void TextView::beginEdit()
{
    if (isPanned())
        return; // the caret would scroll it
    _native->setFocus(Qt::MouseFocusReason);
    if (isEditable())
        QGuiApplication::inputMethod()->show(); // a tablet's keyboard
}

void TextView::endEdit()
{
    endComposition(); // it would be lost with the focus
    QGuiApplication::inputMethod()->hide();
    // textCursor() gives a copy; the cleared selection counts only once it is set back.
    auto cursor = _native->textCursor();
    if (!_keepsSelection)
        cursor.clearSelection();
    _native->setTextCursor(cursor);
    _native->clearFocus();
    // A single line goes back to its start, while wrapped text stays where it was scrolled to.
    if (!_isWrapped)
        showStart();
}

void TextView::endComposition()
{
    // The input method commits to whatever has the focus, which without this check could be
    // another field.
    if (_native->hasFocus())
        QGuiApplication::inputMethod()->commit();
    _native->endComposition();
}

void TextView::send(QEvent::Type type, const PointerEvent& event)
{
    // From the view into the item: with the item at (-30, 2), the point (10, 8) becomes (40, 6).
    const auto point = event.pointIn(*this) - _native->pos();
    const bool isRelease = type == QEvent::GraphicsSceneMouseRelease;
    QGraphicsSceneMouseEvent native(type);
    native.setPos(point);
    native.setScenePos(event.stagePoint());
    native.setScreenPos(event.stagePoint().toPoint());
    native.setButtonDownPos(Qt::LeftButton, _pressPoint);
    // As Qt reports them: a move is caused by no button though one is held, and a release is
    // caused by one that is no longer held.
    native.setButton(type == QEvent::GraphicsSceneMouseMove ? Qt::NoButton : Qt::LeftButton);
    native.setButtons(isRelease ? Qt::NoButton : Qt::LeftButton);
    native.setModifiers(event.modifiers());
    if (_native->scene())
        _native->scene()->sendEvent(_native.get(), &native);
}

void TextView::press(const PointerEvent& event)
{
    if (!stage())
        return;
    if (isPanned())
        return pan(event);
    // In the item's coordinates and set before the press is sent, as send() passes it along with
    // every event up to the release.
    _pressPoint = event.pointIn(*this) - _native->pos();
    auto cursor = _native->textCursor();
    // With Shift the selection stays, because the press extends it.
    if (cursor.hasSelection() && !event.modifiers().testFlag(Qt::ShiftModifier)) {
        // A press on selected text would start to drag it out of the window.
        cursor.clearSelection();
        _native->setTextCursor(cursor);
        Q_EMIT _native->caretMoved();
    }
    send(QEvent::GraphicsSceneMousePress, event);
    _drag.begin([this](PointerEvent& move) { send(QEvent::GraphicsSceneMouseMove, move); },
        [this](PointerEvent& lift) { send(QEvent::GraphicsSceneMouseRelease, lift); });
}

void TextView::doubleClick(const PointerEvent& event)
{
    if (isPanned())
        return;
    send(QEvent::GraphicsSceneMouseDoubleClick, event);
    // Sent from here, as no drag is begun that would deliver the release.
    send(QEvent::GraphicsSceneMouseRelease, event);
}

// ---- Scrolled

bool TextView::isPanned() const
{
    return !isEditable() && _isWrapped && textSize().height() > height();
}

void TextView::pan(const PointerEvent& press)
{
    constexpr double Slip = 6; // pixels
    // Reckoned from the press and not from the last move: pressed at 80 with the text scrolled to
    // 50, a finger at 60 gives 50 + 20 = 70. The slip counts until the drag has taken over; after
    // that the smallest move scrolls.
    _drag.begin([this, start = press.pointIn(*this).y(), top = _scroll.y()](const PointerEvent& move) {
        const auto by = start - move.pointIn(*this).y();
        if (!_drag.hasTakenOver() && std::abs(by) <= Slip)
            return;
        scrollTo(top + by);
        _drag.takeOver(); // no click follows, also where the text has reached its end
    });
}

void TextView::onWheel(PointerEvent& event)
{
    if (scrollTo(_scroll.y() + event.wheel.y()))
        event.stopPropagation(); // at its end something around it may scroll
}

bool TextView::scrollTo(double top)
{
    // A text of 300 in a view of 100 scrolls from 0 to 200. When the text is the shorter one this
    // is negative, and the inner max keeps the range of the clamp valid.
    const auto most = textSize().height() - height();
    top = std::clamp(top, 0.0, std::max(0.0, most));
    if (!_isWrapped || top == _scroll.y())
        return false;
    _scroll.setY(top);
    arrange();
    return true;
}

// ---- Place

QSizeF TextView::textSize() const
{
    const auto& document = *_native->document();
    // The document counts its margin on both sides, and arrange() moves it out of the view, so it
    // is no part of the text's size.
    const auto margins = 2 * NativeText::Margin;
    return { document.idealWidth() - margins, document.size().height() - margins };
}

QSizeF TextView::measure()
{
    // Wrapped, the height depends on the width the document has now; layOut() asks again once it
    // has set the final one.
    const auto height = _isWrapped ? textSize().height() : QFontMetricsF(_native->font()).lineSpacing();
    return { 160, std::ceil(height) };
}

// A single line of 200 in a view of 160 gets a width of 202, through which showCaret() scrolls; in
// a view of 300 it gets 300, so that alignment has room to work in.
void TextView::layOut(QSizeF size)
{
    // Without a width a document doesn't align; one line must be free to become longer than the view.
    const auto width = _isWrapped ? size.width() : std::max(size.width(), std::ceil(textSize().width()) + 2);
    if (const auto all = width + 2 * NativeText::Margin; all != _native->textWidth())
        _native->setTextWidth(all); // breaks every line anew
    if (_isWrapped && measure() != measuredSize())
        invalidateSize(); // the height follows from the width
    showCaret();
}

QRectF TextView::caretBox() const
{
    const auto cursor = _native->textCursor();
    const auto block = cursor.block();
    // The block's box includes the document's margin; without it the result is in the same terms
    // as _scroll and textSize().
    const auto corner = _native->document()->documentLayout()->blockBoundingRect(block).topLeft()
        - QPointF(NativeText::Margin, NativeText::Margin);
    const auto line = block.layout()->lineForTextPosition(cursor.positionInBlock());
    // A block that has no lines laid out yet still yields a box, one line of the font high at its
    // corner.
    if (!line.isValid())
        return { corner, QSizeF(1, QFontMetricsF(_native->font()).height()) };
    return { corner + QPointF(line.cursorToX(cursor.positionInBlock()), line.y()), QSizeF(1, line.height()) };
}

void TextView::showCaret()
{
    // Moves no further than needed: with a room of 100 and a caret from 130 to 131, a scroll of 0
    // becomes 31; a caret at 20 then brings it back to 20. The max keeps the bounds in order for a
    // caret larger than the room, and the second clamp leaves no gap after the end of the text.
    auto kept = [](double scroll, double from, double to, double room, double all) {
        scroll = std::clamp(scroll, to - room, std::max(from, to - room));
        return std::clamp(scroll, 0.0, std::max(0.0, all - room));
    };
    // While nobody types, a text shows its beginning.
    const auto caret = _native->hasFocus() ? caretBox() : QRectF(_scroll, QSizeF(0, 0));
    const auto all = textSize();
    // The 2 is the same that layOut() adds to a single line, so the caret after the last character
    // can be scrolled into sight.
    _scroll = { kept(_scroll.x(), caret.left(), caret.right() + 1, width(), all.width() + 2),
        _isWrapped ? kept(_scroll.y(), caret.top(), caret.bottom(), height(), all.height()) : 0 };
    arrange();
}

void TextView::showStart()
{
    _scroll = {};
    arrange();
}

double TextView::spaceAbove() const
{
    // The space between lines lies below each; half of it is room for the accents of the first one.
    return std::ceil(QFontMetricsF(_native->font()).leading() / 2);
}

void TextView::arrange()
{
    const QFontMetricsF font(_native->font());
    // A single line is centred by the height of its font: in a view of 40, a font of 17 starts at
    // 11.5, rounded to 12 to stay on whole pixels.
    const auto top = _isWrapped ? spaceAbove() : std::round((height() - font.height()) / 2);
    _native->setPos(QPointF(0, top) - _scroll - QPointF(NativeText::Margin, NativeText::Margin));
}

void TextView::draw(QPainter& painter)
{
    if (_prompt.isEmpty() || !_native->isEmpty())
        return;
    const auto across = _isWrapped ? Qt::AlignTop : Qt::AlignVCenter;
    // maxLines stays at its default of 1, so a long prompt is shortened to one line, also in a
    // wrapped view.
    _promptBlock.set(_prompt, { _native->font(), _align | across });
    _promptBlock.draw(painter, box(), theme::SecondaryText);
}

void TextView::drawNative(QPainter& painter)
{
    // Without the caret and the selection.
    QAbstractTextDocumentLayout::PaintContext context;
    // A new context knows nothing of the item's colour, so it is handed over here.
    context.palette.setColor(QPalette::Text, _native->defaultTextColor());
    painter.save();
    painter.translate(_native->pos());
    _native->document()->documentLayout()->draw(&painter, context);
    painter.restore();
}

} // namespace runtime
