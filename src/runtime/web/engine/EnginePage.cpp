#include "runtime/web/engine/EnginePage.h"

#include <QQuickWindow>
#include <QVBoxLayout>
#include <QWebEngineUrlScheme>

EnginePage::EnginePage(const Accepts& accepts)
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

void EnginePage::Guard::interceptRequest(QWebEngineUrlRequestInfo& request)
{
    request.block(!_accepts(request.requestUrl()));
}

void startEngine()
{
    static const bool isStarted = [] {
        QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
        QWebEngineUrlScheme scheme(MovieScheme);
        scheme.setSyntax(QWebEngineUrlScheme::Syntax::Host);
        scheme.setFlags(QWebEngineUrlScheme::SecureScheme | QWebEngineUrlScheme::CorsEnabled);
        QWebEngineUrlScheme::registerScheme(scheme);
        return true;
    }();
    Q_UNUSED(isStarted);
}

extern "C" Q_DECL_EXPORT runtime::WebPage* makeWebPage(const runtime::WebPage::Accepts& accepts)
{
    startEngine();
    return new EnginePage(accepts);
}
