/*
 * Connects a page with the application in both directions. A call is a navigation to an address
 * that begins with one of the bridge's calls: the Catcher script stops it and sends the address
 * over a web channel to PageCalls, which passes it to the bridge. In return requestStarted()
 * serves pages of the own schemes from the files that the bridge names, and the OwnPages script
 * gives such pages the object they call with. The schemes must be registered before the engine
 * starts, and the scripts reach just the documents created after the constructor has run.
 */
#include "runtime/web/engine/WebPaneDisk.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QMimeDatabase>
#include <QWebEngineProfile>
#include <QWebEngineScript>
#include <QWebEngineScriptCollection>
#include <QWebEngineUrlRequestJob>
#include <QWebEngineUrlScheme>

namespace {

// Registered and served from this one list. The script OwnPages works under the first of them
// alone.
constexpr std::array OwnSchemes{ "applink", "doclink" };

// Runs before all scripts of the page and out of their reach. A navigation that is refused any later ends the
// loading of the page, and after 200 of them in ten seconds the engine drops the others.
constexpr char Catcher[] = R"(
(() => {
    const calls = CALLS;
    const application = new Promise((found) =>
        new QWebChannel(qt.webChannelTransport, (channel) => found(channel.objects.application)));
    navigation.addEventListener("navigate", (event) => {
        const address = event.destination.url, page = location.href;
        if (!calls.some((call) => address.startsWith(call)))
            return;
        event.preventDefault();
        application.then((application) => application.take(address, page));
    });
})();
)";

// The other end of the bridge, for the application's own pages; a server's pages bring theirs.
constexpr char OwnPages[] = R"(
if (location.protocol === "applink:") window.WebPaneBridge = (() => {
    const callbacks = {}, handlers = [];
    let paths, whenReady = () => {}, domData = () => null;
    const plain = (text) =>
        text.replace(/[^\0-\x7f]/g, (sign) => "\\u" + sign.charCodeAt(0).toString(16).padStart(4, "0"));
    const bridge = {
        call(method, callback, ...args) {
            const message = { method, arguments: args };
            if (callback)
                callbacks[message.callBack = "[WPVMethod]" + method] = callback;
            location.href = CALLS[0] + btoa(plain(JSON.stringify(message)));
        },
        doCall(text) {
            const message = JSON.parse(atob(text));
            const method = callbacks[message.method]
                ?? message.method.split(".").reduce((found, name) => found[name], window);
            const result = method(...message.arguments);
            if (message.callBack)
                bridge.call(message.callBack, null, result);
        },
        getFilePath(name) {
            if (!paths)
                throw "WebPaneBridge.getFilePath('" + name + "').Paths still not set. "
                    + "Listen to document.deviceready event before access this method.";
            const [, kind, file] = name.match(/(jsfile|jsdocfile):\/(.*)/) ?? [];
            return kind && (kind === "jsfile" ? paths.rootPath : paths.docsPath) + "/" + file;
        },
        ready(handler) { handlers.push(handler); },
        deviceReady(handler) { whenReady = handler; },
        domLoaded(data) { domData = data; },
    };
    addEventListener("DOMContentLoaded", () =>
        bridge.call("___onDomReady", () => handlers.forEach((handler) => handler()), domData()));
    addEventListener("load", () => bridge.call("___getFilePaths", (found) => {
        paths = found;
        whenReady();
        bridge.call("___onDeviceReady");
    }));
    return bridge;
})();
)";

// Puts the list as JSON, which is also valid script, wherever the word CALLS stands: "a:" and "b:"
// give const calls = ["a:","b:"]. OwnPages builds its addresses on the first entry, so the list
// must have one.
QString withCalls(const char* script, const QStringList& calls)
{
    const auto list = QJsonDocument(QJsonArray::fromStringList(calls)).toJson(QJsonDocument::Compact);
    return QString::fromUtf8(script).replace("CALLS", QString::fromUtf8(list));
}

void add(QWebEnginePage& page, const QString& source, QWebEngineScript::ScriptWorldId world)
{
    QWebEngineScript script;
    script.setSourceCode(source);
    // Before the page's own scripts run, so that Catcher hears their first navigation and they
    // find WebPaneBridge in place.
    script.setInjectionPoint(QWebEngineScript::DocumentCreation);
    script.setWorldId(world);
    page.scripts().insert(script);
}

// Qt's own client for web channels, which defines the QWebChannel that Catcher needs.
QString channelScript()
{
    QFile script(":/qtwebchannel/qwebchannel.js");
    return script.open(QFile::ReadOnly) ? QString::fromUtf8(script.readAll()) : QString();
}

} // namespace

// Without further rights: with those that let scripts fetch, any web site would read the user's documents.
void WebPaneDisk::registerSchemes()
{
    for (const auto* name : OwnSchemes) {
        QWebEngineUrlScheme scheme(name);
        scheme.setSyntax(QWebEngineUrlScheme::Syntax::Path);
        scheme.setFlags(QWebEngineUrlScheme::SecureScheme);
        QWebEngineUrlScheme::registerScheme(scheme);
    }
}

WebPaneDisk::WebPaneDisk(runtime::PageBridge bridge, QWebEnginePage& page)
    : _bridge(std::move(bridge))
{
    for (const auto* scheme : OwnSchemes)
        page.profile()->installUrlSchemeHandler(scheme, this);
    // Catcher looks the object up under this very name in channel.objects.
    _channel.registerObject("application", &_calls);
    // The channel must be in the same world as Catcher, which would find no qt.webChannelTransport
    // otherwise.
    page.setWebChannel(&_channel, QWebEngineScript::ApplicationWorld);
    add(page, channelScript() + withCalls(Catcher, _bridge.calls), QWebEngineScript::ApplicationWorld);
    // In the world of the page's scripts, for they use WebPaneBridge as a global.
    add(page, withCalls(OwnPages, _bridge.calls), QWebEngineScript::MainWorld);
}

// Web pages neither read these files nor show them.
void WebPaneDisk::requestStarted(QWebEngineUrlRequestJob* job)
{
    // The initiator is empty when no page has asked, as with a load by the application. Otherwise
    // the schemes must be equal: a page of doclink doesn't get a file of applink either.
    const auto asker = job->initiator();
    const bool isOwn = asker.isEmpty() || asker.scheme() == job->requestUrl().scheme();
    // A refused request gets an empty path, which can't be opened, and so ends like one for a
    // missing file.
    const auto path = isOwn ? _bridge.fileAt(job->requestUrl()) : QString();
    auto* file = new QFile(path, job);
    if (!file->open(QFile::ReadOnly))
        return job->fail(QWebEngineUrlRequestJob::UrlNotFound);
    job->reply(QMimeDatabase().mimeTypeForFile(path).name().toUtf8(), file);
}
