/*
 * Draws an average as a pie and opens a callout with the pupils when clicked. A click in the list
 * leads to choose(), which closes the callout and sends the pupil on as an event. The rows are
 * made from _usersList in its order, so the selected index finds the pupil there.
 */
#include "engine/exercises/report/ReportDisplay.h"

#include "engine/exercises/activity/ExerciseEvent.h"
#include "runtime/components/Label.h"
#include "runtime/looks/Pictogram.h"

#include <QPainter>

#include <cmath>

using namespace runtime;

namespace engine {
namespace {

// A pupil's name, and the result at the far end.
class PupilRow : public ListRow {
public:
    PupilRow()
    {
        wish({ .minHeight = theme::Touch });
        setLayout(row({ .padding = { 12, 0, 12, 0 }, .across = Align::Center }));
        _name->wish({ .percentWidth = 100 });
    }
    void setItem(const Value& pupil)
    {
        setName((pupil["nome"].toText() + ' ' + pupil["cognome"].toText()).trimmed());
        _name->setText(name());
        const auto result = pupil["report"];
        _result->setText(
            result.isNumber() ? QString::number(std::round(result.toNumber() * 100)) + " %" : QString());
    }

private:
    std::shared_ptr<Label> _name = make<Label>();
    std::shared_ptr<Label> _result = make<Label>(QString(), theme::BodyText, theme::SecondaryText);
};

} // namespace

ReportDisplay::ReportDisplay(Size size, const Value& data)
    : _eighths(eighths(data["itemAverage"].toNumber()))
    , _usersList(data["usersList"].items())
{
    const double side = size == Size::Exercise ? 48 : 32;
    resizeTo(side, side);
    _popupList->setItems<PupilRow>(_usersList);
    _popupList->wish({ .width = 280, .maxHeight = 6.5 * theme::Touch });
    _popupList->listen(pointer::Click, this, &ReportDisplay::choose);
    listen(pointer::Click, this, [this](Event& click) {
        // Keeps the click from going on to the views that the badge lies in.
        click.stopPropagation();
        _popup->open(*this);
    });
}

int ReportDisplay::eighths(double average)
{
    // Written as a negation so that NaN, which fails every comparison, gives 0 too, as does an
    // average above 1.
    if (!(average <= 1) || average == 0)
        return 0;
    // Rounded down, so 0.99 gives 7 and not a full disc; 0.05 would give 0 and is raised to 1.
    return average == 1 ? 8 : std::max(1, int(average * 8));
}

bool ReportDisplay::hits(QPointF point) const
{
    // A badge smaller than a touch target is hit in a margin around it, too; a larger one isn't
    // made smaller.
    const auto beside = std::max(0.0, (theme::Touch - width()) / 2);
    return box().adjusted(-beside, -beside, beside, beside).contains(point);
}

void ReportDisplay::draw(QPainter& painter)
{
    constexpr int Turn = 360 * 16;
    const auto disc = box().adjusted(1, 1, -1, -1);

    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(theme::Paper);
    painter.drawEllipse(disc);
    painter.setBrush(theme::rgb(0x5FAB13));
    // Qt counts in sixteenths of a degree, counterclockwise from three o'clock. A quarter turn
    // starts at the top and the minus runs clockwise: two eighths are -1440, a quarter of the
    // disc.
    painter.drawPie(disc, Turn / 4, -Turn * _eighths / 8);
    painter.setPen(QPen(theme::Graphite, 2));
    painter.setBrush(Qt::NoBrush);
    painter.drawEllipse(disc);

    const QRectF arrow(disc.right() - 12, disc.bottom() - 12, 14, 14); // there is more to open
    painter.setPen(Qt::NoPen);
    painter.setBrush(theme::Graphite);
    painter.drawEllipse(arrow);
    pictogram::draw(painter, "down", arrow.adjusted(3, 3, -3, -3), theme::OnGraphite);
}

void ReportDisplay::choose()
{
    const auto index = _popupList->selectedIndex();
    _popup->close(true);
    // Nothing is sent without a selection, or when the pupil chosen last is chosen again.
    if (index < 0 || std::exchange(_chosen, index) == index)
        return;
    // A value of its own, not a reference into _usersList, which may be gone before dispatch()
    // returns.
    const auto pupil = _usersList[std::size_t(index)];
    dispatch(ExerciseEvent(ExerciseEvent::EXERCISE_USER_VIEW_REQUEST, pupil, true)); // may end this badge
}

} // namespace engine
