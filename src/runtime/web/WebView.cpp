/*
 * Shows a web page or a movie in a widget that lies over the window and follows the view's place
 * in the scene. load() checks the address, makePage() makes a page of the right kind or keeps the
 * present one, and follow() sets the widget's parent, place and visibility. While a popup covers
 * the view, giveWay() has the widget hidden and draw() paints a picture of it instead. Whatever
 * changes the stage, the page, the cover or the visibility must end in follow().
 */
#include "runtime/web/WebView.h"

#include "runtime/popups/PopupLayer.h"
#include "runtime/system/FileAddress.h"
#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"

#include <QApplication>
#include <QGraphicsItem>
#include <QKeyEvent>
#include <QPainter>

namespace runtime {
namespace {

// Pages take every key for themselves, also the one that leads back.
class BackKeyFilter : public QObject {
public:
    explicit BackKeyFilter(const WebPage& page)
        : _page(page)
    {
        // On the whole application, since keys go to widgets inside the page; eventFilter()
        // therefore sorts out those of others.
        qApp->installEventFilter(this);
    }
    bool eventFilter(QObject* target, QEvent* event) override
    {
        const bool isKey = event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
        if (!isKey || static_cast<QKeyEvent*>(event)->key() != Qt::Key_Back)
            return false;
        const auto* widget = qobject_cast<QWidget*>(target);
        if (!widget || !_page.isAncestorOf(widget))
            return false;
        // The parent isn't inside the page, so this filter lets the event pass when it comes by
        // again.
        QCoreApplication::sendEvent(_page.parentWidget(), event);
        return true;
    }

private:
    const WebPage& _page;
};

// Files come with percent escapes and without, pages of the net as they are.
QUrl urlOf(const QString& address)
{
    const auto file = localFile(address);
    return QFileInfo::exists(file) ? QUrl::fromLocalFile(file) : QUrl(address);
}

bool isMovie(const QUrl& address)
{
    return address.isLocalFile() && address.path().endsWith(".swf", Qt::CaseInsensitive);
}

} // namespace

// Hears in the scene when a view is hidden or shown, also with one above it.
class WebView::Visibility : public QGraphicsItem {
public:
    explicit Visibility(WebView& view)
        : QGraphicsItem(view.graphicsItem()) // which deletes it
        , _view(view)
    {
        setFlag(ItemHasNoContents);
    }
    QRectF boundingRect() const override { return {}; }
    void paint(QPainter*, const QStyleOptionGraphicsItem*, QWidget*) override { }

protected:
    QVariant itemChange(GraphicsItemChange change, const QVariant& value) override
    {
        if (change == ItemVisibleHasChanged)
            _view.follow();
        return value;
    }

private:
    WebView& _view;
};

WebView::WebView()
{
    new Visibility(*this);
}

void WebView::joinedStage()
{
    PopupLayer::of(*stage()).listen(PopupLayer::CoverChange, this, &WebView::giveWay);
    follow();
    // A popup may already be open when the view joins.
    giveWay();
}

bool WebView::load(const QString& address, MovieSize size)
{
    auto url = urlOf(address);
    static const QStringList Parts{ "ws", "wss", "data", "blob", "about" }; // of a page, none by themselves
    // The order matters: an address that is refused makes no page, and so doesn't load the engine.
    if (Parts.contains(url.scheme()) || !accepts(url) || !makePage(url))
        return false;
    if (isMovie(url) && size == MovieSize::Own)
        url.setQuery("own");
    _page->load(url);
    // Without a page giveWay() does nothing, so one made under an open popup has to be covered
    // now.
    giveWay();
    return true;
}

bool WebView::makePage(const QUrl& address)
{
    if (_page && _hasMoviePage == isMovie(address))
        return true;
    _hasMoviePage = isMovie(address);
    const auto folder = QFileInfo(address.toLocalFile()).path();
    // What a movie asks for must lie in the folder of the movie its page was made for, and pass
    // accepts() too.
    _page = _hasMoviePage ? WebPage::createMovie([this, folder](const QUrl& url) {
        return isInside(folder, url.toLocalFile()) && accepts(url);
    })
                          : WebPage::create([this](const QUrl& url) { return accepts(url); });
    if (!_page)
        return false;
    // Comes before load() gives the page its first address, as a bridge has to be set by then.
    pageMade(*_page);
    _page->movieStarted = [this] {
        dispatch(MOVIE_STARTED);
    };
    _backKey = std::make_unique<BackKeyFilter>(*_page);
    follow();
    return true;
}

bool WebView::accepts(const QUrl& address) const
{
    static const QStringList Schemes{ "http", "https", "ws", "wss", "data", "blob", "about" };
    if (!address.isLocalFile())
        return Schemes.contains(address.scheme());
    // With no folders set, no file is accepted.
    return std::any_of(_folders.begin(), _folders.end(),
        [&](const QString& folder) { return isInside(folder, address.toLocalFile()); });
}

void WebView::giveWay()
{
    const bool isCovered = stage() && PopupLayer::of(*stage()).covers(*this);
    if (!_page || isCovered == isStill())
        return;
    // Taken before follow() hides the widget. An empty picture means that the page is live again.
    _still = isCovered ? _page->grab().toImage() : QImage();
    follow();
    redraw();
}

bool WebView::isOnScreen() const
{
    return graphicsItem()->isVisible();
}

QRect WebView::boxInWindow() const
{
    const auto toWindow = stage() ? windowTransform(*stage()) : QTransform();
    return toWindow.mapRect(stageBox()).toRect();
}

void WebView::follow()
{
    if (!_page)
        return;
    auto* window = stage() ? stage()->window() : nullptr;
    // setParent() hides a widget, so setVisible() has to come after it.
    if (_page->parentWidget() != window)
        _page->setParent(window);
    _page->setGeometry(boxInWindow());
    // Without a window the page would open as a window of its own, so it stays hidden.
    const bool wasLive = _page->isVisible(), isLive = window && !isStill() && isOnScreen();
    _page->setVisible(isLive);
    if (window && wasLive && !isLive)
        window->setFocus(); // the keys are for what is seen in its place
}

void WebView::draw(QPainter& painter)
{
    // A live page isn't painted here, as its widget lies above. Painting only notices that the
    // widget is in the wrong place, and moves it later.
    if (isStill())
        painter.drawImage(box(), _still);
    else if (_page && _page->geometry() != boxInWindow())
        callLater([this] { follow(); }); // something above it has moved
}

void WebView::drawNative(QPainter& painter)
{
    // Paints the live page from a fresh picture; a covered one is left to draw().
    if (_page && !isStill() && isOnScreen())
        painter.drawPixmap(box(), _page->grab(), {});
}

} // namespace runtime
