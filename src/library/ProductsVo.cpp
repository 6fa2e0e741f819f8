/*
 * Builds product lists from service answers or stored records, and keeps the user's list in step
 * with the service. Products are matched by UIDProduct, not by object, so a product from one list
 * can find, replace or remove its counterpart in another. The lists hold shared pointers, so a
 * change made to a product through one list shows in every list that holds the same object.
 */
#include "library/ProductsVo.h"

#include <QSet>

#include <algorithm>

namespace library {

namespace {
const QString ClassAlias = QStringLiteral("com.ruk.kova20.libraryModule.proxy.vo.ProductsVo");

// Captures a copy of the identifier: the product it came from may be destroyed while the list is
// being changed.
auto hasIdentifier(const QString& uidProduct)
{
    return [uidProduct](const std::shared_ptr<ProductVo>& product) {
        return product->UIDProduct == uidProduct;
    };
}
} // namespace

// Records that describe no book are skipped, so the list can be shorter than the answer, or empty,
// but is never null.
std::shared_ptr<ProductsVo> ProductsVo::createFromJSon(const runtime::Value& productRecords)
{
    auto products = std::make_shared<ProductsVo>();
    for (const auto& record : productRecords.items()) {
        if (auto product = ProductVo::createFromJSon(record))
            products->list.push_back(std::move(product));
    }
    return products;
}

std::shared_ptr<ProductsVo> ProductsVo::createFromByteArray(const QByteArray& record)
{
    const auto stored = readRecord(record, ClassAlias);
    // Null means that the record couldn't be read; a readable record without products gives an
    // empty list instead.
    if (!stored.isObject())
        return nullptr;

    auto products = std::make_shared<ProductsVo>();
    for (const auto& product : stored["list"].items())
        products->list.push_back(ProductVo::createFromValue(product));
    return products;
}

std::shared_ptr<ProductVo> ProductsVo::find(const QString& uidProduct) const
{
    const auto found = std::ranges::find_if(list, hasIdentifier(uidProduct));
    return found == list.end() ? nullptr : *found;
}

void ProductsVo::addProduct(std::shared_ptr<ProductVo> product)
{
    const auto known = std::ranges::find_if(list, hasIdentifier(product->UIDProduct));
    if (known == list.end())
        list.push_back(std::move(product));
    else
        *known = std::move(product);
}

void ProductsVo::removeProduct(const ProductVo& product)
{
    std::erase_if(list, hasIdentifier(product.UIDProduct));
}

void ProductsVo::mergeProducts(const ProductsVo& fresh)
{
    // An index by identifier spares a search through the list for each announced product. Of
    // duplicates the first counts, as in find.
    QHash<QString, std::shared_ptr<ProductVo>> known;
    for (const auto& product : list)
        if (!known.contains(product->UIDProduct))
            known.insert(product->UIDProduct, product);

    QSet<QString> announced;
    for (const auto& product : fresh.list) {
        announced.insert(product->UIDProduct);
        if (const auto stored = known.value(product->UIDProduct)) {
            // Updates the object in place, so pointers to it held elsewhere stay valid and see the
            // news.
            stored->takeAnnouncement(*product);
        } else {
            product->isNew = true;
            // Indexed at once, so a second record with the same identifier updates this product
            // instead of adding it again.
            known.insert(product->UIDProduct, product);
            list.push_back(product);
        }
    }
    // With A and B in the list and B and C announced, B is updated, C is appended and A goes,
    // which leaves B, C. An empty answer empties the list.
    std::erase_if(list, [&](const auto& product) { return !announced.contains(product->UIDProduct); });
}

runtime::Value ProductsVo::toValue() const
{
    auto products = runtime::Value::list();
    for (const auto& product : list)
        products.append(product->toValue());
    auto object = runtime::Value::object({ { "list", products } });
    object.setClassName(ClassAlias);
    return object;
}

} // namespace library
