#pragma once

#include "library/ProductVo.h"
#include "library/screens/ViewBase.h"
#include "runtime/components/Label.h"
#include "runtime/components/List.h"
#include "runtime/components/States.h"

namespace library {

class GridItemRenderer;
class IProductDisplay;

// The books of the user, or of the device in administration mode, as a grid of covers or as a list.
class LibraryView : public ViewBase {
public:
    using Products = std::vector<std::shared_ptr<ProductVo>>;
    inline static const QString Loading = QStringLiteral("Chargement des manuels…");

    explicit LibraryView(bool grid);

    bool isGrid() const { return _states.current() == "grid"; }
    void setGrid(bool grid);

    void setProducts(Products products);
    void removeProduct(const ProductVo& product); // from what is shown
    void reveal(const ProductVo& product); // scrolls to it
    bool hasProducts() const { return _products && !_products->empty(); }
    // Stands in the middle: that the list is on its way, or why there is none. Empty: nothing to say.
    QString notice() const { return _loadingLabel->text(); }
    void setNotice(const QString& text);
    void refreshButtons(); // of all products that are built

    // The list whose products are shown, which hears what the user asks of them.
    runtime::List& list() const { return *(isGrid() ? _gridList : _verticalList); }
    // What draws a product now; none when it is out of sight.
    IProductDisplay* displayOf(const ProductVo& product) const;

    void removeOtherButton(GridItemRenderer* renderer) { hideButtons(renderer); }

protected:
    std::shared_ptr<MediatorBase> makeMediator() override;

private:
    void buildGrid(runtime::List& list);
    void buildList(runtime::List& list);
    void setLayoutProperties();
    void fill(runtime::List& list);
    void hideButtons(const GridItemRenderer* except = nullptr);

    runtime::States _states{ content() };
    std::shared_ptr<Products> _products;
    runtime::List* _gridList = nullptr; // each made when its state is first entered
    runtime::List* _verticalList = nullptr;
    std::shared_ptr<runtime::View> _loadingPlate;
    std::shared_ptr<runtime::Label> _loadingLabel;
};

} // namespace library
