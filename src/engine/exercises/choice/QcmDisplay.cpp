#include "engine/exercises/choice/QcmDisplay.h"

#include "engine/exercises/activity/ItemText.h"
#include "runtime/components/Reach.h"
#include "runtime/looks/Pictogram.h"
#include "runtime/looks/PlatePainter.h"
#include "runtime/views/InputEvents.h"

#include <QPainter>

#include <algorithm>

using namespace runtime;

namespace engine {
namespace {

enum class Mark { Box, Disc, Fill, Line, Strike, Frame, Circle };

struct SelectionStyle {
    const char* name;
    Mark mark;
    const char* sign = nullptr;
};

constexpr SelectionStyle Styles[] = {
    { "tick", Mark::Box, "check" }, // also for names that are unknown
    { "cross", Mark::Box, "close" },
    { "bullet", Mark::Disc },
    { "background", Mark::Fill },
    { "highlight", Mark::Fill },
    { "underline", Mark::Line },
    { "erase", Mark::Strike },
    { "squareBorder", Mark::Frame },
    { "circleBorder", Mark::Circle },
};

const SelectionStyle& styleOf(const ExerciseItem& item)
{
    const auto* found = std::ranges::find(
        Styles, item.styleOptions.selectionStyle, [](const auto& style) { return QString(style.name); });
    return found == std::end(Styles) ? Styles[0] : *found;
}

constexpr double SignSize = 28; // beside a label
constexpr double BesideSign = 8;
constexpr double Padding = 4;

} // namespace

QcmDisplay::QcmDisplay(QcmObject option)
    : DisplayOf(std::move(option))
    , _selected(item().selected)
{
    fitLabel();
    listen(pointer::Click, this, &QcmDisplay::toggle);
}

void QcmDisplay::setSelected(bool selected)
{
    _selected = selected;
    redraw();
}

void QcmDisplay::toggle()
{
    item().selected = !item().selected;
    setSelected(item().selected);
    tellAnswerChanged();
}

bool QcmDisplay::hits(QPointF point) const
{
    return isInReach(*this, point) || _words.contains(point);
}

// ---- Look

// The document may have sized the option for smaller letters, or for its sign alone: its text then stands
// beside that.
void QcmDisplay::fitLabel()
{
    const auto& style = item().styleOptions;
    const auto width = style.width - beforeLabel() - Padding;
    const auto [font, hasRoom] = fontThatFits(style, item().label, { width, style.height });
    auto form = formOf(style, 0);
    if (hasRoom)
        form.font = font;
    _label.set(item().label, form);
    _labelWidth = hasRoom && isSet(width) ? width : _label.naturalSize().width();
}

void QcmDisplay::placeByStyle()
{
    DisplayOf::placeByStyle();
    if (!_label.text().isEmpty())
        setWidth(beforeLabel() + _labelWidth + Padding);
}

bool QcmDisplay::hasSign() const
{
    const auto mark = styleOf(item()).mark;
    return mark == Mark::Box || mark == Mark::Disc;
}

double QcmDisplay::beforeLabel() const
{
    const auto& style = item().styleOptions;
    return hasSign() ? std::min(SignSize, isSet(style.height) ? style.height : SignSize) + BesideSign
                     : Padding;
}

QRectF QcmDisplay::signArea() const
{
    if (!hasSign())
        return {};
    if (_label.text().isEmpty())
        return box();
    const auto size = std::min(SignSize, height());
    return { 0, (height() - size) / 2, size, size };
}

QRectF QcmDisplay::labelArea() const
{
    return box().adjusted(beforeLabel(), 0, -Padding, 0);
}

QSizeF QcmDisplay::measure()
{
    if (_label.text().isEmpty())
        return { 25, 25 };
    return { beforeLabel() + _labelWidth + Padding,
        std::max(_label.heightFor(_labelWidth) + 2 * Padding, SignSize) };
}

void QcmDisplay::draw(QPainter& painter)
{
    signArea().isEmpty() ? drawAround(painter) : drawSign(painter);
    _label.draw(painter, labelArea(), theme::rgb(item().styleOptions.fontColor));
}

void QcmDisplay::drawSign(QPainter& painter) const
{
    const auto& kind = styleOf(item());
    const auto area = signArea();
    const Corners corners = kind.mark == Mark::Disc ? Round : Corners(item().styleOptions.borderRadius);

    drawPlate(painter, area.translated(0, 1), theme::rgb(0x000000, 40), corners); // a faint shadow
    drawPlate(painter, area, theme::Paper, corners);
    drawBox(painter, area, corners);
    if (!_selected)
        return;
    const auto inset = area.width() * 0.12;
    const auto inside = area.adjusted(inset, inset, -inset, -inset);
    if (kind.sign)
        return pictogram::draw(painter, kind.sign, inside, theme::Graphite);
    drawPlate(painter, inside.adjusted(inset, inset, -inset, -inset), theme::Graphite, Round);
}

// The look of the whole box tells what was chosen.
void QcmDisplay::drawAround(QPainter& painter) const
{
    constexpr double LineWidth = 3;
    constexpr double LeastVisible = 0.3;

    const auto& style = item().styleOptions;
    const auto mark = styleOf(item()).mark;
    const bool isJudged = feedback() != Feedback::None;

    if (mark == Mark::Frame || mark == Mark::Circle) {
        auto edge = isJudged ? feedbackColor(feedback())
            : _selected      ? theme::Selection
                             : theme::rgb(style.borderColor);
        edge.setAlphaF(isJudged || _selected ? 1 : style.borderAlpha);
        painter.setPen({ edge, isJudged || _selected ? LineWidth : style.borderWeight });
        painter.setBrush(Qt::NoBrush);
        const auto half = LineWidth / 2;
        const auto frame = box().adjusted(half, half, -half, -half);
        mark == Mark::Circle ? painter.drawEllipse(frame)
                             : painter.drawRoundedRect(frame, style.borderRadius, style.borderRadius);
        return;
    }
    if (mark == Mark::Fill && _selected && !isJudged) {
        auto chosen = theme::Selection;
        chosen.setAlphaF(style.backgroundAlpha == 0 ? LeastVisible : style.backgroundAlpha);
        return drawPlate(painter, box(), chosen, style.borderRadius);
    }
    drawBox(painter);
    if (!_selected || mark == Mark::Fill)
        return;
    const auto y = mark == Mark::Strike ? height() / 2 : height() - LineWidth;
    painter.fillRect(QRectF(Padding, y, width() - 2 * Padding, LineWidth), theme::Graphite);
}

} // namespace engine
