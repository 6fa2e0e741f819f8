/*
 * Reads a book through requests and opens its pages. The start is a chain in which one answer asks
 * for the next: settings, bootstrap data, list of pages, first page. Answers come back to
 * setRequestResponce(), which sends them on as events or takes them for the next step. Opening a
 * page only asks for its data; once it is on view, onPageLoaded() works out the ids, the chapter
 * and the drawing's page, on which links, crops and drawings then rely.
 */
#include "engine/core/ReaderController.h"

#include "books/DBManagerV2.h"
#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/BootstrapDataRequest.h"
#include "engine/requests/CollectionsBarRequest.h"
#include "engine/requests/CropDataRequest.h"
#include "engine/requests/DrawingToolsDataRequest.h"
#include "engine/requests/DrawingToolsSetDataRequest.h"
#include "engine/requests/LinkAddRequest.h"
#include "engine/requests/LinkRemoveRequest.h"
#include "engine/requests/LinkUpdateRequest.h"
#include "engine/requests/NavigationDataRequest.h"
#include "engine/requests/PageButtonDataRequest.h"
#include "engine/requests/PageDataRequest.h"
#include "engine/requests/PageViewerSettingsRequest.h"
#include "engine/requests/ReadyToUseGetRequest.h"
#include "engine/requests/ReadyToUseSetRequest.h"
#include "engine/requests/SwfDataRequest.h"
#include "runtime/values/Json.h"

#include <typeindex>

using runtime::Value;

