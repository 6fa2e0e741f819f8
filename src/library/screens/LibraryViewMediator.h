#pragma once

#include "library/Downloader.h"
#include "library/MediatorBase.h"
#include "library/ProductProxy.h"
#include "runtime/system/WakeLock.h"

namespace library {

class IProductDisplay;
class LibraryView;

// Asks for the user's books and does what is asked of one: loads or updates its package, tells about it,
// removes it, opens it. One transfer runs at a time; the application is disabled meanwhile.
class LibraryViewMediator : public MediatorBase {
public:
    inline static const QString MEDIATOR_NAME = QStringLiteral("LibraryViewMediator");

    explicit LibraryViewMediator(LibraryView& view);

    QStringList listNotificationInterests() const override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

private:
    using Act = void (LibraryViewMediator::*)();

    void onLoaded(const ProductsVo& products);
    void onLoadFailed(const QString& reason);
    void switchTo(bool grid);
    void onNetworkChange(bool isOnline);

    void listenToProducts();
    void on(runtime::EventType what, Act act); // a product event of the shown list

    void download();
    void update();
    void transfer(Act finished); // or says why not
    void askForNetwork(Act finished); // before the user reads that there is none
    void onProgress(const runtime::Event& event);
    void onDownloaded();
    void onUpdated();
    void onTransferFailed();
    void endTransfer();

    void showInformation();
    void askForRemoval();
    void remove();
    void read();

    IProductDisplay* display() const;

    LibraryView& _view;
    std::shared_ptr<ProductProxy> _products;
    std::shared_ptr<ProductVo> _active; // what is being done something with
    std::shared_ptr<Downloader> _downloader; // none: no transfer
    std::unique_ptr<runtime::WakeLock> _awake; // the device, during a transfer
    bool _isOnline;
    bool _awaitsNetwork; // nobody knows yet whether there is one
};

} // namespace library
