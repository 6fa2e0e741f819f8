/*
 * Holds a board's notes and turns them back into records in the document's units. Each note is
 * kept with the record it came from and with what it showed right afterwards, so that reading the
 * records changes only what the user has changed. Notes arrive through add() and leave through
 * clear() or their own DELETE event.
 */
#include "engine/board/PostItArea.h"

#include <algorithm>

using namespace runtime;

namespace engine {

void PostItArea::setScale(const BoardScale& scale)
{
    if (scale == _scale)
        return;
    for (auto& note : _notes) {
        // The place has to be read with the old scale before the new one is applied, so _scale is
        // replaced only after the loop.
        const auto place = note.place.in(*note.view, _scale);
        note.place.put(*note.view, place, scale);
    }
    _scale = scale;
}

void PostItArea::clear()
{
    _notes.clear();
    removeChildren();
}

void PostItArea::add(const std::shared_ptr<AnnotationsBoardPostIt>& note, const NoteRecord& record)
{
    auto data = record;
    data.box = _scale.toPixels(record.box);
    note->moveTo(data.box.topLeft()); // the note takes a 0 for nothing said
    note->setPostItData(data);
    View::add(note);
    note->listen(PostItEvent::DELETE, this, &PostItArea::drop);

    // The data is read back from the note, since it may tell a value otherwise than the record
    // did.
    _notes.push_back({ note, record, note->postItData() });
    if (!record.box.isEmpty()) // else the note has chosen its size
        _notes.back().place.keep(*note, record.box);
}

void PostItArea::drop(Event& event)
{
    const auto note = std::find_if(
        _notes.begin(), _notes.end(), [&](const Note& note) { return note.view.get() == event.target(); });
    if (note == _notes.end())
        return;
    // Keeps the view alive after its entry is erased, which also makes the iterator invalid.
    const auto gone = note->view;
    _notes.erase(note);
    gone->removeFromParent();
}

// What the note shows as it was read stays as it was read.
NoteRecord PostItArea::recordOf(const Note& note) const
{
    auto record = note.view->postItData();
    // A field that still equals what the note first showed gets the value that was read, so a
    // value the note has altered by itself isn't taken for an edit.
    const auto keep = [&](auto NoteRecord::*field) {
        if (record.*field == note.shown.*field)
            record.*field = note.read.*field;
    };
    keep(&NoteRecord::text);
    keep(&NoteRecord::fontSize);
    keep(&NoteRecord::chromeColor);
    record.box = note.place.in(*note.view, _scale);
    return record;
}

QRectF PostItArea::area() const
{
    QRectF area;
    for (const auto& note : _notes)
        area |= boxOf(*note.view);
    return area;
}

bool PostItArea::isNoteAt(QPointF point) const
{
    return std::ranges::any_of(
        _notes, [point](const Note& note) { return boxOf(*note.view).contains(point); });
}

std::vector<NoteRecord> PostItArea::records() const
{
    std::vector<NoteRecord> records;
    for (const auto& note : _notes)
        records.push_back(recordOf(note));
    return records;
}

} // namespace engine
