#pragma once

#include "library/ProductsVo.h"
#include "library/ProxyBase.h"
#include "library/Sequencer.h"
#include "library/UserVo.h"

namespace runtime {
class EncryptedStore;
}

namespace library {

class WebServiceReturn;

// Keeps two lists of products: the signed-in user's, as the service names them, and the device's, with
// every book that any user has downloaded on it.
class ProductProxy : public ProxyBase {
public:
    inline static const QString PROXY_NAME = QStringLiteral("ProductProxy");

    explicit ProductProxy(runtime::EncryptedStore& store);

    const std::shared_ptr<ProductsVo>& products() const { return _products; } // the user's, or none
    const std::shared_ptr<ProductsVo>& adminProducts() const
    {
        return _adminProducts;
    } // the device's, or none

    // Asks the service and merges its answer into the user's list. Runs on the given sequencer, whose
    // `global` then holds the ProductsVo as "products" or a text as "errorMsg".
    void getProducts(const std::shared_ptr<UserVo>& user, Sequencer* parentSequencer);

    // What can be shown without the service: an administrator sees the books of the device, everybody else
    // his own. None: only the service knows.
    std::shared_ptr<ProductsVo> knownProducts();
    std::shared_ptr<ProductsVo> getStoredProductsData(); // none: nothing is stored
    bool removeProductsData();
    std::shared_ptr<ProductsVo> getStoredAdminProductsData();

    // After a finished first download.
    void updateProductDownloaded(ProductVo& product);
    void addProductToAdminList(const ProductVo& product);
    // After a finished update.
    void updateProductDatabinaryUpdated(ProductVo& product);

    void updateProductIsNew(ProductVo& product, bool isNew);
    // Deletes the package. False: it is still there, and so is the product in the device's list.
    bool removeProductFromDevice(ProductVo& product);

private:
    std::optional<QString> takeAnswer(const WebServiceReturn& answer); // an error text, or none
    std::shared_ptr<ProductsVo> stored(const QString& key) const;
    void completeAdminList();
    void storeAnswer(); // says when it can't
    bool storeProducts();
    bool storeAdminProducts();

    runtime::EncryptedStore& _store;
    std::shared_ptr<ProductsVo> _products;
    std::shared_ptr<ProductsVo> _adminProducts;
};

} // namespace library
