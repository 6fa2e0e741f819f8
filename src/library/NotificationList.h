#pragma once

#include <QString>

// The notifications of the library module, with what their body holds.
namespace library::NotificationList {

inline const QString STARTUP = QStringLiteral("commandStartup");
inline const QString STARTUP_SUCCESS = QStringLiteral("startupSuccess");
inline const QString STARTUP_FAILED = QStringLiteral("startupFailed");

inline const QString NETWORK_CHANGE = QStringLiteral("networkChange"); // bool: the service can be reached

inline const QString LOGIN
    = QStringLiteral("loginCommand"); // MirtCommandParams: login, pwd, acl_type, profil
inline const QString LOGIN_SUCCESS = QStringLiteral("loginSucces");
inline const QString LOGIN_FAILED = QStringLiteral("loginFailed");
inline const QString AUTO_LOGIN = QStringLiteral("autoLogin");
inline const QString LOGOUT = QStringLiteral("logoutCommand");
inline const QString LOGOUT_SUCCESS = QStringLiteral("logoutSuccess");
inline const QString LOGOUT_FAILED = QStringLiteral("logoutFailed"); // QString: an error text, or nothing

inline const QString LOAD_PRODUCT = QStringLiteral("loadProductCommand");
inline const QString LOAD_PRODUCTS_SUCCESS = QStringLiteral("loadProductSuccess"); // ProductsVo
inline const QString LOAD_PRODUCTS_FAILED = QStringLiteral("loadProductFailed"); // QString, or nothing
inline const QString REFRESH_PRODUCTS = QStringLiteral("refreshProducts");

inline const QString SWITCH_DISPLAY_MODE = QStringLiteral("switchDisplayMode"); // bool: true for the list
inline const QString DISABLE_APP = QStringLiteral("disableApp"); // bool
inline const QString READ_PRODUCT = QStringLiteral("readProduct"); // ProductVo
inline const QString BACK_TO_LIBRARY = QStringLiteral("backToLibrary");

} // namespace library::NotificationList
