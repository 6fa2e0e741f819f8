/*
 * Builds the header and the navigator and switches between screens. A push chooses a maker for the
 * screen, clears or replaces what the navigator holds and hands the maker over. When a screen
 * becomes active, the navigator's event leads to refreshHeader, which shows the buttons that suit
 * the screen, the mode and the connection. The active screen isn't stored but read from the type
 * of the navigator's view.
 */
#include "app/Tessaro.h"

#include "library/ProductVo.h"
#include "library/screens/AboutView.h"
#include "library/screens/BitmapButton.h"
#include "library/screens/ErrorPopUp.h"
#include "library/screens/GlobalMenu.h"
#include "library/screens/HelpView.h"
#include "library/screens/LibraryView.h"
#include "library/screens/LoginView.h"
#include "library/screens/LogoutPopUp.h"
#include "library/screens/ReaderView.h"
#include "runtime/components/Icon.h"

using namespace runtime;

namespace app {
namespace {

constexpr double HeaderPart = 0.1; // of the height
constexpr double HeaderButton = 48;
constexpr double ReferenceSide = 768; // of a window, the shorter one; in larger windows the buttons grow

// The pages of information lie over another screen, to which the user returns.
bool isPage(Tessaro::Screen screen)
{
    return screen == Tessaro::Screen::About || screen == Tessaro::Screen::Help;
}

} // namespace

std::shared_ptr<Tessaro> Tessaro::open(Stage& stage)
{
    auto application = stage.content().make<Tessaro>();
    // Done here because the constructor isn't given a stage.
    stage.listen(key::Back, application.get(), &Tessaro::onBack);
    return application;
}

Tessaro::Tessaro()
{
    fillParent();
    _navigator = make<ViewNavigator>();
    // Keeps the header in step with the screen, so neither push nor onBack has to refresh it.
    _navigator->listen(screen::Activate, this, &Tessaro::refreshHeader, { .capture = true });

    _headerGroup = make<Plate>(theme::Graphite);
    _headerGroup->setName("headerGroup");
    _headerRow = _headerGroup->make<View>();
    _headerRow->setLayout(row({ .gap = theme::Step, .padding = { 24, 0, 16, 0 }, .across = Align::Center }));
    _headerRow->make<Icon>("library", 32, theme::Accent);
    _headerRow->make<Label>("Tessaro", 24, theme::OnGraphite)->setWeight(QFont::Bold);
    _adminLbl = _headerRow->make<Label>("Administration de l'appareil", theme::BodyText, theme::Pressed);
    // An empty view that asks for the whole width takes up the free space and moves the buttons
    // after it to the far end.
    _headerRow->make<View>()->wish({ .percentWidth = 100 });
    _gridBtn = addHeaderButton("gridBtn", "GridMenuButton");
    _listBtn = addHeaderButton("listBtn", "ListMenuButton");
    _refreshBtn = addHeaderButton("refreshBtn", "RefreshMenuButton");
    _profilBtn = addHeaderButton("profilBtn", "ProfilMenuButton");
    _menuBtn = addHeaderButton("menuBtn", "GlobalMenuButton");
    setAdminLabelVisible(false);
    // Not connected yet, so this hides all the buttons but the menu, which it doesn't touch.
    refreshHeader();
}

std::shared_ptr<Button> Tessaro::addHeaderButton(const char* name, const QString& look)
{
    auto button = _headerRow->make<library::BitmapButton>(name, look);
    button->resizeTo(HeaderButton, HeaderButton);
    return button;
}

void Tessaro::layOut(QSizeF size)
{
    // A tenth of the height, but at least a button: a height of 700 gives 70, one of 400 gives 48
    // and not 40. A hidden header takes nothing, which leaves the whole height to the navigator.
    const auto header = _headerGroup->isVisible() ? std::max(size.height() * HeaderPart, HeaderButton) : 0;
    // At least 1, so buttons don't shrink in small windows: 1024 by 700 gives 1, 2048 by 1536
    // gives 2.
    const auto scale = std::max(1.0, std::min(size.width(), size.height()) / ReferenceSide);
    _headerRow->setScale(scale);
    // Divided by the scale that enlarges it again, so the row covers the header exactly. At scale
    // 2 a header of 2048 by 153.6 holds a row of 1024 by 76.8.
    _headerRow->resizeTo(size.width() / scale, header / scale);
    place(*_headerGroup, { 0, 0, size.width(), header });
    place(*_navigator, { 0, header, size.width(), size.height() - header });
}

void Tessaro::setHeaderVisible(bool visible)
{
    _headerGroup->setVisible(visible);
    // The navigator's place depends on whether the header is visible, so it must be laid out
    // again.
    invalidateLayout();
}

void Tessaro::setAdminLabelVisible(bool visible)
{
    _adminLbl->show(visible);
}

// Changes the button on offer, not the screen: a library view gets its mode when screenMaker's
// function makes it.
void Tessaro::setGridMode(bool grid)
{
    _gridMode = grid;
    refreshHeader();
}

void Tessaro::setConnected(bool connected)
{
    _isConnected = connected;
    refreshHeader();
}

void Tessaro::refreshHeader()
{
    // A page of information hides the library's buttons although the user is still connected.
    const bool hasLibrary = _isConnected && !isPage(activeScreen());
    // Of the two ways to show the library, the other one is offered.
    _gridBtn->show(hasLibrary && !_gridMode);
    _listBtn->show(hasLibrary && _gridMode);
    _refreshBtn->show(hasLibrary);
    _profilBtn->show(_isConnected);
}

Tessaro::Screen Tessaro::activeScreen() const
{
    // Asked anew at each call, so the answer stays right after a back. A null pointer fails every
    // cast and ends as None.
    const auto* active = _navigator->active();
    if (dynamic_cast<const library::LibraryView*>(active))
        return Screen::Library;
    if (dynamic_cast<const library::LoginView*>(active))
        return Screen::Login;
    if (dynamic_cast<const library::ReaderView*>(active))
        return Screen::Reader;
    if (dynamic_cast<const library::AboutView*>(active))
        return Screen::About;
    return dynamic_cast<const library::HelpView*>(active) ? Screen::Help : Screen::None;
}

void Tessaro::push(Screen screen, library::Payload data)
{
    const auto make = screenMaker(screen, data);

    // One page of information takes the other's place, so that back leads to the screen beneath
    // and not through About and Help in turn.
    if (isPage(screen) && isPage(activeScreen()))
        return _navigator->replace(make);
    // Any other screen starts afresh, with nothing beneath it to go back to.
    if (!isPage(screen))
        _navigator->popAll();
    _navigator->push(make);
}

// Gives a function and not a view, so that the navigator can make the screen again later. What it
// needs is taken out of data now and captured by value, as data is only a reference. The library's
// function also holds this and must not outlive the application.
ViewNavigator::Make Tessaro::screenMaker(Screen screen, const library::Payload& data)
{
    switch (screen) {
    case Screen::Library:
        return [this, grid = data.flag()] {
            setGridMode(grid); // also when the screen comes back with its first value
            return std::make_shared<library::LibraryView>(grid);
        };
    case Screen::Reader:
        return [product = data.object<library::ProductVo>()] {
            return std::make_shared<library::ReaderView>(product);
        };
    case Screen::About:
        return [] {
            return std::make_shared<library::AboutView>();
        };
    case Screen::Help:
        return [] {
            return std::make_shared<library::HelpView>();
        };
    // Login, and any value without a case of its own.
    default:
        return [] {
            return std::make_shared<library::LoginView>();
        };
    }
}

void Tessaro::onBack(Event& event)
{
    // A disabled application swallows the key without asking the navigator. Otherwise the key is
    // taken only if the navigator could go back; if not, its default action goes ahead.
    if (!isEnabled() || _navigator->back())
        event.preventDefault();
}

std::shared_ptr<Popup> Tessaro::makeErrorPopup(const QString& message)
{
    return std::make_shared<library::ErrorPopUp>(message);
}

std::shared_ptr<Popup> Tessaro::makeLogoutPopup()
{
    return std::make_shared<library::LogoutPopUp>();
}

std::shared_ptr<library::IGlobalMenu> Tessaro::makeMenu()
{
    return std::make_shared<library::GlobalMenu>();
}

} // namespace app
