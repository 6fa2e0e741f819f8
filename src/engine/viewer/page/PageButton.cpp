/*
 * Places and draws the mark of a resource and answers clicks, drags and pointing. setData() just
 * keeps the row; commitProperties() applies it once there is a layer, turning percents into the
 * layer's units for place, size, looks and sign. The sign's picture may be there at once or come
 * later, and placeIcon() serves both cases. The mark itself paints the ground below the sign, so
 * whatever moves or hides the sign also has to redraw the mark.
 */
#include "engine/viewer/page/PageButton.h"

#include "books/TitleMarkup.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/events/FileRequest.h"
#include "engine/viewer/page/DraggedResource.h"
#include "runtime/components/Reach.h"

#include <QLinearGradient>
#include <QPainter>
#include <QPen>

#include <cmath>

using namespace runtime;

namespace engine {
namespace {

constexpr double Corner = 2;
constexpr double OutlineEnd = 225.0 / 255; // from here on it keeps its strength
constexpr QSizeF DeleteButton(20, 20);
constexpr auto HiddenLinkSign = "Tov_learning_types_hidden_link/black.swf";

QColor withAlpha(QColor color, double alpha)
{
    // Details may hold any finite number, so it is brought into the range that a colour takes.
    color.setAlphaF(float(std::clamp(alpha, 0.0, 1.0)));
    return color;
}

} // namespace

PageButton::PageButton(const Frame& frame)
    : _frame(frame)
{
    _icon->setPressable(false); // presses on it are for the mark
    _icon->listen(picture::Complete, this, &PageButton::placeIcon);
    listen(pointer::Click, this, &PageButton::clicked);
    listen(drag::Start, this, &PageButton::drag);
    listen(pointer::Move, this, &PageButton::onMove);
    listen(pointer::RollOver, this, [this] { setPointed(true); });
    listen(pointer::RollOut, this, [this] { setPointed(false); });
}

void PageButton::setData(const Value& row)
{
    _data = row;
    setName(row["title"].toText());
    _isDataNew = true;
    invalidateProperties();
}

// ---- What the details say

QSizeF PageButton::percent() const
{
    // On a layer 1200 wide with a percentWidth of 200, one percent is 6 units across. The height
    // is always 100 percent.
    return { parent()->width() / _frame.percentWidth, parent()->height() / 100 };
}

std::optional<double> PageButton::detail(const char* key) const
{
    const auto value = _data["details"][key];
    const auto number = value.toNumber();
    // A missing key is told apart from a number, so that callers can put their own default; NaN
    // and infinity count as missing too.
    return !value.isNothing() && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

// On the layer. The right page of a spread lies beside the left one.
std::optional<QPointF> PageButton::point(const char* x, const char* y) const
{
    const auto across = detail(x), down = detail(y);
    if (!across || !down)
        return {};
    // With 6 units a percent, an x of 10 on the right page becomes (10 + 100) * 6 = 660.
    const auto page = _data["right"].toBool() ? 100 : 0;
    return QPointF((*across + page) * percent().width(), *down * percent().height());
}

QColor PageButton::color(const char* key, QColor missing) const
{
    if (!_data["details"].has(key))
        return missing;
    // "#FF8000" is read as 0xFF8000. Digits above the lower 24 bits are cut off, and text that is
    // no hexadecimal number gives 0.
    return theme::rgb(_data["details"][key].toText().remove('#').toUInt(nullptr, 16) & 0xFFFFFF);
}

void PageButton::readLooks()
{
    const Look resting{ color("color", theme::rgb(0x0000FF)), detail("alpha").value_or(0) };
    // What isn't given for pointing is taken from the resting look. With neither given the two are
    // equal, and setPointed() needs no redraw.
    setLooks(resting, { color("color_over", resting.color), detail("alpha_over").value_or(resting.alpha) });
    _outline = { color("bounds_color", theme::rgb(0x999999)), detail("bounds_alpha").value_or(0),
        _data["details"]["bounds_orientation"].toText() == "right" };
}

void PageButton::commitProperties()
{
    Component::commitProperties();
    const auto details = _data["details"];
    // The flag is taken last: without a layer or details it stays set, and a later commit tries
    // again. Once applied, further commits leave place and size alone until the next setData().
    if (!parent() || !details.isObject() || !std::exchange(_isDataNew, false))
        return;

    if (const auto corner = point("x", "y"))
        moveTo(*corner);
    const auto width = detail("width"), height = detail("height");
    const bool hasArea = width && height;
    // A size of zero stands for a mark without an area, which is what hasArea() tests. It has to
    // be set before loadIcon(), because placeIcon() aligns the sign by this width.
    resizeTo(hasArea ? *width * percent().width() : 0, hasArea ? *height * percent().height() : 0);
    setRotation(detail("rotation").value_or(0));
    readLooks();
    loadIcon();
}

// ---- The sign

void PageButton::loadIcon()
{
    const auto details = _data["details"];
    if (details["icon_visibility"] != Value(false))
        _icon->setLearningType(_data["learning_type_id"]);
    if (_icon->picture()) // known, and seen with the next frame
        placeIcon();
    else if (_icon->source().isNothing() && details["hidden_link_icon"] == Value(true) && !_frame.isOfUser)
        requestFile(*this, "path", HiddenLinkSign, [this](const Value& source) { setIcon(source); });
}

void PageButton::setIcon(const Value& source)
{
    _icon->setSource(source);
    if (_icon->picture())
        placeIcon();
}

void PageButton::placeIcon()
{
    drawnAreaChanges();
    const auto details = _data["details"];
    const auto natural = _icon->picture()->size();
    const auto scale = _frame.iconScale * detail("icon_scale").value_or(1);
    // The sign keeps its natural size and is scaled as a view, so widths measured from `natural`
    // need the factor as well.
    _icon->resizeTo(natural);
    _icon->setScale(scale);

    QPointF corner;
    if (const auto own = point("x_icon", "y_icon")) {
        // The point is on the layer, but the sign is placed within the mark: 660 on the layer is
        // 60 in a mark that lies at 600.
        corner = *own - QPointF(x(), y());
    } else if (hasArea()) {
        // For an area 100 wide and a scaled sign 20 wide, x is 80 inside right, 100 outside right,
        // 0 inside left and -20 outside left. The sign's top stays level with the area's.
        const bool isInside = details["icon_inside"] == Value(true);
        const auto iconWidth = natural.width() * scale;
        if (details["icon_align"].toText() == "right")
            corner.setX(isInside ? width() - iconWidth : width());
        else
            corner.setX(isInside ? 0 : -iconWidth);
    }
    _icon->moveTo(corner);
    redraw();
    if (_frame.isOfUser)
        addDeleteButton();
}

// Its middle stands on the sign's top right corner, a little further out.
void PageButton::addDeleteButton()
{
    // Made once; a sign that is placed again just moves it.
    if (!_deleteButton) {
        _deleteButton = make<Button>();
        _deleteButton->setSkinName("DeleteBtnSkin");
        _deleteButton->resizeTo(DeleteButton);
        _deleteButton->setScale(_frame.iconScale);
    }
    const auto corner = _icon->transform().map(_icon->box().topRight());
    // This is (8, 12). At scale 1, with the sign's corner at (50, 0), the button lies at (42, -12)
    // and its middle at (52, -2).
    const auto middle = QPointF(DeleteButton.width() / 2 - 2, DeleteButton.height() / 2 + 2);
    const auto place = corner - middle * _frame.iconScale;
    _deleteButton->moveTo(place);
}

void PageButton::moveIcon(double x, double y)
{
    // Half the height is taken off in both directions: a sign 24 high, dropped at (100, 80), asks
    // for (88, 68). The mark doesn't move itself here, it just sends the request.
    const auto half = _icon->stageBox().height() / 2; // the finger holds the sign in its middle
    dispatch(BookNavigationEvent(BookNavigationEvent::EDIT_USER_LINK,
        Value::object({ { "id", _data["id"] },
            { "details", Value::object({ { "x", x - half }, { "y", y - half } }) } })));
}

// ---- The area

void PageButton::setLooks(const Look& resting, const Look& pointed)
{
    _resting = resting;
    _pointed = pointed;
    redraw();
}

void PageButton::setPointed(bool isPointed)
{
    _isPointed = isPointed;
    if (_pointed != _resting)
        redraw();
}

void PageButton::draw(QPainter& painter)
{
    if (hasArea())
        drawArea(painter);
    // Painted after the area, so the ground covers it where the two overlap. A hidden sign has an
    // empty rectangle and gets no ground.
    if (const auto sign = iconArea(); !sign.isEmpty()) {
        painter.setPen(QPen(theme::Hairline, _frame.iconScale));
        painter.setBrush(ground());
        painter.drawRoundedRect(sign, sign.width() / 8, sign.width() / 8);
    }
}

void PageButton::drawArea(QPainter& painter) const
{
    QPen pen(Qt::NoPen);
    if (_outline.alpha > 0) {
        QLinearGradient across(0, 0, width(), 0);
        // With an alpha of 0.6 and a width of 100, an outline strong at the right rises from 0 to
        // 0.6 at about 88 and keeps it to the edge. Otherwise it falls from 0.6 to 0 over the same
        // stretch.
        across.setColorAt(0, withAlpha(_outline.color, _outline.isStrongAtRight ? 0 : _outline.alpha));
        across.setColorAt(
            OutlineEnd, withAlpha(_outline.color, _outline.isStrongAtRight ? _outline.alpha : 0));
        pen = QPen(across, 1);
    }
    const auto& look = _isPointed ? _pointed : _resting;
    painter.setPen(pen);
    painter.setBrush(withAlpha(look.color, look.alpha));
    painter.drawRoundedRect(box(), Corner, Corner);
}

// ---- The finger

bool PageButton::hits(QPointF point) const
{
    // A mark without an area has an empty box that contains no point, so there isInReach() alone
    // decides.
    return box().contains(point) || isInReach(*this, point);
}

void PageButton::showIcon(bool isShown)
{
    _icon->setVisible(isShown);
    redraw(); // its ground
}

QRectF PageButton::iconArea() const
{
    return _icon->isVisible() ? _icon->transform().mapRect(_icon->box()) : QRectF();
}

// The title is the sign's, not the area's.
void PageButton::onMove(PointerEvent& event)
{
    // Set with each move, since the pointer can go from the sign to the area without leaving the
    // mark; the empty text then takes the title away.
    setToolTip(
        iconArea().contains(event.pointIn(*this)) ? books::titleAsRead(_data["title"].toText()) : QString());
}

void PageButton::drag(DragStartEvent& event)
{
    dragResource(event, _data, *_icon, ground());
}

void PageButton::clicked(PointerEvent& event)
{
    // Clicks on the delete button arrive here as well, and the target tells them apart. They ask
    // for the removal and don't open the resource.
    if (_deleteButton && _deleteButton->contains(event.targetAs<View>()))
        dispatch(BookNavigationEvent(
            BookNavigationEvent::REMOVE_USER_LINK, Value::object({ { "id", _data["id"] } }), true));
    else
        dispatchBubbling(BookNavigationEvent::PAGE_BUTTON_CLICKED, _data);
}

} // namespace engine
