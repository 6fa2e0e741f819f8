/*
 * Stands between an editor's window and the controller that makes its requests. open() shows the
 * window, connects a new one and asks for the configuration, the drawer and the list. The editor's
 * events then become requests or events for the engine, while take() and showDrawer() hand answers
 * back to it. Changes are counted for the autosave. Leaving a document, opening a given one in a
 * window that is already there, and opening the resources panel go through finish() first, and
 * stop if the storing fails.
 */
#include "engine/editors/EditorMediator.h"

#include "engine/dialogs/CustomAlert.h"
#include "engine/editors/EditorEvent.h"
#include "engine/events/Ask.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/events/ResourceRow.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine::editors {

using Tell = BookApplicationEvent;
using Drawer = BookNavigationEvent;

// The autosave is given a count, not the document: _changes is another value after each change,
// and the document itself is left to storeDocument().
EditorMediator::EditorMediator(std::shared_ptr<EditorController> controller, QString work)
    : PlayerMediator(std::move(controller), Tell::SEND_DATA)
    , _work(
          *this, std::move(work), [this] { return Value(_changes); },
          [this](const Value&, const Value&, const Autosave::Answer& answer) {
              // Without a view there is no document to store, and the answer is that it wasn't
              // stored.
              answer(view() && storeDocument());
          })
{
    _work.open("document", _changes);
    listen(
        notice::WorkStorage, this, [this](Event& event) { _hasFailed = !event.info()["isStored"].toBool(); });
    host().listen(Tell::BOOTSTRAP_DATA_RESULT, this, [this](Event& event) {
        const auto config = event.info()["data"];
        window().setData(config["currentBook"]["book"]);
        editor().setConfigData(config);
    });
    host().listen(Tell::READYTOUSE_RESULT, this, [this](Event& event) { showDrawer(event.info()["data"]); });
}

// ---- The window

void EditorMediator::open(const Value& play)
{
    // Read before show(), which makes the view. A window that was there already is connected, and
    // may hold a document that has to be stored before the one in play replaces it; if that fails,
    // the old one stays.
    const bool isNew = !view();
    show();
    if (isNew)
        connectWindow();
    else if (!play.isNothing() && !finish())
        return;
    host().viewReady();
    host().getList();
    // Decides what closeDocument() does later: a window opened for one document closes with it,
    // otherwise the list is fetched again.
    _isForOneDocument = !play.isNothing();
    if (_isForOneDocument)
        host().setData(play);
}

void EditorMediator::connectWindow()
{
    window().listen(EditorView::LeaveDocument, this, &EditorMediator::leaveDocument);
    for (const auto& type : { EditorEvent::REQUEST_DATA, EditorEvent::SEND_DATA })
        editor().listen(type, this, [this](Event& event) { run(event.info()); });
    editor().listen(EditorEvent::CHANGED, this, &EditorMediator::documentChanged);
    editor().listen(
        EditorEvent::SHOW_RESOURCE, this, [this](Event& event) { play(event.info()["resourceId"]); });
    editor().listen(EditorEvent::OPEN_RESOURCES_PANEL, this, &EditorMediator::openResourcesPanel);
    // The window can't be closed with its button while the export runs.
    editor().listen(EditorEvent::BEGIN_EXPORT_PDF, this, [this] { window().closeButton->setEnabled(false); });
    editor().listen(EditorEvent::END_EXPORT_PDF, this, [this](Event& event) {
        window().closeButton->setEnabled(true);
        // Only an export that left a file for another application has a url; for the others,
        // enabling the button is all.
        if (const auto file = event.info()["url"]; file.isTruthy())
            dispatch(Tell(Tell::OPEN_EXTERNAL_PLAYER_REQUEST, Value::object({ { "source", file } }), true));
    });

    window().listen(Drawer::RESOURCES_DRAWER_REQUEST, this, [this] { host().getReadyToUse(); });
    // Neither change touches the shown drawer itself: the controller fetches it again afterwards,
    // and READYTOUSE_RESULT brings it to showDrawer().
    window().listen(Drawer::READYTOUSE_ADD_REQUEST, this,
        [this](Event& event) { host().changeReadyToUse("add", event.info()["items"]); });
    window().listen(Drawer::READYTOUSE_REMOVE_REQUEST, this,
        [this](Event& event) { host().changeReadyToUse("remove", event.info()["items"]); });
}

void EditorMediator::take(const Value& answer)
{
    // An answer may come when the window has already closed.
    if (view() && !answer.isNothing())
        editor().setReturnData(answer);
}

void EditorMediator::showDrawer(const Value& links)
{
    auto shown = Value::list();
    for (const auto& link : links.items()) {
        // Of three links with the types "lesson", "cmap" and something else, only the third
        // reaches the editor.
        if (const auto type = link["resource_type_code"]; type != "lesson" && type != "cmap")
            shown.append(link);
    }
    if (view())
        editor().setResourcesList(shown);
}

// Its type says what opens it.
void EditorMediator::play(const Value& resource)
{
    // The editor gives only the resource, so its row is asked for first; if the answer is nothing,
    // nothing is opened.
    ask(*this, Tell::RESOURCE_REQUEST, Value::object({ { "resource", resource } }),
        [this](const Value& rows) {
            if (!rows.isNothing())
                dispatch(Tell(Tell::PLAY_RESOURCE_REQUEST, playOf(rows.at(0))));
        });
}

void EditorMediator::openResourcesPanel()
{
    // The panel stays shut while the document can't be stored.
    if (finish())
        dispatch(Tell::toggle(Tell::TOGGLE_RESOURCES_PANEL, true));
}

// ---- Keeping what the user makes

void EditorMediator::documentChanged()
{
    // Counted before the autosave is told, since it reads the count through the callback given in
    // the constructor.
    ++_changes;
    _work.changed();
}

// What is being typed belongs to it, down to the letters that are still composed.
bool EditorMediator::finish()
{
    // Must come before store(): losing the focus is what ends the typing and brings the last
    // letters into the document.
    if (auto* stage = window().stage())
        stage->setFocus(nullptr);
    return store();
}

// What can't be stored stays open. The engine says so at the first failure, and here at the later ones.
void EditorMediator::leaveDocument()
{
    // Read before finish(), whose new attempt may set it. At the first failure it is still false
    // and nothing is said here; at the second it is true and the alert opens.
    const bool wasTold = _hasFailed;
    if (!finish()) {
        if (wasTold)
            std::make_shared<CustomAlert>(
                "Votre travail reste ouvert : il n’a toujours pas pu être enregistré.")
                ->open(window(), true);
        return;
    }
    closeDocument();
    dispatch(Tell(Tell::REFRESH_RESOURCE_HINT));
}

void EditorMediator::closeDocument()
{
    editor().closeWorkSpace();
    _isForOneDocument ? close() : host().getList();
}

// The document may have been deleted in the resources panel, which stored it when it opened.
void EditorMediator::refreshHint()
{
    host().getReadyToUse();
    const auto id = view() && editor().isOpen() ? documentId() : Value();
    // With no document open, or one that has no id, there is nothing to look up.
    if (!id.isTruthy())
        return;
    ask(*this, Tell::RESOURCE_REQUEST, Value::object({ { "resource", id } }), [this](const Value& rows) {
        if (rows.size() == 0)
            closeDocument();
    });
}

void EditorMediator::close()
{
    // Has to come before the base class closes: once the view is gone, the storing callback can
    // only answer false.
    if (view())
        finish();
    PlayerMediator::close();
}

} // namespace engine::editors
