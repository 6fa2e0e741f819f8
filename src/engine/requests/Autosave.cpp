/*
 * Queues the newest unstored work for each place and hands it to the write callback. A change
 * starts a timer; save() reads the view, queues what differs from the last known work and writes
 * the queue. A good answer removes the entry, or writes again if the work has moved on; a bad one
 * restarts the timer. Save before open() moves to another place, since open() doesn't read the old
 * one.
 */
#include "engine/requests/Autosave.h"

#include "engine/events/BookApplicationEvent.h"

#include <algorithm>

namespace engine {

using runtime::Value;

constexpr std::chrono::seconds SavingTime{ 3 };

Autosave::Autosave(runtime::View& owner, QString name, Read read, Write write)
    : _owner(owner)
    , _name(std::move(name))
    , _read(std::move(read))
    , _write(std::move(write))
{
    owner.listen(notice::LeaveWork, this, [this] { close(); });
}

// ---- What is in view

void Autosave::open(Value place, Value shown)
{
    _place = std::move(place);
    _last = std::move(shown);
}

void Autosave::changed()
{
    // A running timer isn't restarted: changes at 0, 1 and 2 seconds are saved together at 3.
    if (!_saving.isRunning())
        _saving.start(SavingTime);
}

bool Autosave::save()
{
    _saving.stop();
    // After close() nothing is read, but a retry still writes what is waiting.
    if (!_place.isNothing())
        take(_read());
    // Walks a copy, because an answer that comes at once erases its entry from _unstored.
    for (const auto& entry : std::vector(_unstored))
        write(entry);
    return _unstored.empty();
}

bool Autosave::close()
{
    const bool isStored = save();
    open(nullptr, nullptr);
    return isStored;
}

void Autosave::take(const Value& work)
{
    if (work.isNothing() || work.isDeepEqual(_last))
        return;
    // Set before the work is stored: from here on the queued entry keeps it through failures.
    _last = work;
    if (const auto entry = unstoredAt(_place))
        entry->work = work;
    else
        _unstored.push_back(std::make_shared<Unstored>(Unstored{ _place, work }));
}

// ---- What isn't stored yet

Autosave::Entry Autosave::unstoredAt(const Value& place) const
{
    const auto found = std::ranges::find_if(
        _unstored, [&](const Entry& entry) { return entry->place.isDeepEqual(place); });
    return found == _unstored.end() ? nullptr : *found;
}

Value Autosave::newest(const Value& place, const Value& read) const
{
    const auto entry = unstoredAt(place);
    return entry ? entry->work : read;
}

// One after the other: the first answer for something new is its id.
void Autosave::write(const Entry& entry)
{
    if (std::exchange(entry->isBeingWritten, true))
        return;
    _write(entry->place, entry->work, [=, this, life = life(), work = entry->work](bool isStored) {
        if (!life.expired())
            written(entry, work, isStored);
    });
}

void Autosave::written(const Entry& entry, const Value& work, bool isStored)
{
    // Cleared first, or the write() below would return without doing anything.
    entry->isBeingWritten = false;
    if (!isStored) {
        changed(); // tried again
        return tell(false);
    }
    if (entry->work != work)
        return write(entry); // it has changed meanwhile
    std::erase(_unstored, entry);
    if (_unstored.empty())
        tell(true);
}

// Only what differs from what was told before.
void Autosave::tell(bool isStored)
{
    // Unequal means nothing new: no failure before (false) and stored now (true) returns, while
    // false and false tells of a first failure.
    if (std::exchange(_hasFailed, !isStored) != isStored)
        return;
    _owner.dispatchBubbling(
        notice::WorkStorage, Value::object({ { "name", _name }, { "isStored", isStored } }));
}

} // namespace engine
