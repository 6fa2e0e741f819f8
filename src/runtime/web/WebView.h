#pragma once

#include "runtime/views/View.h"
#include "runtime/web/WebPage.h"

namespace runtime {

// Shows a web page. It is live and lies above everything else in the window, whatever the order of the
// views; whoever must cover it shows its still picture meanwhile. It hides with its parents. Pictures of a
// view show the page in its place.
//
// Opens pages of the net (http and https), and files in the folders that it was given. Movies play with their
// scripts and sounds, cut off from all but their own folder.
class WebView : public View {
public:
    static inline const EventType MOVIE_STARTED = "movieStarted"; // it has drawn its first picture

    WebView();
    ~WebView() override;

    void setFolders(const QStringList& folders) { _folders = folders; }
    enum class MovieSize { Fitted, Own }; // a large one of its own size can be scrolled
    // False, and nothing happens, with an address of another kind or where nothing can show it.
    bool load(const QString& address, MovieSize size = MovieSize::Fitted);

    // As the pages are now: while a dialog covers them, and what is opened meanwhile.
    static void setAllStill(bool areStill);

    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    WebPage* page() const { return _page.get(); } // none before the first address
    virtual void pageMade(WebPage& page) { }
    virtual bool accepts(const QUrl& address) const;

    void joinedStage() override { follow(); }
    void leftStage() override { follow(); }
    void layOut(QSizeF size) override { follow(); }
    void draw(QPainter& painter) override;
    void drawNative(QPainter& painter) override;

private:
    class Visibility;

    static std::vector<WebView*>& all();
    static inline bool areAllStill = false;

    void setStill(bool isStill);
    bool isStill() const { return !_still.isNull(); }
    bool isOnScreen() const; // neither hidden nor within something hidden
    bool makePage(const QUrl& address);
    void follow(); // into the window, to the place of this view

    QStringList _folders;
    std::unique_ptr<WebPage> _page;
    bool _hasMoviePage = false;
    std::unique_ptr<QObject> _backKey; // passes it on from the page
    QImage _still;
};

} // namespace runtime
