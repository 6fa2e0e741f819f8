/*
 * Replaces the application's user interface by plain fields, so that a test can drive the library
 * and then read what it asked for. Setters store their last value, screens pile up in a list, and
 * popups and error texts are kept for inspection. The five buttons are real views on a stage of
 * its own, so listeners of the library can be attached to them and set off with click().
 */
#pragma once

#include "library/IApplication.h"

namespace library {

// An application object without screens: it writes down what the library makes it show.
class FakeApplication : public IApplication {
public:
    class Menu : public IGlobalMenu {
    public:
        void adminVisible(bool visible) override { hasAdminEntry = visible; }
        void setAdminLabel(const QString& text) override { adminLabel = text; }

        bool hasAdminEntry = false;
        QString adminLabel;
    };

    class Button : public runtime::View {
    public:
        // Nothing is drawn on these buttons, so the bounding box alone decides about a hit.
        bool hits(QPointF point) const override { return box().contains(point); }
    };

    runtime::Stage& stage() const override { return *_stage; }
    runtime::View& gridBtn() const override { return *_buttons[0]; }
    runtime::View& listBtn() const override { return *_buttons[1]; }
    runtime::View& refreshBtn() const override { return *_buttons[2]; }
    runtime::View& profilBtn() const override { return *_buttons[3]; }
    runtime::View& menuBtn() const override { return *_buttons[4]; }
    void setHeaderVisible(bool visible) override { hasHeader = visible; }
    void setAdminLabelVisible(bool visible) override { hasAdminLabel = visible; }
    void setEnabled(bool enabled) override { isEnabled = enabled; }
    bool gridMode() const override { return grid; }
    void setGridMode(bool isGrid) override { grid = isGrid; }
    void setConnected(bool connected) override { isConnected = connected; }

    // The top of the pile is the last entry, and an empty pile counts as Screen::None.
    Screen activeScreen() const override { return screens.isEmpty() ? Screen::None : screens.last(); }
    void push(Screen screen, Payload data) override
    {
        screens.append(screen);
        lastData = std::move(data);
    }
    // Only the pile is emptied; lastData keeps the payload of the latest push.
    void popAll() override { screens.clear(); }

    std::shared_ptr<runtime::Popup> makeErrorPopup(const QString& message) override
    {
        errors.append(message);
        return popup = std::make_shared<runtime::Popup>();
    }
    std::shared_ptr<runtime::Popup> makeLogoutPopup() override
    {
        return popup = std::make_shared<runtime::Popup>();
    }
    // Hands out the same menu at every call, unlike the popups, so a test can hold on to it and
    // see later changes.
    std::shared_ptr<IGlobalMenu> makeMenu() override { return menu; }

    // Goes straight to the view, without a pointer position or a hit test.
    void click(runtime::View& button) { button.dispatch(runtime::pointer::Click); }

    QList<Screen> screens;
    Payload lastData;
    std::shared_ptr<runtime::Popup> popup; // the last one
    std::shared_ptr<Menu> menu = std::make_shared<Menu>();
    QStringList errors;
    bool grid = true;
    bool isConnected = false;
    bool isEnabled = true;
    bool hasHeader = true;
    bool hasAdminLabel = false;

private:
    // Must stay above _buttons: members are initialised in the order of their declaration, and
    // makeButton() already uses the stage.
    std::shared_ptr<runtime::Stage> _stage = runtime::Stage::create({ 900, 600 });
    std::vector<std::shared_ptr<runtime::View>> _buttons{ makeButton(), makeButton(), makeButton(),
        makeButton(), makeButton() };
    std::shared_ptr<runtime::View> makeButton() { return _stage->content().make<Button>(); }
};

} // namespace library
