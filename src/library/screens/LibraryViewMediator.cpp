/*
 * Stands between LibraryView and the rest of the application: notifications become products and
 * notices, and what the user asks of a book becomes an act. on() puts the book into _active before
 * it runs the act, and each act lets go of it when it is done, a removal at the closing of its
 * popup, a transfer in endTransfer. A transfer passes the checks for network and availability,
 * then the downloader's events lead to completion or failure, and both finish in endTransfer.
 * onRegister starts the listening, onRemove ends it together with a running transfer.
 */
#include "library/screens/LibraryViewMediator.h"

#include "library/ApplicationFacade.h"
#include "library/ErrorMessage.h"
#include "library/NetworkMonitor.h"
#include "library/NotificationList.h"
#include "library/UserProxy.h"
#include "library/screens/InfoPopUp.h"
#include "library/screens/LibraryView.h"
#include "library/screens/ProductRenderer.h"
#include "library/screens/RemovePopUp.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace library {
namespace {

const QString NotLoaded = QStringLiteral("Les manuels n'ont pas pu être chargés.");
const QString NoProducts = QStringLiteral("Aucun produit dans la bibliothèque.");
const QString Available = QStringLiteral("HTTP/1.1 200 OK");

ApplicationFacade& facade()
{
    return ApplicationFacade::getInstance();
}

void limitWidth(Popup& popup)
{
    // Three quarters of the stage as it is now: 600 on a stage 800 wide.
    popup.wish({ .maxWidth = facade().stage()->width() * 3 / 4 });
}

} // namespace

// While the monitor has not answered, _awaitsNetwork is true, and onNetworkChange loads the list
// once more if the first answer is that there is a network.
LibraryViewMediator::LibraryViewMediator(LibraryView& view)
    : MediatorBase(MEDIATOR_NAME)
    , _view(view)
    , _products(facade().retrieveProxy<ProductProxy>())
    , _isOnline(facade().networkAvailable)
    , _awaitsNetwork(!NetworkMonitor::getInstance().hasAnswered())
{
    facade().setHasRemoveRight(true);
}

QStringList LibraryViewMediator::listNotificationInterests() const
{
    using namespace NotificationList;
    return { LOAD_PRODUCTS_FAILED, LOAD_PRODUCTS_SUCCESS, REFRESH_PRODUCTS, SWITCH_DISPLAY_MODE,
        NETWORK_CHANGE };
}

void LibraryViewMediator::handleNotification(const Notification& notification)
{
    using namespace NotificationList;
    const auto& [name, body] = notification;
    if (name == LOAD_PRODUCTS_SUCCESS) {
        if (const auto products = body.object<ProductsVo>())
            onLoaded(*products);
    } else if (name == LOAD_PRODUCTS_FAILED) {
        onLoadFailed(body.text());
    } else if (name == REFRESH_PRODUCTS) {
        if (_view.notice() != NoProducts) // which stays true until there are some
            _view.setNotice(LibraryView::Loading);
        sendNotification(LOAD_PRODUCT);
    } else if (name == SWITCH_DISPLAY_MODE) {
        // The flag is true for rows while switchTo expects true for the grid, hence the negation.
        switchTo(!body.flag());
    } else if (name == NETWORK_CHANGE) {
        onNetworkChange(body.flag());
    }
}

void LibraryViewMediator::onRegister()
{
    listenToProducts();
    if (const auto known = _products->knownProducts())
        onLoaded(*known); // the service may take its time
    // Comes after the known products, since reveal finds only what the view already holds. The
    // exchange clears openBook, so the next registration doesn't scroll to it again.
    if (const auto book = std::exchange(facade().openBook, nullptr))
        _view.reveal(*book);
    sendNotification(NotificationList::LOAD_PRODUCT);
}

void LibraryViewMediator::onRemove()
{
    _view.list().unlistenAll(this);
    if (!_downloader)
        return;
    _downloader->externalError(); // nobody would hear its end, nor enable the application again
    endTransfer();
}

// ---- The list

void LibraryViewMediator::onLoaded(const ProductsVo& products)
{
    if (products.list.empty())
        return _view.setNotice(NoProducts);
    _view.setProducts(products.list);
    _view.setNotice({});
}

