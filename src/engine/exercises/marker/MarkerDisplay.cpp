/*
 * Draws one word or blank of a text on its mark colour, with a feedback sign at the corner. Font,
 * height and plain ground come from a form that words of a paragraph share, while text layout and
 * width are worked out once in the constructor. show() changes only what is seen, never the word's
 * own hilight.
 */
#include "engine/exercises/marker/MarkerDisplay.h"

#include "engine/exercises/activity/ItemText.h"
#include "engine/exercises/format/ColorObject.h"
#include "runtime/looks/Pictogram.h"
#include "runtime/looks/Theme.h"

#include <cmath>

namespace engine {

using namespace runtime;

namespace {

constexpr double LineMargin = 2; // of colour above and below the letters
constexpr double TouchMargin = 4;
constexpr QRectF Sign(-7, -11, 16, 16);

QColor groundFor(const QString& name, double alpha)
{
    // Used only for a name that has a colour object; others give white with the paragraph's own
    // alpha, even if that is 0.
    constexpr double LeastVisible = 0.4; // a mark is seen also where the words have no ground

    const auto* color = ColorObject::getColorObjectByName(name);
    auto ground = theme::rgb(color ? color->color : 0xFFFFFF);
    ground.setAlphaF(color && alpha == 0 ? LeastVisible : alpha);
    return ground;
}

} // namespace

WordForm::WordForm(const StyleOptions& style)
    : font(fontOf(style))
    , metrics(font)
    , blankWidth(std::ceil(metrics.horizontalAdvance(' ')))
    , height(std::ceil(metrics.height()) + 2 * LineMargin)
    , color(theme::rgb(style.fontColor))
    , groundAlpha(style.backgroundAlpha)
    , plainGround(groundFor(MarkerObject::NoHilight, groundAlpha))
{
}

MarkerDisplay::MarkerDisplay(MarkerObject word, std::shared_ptr<const WordForm> form)
    : DisplayOf(std::move(word))
    , _form(std::move(form))
    , _ground(_form->plainGround)
{
    const auto& own = item();
    // A token that is neither a tile nor a space gets no width, yet still the height of a line.
    _room = { own.text == " " ? _form->blankWidth : 0, _form->height };
    if (own.token != MarkerObject::Token::Tile)
        return;
    _text.setTextFormat(Qt::PlainText);
    _text.setText(own.text);
    _text.prepare({}, _form->font);
    // Rounded up, so that words side by side can meet at whole pixels.
    _room.setWidth(std::ceil(_text.size().width()));
}

void MarkerDisplay::show(const QString& color, Feedback sign)
{
    // Comes before the early return, since the sign may change while the colour stays.
    showFeedback(sign);
    if (color == _colorName)
        return;
    _colorName = color;
    _ground = groundFor(color, _form->groundAlpha);
    redraw(box());
}

void MarkerDisplay::showReport(double badgeRoom)
{
    show(MarkerObject::NoHilight);
    DisplayOf::showReport(badgeRoom);
}

bool MarkerDisplay::hits(QPointF point) const
{
    // Widened only up and down, so that neighbours in a line don't both claim a point. A word 22
    // high answers over 30.
    return box().adjusted(0, -TouchMargin, 0, TouchMargin).contains(point);
}

QRectF MarkerDisplay::drawnArea() const
{
    // The sign sticks out 7 to the left and 11 above the box, so the box alone would be too small.
    return box() | Sign;
}

void MarkerDisplay::draw(QPainter& painter)
{
    // Whole pixels, or lines would show where two words meet.
    painter.setRenderHint(QPainter::Antialiasing, false);
    painter.fillRect(box(), _ground);
    painter.setRenderHint(QPainter::Antialiasing);

    if (item().token == MarkerObject::Token::Tile) {
        painter.setFont(_form->font);
        painter.setPen(_form->color);
        painter.drawStaticText(QPointF(0, LineMargin), _text);
    }

    if (feedback() == Feedback::None)
        return;
    painter.setPen(QPen(theme::Graphite, 1));
    painter.setBrush(feedbackColor(feedback()));
    // Half a pixel inwards on each side, a line of width 1 stays within the sign's square.
    painter.drawEllipse(Sign.adjusted(0.5, 0.5, -0.5, -0.5));
    const auto* sign = feedback() == Feedback::Correct ? "check"
        : feedback() == Feedback::Wrong                ? "close"
                                                       : "plus";
    pictogram::draw(painter, sign, Sign.adjusted(3, 3, -3, -3), theme::Graphite);
}

} // namespace engine
