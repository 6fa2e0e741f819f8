#pragma once

#include "reader/HostScreen.h"
#include "reader/tools/Calc.h"
#include "reader/tools/WebPanel.h"
#include "runtime/system/Reachability.h"

namespace reader {

// What the engine asks the host to do, in place of telling it something: web pages, the calculator, prints,
// files for other applications, the virtual classes and the loading view.
class ToolAnswers : public runtime::Owner {
public:
    // Gives the folders in which a web page may be read.
    using Folders = std::function<QStringList()>;

    ToolAnswers(runtime::View& host, std::shared_ptr<HostScreen> screen, Folders folders);

    void listenTo(runtime::EventDispatcher& engine);
    void stopListeningTo(runtime::EventDispatcher& engine) { engine.unlistenAll(this); }
    void close(); // what lies over the book

private:
    void onNetworkChange();
    void openWebView(runtime::Event& event);
    void closeWebView() { _webPanel.close(); }
    void openCalculator();
    void closeCalculator();
    void toggleCalculator();
    void print();
    void openExternalPlayer(runtime::Event& event);
    void openVirtualClasses();
    void showLoadingProgress();
    void hideLoadingProgress() { _screen->setLoading(false); }

    runtime::View& _host;
    std::shared_ptr<HostScreen> _screen;
    Folders _folders;
    WebPanel _webPanel;
    std::shared_ptr<Calc> _calc; // none: it isn't open
    runtime::Reachability _network;
};

} // namespace reader
