/*
 * Builds the frame that pages of information share: a bar with a back button and the title, and
 * below it a scroller around a padded column. A derived class reaches the column through page(),
 * which is set once this constructor has run, so its own constructor can already fill it.
 */
#include "library/screens/InfoPage.h"

#include "library/screens/BitmapButton.h"
#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Scroller.h"
#include "runtime/popups/ViewNavigator.h"

using namespace runtime;

namespace library {

InfoPage::InfoPage(const QString& title)
{
    content().setLayout(column({ .gap = 0, .across = Align::Stretch }));

    auto bar = content().make<Plate>(theme::Paper);
    bar->setHeight(theme::BarHeight);
    bar->setLayout(row({ .gap = theme::Step, .padding = { 8, 6, 24, 6 }, .across = Align::Center }));
    auto back = bar->make<BitmapButton>("backBtn", "BackButton");
    // The navigator is asked for at the click, not while the page is being built.
    back->listen(pointer::Click, this, [this] { navigator()->pop(); });
    bar->make<Label>(title, theme::HeadingText)->setWeight(QFont::Bold);

    auto scroller = content().make<Scroller>();
    scroller->fillParent();
    _page = scroller->content().make<View>();
    _page->setLayout(
        column({ .gap = 3 * theme::Step, .padding = { 32, 40, 32, 40 }, .across = Align::Start }));
    _page->wish({ .horizontalCenter = 0 });
}

} // namespace library
