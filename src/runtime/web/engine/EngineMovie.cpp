/*
 * Plays a movie inside a small web page that is made here. load() turns the address of a movie
 * file into one of the movie scheme, and Files answers what the engine then asks for: the frame,
 * the player's files, or a file beside the movie. The file's name travels in the fragment of the
 * frame's address and its options in the query, where the frame's script reads them. Some frames
 * after the movie's metadata has come, that script changes the title of the page, and the change
 * calls movieStarted.
 */
#include "runtime/web/engine/EnginePage.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QFile>
#include <QFileInfo>
#include <QWebEngineSettings>
#include <QWebEngineUrlRequestJob>
#include <QWebEngineUrlSchemeHandler>

namespace {

// What the player runs in. The engine's own fetch() knows no schemes but those of the net.
constexpr char Frame[] = R"(<!DOCTYPE html>
<meta charset="utf-8">
<style>
    html, body { margin: 0; height: 100% }
    body { display: grid; place-content: safe center }
    ruffle-player { display: block; width: 100vw; height: 100vh }
    ::-webkit-scrollbar { width: 12px; height: 12px }
    ::-webkit-scrollbar-thumb { background: #00000059; border: 4px solid transparent; border-radius: 6px;
        background-clip: padding-box }
</style>
<body><script>
window.fetch = (asked) => new Promise((done, failed) => {
    const url = new URL(asked.url ?? asked, location).href, request = new XMLHttpRequest();
    request.open("GET", url);
    request.responseType = "arraybuffer";
    request.onload = () => {
        const headers = { "Content-Type": request.getResponseHeader("Content-Type") };
        done(Object.defineProperty(new Response(request.response, { headers }), "url", { value: url }));
    };
    request.onerror = () => failed(new TypeError("not there: " + url));
    request.send();
});
window.RufflePlayer = { config: {
    publicPath: "/player/", polyfills: false, splashScreen: false, contextMenu: "off",
    autoplay: "on", unmuteOverlay: "hidden", letterbox: "off", wmode: "transparent",
    allowScriptAccess: false, allowNetworking: "internal", openUrlMode: "deny",
} };
</script>
<script src="/player/ruffle.js"></script>
<script>
const player = window.RufflePlayer.newest().createPlayer();
document.body.appendChild(player);
player.addEventListener("loadedmetadata", () => {
    if (location.search === "?own") {
        player.style.width = player.ruffle().metadata.width + "px";
        player.style.height = player.ruffle().metadata.height + "px";
    }
    // It doesn't tell when it has drawn; after some frames it has.
    let frames = 5;
    const wait = () => frames-- > 0 ? requestAnimationFrame(wait) : document.title = "started";
    wait();
});
player.ruffle().load({ url: location.hash.slice(1) });
</script>
)";

QString playerFolder()
{
    return QCoreApplication::applicationDirPath() + "/movie-player/node_modules/@ruffle-rs/ruffle";
}

// Gives the frame, the player's files, and what the movie may see of its folder.
class Files : public QWebEngineUrlSchemeHandler {
public:
    explicit Files(runtime::WebPage::Accepts accepts)
        : _accepts(std::move(accepts))
    {
    }
    // Without a slash at its end, since fileAt() keeps the one of the request. It has to be set
    // before the frame loads, which asks for its movie at once.
    void setFolder(const QString& folder) { _folder = folder; }

    void requestStarted(QWebEngineUrlRequestJob* job) override
    {
        // Decoded, because load() has encoded the name: /files/a%20b.swf is "a b.swf" on the disk.
        const auto path = job->requestUrl().path(QUrl::FullyDecoded);
        if (path == "/") {
            auto* frame = new QBuffer(job);
            frame->setData(Frame);
            return job->reply("text/html", frame);
        }
        // A refused path comes back empty and can't be opened, so the movie can't tell it from a
        // missing file. The job is the parent and keeps the file alive while the engine reads.
        auto* file = new QFile(fileAt(path), job);
        if (!file->open(QFile::ReadOnly))
            return job->fail(QWebEngineUrlRequestJob::UrlNotFound);
        job->reply(typeOf(path), file);
    }

private:
    QString fileAt(const QString& path) const
    {
        if (path.startsWith("/player/"))
            return playerFolder() + '/' + QFileInfo(path).fileName();
        // Cuts off "/files" but not the slash after it: with the folder /books/films,
        // /files/sea.swf becomes /books/films/sea.swf.
        const auto file = _folder + path.mid(int(strlen("/files")));
        return path.startsWith("/files/") && _accepts(QUrl::fromLocalFile(file)) ? file : QString();
    }
    static QByteArray typeOf(const QString& path)
    {
        // The frame's fetch() hands this type on to its Response, and browsers compile a streamed
        // module only as application/wasm.
        return path.endsWith(".wasm") ? "application/wasm"
            : path.endsWith(".js")    ? "text/javascript"
                                      : "application/octet-stream";
    }

    runtime::WebPage::Accepts _accepts;
    QString _folder;
};

bool isOwn(const QUrl& address)
{
    return address.scheme() == MovieScheme || address.scheme() == "blob";
}

// Plays movies, cut off from everything but their own folder.
class EngineMovie : public EnginePage {
public:
    // The caller's rule is about files on the disk and goes to Files; the page itself is held to
    // isOwn().
    explicit EngineMovie(const Accepts& accepts)
        : EnginePage(isOwn)
        , _files(accepts)
    {
        profile().installUrlSchemeHandler(MovieScheme, &_files);
        // What lies beneath is seen until the movie draws.
        page().setBackgroundColor(Qt::transparent);
        setAttribute(Qt::WA_TranslucentBackground);
        view().setAttribute(Qt::WA_TranslucentBackground);
        page().settings()->setAttribute(QWebEngineSettings::PlaybackRequiresUserGesture, false);
        connect(&page(), &QWebEnginePage::titleChanged, this, [this](const QString& title) {
            if (title == "started" && movieStarted)
                movieStarted();
        });
    }

    void load(const QUrl& movie) override
    {
        const QFileInfo file(movie.toLocalFile());
        _files.setFolder(file.path());
        QUrl frame;
        frame.setScheme(MovieScheme);
        frame.setHost("book");
        frame.setPath("/");
        frame.setQuery(movie.query());
        // Encoded first, so that a # or % stays part of the name; DecodedMode would encode the
        // percent signs a second time.
        frame.setFragment("/files/" + QUrl::toPercentEncoding(file.fileName()), QUrl::TolerantMode);
        EnginePage::load(frame);
    }

private:
    Files _files;
};

} // namespace

// None without the player.
extern "C" Q_DECL_EXPORT runtime::WebPage* makeMoviePage(const runtime::WebPage::Accepts& accepts)
{
    if (!QFile::exists(playerFolder() + "/ruffle.js")) {
        qWarning("Movies stand still: their player isn't in %s", qPrintable(playerFolder()));
        return nullptr;
    }
    // The engine takes new schemes only before its first profile, and the constructor below makes
    // one.
    startEngine();
    return new EngineMovie(accepts);
}
