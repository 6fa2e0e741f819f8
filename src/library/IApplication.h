#pragma once

#include "library/IGlobalMenu.h"
#include "library/Payload.h"
#include "runtime/views/Stage.h"

namespace library {

// What the library asks of the application object: the header with its buttons, the navigator of the
// screens and the popups that only the screens can make.
class IApplication {
public:
    enum class Screen {
        None,
        Login,
        Library, // pushed with a flag: true for the grid, false for the list
        Reader, // pushed with a ProductVo
        About,
        Help,
    };

    virtual ~IApplication() = default;

    virtual runtime::Stage& stage() const = 0;

    // The header and its buttons, of which the library hears the clicks.
    virtual runtime::View& gridBtn() const = 0;
    virtual runtime::View& listBtn() const = 0;
    virtual runtime::View& refreshBtn() const = 0;
    virtual runtime::View& profilBtn() const = 0;
    virtual runtime::View& menuBtn() const = 0;
    virtual void setHeaderVisible(bool visible) = 0; // 10 % of the height, or nothing at all
    virtual void setAdminLabelVisible(bool visible) = 0;
    virtual void setEnabled(bool enabled) = 0; // the whole application

    // What the library shows or will show: true for the grid. Of the two buttons only the one that
    // switches is seen. A library screen that comes back with the value it was first pushed with says so
    // here.
    virtual bool gridMode() const = 0;
    virtual void setGridMode(bool grid) = 0;
    virtual void setConnected(bool connected) = 0;

    virtual Screen activeScreen() const = 0;
    virtual void push(Screen screen, Payload data = {}) = 0;
    // Leaves no screen behind, and nobody registered for the one that was shown.
    virtual void popAll() = 0;

    virtual std::shared_ptr<runtime::Popup> makeErrorPopup(const QString& message) = 0;
    virtual std::shared_ptr<runtime::Popup> makeLogoutPopup() = 0; // closes with a commit for yes
    virtual std::shared_ptr<IGlobalMenu> makeMenu() = 0;
};

} // namespace library
