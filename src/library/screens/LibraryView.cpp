/*
 * Shows one set of products either as tiles or as rows, in two lists that are built when their
 * state is first entered. Both are filled from _products: a change of products or of state fills
 * the list now shown, and the hidden one catches up when setGrid brings it back. Products are told
 * apart by address, so callers have to pass the very objects they got from here. A plate with a
 * notice stands above the lists.
 */
#include "library/screens/LibraryView.h"

#include "library/screens/GridItemRenderer.h"
#include "library/screens/LibraryViewMediator.h"
#include "library/screens/ListItemRenderer.h"
#include "runtime/components/Plate.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace library {
namespace {

constexpr double TileGap = 2;

}

LibraryView::LibraryView(bool grid)
{
    content().make<Plate>(theme::Backdrop)->fillParent();
    // These functions run only when their state is entered; until then the list's pointer is null.
    _states.only<List>({ "grid" }, "gridList", [this](List& list) { buildGrid(list); });
    _states.only<List>({ "list" }, "verticalList", [this](List& list) { buildList(list); });
    // On a plate: while the list is loaded again it stands above the books.
    _loadingPlate = content().make<Plate>(theme::Paper, theme::Corner, Border{ theme::Hairline });
    _loadingPlate->setLayout(row({ .padding = { 24, 16, 24, 16 } }));
    _loadingPlate->setPressable(false, false);
    _loadingPlate->centerInParent();
    _loadingLabel = _loadingPlate->make<Label>(QString(), theme::HeadingText);
    _loadingLabel->setName("loadingLabel");
    setNotice(Loading);
    // Entering the first state builds a list. Before this call list() would dereference a null
    // pointer.
    setGrid(grid);
}

std::shared_ptr<MediatorBase> LibraryView::makeMediator()
{
    return std::make_shared<LibraryViewMediator>(*this);
}

void LibraryView::buildGrid(List& list)
{
    // Set before fill, which tells the grid from the rows by comparing with this pointer.
    _gridList = &list;
    list.setName("gridList");
    list.fillParent();
    list.setSelectable(false);
    list.listen(view::Resize, this, &LibraryView::setLayoutProperties);
    list.listen(pointer::Release, this, [this] { hideButtons(); });
    fill(list);
}

void LibraryView::buildList(List& list)
{
    _verticalList = &list;
    list.setName("verticalList");
    list.fillParent();
    list.setSelectable(false);
    fill(list);
}

void LibraryView::setGrid(bool grid)
{
    // The state has to change first, because list() follows it.
    _states.set(grid ? "grid" : "list");
    // A list that comes back shows what has become of the books meanwhile.
    fill(list());
}

void LibraryView::setLayoutProperties()
{
    // The number of columns depends on the stage's orientation, so without a stage there is
    // nothing to compute.
    if (!isGrid() || !stage())
        return;
    const int columns = stage()->isLandscape() ? 4 : 2, rows = 2;
    const auto size = _gridList->size();
    // The gaps are taken off before dividing, so tiles and gaps fill the list exactly. In
    // landscape at 1000 by 600, a tile is (1000 - 2 * 3) / 4 = 248.5 wide and (600 - 2 * 1) / 2 =
    // 299 high.
    _gridList->setForm({ .across = columns,
        .width = (size.width() - TileGap * (columns - 1)) / columns,
        .height = (size.height() - TileGap * (rows - 1)) / rows,
        .gap = TileGap });
}

void LibraryView::fill(List& list)
{
    // Null until the first setProducts, which is the case while the constructor builds its list;
    // setProducts fills it later.
    if (!_products)
        return;
    if (&list == _gridList)
        list.setItems<GridItemRenderer>(*_products);
    else
        list.setItems<ListItemRenderer>(*_products);
}

void LibraryView::setProducts(Products products)
{
    _products = std::make_shared<Products>(std::move(products));
    fill(list());
}

void LibraryView::removeProduct(const ProductVo& product)
{
    if (!_products)
        return;
    // Takes the book out of the view's own vector only. The mediator still holds it in _active, so
    // the reference stays valid during the search.
    std::erase_if(*_products, [&](const auto& shown) { return shown.get() == &product; });
    fill(list());
}

void LibraryView::reveal(const ProductVo& product)
{
    for (std::size_t index = 0; _products && index < _products->size(); ++index) {
        if ((*_products)[index].get() == &product)
            list().reveal(int(index));
    }
}

void LibraryView::setNotice(const QString& text)
{
    _loadingLabel->setText(text);
    _loadingPlate->setVisible(!text.isEmpty());
}

void LibraryView::refreshButtons()
{
    for (int index = 0; index < list().count(); ++index) {
        // The cast gives null for a row that is not there or is no product display, and such a row
        // is passed over.
        if (auto* display = dynamic_cast<IProductDisplay*>(list().rowAt(index).get()))
            display->refreshBtnVisibility();
    }
}

IProductDisplay* LibraryView::displayOf(const ProductVo& product) const
{
    for (int index = 0; index < list().count(); ++index) {
        auto* display = dynamic_cast<IProductDisplay*>(list().rowAt(index).get());
        if (display && display->product().get() == &product)
            return display;
    }
    // The caller has to expect this: a book can be shown in the list and yet have no row at the
    // moment.
    return nullptr;
}

void LibraryView::hideButtons(const GridItemRenderer* except)
{
    // Goes through _gridList and not list(), since only tiles have signs on their corners; before
    // the grid is first built, nothing happens.
    for (int index = 0; _gridList && index < _gridList->count(); ++index) {
        auto* tile = dynamic_cast<GridItemRenderer*>(_gridList->rowAt(index).get());
        if (tile && tile != except)
            tile->hideBtn();
    }
}

} // namespace library
