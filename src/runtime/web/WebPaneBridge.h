#pragma once

#include "runtime/web/WebView.h"

#include <map>

namespace runtime {

// A web page and the application that call each other's functions by name.
//
//     bridge->addCallback("playResource", [](const Value::Arguments& asked) -> Value { … });
//     bridge->call("refresh");
//
// The page goes to an address that leads nowhere and ends in a message: the Base64 of { method, arguments,
// callBack } in JSON. A long one comes in parts. The application calls the page's WebPaneBridge.doCall() with
// the same. Only pages of the trusted server and the application's own ones call and are called.
//
// The application's own pages are "applink:/index.html" in its folder "www", and "doclink:/" leads to the
// user's documents; no other page can read either.
class WebPaneBridge : public WebView {
public:
    static inline const EventType LOADED = "loaded"; // info: whether the page is there; or it is gone again

    // Where pages go to call, with a whole message or with a part of one.
    static QString messageAddress();
    static QString partAddress();

    WebPaneBridge();

    void setTrustedServer(const QString& address) { _server = address; }
    QString location() const; // empty before the first page
    void leavePage(); // which ends; logins stay

    void addCallback(const QString& name, Value::Function function);
    // A page that has moved on to where nobody is trusted isn't called.
    void call(const QString& name, Value::Function answer = {}, const Value::Arguments& arguments = {});
    // Whether the page may be called, and can be.
    void askIfBridged(const std::function<void(bool)>& answer);

protected:
    void pageMade(WebPage& page) override;
    bool accepts(const QUrl& address) const override;

private:
    using Parts = std::map<int, QString>;

    QStringList trustedPlaces() const;
    QString isTrusted() const;
    void take(const QString& address, const QString& page);
    void takePart(const QString& part);
    void run(const QString& message);

    QString _server;
    std::map<QString, Value::Function> _functions;
    std::map<QString, Parts> _unfinished; // messages, by their ids
};

} // namespace runtime
