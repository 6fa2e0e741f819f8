#pragma once

#include <QUrl>
#include <QWidget>

#include <functional>
#include <memory>

namespace runtime {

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
};

} // namespace runtime
