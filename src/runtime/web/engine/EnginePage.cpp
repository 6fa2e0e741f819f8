#include "runtime/web/engine/EnginePage.h"

#include "runtime/events/Once.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/TemporaryFolder.h"
#include "runtime/web/engine/WebPaneDisk.h"

#include <QDir>
#include <QQuickWindow>
#include <QVBoxLayout>
#include <QWebEngineDownloadRequest>
#include <QWebEngineLoadingInfo>
#include <QWebEngineNewWindowRequest>
#include <QWebEngineSettings>
#include <QWebEngineUrlScheme>

#include <unistd.h>

EnginePage::EnginePage(const Accepts& accepts)
    : _guard([this, accepts](const QUrl& address) { return isOffered(address) || accepts(address); })
    , _page(
          &_profile, [this, accepts](const QUrl& address) { return isOffered(address) || accepts(address); })
{
    _profile.setUrlRequestInterceptor(&_guard);
    _view.setPage(&_page);
    _view.setContextMenuPolicy(Qt::NoContextMenu);
    _page.settings()->setAttribute(QWebEngineSettings::PluginsEnabled, true); // the viewer of PDF files
    connect(&_page, &QWebEnginePage::newWindowRequested, this, &EnginePage::openHere);
    connect(&_profile, &QWebEngineProfile::downloadRequested, this, &EnginePage::showOffered);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->addWidget(&_view);
}

EnginePage::~EnginePage() = default;

// Only what a tap asks for. Scripts may begin a window empty, with nothing to show in place of the page.
void EnginePage::openHere(const QWebEngineNewWindowRequest& window)
{
    if (!_disk && window.isUserInitiated() && window.requestedUrl().scheme() != "about")
        _page.load(window.requestedUrl());
}

// A PDF file that is meant for the disk. It isn't asked for a second time: a server may give it only once,
// and not to a page of another. The engine asks no guard before it saves one.
void EnginePage::showOffered(QWebEngineDownloadRequest* file)
{
    const bool isNamedPdf = file->suggestedFileName().endsWith(".pdf", Qt::CaseInsensitive);
    if (_disk || (file->mimeType() != "application/pdf" && !isNamedPdf) || !_guard.accepts(file->url()))
        return;
    _offered = runtime::TemporaryFolder::create();
    if (!_offered)
        return;
    file->setDownloadDirectory(_offered->path());
    file->setDownloadFileName("document.pdf"); // the page may name any path
    connect(file, &QWebEngineDownloadRequest::stateChanged, this, [this, file](auto state) {
        const QDir folder(file->downloadDirectory());
        if (state == QWebEngineDownloadRequest::DownloadCompleted)
            _page.load(QUrl::fromLocalFile(folder.filePath(file->downloadFileName())));
    });
    file->accept();
}

bool EnginePage::isOffered(const QUrl& address) const
{
    return _offered && runtime::isInside(_offered->path(), address.toLocalFile());
}

void EnginePage::setBridge(const runtime::PageBridge& bridge)
{
    _page.settings()->setAttribute(QWebEngineSettings::PluginsEnabled, false); // no file takes its place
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
    // Of the viewer of PDF files; the engine itself keeps pages from them.
    static const QStringList ViewerSchemes{ "chrome-extension", "chrome" };
    const auto address = request.requestUrl();
    request.block(!ViewerSchemes.contains(address.scheme()) && !_accepts(address));
}

void startEngine()
{
    runtime::once([] {
        // With its sandbox it refuses to start as root.
        constexpr char NoSandbox[] = "QTWEBENGINE_DISABLE_SANDBOX";
        if (geteuid() == 0 && !qEnvironmentVariableIsSet(NoSandbox))
            qputenv(NoSandbox, "1");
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
