#pragma once

#include <QUrl>
#include <QVariant>
#include <QWidget>

#include <functional>
#include <memory>

namespace runtime {

// What a page that works with the application has from it. See WebPaneBridge.
struct PageBridge {
    // A page that goes to an address that begins like one of these calls, and stays where it is.
    QStringList calls;
    std::function<void(const QString& address, const QString& page)> called;
    std::function<void(bool isThere)> loaded; // false: nothing came, or an error in its place
    std::function<QString(const QUrl&)> fileAt; // of an address with a scheme of the application's own
};

// A web page in a widget, as the web engine draws it. The engine is large: it lies in a module of its own,
// which is loaded with the first page. Tests put a stand-in in its place.
class WebPage : public QWidget {
public:
    using Accepts = std::function<bool(const QUrl&)>; // asked before anything is opened or fetched
    using Make = WebPage* (*)(const Accepts&);

    // None, with a warning, where the engine is missing, or the player of movies.
    static std::unique_ptr<WebPage> create(const Accepts& accepts);
    static std::unique_ptr<WebPage> createMovie(const Accepts& accepts);
    static void replace(Make make); // none: the real ones

    virtual void load(const QUrl& address) = 0;
    std::function<void()> movieStarted; // called when a movie has drawn its first picture

    // Before the first address.
    virtual void setBridge(const PageBridge& bridge) { }
    virtual QUrl location() const { return {}; }
    using Answer = std::function<void(const QVariant&)>;
    virtual void run(const QString& script, const Answer& answer = {}) { }
};

} // namespace runtime
