#pragma once

#include "library/IApplication.h"
#include "library/MirtFacade.h"
#include "library/UserVo.h"
#include "runtime/system/EncryptedStore.h"

namespace library {

class ProductVo;

// The one facade of the library module, with the state that its screens and commands share.
class ApplicationFacade : public MirtFacade {
public:
    static ApplicationFacade& getInstance(); // made by the first call
    static void release(); // at the end of the application, before the platform goes

    // Shows the first screen before it returns.
    void startup(IApplication& application);

    // The address with which the platform opened the application, or opened it again: may sign a user in.
    void invoke(const QStringList& arguments);

    void showErrorPopup(const QString& text); // in place of an open one with the same text
    void showPopup(const std::shared_ptr<runtime::Popup>& popup, bool modal = true); // over the application

    runtime::Stage* stage() const { return _application ? &_application->stage() : nullptr; }
    QString aspect() const; // "landscape" or "portrait"

    const QString PLAX_PUBLIC_URL_PPROD; // the base address of the publisher's web service

    bool networkAvailable = false; // each change is announced by "networkChange"
    int loginsUnderWay = 0; // that the service hasn't answered yet
    std::shared_ptr<UserVo> currentUser;
    std::shared_ptr<UserVo> lastConnectedUser; // set aside while the administration mode is on
    std::shared_ptr<ProductVo> openBook; // being read: the library comes back where it stands

    // Of the launch address; kept until somebody signs out.
    QString autoLogin;
    QString autoPassword;
    QString autoProfil;
    bool hasAutoLogin() const
    {
        return !autoLogin.isEmpty() && !autoPassword.isEmpty() && !autoProfil.isEmpty();
    }

    void forgetAutoLogin() { autoLogin = autoPassword = autoProfil = QString(); }

    bool hasRemoveRight() const { return _hasRemoveRight; } // whether products may offer to be removed
    void setHasRemoveRight(bool hasRemoveRight) { _hasRemoveRight = hasRemoveRight; }

private:
    ApplicationFacade();
    ~ApplicationFacade() override;
    void initializeModel();
    void initializeController();
    void onNetworkChange();

    runtime::EncryptedStore _store;
    IApplication* _application = nullptr;
    QHash<QString, std::weak_ptr<runtime::Popup>> _errorPopups; // by their texts
    bool _hasRemoveRight = false;
};

} // namespace library
