#pragma once

#include "runtime/web/WebView.h"

namespace reader {

// The host's one web view, and where it stands. Lies in the host, whose pictures and prints show it.
class WebPanel : private runtime::Owner {
public:
    explicit WebPanel(runtime::View& host);
    ~WebPanel() override;

    // The factor and the room at the top that the host has found for its screen.
    void setScreen(double curScaleFactor, double paddingTop);

    // Info of "OPEN_WEB_VIEW": source, and rect, or bottom, right, width and height, or paddingTop. A page
    // that is open already gives way to the new one. Files are shown from these folders alone.
    void open(const runtime::Value& info, const QStringList& folders);
    void close();
    bool isOpen() const { return _view != nullptr; }

    void setStill(bool isStill); // while a dialog lies above it; nothing happens when none is open

private:
    void place();

    runtime::View& _host;
    std::shared_ptr<runtime::WebView> _view;
    runtime::Value _place; // the info that named it
    double _scale = 1;
    double _paddingTop = 0;
};

} // namespace reader
