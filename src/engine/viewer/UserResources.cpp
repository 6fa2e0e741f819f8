/*
 * Turns the user's additions into requests that the screen dispatches. Captures and files take two
 * steps: the properties are held in one member while the save popup asks for a name, then store()
 * adds the name and sends them. Web links have a popup of their own and skip that member, and a
 * resource dropped on the page is sent at once without a name. Both popups are hidden again by the
 * same method whether the user confirms or cancels.
 */
#include "engine/viewer/UserResources.h"

#include "engine/viewer/BookViewerView.h"
#include "engine/viewer/page/PageButton.h"
#include "runtime/values/Json.h"
#include "runtime/views/Nearest.h"

using namespace runtime;

namespace engine {

using Navigation = BookNavigationEvent;

constexpr auto CaptureHint = "(Vos captures d’écran seront ajoutées à vos ressources dans : Ma sélection)";
constexpr auto FileHint = "(Le fichier sera ajouté à vos ressources dans : Ma sélection)";
constexpr QPointF UnderTheFinger(15, 15); // from a dropped mark's corner

// Called once for each slot; the listeners go on when the matching part arrives, so the order in
// which the skin adds its parts doesn't matter.
void UserResources::partAdded(const PartSlot& part)
{
    // Builds a handler for one kind of file. The handler runs long after this method has returned,
    // so it copies the title and the name. Without a proposed name it offers the record's
    // "fileName"; a recording gets "Recording.mp3" because its own file name is just a number.
    const auto saves = [this](const char* title, const char* proposedName = nullptr) {
        return [=, this](Event& event) {
            const auto record = event.info()["infoDB"];
            saveFile(title, record, proposedName ? proposedName : record["fileName"].toText());
        };
    };
    if (part == _screen.bookToolsBar)
        _screen.bookToolsBar->listen(Navigation::SAVE_CAPTURE, this, &UserResources::saveCapture);
    else if (part == _screen.addResourceToolsBar) {
        auto& bar = *_screen.addResourceToolsBar;
        bar.listen(Navigation::SAVE_RESOURCE_FILE, this, saves("Importer un fichier"));
        bar.listen(Navigation::SAVE_RESOURCE_MP3, this, saves("Importer un audio", "Recording.mp3"));
        bar.listen(Navigation::SAVE_RESOURCE_LINK, this, &UserResources::askForLink);
    } else if (part == _screen.saveResourcePopup) {
        _screen.saveResourcePopup->saveBtn->listen(pointer::Click, this, &UserResources::store);
        _screen.saveResourcePopup->saveResourceTextInput->listen(text::Enter, this, &UserResources::store);
        _screen.saveResourcePopup->cancelBtn->listen(pointer::Click, this, &UserResources::endSaving);
    } else if (part == _screen.linkResourcePopup) {
        _screen.linkResourcePopup->listen(LinkResourcePopup::Complete, this, &UserResources::storeLink);
        _screen.linkResourcePopup->listen(LinkResourcePopup::Cancel, this, &UserResources::endLink);
    } else if (part == _screen.pageViewer) {
        _screen.pageViewer->listen(drag::Enter, this, &UserResources::onDragEnter);
        _screen.pageViewer->listen(drag::Drop, this, &UserResources::onDrop);
    }
}

// ---- What gets a name

void UserResources::saveCapture()
{
    auto& tools = *_screen.bookToolsBar;
    auto& page = *_screen.pageViewer;
    const auto origin = tools.getCaptureOriginOnStage(), end = tools.getCaptureEndOnStage();
    // A capture wholly beside the page is dropped before the popup opens. One that overlaps the
    // page only in part goes on with its full rectangle.
    if (!page.pageOnStage().intersects({ origin, end }))
        return tools.disposeCapture();

    // Both corners are converted and the size is their difference: from (20, 10) to (50, 45) gives
    // a width of 30 and a height of 35.
    const auto from = page.convertStageCoordsToPercent(origin.x(), origin.y());
    const auto to = page.convertStageCoordsToPercent(end.x(), end.y());
    const auto record = page.pageData();
    // Without a "leftPage" an x of 120 becomes 20. The width needs no such shift, since it is a
    // difference.
    const auto left = record.has("leftPage") ? from.x() : from.x() - 100; // the right page stands alone
    _resourceProperties = Value::object({ { "x", left }, { "y", from.y() }, { "width", to.x() - from.x() },
        { "height", to.y() - from.y() }, { "title", "Capture p. " + record["label"].toText() } });
    // The properties and the popup must be ready before the request goes out: setRecord writes to
    // both, and the answer may come while the event is still being dispatched.
    askForName("Captures", CaptureHint, true);
    _screen.dispatch(Navigation(Navigation::CURRENT_PAGE_ID_REQUEST, _resourceProperties, true, true));
}

void UserResources::setRecord(const Value& record)
{
    // Adds to the properties in place of replacing them, so the rectangle from saveCapture stays
    // beside the record.
    _resourceProperties.set("infoDB", record);
    _screen.saveResourcePopup->propose(record["title"].toText());
}

void UserResources::saveFile(const char* title, const Value& record, const QString& name)
{
    // Starts afresh, so nothing of an earlier capture or file is sent along with this one.
    _resourceProperties = Value::object({ { "infoDB", record } });
    askForName(title, FileHint, false);
    _screen.saveResourcePopup->propose(name);
}

void UserResources::askForName(const char* title, const char* subtitle, bool isCapture)
{
    auto& popup = *_screen.saveResourcePopup;
    popup.setTitle(title);
    popup.setSubtitle(subtitle);
    popup.setShowCrop(isCapture);
    popup.saveBtn->setEnabled(true);
    popup.setVisible(true);
    popup.bringToFront();
}

void UserResources::store()
{
    // Empties the member before the dispatch, so that it doesn't hold on to the content while the
    // request is handled.
    const auto resource = std::exchange(_resourceProperties, {}); // may hold a whole film
    // The name in the field replaces the title in the record; "fileName" stays as it was.
    resource["infoDB"].set("title", _screen.saveResourcePopup->saveResourceTextInput->text());
    _screen.dispatch(Navigation(Navigation::STORE_DB_RESOURCE_REQUEST, resource, true, true));
    endSaving();
}

void UserResources::endSaving()
{
    // Serves both store() and the cancel button, and files as well as captures, so it clears the
    // capture whatever was being saved.
    _resourceProperties = {};
    _screen.bookToolsBar->disposeCapture();
    _screen.saveResourcePopup->setVisible(false);
}

// ---- Web links

void UserResources::askForLink()
{
    _screen.linkResourcePopup->setVisible(true);
    _screen.linkResourcePopup->bringToFront();
    _screen.linkResourcePopup->LinkResourceTextInput->takeFocus();
}

void UserResources::storeLink()
{
    auto& popup = *_screen.linkResourcePopup;
    // "content" is JSON text with a single "url" key, not a nested object. The url() call also
    // completes an address that lacks its scheme.
    const auto link = Value::object({ { "resource_type", "link_web" }, { "learning_type", "link_web" },
        { "content", json::write(Value::object({ { "url", popup.url() } })) }, { "title", popup.title() } });
    // Empties the popup's fields, so the link has to be built from them first.
    endLink();
    _screen.dispatch(
        Navigation(Navigation::STORE_DB_RESOURCE_REQUEST, Value::object({ { "infoDB", link } }), true, true));
}

void UserResources::endLink()
{
    _screen.linkResourcePopup->setVisible(false);
    _screen.linkResourcePopup->reset();
}

// ---- Dragged onto the page

// The user's own marks may be moved; the book's stay where they are.
void UserResources::onDragEnter(DragEvent& event)
{
    // A drag that starts from a mark is judged by the mark alone. Anything else is accepted only
    // if its data names a resource, because onDrop needs that id.
    const auto* mark = nearest<PageButton>(event.source());
    if (mark ? mark->isUserButton() : event.data().has("resource_id"))
        event.accept();
}

void UserResources::onDrop(DragEvent& event)
{
    const auto& page = *_screen.pageViewer;
    const auto point = event.stagePoint();
    if (!page.pageOnStage().contains(point)) // it would have no place there
        return;
    // A mark already on the page gets the raw stage point and moves itself; no request is sent
    // from here.
    if (auto* mark = nearest<PageButton>(event.source()))
        return mark->moveIcon(point.x(), point.y());

    // Puts the new mark under the pointer, not beside it: a drop at (400, 300) places its corner
    // at (385, 285), which is then converted to percent of the page.
    const auto corner = point - UnderTheFinger;
    const auto place = page.convertStageCoordsToPercent(corner.x(), corner.y());
    const auto details = Value::object({ { "x", place.x() }, { "y", place.y() } });
    _screen.dispatch(Navigation(Navigation::ADD_LINK_REQUEST,
        Value::object({ { "details", details }, { "resource_id", event.data().value("resource_id") } }),
        true));
}

} // namespace engine
