/*
 * Declares the view that is also the library's IApplication, through which header, screens and
 * popups are reached. Changes of mode or connection are stored and end in refreshHeader, while a
 * push goes through screenMaker to the navigator. The header's views are made in the constructor
 * and kept, so the accessors can hand out references.
 */
#pragma once

#include "library/IApplication.h"
#include "runtime/components/Button.h"
#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"
#include "runtime/popups/ViewNavigator.h"

namespace app {

// The application object: a header with its buttons above the navigator, which shows one screen at a time.
class Tessaro : public runtime::View, public library::IApplication {
public:
    // On the stage for as long as that lives.
    static std::shared_ptr<Tessaro> open(runtime::Stage& stage);
    // Public for the sake of make; open is the way in, since it also listens for the back key.
    Tessaro();

    // Dereferences the view's stage, so call it only while the application is on one.
    runtime::Stage& stage() const override { return *View::stage(); }
    runtime::View& gridBtn() const override { return *_gridBtn; }
    runtime::View& listBtn() const override { return *_listBtn; }
    runtime::View& refreshBtn() const override { return *_refreshBtn; }
    runtime::View& profilBtn() const override { return *_profilBtn; }
    runtime::View& menuBtn() const override { return *_menuBtn; }
    void setHeaderVisible(bool visible) override;
    void setAdminLabelVisible(bool visible) override;
    // Names the view's own method, which would otherwise be hidden by this one; onBack reads the
    // state.
    void setEnabled(bool enabled) override { View::setEnabled(enabled); }

    bool gridMode() const override { return _gridMode; }
    void setGridMode(bool grid) override;
    void setConnected(bool connected) override;

    Screen activeScreen() const override;
    void push(Screen screen, library::Payload data = {}) override;
    void popAll() override { _navigator->popAll(); }

    std::shared_ptr<runtime::Popup> makeErrorPopup(const QString& message) override;
    std::shared_ptr<runtime::Popup> makeLogoutPopup() override;
    std::shared_ptr<library::IGlobalMenu> makeMenu() override;

protected:
    void layOut(QSizeF size) override;

private:
    std::shared_ptr<runtime::Button> addHeaderButton(const char* name, const QString& look);
    runtime::ViewNavigator::Make screenMaker(Screen screen, const library::Payload& data);
    // Must be called after any change of _isConnected or _gridMode, for the buttons don't follow
    // by themselves.
    void refreshHeader();
    void onBack(runtime::Event& event);

    std::shared_ptr<runtime::Plate> _headerGroup;
    std::shared_ptr<runtime::View> _headerRow; // what stands in it
    std::shared_ptr<runtime::Label> _adminLbl;
    std::shared_ptr<runtime::Button> _gridBtn;
    std::shared_ptr<runtime::Button> _listBtn;
    std::shared_ptr<runtime::Button> _refreshBtn;
    std::shared_ptr<runtime::Button> _profilBtn;
    std::shared_ptr<runtime::Button> _menuBtn;
    std::shared_ptr<runtime::ViewNavigator> _navigator;
    // Set again whenever a library screen is made, from the flag it was pushed with.
    bool _gridMode = true;
    // While false, the profile button and those of the library are hidden on every screen.
    bool _isConnected = false;
};

} // namespace app
