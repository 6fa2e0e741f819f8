#pragma once

#include "runtime/web/WebPage.h"

#include <QWebEnginePage>
#include <QWebEngineProfile>
#include <QWebEngineUrlRequestInterceptor>
#include <QWebEngineView>

constexpr char MovieScheme[] = "movie"; // movies and their player come with it

void startEngine(); // before the first page, which fixes its settings

// A page with a profile of its own, which keeps nothing on the disk.
class EnginePage : public runtime::WebPage {
public:
    explicit EnginePage(const Accepts& accepts);
    void load(const QUrl& address) override { _view.load(address); }

protected:
    QWebEngineProfile& profile() { return _profile; }
    QWebEnginePage& page() { return _page; }
    QWebEngineView& view() { return _view; }

private:
    // Stops whatever a page would fetch from where it may not.
    class Guard : public QWebEngineUrlRequestInterceptor {
    public:
        explicit Guard(Accepts accepts)
            : _accepts(std::move(accepts))
        {
        }
        void interceptRequest(QWebEngineUrlRequestInfo& request) override;

    private:
        Accepts _accepts;
    };

    class Page : public QWebEnginePage {
    public:
        using QWebEnginePage::QWebEnginePage;

    protected:
        // What a page says to its author may hold its address, and with it a user's code.
        void javaScriptConsoleMessage(
            JavaScriptConsoleMessageLevel, const QString&, int, const QString&) override
        {
        }
    };

    Guard _guard;
    QWebEngineProfile _profile;
    Page _page;
    QWebEngineView _view;
};
