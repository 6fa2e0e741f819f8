/*
 * Serves the engine's requests for what lies around the book: web panel, calculator, printing,
 * external player, loading view and virtual classes. listenTo connects the requests to their
 * methods, and close puts away the panel and the calculator. The calculator and the loading view
 * belong to the shared HostScreen, while alerts open on the host. The network's state decides
 * whether the virtual classes are shown, and its return makes them update their work.
 */
#include "reader/ToolAnswers.h"

#include "engine/dialogs/CustomAlert.h"
#include "engine/events/BookApplicationEvent.h"
#include "reader/DeviceScreen.h"
#include "reader/tools/ExternalPlayer.h"
#include "reader/tools/Printer.h"
#include "runtime/views/Stage.h"

using namespace runtime;
using engine::BookApplicationEvent;
namespace notice = engine::notice;

namespace reader {

ToolAnswers::ToolAnswers(View& host, std::shared_ptr<HostScreen> screen, Folders folders)
    : _host(host)
    , _screen(std::move(screen))
    , _folders(std::move(folders))
    , _webPanel(host)
{
    const auto device = DeviceScreen::of(PlatformInfo::current());
    _webPanel.setScreen(device.curScaleFactor, device.paddingTop);
    _network.listen(Reachability::CHANGE, this, &ToolAnswers::onNetworkChange);
}

void ToolAnswers::onNetworkChange()
{
    // The classes view exists only while a book is open, but the network may change at any time.
    // Going offline needs no action.
    if (_network.isOnline() && _screen->vcView())
        _screen->vcView()->updateWork();
}

void ToolAnswers::listenTo(EventDispatcher& engine)
{
    engine.listen(BookApplicationEvent::OPEN_EXTERNAL_PLAYER_REQUEST, this, &ToolAnswers::openExternalPlayer);
    engine.listen(notice::OpenWebView, this, &ToolAnswers::openWebView);
    engine.listen(notice::CloseWebView, this, &ToolAnswers::closeWebView);
    engine.listen(BookApplicationEvent::CLOSE_CALCULATOR, this, &ToolAnswers::closeCalculator);
    engine.listen(BookApplicationEvent::OPEN_CALCULATOR, this, &ToolAnswers::openCalculator);
    engine.listen(BookApplicationEvent::TOGGLE_CALCULATOR, this, &ToolAnswers::toggleCalculator);
    engine.listen(notice::PrintRequest, this, &ToolAnswers::print);
    engine.listen(notice::ShowLoadingProgress, this, &ToolAnswers::showLoadingProgress);
    engine.listen(notice::HideLoadingProgress, this, &ToolAnswers::hideLoadingProgress);
    engine.listen(notice::VirtualClassesRequest, this, &ToolAnswers::openVirtualClasses);
}

void ToolAnswers::close()
{
    closeWebView();
    closeCalculator();
}

void ToolAnswers::openWebView(Event& event)
{
    // The folders are asked for at each opening, so that the panel gets those valid at that
    // moment.
    _webPanel.open(event.info(), _folders());
}

void ToolAnswers::openCalculator()
{
    // One calculator at a time: a second request leaves the open one as it is.
    if (_calc)
        return;
    _calc = std::make_shared<Calc>();
    _calc->wish({ .right = 100, .verticalCenter = 0 });
    _calc->listen(Calc::CLOSE, this, &ToolAnswers::closeCalculator);
    _screen->addTool(_calc);
}

void ToolAnswers::closeCalculator()
{
    // The member is emptied first, so a repeated close does nothing and toggleCalculator opens a
    // new one. The local pointer keeps the calculator alive until it is removed.
    if (const auto calc = std::exchange(_calc, nullptr))
        calc->removeFromParent();
}

void ToolAnswers::toggleCalculator()
{
    if (_calc)
        closeCalculator();
    else
        openCalculator();
}

void ToolAnswers::print()
{
    printer::ask(_host);
}

void ToolAnswers::openExternalPlayer(Event& event)
{
    // The user hears only of a failure.
    if (!externalPlayer::open(event.info()["source"].toText()))
        std::make_shared<engine::CustomAlert>("Ce document ne peut pas être ouvert sur cet appareil.")
            ->open(_host, true);
}

void ToolAnswers::openVirtualClasses()
{
    // No check for the view here: a book must be open when this is called.
    if (_network.isOnline())
        return _screen->vcView()->show();
    _screen->setLoading(true);
    // The known state may be out of date, so the network is asked again before the user is turned
    // away. The loading view stays up until the answer, whichever it is.
    _network.askAgain(*this, [this](bool isOnline) {
        _screen->setLoading(false);
        if (!_screen->vcView())
            return; // the book was left
        // Starts over, and gets to the view if isOnline now agrees with the answer; otherwise the
        // network is asked once more.
        if (isOnline)
            return openVirtualClasses();
        const auto notice = std::make_shared<engine::CustomAlert>(
            "Pour utiliser la classe virtuelle, il est nécessaire d'être connecté à internet. "
            "Actuellement, le réseau est inaccessible.");
        notice->open(_host, true);
    });
}

void ToolAnswers::showLoadingProgress()
{
    _screen->setLoading(true);
    // Without a stage there is nothing to draw on yet, and the loading view is just marked
    // visible.
    if (_host.stage())
        _host.stage()->showNow(); // what follows may hold everything up
}

} // namespace reader
