#include "runtime/web/engine/EnginePage.h"

#include "runtime/events/Once.h"
#include "runtime/web/engine/WebPaneDisk.h"

#include <QQuickWindow>
#include <QVBoxLayout>
#include <QWebEngineLoadingInfo>
#include <QWebEngineUrlScheme>

EnginePage::EnginePage(const Accepts& accepts)
    : _guard(accepts)
    , _page(&_profile, accepts)
{
    _profile.setUrlRequestInterceptor(&_guard);
    _view.setPage(&_page);
    _view.setContextMenuPolicy(Qt::NoContextMenu);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->addWidget(&_view);
}

EnginePage::~EnginePage() = default;

void EnginePage::setBridge(const runtime::PageBridge& bridge)
{
    connect(&_page, &QWebEnginePage::loadingChanged, this,
        [loaded = bridge.loaded](const QWebEngineLoadingInfo& load) {
            if (load.status() == QWebEngineLoadingInfo::LoadSucceededStatus)
                loaded(true);
            else if (load.status() == QWebEngineLoadingInfo::LoadFailedStatus)
                loaded(false);
        });
    connect(&_page, &QWebEnginePage::renderProcessTerminated, this, [loaded = bridge.loaded](auto end) {
        if (end != QWebEnginePage::NormalTerminationStatus)
            loaded(false); // it has crashed, and left nothing
    });
    _disk = std::make_unique<WebPaneDisk>(bridge, _page);
}

void EnginePage::run(const QString& script, const Answer& answer)
{
    // At its end a page answers what is still open, also to nobody.
    answer ? _page.runJavaScript(script, answer) : _page.runJavaScript(script);
}

void EnginePage::Guard::interceptRequest(QWebEngineUrlRequestInfo& request)
{
    request.block(!_accepts(request.requestUrl()));
}

void startEngine()
{
    runtime::once([] {
        QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
        QWebEngineUrlScheme movies(MovieScheme);
        movies.setSyntax(QWebEngineUrlScheme::Syntax::Host);
        movies.setFlags(QWebEngineUrlScheme::SecureScheme | QWebEngineUrlScheme::CorsEnabled);
        QWebEngineUrlScheme::registerScheme(movies);
        WebPaneDisk::registerSchemes();
    });
}

extern "C" Q_DECL_EXPORT runtime::WebPage* makeWebPage(const runtime::WebPage::Accepts& accepts)
{
    startEngine();
    return new EnginePage(accepts);
}
