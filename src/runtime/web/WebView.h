#pragma once

#include "runtime/views/View.h"
#include "runtime/web/WebPage.h"

namespace runtime {

// Shows a web page. It is live and lies above everything else in the window, whatever the order of the
// views, but for modal popups: while one is open, the page is a still picture. It hides with its parents.
// Pictures of a view show the page in its place.
//
// Opens pages of the net (http and https), and files in the folders that it was given. Movies play with their
// scripts and sounds, cut off from all but their own folder.
class WebView : public View {
public:
    static inline const EventType MOVIE_STARTED = "movieStarted"; // it has drawn its first picture

    WebView();

    void setFolders(const QStringList& folders) { _folders = folders; }
    enum class MovieSize { Fitted, Own }; // a large one of its own size can be scrolled
    // False, and nothing happens, with an address of another kind or where nothing can show it.
    bool load(const QString& address, MovieSize size = MovieSize::Fitted);

    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    WebPage* page() const { return _page.get(); } // none before the first address
    virtual void pageMade(WebPage& page) { }
    virtual bool accepts(const QUrl& address) const;

    void joinedStage() override;
    void leftStage() override { follow(); }
    void layOut(QSizeF size) override { follow(); }
    void draw(QPainter& painter) override;
    void drawNative(QPainter& painter) override;

private:
    class Visibility;

    void giveWay(); // to what covers everything, or come back
    bool isStill() const { return !_still.isNull(); }
    bool isOnScreen() const; // neither hidden nor within something hidden
    bool makePage(const QUrl& address);
    void follow(); // into the window, to the place of this view
    QRect boxInWindow() const;

    QStringList _folders;
    std::unique_ptr<WebPage> _page; // none before the first address
    bool _hasMoviePage = false;
    std::unique_ptr<QObject> _backKey; // passes it on from the page
    QImage _still;
};

} // namespace runtime
