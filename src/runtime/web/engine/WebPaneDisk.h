#pragma once

#include "runtime/web/WebPage.h"

#include <QWebChannel>
#include <QWebEnginePage>
#include <QWebEngineUrlSchemeHandler>

// Hears what a page calls. Only the script that catches the calls can reach it, no page's own.
class PageCalls : public QObject {
    Q_OBJECT

public:
    explicit PageCalls(const runtime::PageBridge& bridge)
        : _bridge(bridge)
    {
    }
    Q_INVOKABLE void take(const QString& address, const QString& page) { _bridge.called(address, page); }

private:
    const runtime::PageBridge& _bridge;
};

// Ties a page to the application: catches its calls, and gives it the application's own pages, straight from
// their folders.
class WebPaneDisk : public QWebEngineUrlSchemeHandler {
public:
    static void registerSchemes(); // before the engine starts

    WebPaneDisk(runtime::PageBridge bridge, QWebEnginePage& page);

    void requestStarted(QWebEngineUrlRequestJob* job) override;

private:
    runtime::PageBridge _bridge;
    PageCalls _calls{ _bridge };
    QWebChannel _channel;
};
