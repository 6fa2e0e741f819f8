/*
 * Draws the window's bar, while the page itself is asked for and ended by events. New data first
 * renews the skin state and then, in a deferred call, requests the web view. The address decides
 * whether the browser button is there, and the print flag picks the variant of the state.
 */
#include "engine/players/browser/BrowserView.h"

#include "engine/players/frame/WindowSkin.h"
#include "engine/players/sets/FavoriteButton.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/system/OtherApplications.h"

using namespace runtime;

namespace engine {
namespace {

class BrowserViewDefaultSkin : public WindowSkin {
    void build() override
    {
        WindowSkin::build();
        // The browser button belongs to both states of this group, so it stays with or without
        // printing.
        stateGroup("showBrowserButtonStates", { "showBrowserButton", "showBrowserButtonWithPrint" });
        stateGroup("withPrintStates", { "normalWithPrint", "showBrowserButtonWithPrint" });
        offer("favoriteButton", tools().make<players::FavoriteButton>());
        partIn<Button>(
            { "showBrowserButtonStates" }, "browserButton",
            [](Button& button) {
                button.setSkinName("BrowserButtonSkin");
                button.setToolTip("Ouvrir dans le navigateur");
            },
            &tools());
    }
};

void addBrowserSkins()
{
    once([] {
        looks::add({ looks::onBar("BrowserButtonSkin", "web") });
        skins::add<BrowserViewDefaultSkin>("BrowserViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "BrowserView", "BrowserViewDefaultSkin" } });
    });
}

} // namespace

BrowserView::BrowserView()
{
    addBrowserSkins();
}

void BrowserView::setShowPrintButton(bool shows)
{
    _showPrintButton = shows;
    invalidateSkinState();
}

void BrowserView::partAdded(const PartSlot& part)
{
    WindowView::partAdded(part);
    if (part == browserButton)
        browserButton->listen(pointer::Click, this,
            [this] { OtherApplications::current().openInBrowser(data()["source"].toText()); });
}

void BrowserView::showData()
{
    invalidateSkinState();
    callLater([this] { openWebView(); });
}

void BrowserView::openWebView()
{
    // The call was deferred, so the view may have left the stage or had its data set to null
    // meanwhile; then nothing is opened.
    if (stage() && data()["source"].isTruthy())
        dispatch(BookApplicationEvent(notice::OpenWebView, data(), true));
}

void BrowserView::dispose()
{
    // The mediator calls this before it removes the view, while the event can still bubble up from
    // it.
    dispatchBubbling(notice::CloseWebView);
}

bool BrowserView::isOfTheNet() const
{
    // Takes in http and https; a local file or an empty address gives false, and so no browser
    // button.
    return data()["source"].toText().startsWith("http");
}

QString BrowserView::skinState() const
{
    if (isOfTheNet())
        return _showPrintButton ? "showBrowserButtonWithPrint" : "showBrowserButton";
    return _showPrintButton ? "normalWithPrint" : "normal";
}

} // namespace engine