void LibraryViewMediator::onLoadFailed(const QString& reason)
{
    facade().showErrorPopup(reason.isEmpty() ? ErrorMessage::ERRROR_8 : reason);
    // Books that are already shown stay, and only the notice goes; the failure itself is told by
    // the popup.
    _view.setNotice(_view.hasProducts() ? QString() : NotLoaded);
}

void LibraryViewMediator::switchTo(bool grid)
{
    // Has to come before setGrid: list() follows the state, so afterwards the old list would keep
    // its listeners.
    _view.list().unlistenAll(this);
    _view.setGrid(grid);
    listenToProducts();
}

void LibraryViewMediator::listenToProducts()
{
    on(productEvent::DOWNLOAD_PRODUCT, &LibraryViewMediator::download);
    on(productEvent::UPDATE_PRODUCT, &LibraryViewMediator::update);
    on(productEvent::REMOVE_PRODUCT, &LibraryViewMediator::askForRemoval);
    on(productEvent::INFO_PRODUCT, &LibraryViewMediator::showInformation);
    on(productEvent::READ_PRODUCT, &LibraryViewMediator::read);
}

void LibraryViewMediator::on(EventType what, Act act)
{
    const auto run = [this, act](Event& event) {
        // A display without a product is ignored, so an act can rely on _active being set when it
        // starts.
        if (const auto* display = event.targetAs<IProductDisplay>(); display && display->product()) {
            _active = display->product();
            (this->*act)();
        }
    };
    // Product events don't bubble, so the list above the display hears them only in the capture
    // phase.
    _view.list().listen(what, this, run, { .capture = true });
}

IProductDisplay* LibraryViewMediator::display() const
{
    // Looked up anew each time, because scrolling or switching can take the display away during a
    // transfer. Callers test for null; the state kept in the product doesn't depend on it.
    return _active ? _view.displayOf(*_active) : nullptr;
}

// ---- Packages

void LibraryViewMediator::download()
{
    // Runs the same transfer as an update; only the act at completion differs.
    transfer(&LibraryViewMediator::onDownloaded);
}

void LibraryViewMediator::update()
{
    // The old package stays until the new one is complete.
    transfer(&LibraryViewMediator::onUpdated);
}

void LibraryViewMediator::askForNetwork(Act finished)
{
    // Moves the book out of _active into the function, which keeps it alive and leaves _active
    // free while the answer is awaited. If the user has begun something with another book by then,
    // this request is dropped.
    const auto go = [this, finished, product = std::exchange(_active, nullptr)](bool isOnline) {
        if (!isOnline)
            return facade().showErrorPopup(ErrorMessage::ERRROR_9);
        if (_active)
            return; // the user has turned to another book
        _active = product;
        transfer(finished);
    };
    NetworkMonitor::getInstance().askAgain(*this, go);
}

void LibraryViewMediator::transfer(Act finished)
{
    if (!_isOnline)
        return askForNetwork(finished);
    // The whole status line has to match. Any other text, an empty one included, ends here, before
    // the application is disabled, so there is nothing to undo except _active.
    if (_active->DataBinaryHeader != Available) {
        _active.reset();
        return facade().showErrorPopup(ErrorMessage::ERRROR_10);
    }

    _downloader = std::make_shared<Downloader>();
    _downloader->listen(Downloader::PROGRESS, this, &LibraryViewMediator::onProgress);
    _downloader->listen(Downloader::COMPLETE, this, [this, finished] { (this->*finished)(); });
    _downloader->listen(Downloader::DOWNLOAD_ERROR, this, &LibraryViewMediator::onTransferFailed);

    // The product gets the state as well as the display, so it is kept even when the book has no
    // row at the moment.
    _active->isDownloading = true;
    _active->setDownloadProgress(0);
    if (auto* shown = display()) {
        shown->setDownloadProgress(0);
        shown->setIsDownloading(true);
    }
    _awake = std::make_unique<WakeLock>("Téléchargement d'un manuel");
    // Done before the download starts, so that even an end that comes at once enables the
    // application after this and not before.
    sendNotification(NotificationList::DISABLE_APP, true);
    _downloader->download(_active->URL, _active->packageFile());
}

