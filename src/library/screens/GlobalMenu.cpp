/*
 * Builds the menu as a column of entries and thin lines. A click closes it with the entry's id,
 * which is also the button's name, so renaming a button changes what the menu reports. The
 * administrator's entry and the lines around it are shown and hidden together.
 */
#include "library/screens/GlobalMenu.h"

#include "library/screens/BitmapButton.h"
#include "runtime/components/Plate.h"

using namespace runtime;

namespace library {

GlobalMenu::GlobalMenu()
    : IGlobalMenu(Side::End, Side::After)
{
    content().setLayout(column({ .gap = 0, .padding = { 8, 8, 8, 8 } }));
    addEntry("aboutBtn", "À propos", "AboutMenuEntry");
    _adminLine1 = addLine();
    _adminBtn = addEntry("adminBtn", "Administrer l'appareil", "AdminMenuEntry");
    _adminLine2 = addLine();
    addEntry("helpBtn", "Aide", "HelpMenuEntry");
    // Comes last, because it needs all three views; they stay hidden until adminVisible(true).
    adminVisible(false);
}

std::shared_ptr<View> GlobalMenu::addLine()
{
    auto line = content().make<Plate>(theme::Hairline);
    line->setHeight(1);
    line->wish({ .percentWidth = 100 });
    return line;
}

std::shared_ptr<Button> GlobalMenu::addEntry(const QString& id, const QString& label, const QString& look)
{
    auto button = content().make<BitmapButton>(id, look, label);
    button->wish({ .percentWidth = 100 });
    button->listen(pointer::Click, this, [this, id] { close(true, id); });
    return button;
}

void GlobalMenu::adminVisible(bool visible)
{
    for (const auto& view :
        std::initializer_list<std::shared_ptr<View>>{ _adminLine1, _adminBtn, _adminLine2 })
        view->show(visible);
}

} // namespace library
