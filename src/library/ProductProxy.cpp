/*
 * Keeps two product lists, the user's and the administrator's, in memory and in the encrypted
 * store. Each is read from the store when first needed and then held. An answer of the service is
 * checked, merged into the user's list and handed on at once, with the write following later,
 * while changes to single products are written straight away. The administrator's list stays when
 * the user's is removed.
 */
#include "library/ProductProxy.h"

#include "library/ApplicationFacade.h"
#include "library/ErrorMessage.h"
#include "library/NotificationList.h"
#include "library/PLAXConst.h"
#include "library/UserProxy.h"
#include "library/WebServiceReturn.h"
#include "runtime/system/EncryptedStore.h"

namespace library {

ProductProxy::ProductProxy(runtime::EncryptedStore& store)
    : ProxyBase(PROXY_NAME)
    , _store(store)
{
    ProductVo::removeUnfinishedPackages();
}

void ProductProxy::getProducts(const std::shared_ptr<UserVo>& user, Sequencer* parentSequencer)
{
    Sequencer::start(parentSequencer, self<ProductProxy>(), "getProducts",
        {
            [user](Sequencer& sequencer) {
                Request request(PLAXConst::USER_GET_PRODUCTS);
                request.addParameter(
                    "uid_user", RequestParameter::STRING_TYPE, user ? user->uid_user : QString());
                sequencer.callRestApi(request, ApplicationFacade::getInstance().PLAX_PUBLIC_URL_PPROD);
            },
            [this, user](Sequencer& sequencer) {
                // Who logged out meanwhile leaves no list to the next user.
                if (ApplicationFacade::getInstance().retrieveProxy<UserProxy>()->currentUser() != user)
                    return sequencer.stepFailed();

                // A failed call becomes an undefined value, which is left to takeAnswer() to
                // judge.
                const WebServiceReturn answer(
                    sequencer.isSuccess() ? sequencer.result().value() : runtime::Value());
                if (const auto error = takeAnswer(answer)) {
                    // LoadProductCommand reads this key for its failure notification; the early
                    // exit above sets no text.
                    sequencer.global["errorMsg"] = *error;
                    return sequencer.stepFailed();
                }
                sequencer.global["products"] = _products;
                sequencer.stepOk();
            },
        });
}

// Gives the error text, or none once the answer is merged into _products. The refusals come before
// the merge, so they leave the held list as it was.
std::optional<QString> ProductProxy::takeAnswer(const WebServiceReturn& answer)
{
    if (!answer.isValid())
        return ErrorMessage::ERRROR_5;
    if (answer.isError())
        return answer.errorMessage();
    const auto records = answer.result();
    // Three records that yield no product count as a broken answer, while a list without records
    // is a valid one and is merged.
    const auto fresh = ProductsVo::createFromJSon(records);
    // A broken answer takes nobody's books away.
    if (!records.isList() || (fresh->list.empty() && records.size() > 0))
        return ErrorMessage::ERRROR_5;

    // getStoredProductsData() fills _products from the store when it can, so a new list is made
    // only when that gives none.
    if (!_products && !getStoredProductsData())
        _products = std::make_shared<ProductsVo>();
    _products->mergeProducts(*fresh);
    storeAnswer();
    return std::nullopt;
}

// The user sees his books before the disk has them.
void ProductProxy::storeAnswer()
{
    const auto store = [this] {
        if (!_products)
            return; // signed out meanwhile
        // toValue() copies the list now and the packing works on that copy, so later changes to
        // the list don't get into this record.
        const auto pack = [products = _products->toValue()] {
            return Kova2Vo::pack(products);
        };
        _store.writeLater(*this, ProductsVo::ENCRYPTED_LOCAL_KEY, pack, [](bool isWritten) {
            if (!isWritten)
                ApplicationFacade::getInstance().sendNotification(
                    NotificationList::LOAD_PRODUCTS_FAILED, ErrorMessage::ERRROR_4);
        });
    };
    runtime::FrameClock::instance().start(*this, 2 * runtime::FrameClock::Frame, store);
}

std::shared_ptr<ProductsVo> ProductProxy::knownProducts()
{
    // Asked for even when the user is an administrator, since the load also completes his list.
    const auto own = getStoredProductsData();
    const auto user = ApplicationFacade::getInstance().currentUser;
    if (user && user->profil == UserProxy::PROFIL_ADMIN)
        return getStoredAdminProductsData();
    // An empty list counts as unknown, which makes LoadProductCommand ask the service.
    return own && !own->list.empty() ? own : nullptr;
}

// The held list stays the same object, since the library screen shows its products and changes them.
std::shared_ptr<ProductsVo> ProductProxy::getStoredProductsData()
{
    // The assignment is part of the condition: completeAdminList() runs just after a load that
    // gave a list, and so can rely on _products.
    if (!_products && (_products = stored(ProductsVo::ENCRYPTED_LOCAL_KEY)))
        completeAdminList();
    return _products;
}

// Without an entry no administrator could remove a book whose download was the last thing before a sudden
// end.
void ProductProxy::completeAdminList()
{
    for (const auto& product : _products->list) {
        if (!product->dataBinary().isEmpty() && !getStoredAdminProductsData()->find(product->UIDProduct))
            addProductToAdminList(*product);
    }
}

std::shared_ptr<ProductsVo> ProductProxy::getStoredAdminProductsData()
{
    if (!_adminProducts)
        _adminProducts = stored(ProductsVo::ENCRYPTED_ADMIN_LOCAL_KEY);
    // Callers use the result without a check, so a missing record gives an empty list, unlike with
    // the user's list.
    if (!_adminProducts)
        _adminProducts = std::make_shared<ProductsVo>();
    return _adminProducts;
}

std::shared_ptr<ProductsVo> ProductProxy::stored(const QString& key) const
{
    const auto record = _store.read(key);
    return record ? ProductsVo::createFromByteArray(*record) : nullptr;
}

bool ProductProxy::removeProductsData()
{
    // The delayed step of storeAnswer() then finds no list and starts no write.
    _products.reset();
    return _store.remove(ProductsVo::ENCRYPTED_LOCAL_KEY);
}

void ProductProxy::updateProductDownloaded(ProductVo& product)
{
    product.takePackage(product.newLastModified);
    product.isNew = true;
    storeProducts();
}

void ProductProxy::addProductToAdminList(const ProductVo& product)
{
    // A copy, so that clearing isNew leaves the user's product as it is.
    auto copy = product.clone();
    copy->isNew = false;
    getStoredAdminProductsData()->addProduct(std::move(copy));
    storeAdminProducts();
}

void ProductProxy::updateProductDatabinaryUpdated(ProductVo& product)
{
    product.takePackage(product.newLastModified);
    product.isNew = true;

    // The same book stands in the other list too, which would go on offering the update.
    for (const auto& list : { getStoredProductsData(), getStoredAdminProductsData() }) {
        // The user's list may be null here, the administrator's never is.
        if (const auto entry = list ? list->find(product.UIDProduct) : nullptr)
            entry->takePackage(product.newLastModified);
    }
    storeProducts();
    if (getStoredAdminProductsData()->find(product.UIDProduct))
        storeAdminProducts();
    else
        addProductToAdminList(product); // a book that was gone came back by its update
}

void ProductProxy::updateProductIsNew(ProductVo& product, bool isNew)
{
    product.isNew = isNew;
    storeProducts();
}

bool ProductProxy::removeProductFromDevice(ProductVo& product)
{
    // The package goes first: if it can't be removed, the entry stays in the administrator's list
    // and the book can still be found there.
    if (!product.removeDataBinary())
        return false;
    getStoredAdminProductsData()->removeProduct(product);
    storeAdminProducts();
    return true;
}

bool ProductProxy::storeProducts()
{
    // False also when no list is held, and then nothing is written.
    return _products && _store.write(ProductsVo::ENCRYPTED_LOCAL_KEY, _products->toByteArray());
}

bool ProductProxy::storeAdminProducts()
{
    return _adminProducts
        && _store.write(ProductsVo::ENCRYPTED_ADMIN_LOCAL_KEY, _adminProducts->toByteArray());
}

} // namespace library