void LibraryViewMediator::onProgress(const Event& event)
{
    const auto total = event.info()["bytesTotal"].toNumber();
    // The fraction is cut off: 1500 of 4000 bytes give 37. An unknown or zero total gives 0
    // instead of a division by zero.
    const auto percent = total > 0 ? int(100 * event.info()["bytesLoaded"].toNumber() / total) : 0;
    _active->setDownloadProgress(percent);
    if (auto* shown = display())
        shown->setDownloadProgress(percent);
}

void LibraryViewMediator::onDownloaded()
{
    // The proxy is told first, because endTransfer clears _active.
    _products->updateProductDownloaded(*_active);
    _products->addProductToAdminList(*_active);
    endTransfer();
}

void LibraryViewMediator::onUpdated()
{
    _products->updateProductDatabinaryUpdated(*_active);
    endTransfer();
}

void LibraryViewMediator::onTransferFailed()
{
    // Read nothing from _active after this. The application is enabled again before the popup
    // appears.
    endTransfer();
    facade().showErrorPopup(ErrorMessage::ERRROR_11);
}

void LibraryViewMediator::endTransfer()
{
    // Needs _active, so it may be called only while a transfer runs, and once for each. The
    // display has to be told before _active is cleared, since display() finds it by that book.
    _active->isDownloading = false;
    if (auto* shown = display()) {
        shown->setIsDownloading(false);
        shown->setIsDownloaded(_active->downloaded()); // what is really there, after a failure as well
    }
    sendNotification(NotificationList::DISABLE_APP, false);
    _active.reset();
    _downloader.reset();
    _awake.reset();
}

void LibraryViewMediator::onNetworkChange(bool isOnline)
{
    // The exchange below stands first in its condition, so the first answer ends the waiting
    // whatever it says: after a first "offline", a later "online" doesn't load the list from here.
    _isOnline = isOnline;
    // The list that was asked for before came from the device.
    if (std::exchange(_awaitsNetwork, false) && isOnline)
        sendNotification(NotificationList::LOAD_PRODUCT);
    // Only the loss of the network during a transfer goes on from here; it is then ended like a
    // failed one, with its message.
    if (isOnline || !_downloader)
        return;
    _downloader->externalError();
    onTransferFailed();
}

// ---- Information, removal, reading

void LibraryViewMediator::showInformation()
{
    auto popup = std::make_shared<InfoPopUp>(*_active);
    limitWidth(*popup);
    facade().showPopup(popup);
    // The popup has read the book in its constructor, so it can be let go while the popup is still
    // open.
    _active.reset();
}

void LibraryViewMediator::askForRemoval()
{
    const auto user = facade().currentUser;
    // Nobody logged in counts like a user who is no administrator: authentication is asked for.
    const bool needAuthent = !user || user->profil != UserProxy::PROFIL_ADMIN;
    auto popup = std::make_shared<RemovePopUp>(*_active, needAuthent);
    // _active stays set as long as the popup is open, because remove() works on it; it is cleared
    // at closing, whether the user agreed or not.
    popup->listen(popup::Close, this, [this](Event& event) {
        if (event.info()["commit"].toBool())
            remove();
        _active.reset();
    });
    limitWidth(*popup);
    facade().showPopup(popup);
}

void LibraryViewMediator::remove()
{
    if (!_products->removeProductFromDevice(*_active))
        return; // it is still there, and is shown so
    if (_active->isNew)
        _products->updateProductIsNew(*_active, false);
    // Told before the book may leave the view below, as displayOf could not find it afterwards.
    if (auto* shown = display())
        shown->setIsDownloaded(false);
    const auto user = facade().currentUser;
    // For an administrator the book disappears from the view, and the notice follows when it was
    // the last. For others it stays, shown as not downloaded.
    if (user && user->profil == UserProxy::PROFIL_ADMIN) {
        _view.removeProduct(*_active);
        if (!_view.hasProducts())
            _view.setNotice(NoProducts);
    }
}

void LibraryViewMediator::read()
{
    // Taken out at once, so _active is free on each way out, also when the package isn't there and
    // nothing is opened.
    const auto product = std::exchange(_active, nullptr);
    if (!product->downloaded())
        return;
    if (product->isNew) {
        _products->updateProductIsNew(*product, false);
        _view.refreshButtons();
    }
    _view.setVisible(false);
    // onRegister reads this to scroll back to the book when the library is next registered.
    facade().openBook = product;
    sendNotification(NotificationList::READ_PRODUCT, product);
}

} // namespace library
