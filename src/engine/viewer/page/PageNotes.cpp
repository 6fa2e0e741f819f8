/*
 * Fills the note boxes of a page and has their text saved. open() looks up the stored notes, lets
 * the autosave choose the newest ones, fills the boxes and then starts the saving. Changes go
 * through changed(); the autosave fetches the texts with written() and hands them to store().
 * Targets and notes belong together by their index, so _boxes must keep its order between open()
 * and close().
 */
#include "engine/viewer/page/PageNotes.h"

#include "books/ResourceType.h"
#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/viewer/page/ZoomEditButton.h"

using namespace runtime;

namespace engine {

using Ask = BookApplicationEvent;

PageNotes::PageNotes(View& viewer)
    : _viewer(viewer)
    , _saving(
          viewer, "ce que vous avez écrit dans un cadre de la page", [this] { return written(); },
          [this](const Value& targets, const Value& notes, const Autosave::Answer& answer) {
              bool isStored = true;
              // store() stands before the &&, so one failure doesn't hold up the others: if the
              // second of three fails, the third is still stored and the answer is false.
              for (qsizetype i = 0; i < targets.size(); ++i)
                  isStored = store(targets.at(i), notes.at(i)) && isStored;
              answer(isStored);
          })
{
}

void PageNotes::open(std::vector<std::shared_ptr<ZoomEditButton>> boxes)
{
    _boxes = std::move(boxes);
    if (_boxes.empty())
        return;
    auto targets = Value::list(), stored = Value::list();
    for (const auto& box : _boxes) {
        targets.append(box->data()["resource_id"]);
        stored.append(find(box->data()["resource_id"])["content"].toText());
    }
    const auto notes = _saving.newest(targets, stored);
    for (std::size_t i = 0; i < _boxes.size(); ++i) {
        // Filled before it is listened to, so that this can't count as a change by the user.
        _boxes[i]->setNote(notes.at(qsizetype(i)).toText());
        _boxes[i]->listen(
            ZoomEditButton::NoteChange, &_viewer, [this, box = _boxes[i].get()] { changed(*box); });
    }
    _saving.open(targets, notes);
}

void PageNotes::close()
{
    // Without boxes open() starts no saving, so there is none to close.
    if (_boxes.empty())
        return;
    // Closed while the boxes are still there, because written() reads the notes from them.
    _saving.close();
    _boxes.clear();
}

// The same box may stand on the page twice.
void PageNotes::changed(const ZoomEditButton& written)
{
    for (const auto& box : _boxes) {
        // The box being written in is left out, so its own text isn't set again while somebody
        // types.
        if (box.get() != &written && box->data()["resource_id"].isSameId(written.data()["resource_id"]))
            box->setNote(written.note());
    }
    _saving.changed();
}

Value PageNotes::written() const
{
    auto notes = Value::list();
    for (const auto& box : _boxes)
        notes.append(box->note());
    return notes;
}

// ---- Where they are kept

Value PageNotes::ask(const EventType& question, std::initializer_list<Value::Entry> info)
{
    // Shared with the callback, which therefore never writes to a variable that has gone. Without
    // an answer the value stays as it was made.
    const auto answer = std::make_shared<Value>();
    engine::ask(_viewer, question, Value::object(info), [answer](const Value& given) { *answer = given; });
    return *answer; // given before ask() returned
}

Value PageNotes::find(const Value& target)
{
    const auto links = ask(Ask::GET_LINKS, { { "target", target }, { "resource_type", "settings" } });
    if (links.size() == 0)
        return {};
    // Of several links the last one counts: with three, the one at index 2.
    return ask(Ask::RESOURCE_REQUEST, { { "resource", links.at(links.size() - 1)["resource_id"] } }).at(0);
}

bool PageNotes::store(const Value& target, const Value& note)
{
    const auto kept = find(target);
    // Unchanged text causes no write and counts as stored.
    if (kept["content"].toText() == note.toText())
        return true;
    // A resource found before is updated; only a target without one gets a new resource, linked to
    // it by "target". An answer that isn't truthy means that the note was not stored.
    if (kept["id"].isTruthy())
        return ask(Ask::UPDATE_RESOURCE, { { "content", note }, { "id", kept["id"] } }).isTruthy();
    return ask(Ask::ADD_RESOURCE,
        { { "content", note }, { "resource_type_id", books::resourceType::Settings },
            { "learning_type_id", 0 }, { "target", target } })
        .isTruthy();
}

} // namespace engine
