/*
 * Draws a gap with its chosen option and an arrow, and lets the user pick another from a popup
 * list. The constructor measures the options once, and that room serves both the layout and the
 * width of the list. openList builds the popup on first use and marks the current option; choose
 * stores the pick in the item, redraws the gap and reports the change. The text is fitted again at
 * each layout, since its font depends on the width.
 */
#include "engine/exercises/dropdown/DropdownDisplay.h"

#include "engine/exercises/activity/ItemText.h"
#include "runtime/looks/Pictogram.h"
#include "runtime/text/RichLabel.h"
#include "runtime/views/Stage.h"

#include <QFontMetricsF>

#include <algorithm>
#include <cmath>

using namespace runtime;

namespace engine {
namespace {

constexpr double LeastList = 112;
constexpr double Padding = 8;
constexpr double TouchMargin = 8;

double arrowWidth(double width)
{
    // Narrow gaps get a smaller arrow, which leaves more of their width to the text.
    return width > 40 ? 14 : 8;
}

class OptionRow : public ListRow {
public:
    OptionRow()
    {
        setLayout(row({ .padding = { Padding, 4, Padding, 4 }, .across = Align::Center }));
        wish({ .minHeight = theme::Touch });
        _label->wish({ .percentWidth = 100 });
    }
    void setItem(const DropdownOption& option)
    {
        setName(option.id);
        _label->setText(RichText::plain(option.text));
        _label->setFont(fontOf(option.styleOptions));
        _label->setAlign(alignOf(option.styleOptions));
        _label->setColor(theme::rgb(option.styleOptions.fontColor));
    }

private:
    std::shared_ptr<RichLabel> _label = make<RichLabel>();
};

} // namespace

DropdownDisplay::DropdownDisplay(GenericObject gap)
    : DisplayOf(std::move(gap))
{
    double width = 0, height = 0;
    for (const auto& option : item().children) {
        const QFontMetricsF letters(fontOf(option.styleOptions));
        width = std::max(width, letters.horizontalAdvance(option.text));
        height = std::max(height, letters.height());
    }
    // A longest text of 150.3 gives 151 + 16 + 14 = 181, and so a room 197 wide. Short options end
    // up with the least list of 112, and a room of 128.
    const auto list = std::max(LeastList, std::ceil(width) + 2 * Padding + arrowWidth(LeastList));
    _room = { list + 16, std::max(20.0, std::ceil(height) + 8) };
    auto& frame = item().styleOptions.borderWeight;
    frame = frame == 0 ? 1 : frame; // a list always has one
    refresh();
    listen(pointer::Click, this, &DropdownDisplay::openList);
}

void DropdownDisplay::refresh()
{
    const auto& selection = item().selection;
    const auto& style = selection ? selection->styleOptions : item().styleOptions;
    const auto text = selection ? selection->text : QString();
    auto form = formOf(style, 1);
    // Before the first layout there is no width to fit the text into, so the font of the style
    // stays; layOut calls refresh again once the size is known.
    if (width() > 0) // as soon as it has its place
        form.font = fontThatFits(style, text, textArea().width(), [](const QFont& font) {
            return QFontMetricsF(font).lineSpacing();
        }).font;
    _chosen.set(text, form);
    redraw();
}

void DropdownDisplay::layOut(QSizeF size)
{
    DisplayOf::layOut(size);
    refresh();
}

QRectF DropdownDisplay::textArea() const
{
    // Must leave out the same arrow width that draw uses, or a long text would run under the
    // arrow.
    return box().adjusted(Padding, 0, -Padding - arrowWidth(width()), 0);
}

// A little apart from the words around it.
void DropdownDisplay::placeInText(const QRectF& place)
{
    DisplayOf::placeInText(place.adjusted(2, 0, -2, 0));
}

bool DropdownDisplay::hits(QPointF point) const
{
    // Only the height is extended, so that taps beside the gap don't count as taps on it.
    return box().adjusted(0, -TouchMargin, 0, TouchMargin).contains(point);
}

void DropdownDisplay::draw(QPainter& painter)
{
    drawBox(painter);
    const auto arrow = arrowWidth(width());
    if (const auto& selection = item().selection)
        _chosen.draw(painter, textArea(), theme::rgb(selection->styleOptions.fontColor));
    const QRectF place(width() - arrow - 4, (height() - arrow) / 2, arrow, arrow);
    pictogram::draw(painter, "down", place, theme::SecondaryText);
}

void DropdownDisplay::enabledChanged()
{
    // An open list could still change the answer, since choose doesn't ask whether the gap is
    // enabled.
    if (!isEnabled() && _popup)
        _popup->close();
}

// ---- The list

void DropdownDisplay::openList()
{
    if (!_popup) {
        const bool opensAbove = item().styleOptions.direction == "above";
        _popup = std::make_shared<Callout>(
            Callout::Side::Start, opensAbove ? Callout::Side::Before : Callout::Side::After);
        _list = _popup->content().make<List>();
        _list->setItems<OptionRow>(item().children);
        // Rows are at least theme::Touch high, so no more than six and a half show at once.
        _list->wish({ .maxHeight = 6.5 * theme::Touch });
        _list->listen(pointer::Click, this, &DropdownDisplay::choose);
        // Another tap on the gap leaves the list open.
        _popup->listen(popup::PressOutside, this, [this](Event& press) {
            if (hits(static_cast<PointerEvent&>(press).pointIn(*this)))
                press.preventDefault();
        });
    }
    // A tap on the gap while the list is open ends here, as the handler above has kept the popup
    // from closing.
    if (_popup->isOpen())
        return;
    _popup->growLike(*this);
    // The stage's width in the popup's own units: at a scale of 2, a stage 800 wide offers 400. So
    // growLike has to come first.
    const auto window = stage()->width() / _popup->scaleX();
    _list->wish({ .width = std::min(_room.width(), window - 3 * theme::Gap) });
    const auto& options = item().children;
    const auto& selection = item().selection;
    const auto shown = std::ranges::find_if(
        options, [&](const DropdownOption& option) { return selection && option.id == selection->id; });
    // Nothing is marked when the gap is empty, or when a restored option is no longer in the list.
    _list->setSelectedIndex(shown == options.end() ? -1 : int(shown - options.begin()));
    _popup->open(*this);
}

void DropdownDisplay::choose()
{
    const auto index = _list->selectedIndex();
    _popup->close(true);
    if (index < 0)
        return;
    const auto& chosen = item().children[std::size_t(index)];
    // Picking the same option again is no change, so none is reported.
    if (item().userSelection && item().userSelection->id == chosen.id)
        return;
    // Both are set, so that the saved answer and the one on show agree.
    item().userSelection = item().selection = chosen;
    refresh();
    tellAnswerChanged();
}

} // namespace engine
