/*
 * Carries calls by name between a web page and the application. A page's call reaches take(),
 * which checks where it comes from and waits for the next frame; takePart() joins long messages,
 * and run() decodes them, finds the function and sends its result back through call(). The other
 * way, call() puts the message into a script and registers the answer as one more callback, so
 * that answers arrive like other calls of the page. Both directions hold to the places in
 * trustedPlaces().
 */
#include "runtime/web/WebPaneBridge.h"

#include "runtime/system/FileAddress.h"
#include "runtime/system/Settings.h"
#include "runtime/values/Json.h"

#include <QStandardPaths>
#include <QStringDecoder>

#include <numeric>

namespace runtime {
namespace {

constexpr char Callback[] = "[WPVMethod]"; // before the name of the function that answers
constexpr int MostUnfinished = 8;
constexpr int MostParts = 1000;
constexpr qsizetype LargestMessage = 32 * 1024 * 1024;

const QString OwnPages = "applink:/", Documents = "doclink:/";

// Pages may read Base64 as bytes of one letter each, so whatever isn't ASCII is escaped.
QByteArray written(const Value& message)
{
    QByteArray text;
    for (const QChar letter : json::write(message)) {
        if (letter.unicode() < 0x80)
            text += char(letter.unicode());
        else
            text += "\\u" + QByteArray::number(letter.unicode(), 16).rightJustified(4, '0');
    }
    return text.toBase64();
}

// The same the other way round: bytes that aren't UTF-8 are letters.
Value read(const QString& message)
{
    const auto bytes = QByteArray::fromBase64(message.toLatin1());
    QStringDecoder utf8(QStringDecoder::Utf8);
    // Has to be a QString, not auto: the decoder works only on conversion, and hasError() below
    // needs that done.
    const QString text = utf8(bytes);
    return json::parse(utf8.hasError() ? QString::fromLatin1(bytes) : text).value_or(nullptr);
}

QString folderOf(const QUrl& address)
{
    return address.scheme() == "applink"
        ? applicationFolder() + "/data/www"
        : QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
}

QString fileAt(const QUrl& address)
{
    const auto folder = folderOf(address);
    // "applink:/index.html" has the path "/index.html"; without its slash it is looked up as
    // "index.html" in the folder. It is decoded first, so that the check below sees the path
    // without escapes.
    const auto file = fileInside(folder, address.path(QUrl::FullyDecoded).mid(1));
    return isInside(folder, file) ? file : QString();
}

} // namespace

QString WebPaneBridge::messageAddress()
{
    return setting("TESSARO_CALL_URL", "http://call.tessaro.example/");
}

QString WebPaneBridge::partAddress()
{
    return setting("TESSARO_CALL_PART_URL", "http://call-part.tessaro.example/");
}

WebPaneBridge::WebPaneBridge()
{
    // What pages ask for when they begin.
    addCallback("___getFilePaths", [](const Value::Arguments&) {
        return Value::object({ { "rootPath", "applink:" }, { "sourcePath", "applink:" },
            { "docsPath", "doclink:" }, { "extensions", Value::list({ "html", "htm", "css", "js" }) } });
    });
    addCallback("___onDomReady", [](const Value::Arguments&) { return Value(true); });
    addCallback("___onDeviceReady", [](const Value::Arguments&) { return Value(); });
}

void WebPaneBridge::pageMade(WebPage& page)
{
    page.setBridge({
        .calls = { messageAddress(), partAddress(), OwnPages, Documents },
        .called = [this](const QString& address, const QString& from) { take(address, from); },
        .loaded = [this](bool isThere) { dispatch(LOADED, isThere); },
        .fileAt = fileAt,
    });
}

bool WebPaneBridge::accepts(const QUrl& address) const
{
    const auto text = address.toString();
    if (text.startsWith(messageAddress()) || text.startsWith(partAddress()))
        return false; // a call that nobody has caught
    // The base class doesn't know the application's own two schemes, so they are let through here.
    return text.startsWith(OwnPages) || text.startsWith(Documents) || WebView::accepts(address);
}

QString WebPaneBridge::location() const
{
    return page() ? page()->location().toString(QUrl::FullyEncoded) : QString();
}

void WebPaneBridge::leavePage()
{
    // Told to the page directly, since load() refuses "about" as an address of its own.
    if (page())
        page()->load(QUrl("about:blank"));
}

QStringList WebPaneBridge::trustedPlaces() const
{
    // Documents aren't among these places: their pages can be shown, but they neither call nor are
    // called.
    const QUrl server(_server);
    auto origin = server.adjusted(QUrl::RemovePath | QUrl::RemoveQuery | QUrl::RemoveFragment);
    if (origin.port() == (origin.scheme() == "https" ? 443 : 80))
        origin.setPort(-1); // pages leave it out of their address
    // The slash ends the host name. Without it, a longer name that begins the same would match
    // too.
    return server.host().isEmpty() ? QStringList{ OwnPages }
                                   : QStringList{ OwnPages, origin.toString(QUrl::FullyEncoded) + '/' };
}

// For scripts, which look for themselves: the page may have moved on.
QString WebPaneBridge::isTrusted() const
{
    auto places = Value::list();
    for (const auto& place : trustedPlaces())
        places.append(place);
    // A JSON list is a JavaScript array as well, so the result is an expression that can be joined
    // to others with &&.
    return json::write(places) + ".some((place) => location.href.startsWith(place))";
}

// ---- What the page calls

void WebPaneBridge::addCallback(const QString& name, Value::Function function)
{
    _functions[name] = std::move(function);
}

// On the next frame, since a call may take this view away.
void WebPaneBridge::take(const QString& address, const QString& page)
{
    // Checked with the page that called, before the wait: by the next frame another one may be
    // there.
    const auto places = trustedPlaces();
    if (std::none_of(
            places.begin(), places.end(), [&](const QString& place) { return page.startsWith(place); }))
        return;
    callLater([this, address] {
        if (address.startsWith(messageAddress()))
            run(decoded(address.mid(messageAddress().size())));
        else if (address.startsWith(partAddress()))
            takePart(decoded(address.mid(partAddress().size())));
        else
            load(address);
    });
}

// "id/number of the part, from 0/how many there are/text"
void WebPaneBridge::takePart(const QString& part)
{
    const auto id = part.section('/', 0, 0);
    // What isn't a number counts as 0, so a part without a readable count is refused below: 0 >=
    // 0.
    const int number = part.section('/', 1, 1).toInt(), count = part.section('/', 2, 2).toInt();
    if (number < 0 || number >= count || count > MostParts)
        return;
    auto& parts = _unfinished[id];
    // Base64 may hold slashes, so the text is all that follows the third one: "7/1/3/ab/c" is part
    // 1 of 3 of message 7, with the text "ab/c". A part that comes twice replaces itself.
    parts[number] = part.section('/', 3);

    const auto size = [](const auto& parts) {
        return std::accumulate(parts.begin(), parts.end(), qsizetype(0),
            [](qsizetype size, const auto& part) { return size + part.second.size(); });
    };
    // The map is sorted by number, so parts may arrive in any order and are still joined in the
    // right one.
    if (int(parts.size()) == count) {
        QString message;
        for (const auto& [place, text] : parts)
            message += text;
        // The text is joined before this, since parts refers to the entry that goes away here.
        _unfinished.erase(id);
        run(message);
    } else if (size(parts) > LargestMessage || _unfinished.size() > MostUnfinished) {
        // Drops all unfinished messages, this one too: when its parts hold more letters than
        // LargestMessage, or when a ninth message begins while eight are open.
        _unfinished.clear();
    }
}

void WebPaneBridge::run(const QString& text)
{
    const auto message = read(text);
    const auto found = _functions.find(message["method"].toText());
    if (found == _functions.end() || !message["arguments"].isList())
        return;
    // Keeps this view until the answer is sent, even if the function lets go of it.
    const auto hold = self<WebPaneBridge>();
    const auto function = found->second; // it may put another in its place
    const auto result = function(message["arguments"].items());
    // The answer is itself a call, of the function named in callBack, with the result as its one
    // argument.
    if (message["callBack"].isText() && !result.isNothing())
        call(message["callBack"].toText(), {}, { result });
}

// ---- What the application calls

void WebPaneBridge::call(const QString& name, Value::Function answer, const Value::Arguments& arguments)
{
    if (!page())
        return;
    auto message = Value::object({ { "method", name }, { "arguments", Value::list(arguments) } });
    if (answer) {
        // Calls of "refresh" are answered under "[WPVMethod]refresh". A later call of that name
        // with an answer replaces the earlier one, and the entry stays after it was used.
        addCallback(Callback + name, std::move(answer));
        message.set("callBack", Callback + name);
    }
    const auto text = QString::fromLatin1(written(message));
    // Base64 has neither quotes nor backslashes, so the text can stand in the script as it is.
    page()->run("if (" + isTrusted() + ") WebPaneBridge.doCall('" + text + "')");
}

void WebPaneBridge::askIfBridged(const std::function<void(bool)>& answer)
{
    if (!page())
        return answer(false);
    page()->run(isTrusted() + " && typeof WebPaneBridge !== 'undefined'",
        [life = life(), answer](const QVariant& isBridged) {
            // The page answers later, when this view may be gone; then the answer is never called.
            if (!life.expired())
                answer(isBridged.toBool());
        });
}

} // namespace runtime
