#pragma once

#include "runtime/events/FrameClock.h"
#include "runtime/views/View.h"

namespace engine {

// Stores what a user makes in a view, such as a drawing, answers or a map: three seconds after the first
// change that isn't stored yet, so also for somebody who never pauses, and at once when it is left. What is
// stored already isn't written again. What fails is tried again until it is stored, whatever is in view by
// then.
//
//     Autosave _notes{ *this, "vos notes",
//         [this] { return view() ? window().notes() : Value(); },
//         [this](const Value& page, const Value& notes, Autosave::Answer answer) {
//             controller().saveNotes(page, notes, answer); // which says in the end whether they are stored
//         } };
//
//     window().setNotes(_notes.newest(page, loaded));
//     _notes.open(page, window().notes());
//     window().listen(text::Change, this, [this] { _notes.changed(); });
//
//     window().finishWriting(); // on every road out: what is being typed belongs to it
//     _notes.save();
class Autosave : private runtime::Owner {
public:
    using Value = runtime::Value;
    using Answer = std::function<void(bool isStored)>;
    using Read = std::function<Value()>; // the work as it is now; null: there is none, or none of the user's
    using Write = std::function<void(const Value& place, const Value& work, Answer answer)>;

    // Closes with notice::LeaveWork, which players send at themselves. What can't be stored is told by `name`
    // with notice::WorkStorage, which climbs from the owner.
    Autosave(runtime::View& owner, QString name, Read read, Write write);

    // From now on the work that belongs to this place is in view. `shown` is what read() makes of what is
    // stored there. Whatever was in view and wasn't saved is forgotten.
    void open(Value place, Value shown);
    const Value& last() const { return _last; } // as it was shown or written last
    void changed(); // by the user
    // These two answer whether all is stored by now.
    bool save();
    bool close(); // nothing is in view any longer

    // What still waits to be stored at a place is newer than what was read there.
    Value newest(const Value& place, const Value& read) const;

private:
    struct Unstored {
        Value place;
        Value work;
        bool isBeingWritten = false;
    };
    using Entry = std::shared_ptr<Unstored>;

    Entry unstoredAt(const Value& place) const;
    void take(const Value& work);
    void write(const Entry& entry);
    void written(const Entry& entry, const Value& work, bool isStored);
    void tell(bool isStored);

    runtime::View& _owner;
    QString _name;
    Read _read;
    Write _write;

    Value _place; // none: nothing is in view
    Value _last; // the work in view as it was shown or written last
    std::vector<Entry> _unstored; // one for each place
    bool _hasFailed = false;
    runtime::Timer _saving{ [this] {
        save();
    } };
};

} // namespace engine
