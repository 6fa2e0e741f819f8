/*
 * Runs timers, deferred calls and the view update from a single one-shot QTimer. schedule() sets
 * it to whatever is due first, or stops it when nothing waits. runFrame() runs the due timers,
 * then, at most once per frame length, the deferred calls and the update, and schedules again.
 * While the clock is held the QTimer rests, and step() drives the same runFrame() with a time of
 * its own.
 */
#include "runtime/events/FrameClock.h"

#include "runtime/events/Guard.h"

#include <QCoreApplication>
#include <QTimer>

#include <algorithm>

namespace runtime {

FrameClock& FrameClock::instance()
{
    static auto* clock = new FrameClock; // outlives everything that may still own a timer at the end
    return *clock;
}

FrameClock::FrameClock()
    : _timer(new QTimer(this))
{
    _timer->setSingleShot(true);
    _timer->setTimerType(Qt::PreciseTimer);
    connect(_timer, &QTimer::timeout, this, &FrameClock::runFrame);
}

FrameClock::Milliseconds FrameClock::now() const
{
    if (_held)
        return _heldTime;
    using std::chrono::steady_clock;
    static const auto start = steady_clock::now();
    return std::chrono::duration_cast<Milliseconds>(steady_clock::now() - start);
}

void FrameClock::callLater(const Owner& owner, Task task)
{
    _deferred.push_back({ owner.life(), std::move(task) });
    schedule();
}

int FrameClock::start(const Owner& owner, Milliseconds time, Task task, bool repeat)
{
    // An interval of 0 means once, so a repeating timer needs at least 1 ms to repeat.
    time = std::max(time, Milliseconds(1));
    _jobs.push_back(
        { ++_lastId, now() + time, repeat ? time : Milliseconds(0), owner.life(), std::move(task) });
    schedule();
    return _lastId;
}

void FrameClock::cancel(int timer)
{
    std::erase_if(_jobs, [timer](const Job& job) { return job.id == timer; });
}

void FrameClock::animate(const Owner& owner, std::function<bool(Milliseconds)> task)
{
    auto life = owner.life();
    // The task knows itself only weakly, as a strong pointer would keep it alive for good. Between
    // frames the deferred call holds it; once it answers false, nothing does.
    auto next = std::make_shared<Task>();
    *next = [this, life, start = now(), task = std::move(task), weak = std::weak_ptr(next)] {
        if (task(now() - start)) {
            _deferred.push_back({ life, [again = weak.lock()] {
                                     (*again)();
                                 } });
            schedule();
        }
    };
    _deferred.push_back({ life, [next] {
                             (*next)();
                         } });
    schedule();
}

void FrameClock::requestUpdate()
{
    if (_updateAsked)
        return;
    _updateAsked = true;
    schedule();
}

void FrameClock::schedule()
{
    if (_held)
        return;

    auto due = Milliseconds::max();
    // With the last frame at 100 and now at 105, the next is due at 116.
    if (wantsFrame())
        due = std::max(now(), _lastFrame + Frame);
    for (const auto& job : _jobs)
        due = std::min(due, job.due);

    if (due == Milliseconds::max())
        _timer->stop();
    else
        _timer->start(std::max(due - now(), Milliseconds(0)));
}

void FrameClock::runFrame()
{
    runTimers();
    // The QTimer may also fire for a timer between two frames; deferred calls and the update then
    // wait for their time.
    if (_held || now() - _lastFrame >= Frame) {
        _lastFrame = now();

        // Taken out first, so that calls added by these tasks wait for the next frame and don't
        // disturb the loop.
        auto deferred = std::exchange(_deferred, {});
        for (auto& call : deferred) {
            if (!call.life.expired())
                guarded("deferred call", call.task);
        }
        // Cleared before the update runs, so that a request made during it brings another frame.
        if (std::exchange(_updateAsked, false) && _update)
            guarded("view update", _update);
    }
    schedule();
}

void FrameClock::runTimers()
{
    // Only numbers are kept, since a task may change _jobs. Sorting puts equal times in the order
    // in which they were started.
    std::vector<std::pair<Milliseconds, int>> due;
    for (const auto& job : _jobs) {
        if (job.due <= now())
            due.emplace_back(job.due, job.id);
    }
    std::sort(due.begin(), due.end());

    for (const auto& [time, id] : due) {
        // Looked up again each time: a task may have stopped the ones behind it.
        auto job = std::find_if(_jobs.begin(), _jobs.end(), [id = id](const Job& j) { return j.id == id; });
        if (job == _jobs.end())
            continue;
        const bool alive = !job->life.expired();
        // A copy, because the job may be erased below or by the task itself while it runs.
        const auto task = job->task;
        if (alive && job->interval.count() > 0)
            job->due = std::max(job->due + job->interval, now());
        else
            _jobs.erase(job);
        if (alive)
            guarded("timer", task);
    }
}

void FrameClock::hold()
{
    // Must be read before _held is set, as now() answers _heldTime from then on.
    _heldTime = now();
    _held = true;
    _timer->stop();
}

void FrameClock::release()
{
    _held = false;
    // Steps may have run ahead of the real time; a last frame in the future would keep the next
    // one waiting.
    _lastFrame = Milliseconds(0);
    schedule();
}

void FrameClock::step(Milliseconds time)
{
    const auto end = _heldTime + time;
    // Goes by frames with a shorter last one: 40 ms run at 16, 32 and 40.
    while (_heldTime < end) {
        _heldTime = std::min(_heldTime + Frame, end);
        runFrame();
    }
}

void Timer::start(FrameClock::Milliseconds time, bool repeat)
{
    stop();
    _id = FrameClock::instance().start(
        *this, time,
        [this, repeat] {
            // Cleared before the task, which may start this timer again; clearing afterwards would
            // lose the new number.
            if (!repeat)
                _id = 0;
            const auto task = _task; // it may drop this timer
            task();
        },
        repeat);
}

void Timer::stop()
{
    if (_id)
        FrameClock::instance().cancel(std::exchange(_id, 0));
}

} // namespace runtime
