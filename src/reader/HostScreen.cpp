/*
 * Builds the host's layers, from bottom to top: backdrop, bar, shelf, book container and loading
 * view. showShelf and showBook switch between them by visibility alone, so nothing is rebuilt.
 * Tools and the virtual classes come in later through addTool, which keeps the loading view on
 * top. The back button only dispatches BACK_TO_LIBRARY and leaves the rest to whoever listens.
 */
#include "reader/HostScreen.h"

#include "runtime/components/Button.h"
#include "runtime/components/Icon.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace reader {
namespace {

void addLooks()
{
    // A new host is made for each book, but the look is added just once.
    once([] { looks::add({ looks::onBar("BackFromShelfButton", "back") }); });
}

} // namespace

HostScreen::HostScreen()
{
    addLooks();
    make<Plate>(theme::Backdrop)->fillParent();

    _topBar = make<Plate>(theme::Graphite);
    _topBar->setVisible(false);
    _topBar->setLayout(row({ .gap = theme::Step, .padding = { 8, 6, 24, 6 }, .across = Align::Center }));
    auto back = _topBar->make<Button>();
    back->setName("backToLibraryBtn");
    back->setSkinName("BackFromShelfButton");
    back->listen(pointer::Click, this, [this] { dispatch(BACK_TO_LIBRARY); });
    _titleLabel = _topBar->make<Label>("", theme::HeadingText, theme::OnGraphite);
    _titleLabel->setName("titleLabel");
    _titleLabel->setWeight(QFont::Bold);
    _titleLabel->wish({ .percentWidth = 100 }); // a longer one is cut short

    _booksLibrary = make<BooksLibrary>();
    // Shelf and bar stay hidden until showShelf, or for the bar alone showError, is called.
    _booksLibrary->setVisible(false);
    _bookContainer = make<View>();
    _loadingProgress = make<LoadingProgressView>();
    _loadingProgress->setVisible(false);
}

void HostScreen::layOut(QSizeF size)
{
    View::layOut(size);
    place(*_topBar, { 0, 0, size.width(), theme::BarHeight });
    // The shelf gets what the bar leaves: with a bar of 60, a height of 800 leaves 740. The book
    // container gets the full size, since the bar is hidden while reading.
    place(*_booksLibrary, { 0, theme::BarHeight, size.width(), size.height() - theme::BarHeight });
    place(*_bookContainer, { {}, size });
    if (_vcView)
        place(*_vcView, { {}, size });
}

void HostScreen::showShelf()
{
    _topBar->setVisible(true);
    _booksLibrary->setVisible(true);
    _bookContainer->setVisible(false);
}

void HostScreen::showBook()
{
    _topBar->setVisible(false);
    _booksLibrary->setVisible(false);
    _bookContainer->setVisible(true);
}

void HostScreen::showError(const QString& reason)
{
    // The bar is shown so that the way back remains. The shelf isn't touched: before showShelf it
    // is still hidden.
    _topBar->setVisible(true);
    auto notice = std::make_shared<View>();
    notice->setName("errorText");
    notice->fillParent();
    notice->setLayout(column({ .gap = theme::Gap,
        .padding = { 48, 48, 48, 48 },
        .along = Align::Center,
        .across = Align::Center }));
    notice->make<Icon>("warning", 64, theme::SecondaryText);
    notice->make<Label>("Ce livre ne peut pas être ouvert.", theme::HeadingText)->setWeight(QFont::Bold);
    auto text = notice->make<Label>(reason, theme::BodyText, theme::SecondaryText);
    text->setMaxLines(0);
    text->setAlign(Qt::AlignHCenter);
    text->wish({ .maxWidth = 640 });
    // The backdrop is child 0, so at 0 the notice would lie behind it; at 1 the loading view can
    // still cover it.
    insert(1, notice); // beneath the bar
}

void HostScreen::setVcView(std::shared_ptr<engine::VirtualClassesView> classes)
{
    // The former view has to leave the screen before the member lets go of it. Passing none just
    // removes it.
    if (_vcView)
        remove(_vcView.get());
    _vcView = std::move(classes);
    if (_vcView)
        addTool(_vcView);
}

void HostScreen::addTool(const std::shared_ptr<View>& tool)
{
    add(tool);
    // A newly added view would otherwise cover the loading view.
    _loadingProgress->bringToFront();
}

} // namespace reader
