#pragma once

#include "runtime/web/WebView.h"

namespace reader {

// The host's one web view, and where it stands on the stage. It lies in the host, whose pictures and prints
// show it.
class WebPanel : public runtime::Owner {
public:
    explicit WebPanel(runtime::View& host)
        : _host(host)
    {
    }
    ~WebPanel() override { close(); }

    // The factor of the host's screen, and the room that the system's status bar takes there.
    void setScreen(double curScaleFactor, double paddingTop);

    // Info of "OPEN_WEB_VIEW": source, and rect, or bottom, right, width and height, or paddingTop. A page
    // that is open gives way to the new one. Files are opened in these folders alone.
    void open(const runtime::Value& info, const QStringList& folders);
    void close();
    bool isOpen() const { return _webView != nullptr; }

private:
    void place();
    QRectF area(QSizeF stage) const;

    runtime::View& _host;
    std::shared_ptr<runtime::WebView> _webView;
    runtime::Value _info; // says where
    double _curScaleFactor = 1;
    double _paddingTop = 0;
};

} // namespace reader
