#include "runtime/web/MovieView.h"

#include "runtime/events/Background.h"
#include "runtime/movies/Movie.h"
#include "runtime/system/FileAddress.h"

#include <QFileInfo>

namespace runtime {

MovieView::MovieView()
{
    setClipped(true);
    _scroller->fillParent();
    setFitted(true);
}

// Fitted, the picture fills the box; else the scroller holds it in its own size.
void MovieView::setFitted(bool isFitted)
{
    _isFitted = isFitted;
    _scroller->setVisible(!isFitted);
    if (isFitted) {
        add(_picture)->fillParent();
    } else {
        _picture->wish({ .percentWidth = Unset, .percentHeight = Unset });
        _scroller->content().add(_picture)->centerInParent();
    }
}

void MovieView::setSource(const QString& address)
{
    _source = address;
    _look.reset();
    if (_living)
        remove(std::exchange(_living, nullptr).get());
    showStill(true);
    _picture->setSource(address);
    if (!address.isEmpty())
        look();
}

void MovieView::look()
{
    const auto file = localFile(_source);
    _look = std::make_shared<Owner>();
    inBackground(
        *_look,
        [file] {
            QFile movie(file);
            return movie.open(QFile::ReadOnly) && movies::Movie::isLiving(movie.readAll());
        },
        [this](bool isLiving) {
            if (isLiving)
                live();
        });
}

void MovieView::live()
{
    _living = make<WebView>();
    _living->setFolders({ QFileInfo(localFile(_source)).path() });
    _living->fillParent();
    // What moves on would leave it behind, since movies have no ground.
    _living->listen(WebView::MOVIE_STARTED, this, [this] { showStill(false); });
    validateNow(); // the engine dawdles with pages that have no size
    if (!_living->load(_source, _isFitted ? WebView::MovieSize::Fitted : WebView::MovieSize::Own))
        remove(std::exchange(_living, nullptr).get()); // without the player the picture is all
}

void MovieView::showStill(bool isShown)
{
    _picture->setVisible(isShown);
    _scroller->setVisible(isShown && !_isFitted);
}

} // namespace runtime
