/*
 * Offers a grid of character keys for a text that keeps the focus. setChars() rebuilds the grid
 * from a list between commas. A click stores its character and dispatches Change, after which the
 * listener reads selectedChar().
 */
#include "engine/exercises/widgets/KeyPad.h"

#include "engine/exercises/widgets/WidgetLooks.h"
#include "runtime/components/Button.h"

using namespace runtime;

namespace engine {

constexpr double KeySize = 40;
constexpr double Gap = 4;
constexpr int Columns = 6;

KeyPad::KeyPad()
    : Plate(theme::Graphite, theme::Corner)
{
    addWidgetLooks();
    setKeepsFocus(true);
    setFilters({ { .color = theme::rgb(0x000000, 90), .blur = 8, .distance = 2 } });
    setLayout(column({ .gap = Gap, .padding = { 12, 4, 12, 12 }, .across = Align::Stretch }));

    auto top = make<View>();
    top->setLayout(row({ .across = Align::Center }));
    top->make<Label>("Caractères spéciaux", theme::SmallText, theme::OnGraphite)
        ->wish({ .percentWidth = 100 });
    auto close = top->make<Button>();
    close->setSkinName("KeyPadCloseButton");
    close->listen(pointer::Click, this, &KeyPad::close);

    _keys = make<View>();
    _keys->setLayout(tiles({ .gapX = Gap, .gapY = Gap, .tileWidth = KeySize, .tileHeight = KeySize }));
    _keys->listen(pointer::Press, this, [](Event& press) { press.stopPropagation(); }); // keys move nothing
}

void KeyPad::close()
{
    setVisible(false);
    dispatch(Closed);
}

void KeyPad::setChars(const QString& chars)
{
    // The new list is stored and the old one compared in one step. The same list again leaves the
    // keys as they are.
    if (std::exchange(_chars, chars) == chars)
        return;
    _keys->removeChildren();
    if (chars.isEmpty())
        return;
    auto keys = chars.split(',');
    // Splitting a text that isn't empty gives at least one entry, so columns is never 0 in the
    // division below.
    const auto columns = std::min<qsizetype>(Columns, keys.size());
    // 8 keys in 6 columns become (8 + 5) / 6 * 6 = 12, and the 4 added ones are empty. 3 keys make
    // one row of 3.
    keys.resize((keys.size() + columns - 1) / columns * columns); // full rows
    // The last column has no gap after it: 6 columns take 6 * 44 - 4 = 260.
    _keys->wish({ .width = double(columns) * (KeySize + Gap) - Gap });
    for (const auto& key : keys) {
        if (key.isEmpty()) { // no disabled button: a press on one takes the focus from the text
            _keys->make<Plate>(theme::rgb(0xFFFFFF, 100), 4);
            continue;
        }
        auto button = _keys->make<Button>(key);
        button->setName(key);
        button->setSkinName("KeyPadCharButtonSkin");
        button->listen(pointer::Click, this, [this, key] {
            // Set before the event, as its listeners ask for it.
            _selectedChar = key;
            dispatch(Change);
        });
    }
}

} // namespace engine
