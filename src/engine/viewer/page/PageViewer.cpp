/*
 * Reads and draws a page on an unseen sheet, exchanges it with the visible one when it is drawn,
 * and lays marks, notes and drawings over it. setPageData starts this and lowers _pageReady;
 * onRead gives the page its size, onDrawn calls turn, and turn raises _pageReady again. Rows and
 * drawings may arrive at any time, as their setters only raise a flag. commitProperties works the
 * flags off once the page is in view, and layOut announces a new page after it has been placed.
 */
#include "engine/viewer/page/PageViewer.h"

#include "books/ResourceType.h"
#include "engine/board/DataConverter.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/requests/StoredDocument.h"
#include "engine/viewer/page/PageButtonAuthor.h"
#include "engine/viewer/page/PageLooks.h"
#include "engine/viewer/page/ZoomEditButton.h"
#include "runtime/components/EditableText.h"
#include "runtime/components/Label.h"
#include "runtime/views/Stage.h"

#include <algorithm>
#include <cmath>
#include <functional>

using namespace runtime;

namespace engine {
namespace {

// A page that is drawn sooner than this brings up no sign of loading.
constexpr std::chrono::milliseconds Patience{ 300 };
constexpr QSizeF SignScreen(1024, 700); // signs have their own size on a page that is fitted into it

bool isSingle(const Value& record, const char* display)
{
    return record[display].toText() == "single";
}

// All pages of the record, or the half of a printed spread.
QRectF shownPart(const Value& record, QSizeF pages)
{
    const auto half = record["currentHalf"];
    // A half is cut out only when both displays are single. Of pages measuring 2000 by 1400,
    // "right" gives the part from x 1000 that is 1000 wide; another text gives the one from 0.
    if (half.isNothing() || !isSingle(record, "pageDisplay") || !isSingle(record, "userDisplay"))
        return { {}, pages };
    const auto width = pages.width() / 2;
    return { half.toText() == "right" ? width : 0, 0, width, pages.height() };
}

// One of the keys is enough; a mark without any of them gets no button.
bool hasPlace(const Value& details)
{
    const auto keys = { "x", "y", "x_icon", "y_icon" };
    return std::any_of(keys.begin(), keys.end(), [&](const char* key) { return details.has(key); });
}

double cut(double value) // after two decimals
{
    // Cuts towards zero and doesn't round: 12.349 becomes 12.34.
    return std::trunc(value * 100) / 100;
}

} // namespace

PageViewer::PageViewer()
{
    addPageLooks();
    auto& content = sheet().content();
    _notice = content.make<Plate>(theme::Paper);
    _notice->setLayout(column({ .along = Align::Center, .across = Align::Center }));
    _notice->make<Label>("Cette page ne peut pas être affichée.", theme::HeadingText, theme::SecondaryText);
    _notice->setVisible(false);
    _buttons = content.make<View>();
    _buttons->setName("marks");
    _annotationsBoard = content.make<AnnotationsBoard>(); // an armed tool draws over the marks, too
    // Both kinds of change end here and go on as one event, so listeners above needn't know the
    // board.
    for (const auto type : { AnnotationsEvent::ANNOTATIONS_UPDATE, text::Change })
        _annotationsBoard->listen(type, this, [this](Event& event) {
            event.stopPropagation();
            dispatchBubbling(AnnotationsChanged);
        });
    _nextSheet->setVisible(false);
    // The two containers change roles at each turn, so both are listened to, and the handlers
    // compare the target with _next.
    for (const auto& pages : { _page, _next }) {
        pages->listen(PageContainer::Complete, this, &PageViewer::onRead);
        pages->listen(picture::Drawn, this, &PageViewer::onDrawn);
    }
}

// ---- Turning pages

void PageViewer::setPageData(const Value& record)
{
    if (record == _pageData)
        return;
    dropFingers();
    _pageData = record;
    // This has to be down before _next gets the record, because onDrawn turns only to a page that
    // is awaited.
    _pageReady = false;
    resetZoom();
    _patience.start(Patience);
    _next->setData(record);
}

void PageViewer::prepare(const Value& record)
{
    // While a page is awaited, _next is busy with it; another record would take its place and the
    // awaited one would never be turned to.
    if (_pageReady)
        _next->setData(record);
}

void PageViewer::onRead(Event& event)
{
    if (event.target() != _next.get())
        return;
    const auto pages = _next->pageSize();
    _next->resizeTo(pages);
    // The same part that turn will show, so the page is drawn at the scale it will have in view.
    _nextSheet->setPages(pages, shownPart(_next->data(), pages));
    invalidateLayout();
    if (!_next->isReadable())
        onDrawn(event); // there is nothing to draw
}

void PageViewer::onDrawn(Event& event)
{
    // A page that was only prepared is drawn while _pageReady is still true, and stays where it
    // is. Comparing the records keeps out a drawing that belongs to an earlier one.
    const bool isAwaited = !_pageReady && _next->isComplete() && _next->data() == _pageData;
    if (event.target() == _next.get() && isAwaited)
        turn();
}

void PageViewer::turn()
{
    _patience.stop();
    // Index 0 puts the new page beneath the notice, the marks and the board. The old one moves to
    // the unseen sheet, and the swap makes the names fit the places again.
    sheet().content().insert(0, _next);
    _nextSheet->content().add(_page);
    std::swap(_page, _next);

    const auto pages = _page->pageSize();
    const auto shown = shownPart(_pageData, pages);
    sheet().setPages(pages, shown);
    _buttons->resizeTo(pages);
    _notice->setVisible(!_page->isReadable());
    _notice->moveTo(shown.topLeft());
    _notice->resizeTo(shown.size());

    _pageReady = _isNew = true;
    invalidateProperties();
    invalidateLayout();
}

void PageViewer::layOut(QSizeF size)
{
    // Done before the page is ready, too: the waiting page needs its final scale to be drawn for
    // it.
    _nextSheet->layIn(size);
    _next->invalidateLayout(); // it isn't painted, and wouldn't learn that it has moved
    if (!_pageReady)
        return;
    PageZoom::layOut(size);
    layOutBoard();
    // Told only after the layout, so that listeners can measure the page where it lies. The flag
    // is lowered first, so a layout they cause doesn't tell it again.
    if (std::exchange(_isNew, false)) {
        endHiddenNote();
        dispatchBubbling(BookNavigationEvent::PAGE_LOADED);
        dispatchBubbling(notice::HideLoadingProgress);
    }
}

// On the half of a spread that an upright tablet doesn't show.
void PageViewer::endHiddenNote()
{
    const auto* written = stage() ? stage()->focus() : nullptr;
    const bool isOnPage = _annotationsBoard->contains(written) || _buttons->contains(written);
    // A focus outside the marks and the board is left alone.
    if (isOnPage && !pageAround(*written).intersects(written->box()))
        stage()->setFocus(nullptr);
}

void PageViewer::commitProperties()
{
    // The flags stay up until the page is there, as marks and older drawings are measured by its
    // size.
    if (!_pageReady)
        return;
    PageZoom::commitProperties();
    if (std::exchange(_rowsChanged, false))
        makeButtons();
    if (std::exchange(_annotationsChanged, false))
        loadAnnotations();
}

void PageViewer::dispose()
{
    removeButtons();
    _patience.stop();
    _pageReady = false;
    _page->dispose();
    _next->dispose();
    // With the record gone, the same page can be set again and is read anew.
    _pageData = _pageButtonData = _configData = _unreadable = {};
    _annotations = nullptr;
}

// ---- Marks

double PageViewer::targetPercentW() const
{
    // Depends on what is shown: 100 for one page, 200 for two side by side.
    return isSingle(_pageData, "userDisplay") || isSingle(_pageData, "pageDisplay") ? 100 : 200;
}

QRectF PageViewer::pageOnStage() const
{
    if (!_pageReady || !_page->isReadable())
        return {};
    auto pages = sheet().shown();
    if (targetPercentW() == 200) { // the first and the last page have nothing beside them
        const auto middle = pages.center().x();
        if (!_pageData.has("leftPage"))
            pages.setLeft(middle);
        else if (!_pageData.has("rightPage"))
            pages.setRight(middle);
    }
    // Only the part within the viewer counts; what an enlarged page has outside of it is cut off.
    return sheet().content().stageTransform().mapRect(pages) & stageBox();
}

QPointF PageViewer::convertStageCoordsToPercent(double x, double y) const
{
    const auto& pages = sheet().content();
    const auto point = pages.fromStage({ x, y });
    // On a spread of 2000 by 1400, the point 1500, 700 gives 150 and 50. Nothing is clamped: a
    // point beside the page comes out below 0 or above the full width.
    return { targetPercentW() * point.x() / pages.width(), 100 * point.y() / pages.height() };
}

void PageViewer::setPageButtonData(const Value& rows)
{
    // Equal rows keep the present buttons, and with them a note that is just being written.
    if (rows.isDeepEqual(_pageButtonData))
        return;
    _pageButtonData = rows;
    _rowsChanged = true;
    invalidateProperties();
}

void PageViewer::setConfigData(const Value& config)
{
    // This rebuilds no marks. makeButtons reads the configuration when rows are next worked off,
    // so it should be set before them.
    _configData = config;
    _annotationsBoard->setUsePercent(true);
    _annotationsBoard->setTargetPercentW(200);
    if (config.has("special_chars"))
        _annotationsBoard->setSymbolsList(config["special_chars"]);
}

void PageViewer::removeButtons()
{
    // What is being written in a note ends while the note can still be stored.
    if (stage() && _buttons->contains(stage()->focus()))
        stage()->setFocus(nullptr);
    _notes.close();
    _buttons->removeChildren();
}

void PageViewer::makeButtons()
{
    removeButtons();
    const auto pages = _buttons->size();
    // The inverse of the scale that fits the pages into SignScreen. Pages of 2048 by 1400 give 2,
    // and fitted they are halved, so a sign ends up at its own size.
    const auto iconScale = std::max(pages.width() / SignScreen.width(), pages.height() / SignScreen.height());
    const auto isOfUser = [this](const Value& row) {
        return row["user_id"] == _configData["user_id"];
    };
    auto rows = _pageButtonData.items();
    // The user's rows move to the end and are added last, over the others. Within both groups the
    // order stays.
    std::ranges::stable_partition(rows, std::not_fn(isOfUser)); // the book's marks can't be moved aside
    std::vector<std::shared_ptr<ZoomEditButton>> boxes;
    for (const auto& row : rows) {
        // A missing page hides the book's marks on it, but not those of the user.
        if (!hasPlace(row["details"]) || (!isOfUser(row) && isMissing(row)))
            continue;
        const PageButton::Frame frame{ iconScale, targetPercentW(), isOfUser(row) };
        if (row["resource_type_id"].toInt() == books::resourceType::Settings)
            addButton(boxes.emplace_back(std::make_shared<ZoomEditButton>(frame)), row);
        else
            addButton(std::make_shared<PageButton>(frame), row);
    }
    // The notes get the boxes only after each has its data and its place among the marks.
    _notes.open(std::move(boxes));
    if (_configData["buttonAuthoring"].toBool())
        makeAuthorButtons(iconScale);
}

// Its page has no file.
bool PageViewer::isMissing(const Value& row) const
{
    const auto* page = row["right"].toBool() ? "rightPage" : "leftPage";
    // A side the record doesn't name isn't missing; only one that is named and null is.
    return _pageData.has(page) && _pageData[page].isNull();
}

void PageViewer::addButton(const std::shared_ptr<PageButton>& button, const Value& row)
{
    button->setData(row);
    button->listen(BookNavigationEvent::EDIT_USER_LINK, this, &PageViewer::onMoved);
    _buttons->add(button);
}

void PageViewer::makeAuthorButtons(double iconScale)
{
    const auto add = [&](const Value& icon, const Value& details) {
        auto button = std::make_shared<PageButtonAuthor>(PageButton::Frame{ .iconScale = iconScale });
        button->setIconSource(icon);
        button->listen(BookNavigationEvent::AUTHOR_BUTTON_DATA_CHANGED, this, &PageViewer::onAuthored);
        addButton(button, Value::object({ { "details", details } }));
    };
    // The first button marks a point and has an icon, the second an area with a width and a
    // height. onAuthored tells them apart by the width.
    add(_configData["buttonAuthoringIconSource"], Value::object({ { "x", 50 }, { "y", 0 } }));
    add({}, Value::object({ { "x", 70 }, { "y", 0 }, { "width", 20 }, { "height", 8 } }));
}

// The mark says where on the stage, everybody else counts in percent.
void PageViewer::onMoved(Event& event)
{
    event.stopPropagation();
    auto details = event.info()["details"];
    const auto place = convertStageCoordsToPercent(details["x"].toNumber(), details["y"].toNumber());
    details.set("x", place.x());
    details.set("y", place.y());
    dispatch(BookNavigationEvent(event.type(), event.info(), true));
}

void PageViewer::onAuthored(Event& event)
{
    event.stopPropagation();
    auto info = event.info();
    const auto percent = [&](const char* x, const char* y) {
        return convertStageCoordsToPercent(info[x].toNumber(), info[y].toNumber());
    };
    auto corner = percent("x", "y");
    // On the right page of a spread the corner counts from that page's own left edge: 130 becomes
    // 30.
    if (corner.x() >= 100)
        corner.rx() -= 100;
    if (info.has("width")) {
        const auto far = percent("width", "height");
        info.set("x", cut(corner.x()));
        info.set("y", cut(corner.y()));
        info.set("width", cut(far.x()));
        info.set("height", cut(far.y()));
    } else {
        info = Value::object({ { "iconX", cut(corner.x()) }, { "iconY", cut(corner.y()) } });
    }
    dispatch(BookNavigationEvent(event.type(), info, true));
}

// ---- Drawings

Value PageViewer::annotationsData() const
{
    // Until commitProperties has run, the board still holds the earlier drawings, so the waiting
    // ones are answered with.
    const auto drawn = _annotationsChanged ? AnnotationsVO{ .source = annotationsForBoard() }
                                           : _annotationsBoard->annotationsData();
    if (!_unreadable.isNothing() && drawn.isEmpty())
        return _unreadable;
    const auto document = drawn.toXML();
    document->setAttribute("usePercent", "true");
    // The numbers in the document mean nothing without the width they count to, so it is written
    // along.
    document->setAttribute("targetPercent", numberText(boardPercentW()));
    return document;
}

void PageViewer::setAnnotationsData(const Value& document)
{
    _annotations = document::xml(document);
    // A text that can't be parsed is kept apart, for annotationsData to give back. Any document
    // that can be read clears it.
    _unreadable = _annotations ? Value() : document::text(document);
    _annotationsChanged = true;
    invalidateProperties();
}

void PageViewer::loadAnnotations()
{
    // The unit is set before the drawings that are measured in it.
    _annotationsBoard->setUsePercent(true);
    _annotationsBoard->setTargetPercentW(boardPercentW());
    _annotationsBoard->setAnnotationsData(annotationsForBoard());
    _annotations = nullptr;
}

double PageViewer::boardPercentW() const
{
    // Follows the book and not the user's display, unlike targetPercentW, so a drawing keeps its
    // numbers whether one page or two are shown.
    return isSingle(_pageData, "pageDisplay") ? 100 : 200;
}

XmlNode::Ptr PageViewer::annotationsForBoard() const
{
    // Only documents with this root are converted; others, and null, pass through as they are.
    if (!_annotations || !_annotations->isElement(u"toolBarPack"))
        return _annotations;
    // Pages of 2000 by 1400 become 1000 by 700 here, the largest size of their shape within
    // SignScreen.
    const auto fitted = _buttons->size().scaled(SignScreen, Qt::KeepAspectRatio);
    return DataConverter::convertLegacyAnnotationsXML(*_annotations, fitted, boardPercentW());
}

// In a book of single pages it spans the whole spread, also while only one of them is shown.
void PageViewer::layOutBoard()
{
    const auto pages = _buttons->size();
    const bool isOnePage = !isSingle(_pageData, "pageDisplay") && isSingle(_pageData, "userDisplay");
    _annotationsBoard->resizeTo(pages.width() * (isOnePage ? 2 : 1), pages.height());
    // For a right page 1000 wide, the board is 2000 wide and begins at -1000, so that its right
    // half covers the page.
    _annotationsBoard->moveTo(isOnePage && _pageData["isRight"].toBool() ? -pages.width() : 0, 0);
}

// ---- Under the fingers

bool PageViewer::isPage(const View& pressed) const
{
    // A press on a mark itself may still become a move of the page. One on a view inside it, such
    // as a text being written, is left to that view.
    const bool isMark = dynamic_cast<const PageButton*>(&pressed);
    return isMark || !(_buttons->contains(&pressed) || _annotationsBoard->contains(&pressed));
}

bool PageViewer::isDrawnOn(const View& pinched) const
{
    const auto& surface = _annotationsBoard->sensibleArea;
    // Without such an area no pinch counts as drawing, and two fingers zoom.
    return surface && surface->contains(&pinched);
}

void PageViewer::showMarks(bool areShown)
{
    _buttons->setVisible(areShown);
    _annotationsBoard->setVisible(areShown);
}

} // namespace engine