namespace engine {
namespace {

using Tell = BookApplicationEvent;

// A type of its own gives a page read ahead its own event, so it isn't taken for the opened one,
// while dynamic_cast still treats it as a PageDataRequest.
class NextPageDataRequest : public PageDataRequest { };

// What the mediator is told of as it comes.
const runtime::EventType* resultOf(const ITabroRequest& request)
{
    static const std::unordered_map<std::type_index, runtime::EventType> results{
        { typeid(PageDataRequest), Tell::PAGE_DATA_RESULT },
        { typeid(NextPageDataRequest), ReaderController::NEXT_PAGE_DATA_RESULT },
        { typeid(PageButtonDataRequest), Tell::PAGE_BUTTON_DATA_RESULT },
        { typeid(DrawingToolsDataRequest), Tell::DRAWING_TOOLS_DATA_RESULT },
        { typeid(DrawingToolsSetDataRequest), Tell::DRAWING_TOOLS_SET_DATA_RESULT },
        { typeid(ReadyToUseGetRequest), Tell::READYTOUSE_RESULT },
        { typeid(AddResourceRequest), Tell::ADD_RESOURCE_RESULT },
        { typeid(CollectionsBarRequest), Tell::COLLECTIONS_RESULT },
    };
    // typeid finds the exact type only; a derived request without an entry of its own has no
    // result here.
    const auto result = results.find(typeid(request));
    return result == results.end() ? nullptr : &result->second;
}

template <class... Requests>
bool isOneOf(const ITabroRequest& request)
{
    return (dynamic_cast<const Requests*>(&request) || ...);
}

double rounded(const Value& number) // to three decimals, halves upward
{
    return std::floor(number.toNumber() * 1000 + 0.5) / 1000;
}

} // namespace

void ReaderController::setRequestResponce(ITabroRequest& request)
{
    const auto& data = request.data();
    if (isOneOf<PageDataRequest>(request) && !data.isNothing()) {
        // The page goes back with the layout it was asked for, which may have changed since. The
        // copied Value still refers to the same object, so the fields appear in the data sent
        // below.
        for (const auto* key : { "userDisplay", "currentHalf" })
            Value(data).set(key, request.request()[key]);
    }
    if (const auto* result = resultOf(request))
        dispatch(BookApplicationEvent(
            *result, Value::object({ { "data", data }, { "request", request.request() } })));
    else if (isOneOf<PageViewerSettingsRequest>(request))
        takeSettings(data);
    else if (isOneOf<BootstrapDataRequest>(request))
        takeConfig(data);
    else if (isOneOf<NavigationDataRequest>(request))
        takePages(data);
    else if (isOneOf<LinkAddRequest, LinkUpdateRequest, LinkRemoveRequest>(request))
        openPage(_pages.shown());
    else if (isOneOf<ReadyToUseSetRequest>(request))
        getReadyToUse();
    else if (isOneOf<CropDataRequest>(request))
        answerComparator(request, data);
    else if (isOneOf<SwfDataRequest>(request))
        answerComparator(request, data["source"]);
}

// ---- Start

void ReaderController::bookReaderReady()
{
    registerRequest<PageViewerSettingsRequest>(); // a file: its answer comes last
    getReadyToUse();
}

void ReaderController::takeSettings(const Value& settings)
{
    const auto xml = settings.toXml();
    const auto says = [&](const char16_t* name, const char* text) {
        return xml && xml->childText(name).trimmed() == text;
    };
    // If the settings aren't XML, both answers are false: a double display without half pages.
    _pages.setBookDisplay(says(u"page_display", "single") ? BookPages::Single : BookPages::Double,
        says(u"enable_half_page", "true"));
    // Asked for only now, as the first page is requested in the display set above.
    registerRequest<BootstrapDataRequest>();
}

void ReaderController::takeConfig(const Value& config)
{
    _bootstrapData = config;
    sendResult(Tell::BOOTSTRAP_DATA_RESULT, config);
    registerRequest<NavigationDataRequest>(
        Value::object({ { "book_id", config["book_id"] }, { "resource_id", config["book_resource_id"] } }));
}

void ReaderController::takePages(const Value& rows)
{
    _pages.setRows(rows);
    openPage(_pages.first());
}

// ---- Pages

void ReaderController::openPage(const BookPages::Step& step)
{
    if (!step)
        return;
    // Set before the data arrives, so two quick turns go two pages on, and a link answer reopens
    // the page asked for last.
    _pages.setShown(*step);
    registerRequest<PageDataRequest>(_pages.request(*step));
}

// What is printed on a page may be there twice, or not at all.
void ReaderController::searchPage(const Value& info)
{
    const auto page = _pages.withResource(info["id"], info["half"].toText());
    // The printed label counts only when the id leads nowhere; if both fail, the open page stays.
    openPage(page ? page : _pages.named(info["page"].toText()));
}

void ReaderController::setUserDisplay(const QString& display)
{
    if (display == userDisplay())
        return;
    _pages.setUserDisplay(display);
    // Before a page has loaded, the display is just kept for the requests that follow.
    if (!_currentPageId.isNothing())
        openPage(_pages.again());
}

void ReaderController::readAhead()
{
    // On the last page there is no next, and nothing is requested.
    if (const auto next = _pages.next())
        registerRequest<NextPageDataRequest>(_pages.request(*next));
}

void ReaderController::onPageLoaded()
{
    _currentPageData = _pages.inView();
    // With no page in view, the id, chapter and drawing target of the last one stay.
    if (_currentPageData.size() == 0)
        return;
    _drawingTarget = _pages.drawingTarget();
    _currentPageId = _currentPageData.at(0)["id"];
    _currentChapterID = chapterOf(_currentPageId);
    registerRequest<PageButtonDataRequest>(_currentPageData);
}

// The unit in which the page lies, in whichever of its sections.
double ReaderController::chapterOf(const Value& page) const
{
    const auto data = _bootstrapData["dataManager"].to<books::DBManagerV2>();
    if (!data)
        return NAN;
    // Searched outward from the page: its holders, then theirs. The list grows while it is walked,
    // hence the index instead of an iterator.
    std::vector<Value> way{ page };
    for (std::size_t next = 0; next < way.size(); ++next) {
        const auto links = data->getLinks(Value::object({ { "resource_id", way[next] } }));
        for (const auto& link : links.items()) {
            const auto holder
                = data->getResourceByID(
                          Value::object({ { "id", link["target_id"] }, { "includeAsset", false } }))
                      .at(0);
            if (holder["resource_type_id"].toInt() != resourceType::BookStructure)
                continue;
            const auto content = runtime::json::parse(holder["content"].toText());
            // The nearest unit ends the search; a section without that skin is climbed further.
            if (content && (*content)["skin"] == "unit1")
                return holder["id"].toNumber();
            // A holder already on the way isn't added again, which keeps links that run in a
            // circle from looping for ever.
            if (std::find(way.begin(), way.end(), holder["id"]) == way.end())
                way.push_back(holder["id"]);
        }
    }
    return NAN;
}

// ---- What the user makes on them

void ReaderController::addPageLink(Value link)
{
    // Without a loaded page the link would have no target.
    if (_currentPageId.isNothing())
        return;
    link.set("target", _currentPageData);
    registerRequest<LinkAddRequest>(link);
}

void ReaderController::updatePageLink(Value link)
{
    link.set("target", _currentPageData);
    registerRequest<LinkUpdateRequest>(link);
}

void ReaderController::removePageLink(const Value& link)
{
    registerRequest<LinkRemoveRequest>(link);
}

// The rectangle is in percent of a page; on the right one of two, x begins at 100.
Value ReaderController::resourceInfoPrepareObjDb(Value rectangle) const
{
    auto page = _currentPageId;
    Value secondPage;
    const auto right = _currentPageData.at(1);
    if (_pages.bookDisplay() == BookPages::Double && right["right"].toBool()) {
        const double x = rectangle["x"].toNumber();
        // From x 90 with width 30 it ends at 120, so the crop lies on both pages: the left becomes
        // target and the right target1.
        if (x + rectangle["width"].toNumber() > 100)
            secondPage = right["id"];
        // An x of 120 becomes 20 on the right page, and the icon moves along if it lies there too.
        if (x > 100) {
            page = right["id"];
            rectangle.set("x", x - 100);
            if (rectangle["x_icon"].toNumber() > 100)
                rectangle.set("x_icon", rectangle["x_icon"].toNumber() - 100);
        }
    }
    auto content = Value::object();
    for (const auto* key : { "x", "x_icon", "y", "y_icon", "width", "height" })
        content.set(key, rounded(rectangle[key]));
    // An icon without an x, or at 0, goes to the rectangle's corner; y_icon is replaced as well,
    // so that the two match.
    if (!content["x_icon"].isTruthy()) {
        content.set("x_icon", content["x"]);
        content.set("y_icon", content["y"]);
    }

    auto crop = Value::object({ { "resource_type", "crop" }, { "content", runtime::json::write(content) },
        { "title", rectangle["title"] }, { "target", page }, { "learning_type", "zoom" } });
    if (!secondPage.isNothing())
        crop.set("target1", secondPage);
    return crop;
}

void ReaderController::resourceInfoStoreDb(const Value& info)
{
    auto resource = info["infoDB"];
    // A crop already has its target from resourceInfoPrepareObjDb(), perhaps the right page; other
    // resources belong to the first page in view.
    if (resource["resource_type"] != "crop")
        resource.set("target", _currentPageId);
    registerRequest<AddResourceRequest>(resource);
}

// ---- Lists

void ReaderController::getReadyToUse()
{
    registerRequest<ReadyToUseGetRequest>();
}

void ReaderController::addReadyToUse(Value info)
{
    // The answer to either action makes setRequestResponce() read the whole list again.
    info.set("action", "add");
    registerRequest<ReadyToUseSetRequest>(info);
}

void ReaderController::removeReadyToUse(Value info)
{
    info.set("action", "remove");
    registerRequest<ReadyToUseSetRequest>(info);
}

void ReaderController::getCollections()
{
    registerRequest<CollectionsBarRequest>(Value::object(
        { { "book_id", _bootstrapData["book_id"] }, { "target", _bootstrapData["book_resource_id"] } }));
}

void ReaderController::getComparatorItemRequest(const Value& item)
{
    if (item["resource_type_id"].toInt() == resourceType::Crop)
        registerRequest<CropDataRequest>(item);
    else
        registerRequest<SwfDataRequest>(item);
}

void ReaderController::answerComparator(const ITabroRequest& request, const Value& data)
{
    // Both kinds of item answer with this event. The asker's callback goes along, so that the
    // mediator can hand the data to whoever asked; missing data becomes null.
    dispatch(BookApplicationEvent(Tell::CROP_DATA_RESULT,
        Value::object({ { "data", data.isNothing() ? Value(nullptr) : data },
            { "callback", request.request()["callback"] } })));
}

} // namespace engine
