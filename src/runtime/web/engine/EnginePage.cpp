#include "runtime/web/WebPage.h"

#include <QQuickWindow>
#include <QVBoxLayout>
#include <QWebEnginePage>
#include <QWebEngineProfile>
#include <QWebEngineUrlRequestInterceptor>
#include <QWebEngineView>

namespace {

using Accepts = runtime::WebPage::Accepts;

// Stops whatever a page would fetch from where it may not.
class Guard : public QWebEngineUrlRequestInterceptor {
public:
    explicit Guard(Accepts accepts)
        : _accepts(std::move(accepts))
    {
    }
    void interceptRequest(QWebEngineUrlRequestInfo& request) override
    {
        request.block(!_accepts(request.requestUrl()));
    }

private:
    Accepts _accepts;
};

class Page : public QWebEnginePage {
public:
    using QWebEnginePage::QWebEnginePage;

protected:
    // What a page says to its author may hold its address, and with it a user's code.
    void javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString&, int, const QString&) override
    {
    }
};

class EnginePage : public runtime::WebPage {
public:
    explicit EnginePage(const Accepts& accepts)
        : _guard(accepts)
        , _page(&_profile)
    {
        _profile.setUrlRequestInterceptor(&_guard);
        _view.setPage(&_page);
        _view.setContextMenuPolicy(Qt::NoContextMenu);
        auto* layout = new QVBoxLayout(this);
        layout->setContentsMargins({});
        layout->addWidget(&_view);
    }

    void load(const QUrl& address) override { _view.load(address); }

private:
    Guard _guard;
    QWebEngineProfile _profile; // keeps nothing on the disk
    Page _page;
    QWebEngineView _view;
};

} // namespace

extern "C" Q_DECL_EXPORT runtime::WebPage* makeWebPage(const Accepts& accepts)
{
    if (QQuickWindow::graphicsApi() != QSGRendererInterface::Software)
        QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    return new EnginePage(accepts);
}
