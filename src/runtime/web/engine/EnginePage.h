#pragma once

#include "runtime/web/WebPage.h"

#include <QWebEnginePage>
#include <QWebEngineProfile>
#include <QWebEngineUrlRequestInterceptor>
#include <QWebEngineView>

constexpr char MovieScheme[] = "movie"; // movies and their player come with it

void startEngine(); // before the first page, which fixes its settings

class QWebEngineDownloadRequest;
class QWebEngineNewWindowRequest;
class WebPaneDisk;
namespace runtime {
class TemporaryFolder;
}

// A page with a profile of its own, which keeps nothing on the disk.
class EnginePage : public runtime::WebPage {
public:
    explicit EnginePage(const Accepts& accepts);
    ~EnginePage() override;

    void load(const QUrl& address) override { _view.load(address); }
    void setBridge(const runtime::PageBridge& bridge) override;
    QUrl location() const override { return _page.url(); }
    void run(const QString& script, const Answer& answer) override;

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
        bool accepts(const QUrl& address) const { return _accepts(address); }
        void interceptRequest(QWebEngineUrlRequestInfo& request) override;

    private:
        Accepts _accepts;
    };

    class Page : public QWebEnginePage {
    public:
        Page(QWebEngineProfile* profile, Accepts accepts)
            : QWebEnginePage(profile)
            , _accepts(std::move(accepts))
        {
        }

    protected:
        // Refused by the guard, an address would leave the engine's notice in place of the page.
        bool acceptNavigationRequest(const QUrl& address, NavigationType, bool) override
        {
            return _accepts(address);
        }
        // What a page says to its author may hold its address, and with it a user's code.
        void javaScriptConsoleMessage(
            JavaScriptConsoleMessageLevel, const QString&, int, const QString&) override
        {
        }

    private:
        Accepts _accepts;
    };

    void openHere(const QWebEngineNewWindowRequest& window);
    void showOffered(QWebEngineDownloadRequest* file);
    bool isOffered(const QUrl& address) const;

    std::shared_ptr<runtime::TemporaryFolder> _offered; // with the last file that was meant for the disk
    Guard _guard;
    QWebEngineProfile _profile;
    std::unique_ptr<WebPaneDisk> _disk; // of pages that work with the application
    Page _page;
    QWebEngineView _view;
};
