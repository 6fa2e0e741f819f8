/*
 * Draws one sheet with a card for each button look and keeps it as a single picture. The sheet has
 * a stage of its own, so the steps do not depend on what the tour's window shows. Cards are made
 * first, then measured and placed in lines, and the stage gets its height last.
 */
#include "app/TourSteps.h"
#include "runtime/components/Button.h"
#include "runtime/looks/ButtonLook.h"

#include <algorithm>
#include <array>

using namespace runtime;

namespace app {
namespace {

constexpr double Width = 2000;
constexpr std::array States{ ButtonState::Up, ButtonState::Over, ButtonState::Down, ButtonState::Disabled,
    ButtonState::UpAndSelected, ButtonState::OverAndSelected, ButtonState::DownAndSelected,
    ButtonState::DisabledAndSelected };

// A button that stays in one state.
class Sample : public Button {
public:
    Sample(const ButtonLook& look, ButtonState state)
        : Button(look.labels.empty() ? "" : "Texte")
        , _state(state)
    {
        setSkinName(look.name);
        setColor(theme::Selection);
    }

protected:
    // Answers with the fixed state instead of one that follows the pointer, so Over and Down can
    // be drawn without any input.
    QString skinState() const override { return nameOf(_state); }

private:
    ButtonState _state;
};

// The look's name stands above a row of eight samples in the order of States. The card is returned
// because it can be placed only once its size is known.
std::shared_ptr<View> addCard(View& sheet, const ButtonLook& look)
{
    auto card = sheet.make<View>();
    card->setLayout(column());
    card->make<Label>(look.name, theme::SmallText);
    auto line = card->make<View>();
    line->setLayout(row());
    for (const auto state : States)
        line->make<Sample>(look, state);
    return card;
}

} // namespace

void lookAtButtons(Tour& tour)
{
    auto all = looks::all();
    // Sorted by name, so that the sheet does not depend on the order in which the looks are
    // listed.
    std::ranges::sort(all, {}, &ButtonLook::name);

    const auto stage = Stage::create();
    std::vector<std::shared_ptr<View>> cards;
    for (const auto* look : all)
        cards.push_back(addCard(stage->content(), *look));
    stage->update();

    // In lines, as words are.
    QPointF corner(theme::Margin, theme::Margin);
    double height = 0;
    for (const auto& card : cards) {
        const auto size = card->preferredSize();
        // With a margin of 20 and cards 900 wide, the first stands at 20 and the second at 960,
        // ending at 1860; a third would end at 2800, so it starts a new line. A card wider than
        // Width is still placed, alone on its line.
        if (corner.x() + size.width() > Width) {
            corner = { theme::Margin, corner.y() + height + theme::Margin };
            height = 0;
        }
        card->moveTo(corner.x(), corner.y());
        corner.rx() += size.width() + 2 * theme::Margin;
        height = std::max(height, size.height());
    }
    // corner.y() is the top of the last line and height its tallest card so far, so the last line
    // fits with a margin below.
    stage->setStageSize({ Width, corner.y() + height + theme::Margin });
    stage->update();
    tour.keep("boutons", stage->snapshot(1, theme::rgb(0x999999))); // where light and dark signs are seen
}

} // namespace app
