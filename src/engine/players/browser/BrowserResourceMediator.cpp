/*
 * Decides where a page or file opens only when its address has come. For a page, take refuses it,
 * hands it to the system's browser, or makes the window and lets the base class fill it. A file
 * goes out as a request event without any view. Where no window was made, RESOURCE_CLOSED is sent
 * from here, as the base close does nothing without a view.
 */
#include "engine/players/browser/BrowserResourceMediator.h"

#include "engine/players/browser/BrowserView.h"
#include "engine/requests/BrowserDataRequest.h"
#include "engine/requests/ExternalResourceDataRequest.h"
#include "runtime/system/OtherApplications.h"
#include "runtime/system/PlatformInfo.h"

using namespace runtime;

namespace engine {

using Tell = BookApplicationEvent;

BrowserResourceMediator::BrowserResourceMediator()
    : PlayerMediator(
        std::make_shared<DataController<BrowserDataRequest>>(Tell::SWF_DATA_RESULT), Tell::SWF_DATA_RESULT)
{
}

// A page that is still open is closed under its own name.
void BrowserResourceMediator::open(const Value& play)
{
    close();
    controller().setData(play);
}

void BrowserResourceMediator::take(const Value& page)
{
    if (!isThere(page["source"])) {
        reportClosed();
        return sayMissing();
    }
    if (page["forceExternal"].toBool() && !PlatformInfo::current().isTablet()) {
        OtherApplications::current().openInBrowser(page["source"].toText());
        return reportClosed();
    }
    // The window must exist first, because the base take returns at once without a view.
    show();
    PlayerMediator::take(page);
}

void BrowserResourceMediator::reportClosed()
{
    dispatch(Tell(Tell::RESOURCE_CLOSED, closingInfo(), true));
}

std::shared_ptr<PlayerView> BrowserResourceMediator::makeView() const
{
    auto view = std::make_shared<BrowserView>();
    view->setShowPrintButton(_isPrintable);
    return view;
}

ExternalResourceMediator::ExternalResourceMediator()
    : PlayerMediator(std::make_shared<DataController<ExternalResourceDataRequest>>(Tell::SWF_DATA_RESULT),
        Tell::SWF_DATA_RESULT)
{
}

void ExternalResourceMediator::take(const Value& file)
{
    // Sent whether the file was found or not, as no window will close later to tell it.
    dispatch(Tell(Tell::RESOURCE_CLOSED, closingInfo(), true));
    if (file["source"].isTruthy())
        dispatch(Tell(Tell::OPEN_EXTERNAL_PLAYER_REQUEST, file, true));
    else
        sayMissing();
}

} // namespace engine
