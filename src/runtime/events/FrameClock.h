#pragma once

#include "runtime/events/Owner.h"

#include <QObject>

#include <chrono>
#include <functional>
#include <vector>

class QTimer;

namespace runtime {

// The one clock of the application. Timers, deferred calls and the update of the views run on its
// frames; it stands still while nobody waits for it. Runs without a window. A test holds it and steps it.
class FrameClock : public QObject {
    Q_OBJECT

public:
    using Task = std::function<void()>;
    using Milliseconds = std::chrono::milliseconds;
    static constexpr Milliseconds Frame{ 16 };

    static FrameClock& instance();

    // Runs the task on the next frame. A call made by a deferred call waits for the frame after.
    void callLater(const Owner& owner, Task task);

    // Runs the task once the time has passed; with `repeat`, again and again. Answers a number for cancel().
    int start(const Owner& owner, Milliseconds time, Task task, bool repeat = false);
    void cancel(int timer);

    // Runs the task on every frame until it answers false: for everything that moves.
    void animate(const Owner& owner, std::function<bool(Milliseconds sinceStart)> task);

    // Work at the end of the next frame, after timers and deferred calls.
    void setUpdate(Task update) { _update = std::move(update); }
    void requestUpdate();

    Milliseconds now() const;

    // Time moves only by step(), which runs every frame that lies in between.
    void hold();
    void release();
    void step(Milliseconds time = Frame);

private:
    struct Job {
        int id;
        Milliseconds due;
        Milliseconds interval; // none: once
        std::weak_ptr<const void> life;
        Task task;
    };
    struct Deferred {
        std::weak_ptr<const void> life;
        Task task;
    };

    FrameClock();
    void schedule();
    void runFrame();
    void runTimers();
    bool wantsFrame() const { return _updateAsked || !_deferred.empty(); }

    QTimer* _timer;
    std::vector<Job> _jobs;
    std::vector<Deferred> _deferred;
    Task _update;
    bool _updateAsked = false;
    int _lastId = 0;
    bool _held = false;
    Milliseconds _heldTime{ 0 };
    Milliseconds _lastFrame{ 0 };
};

// A timer that belongs to an object: stops when the object that holds it goes.
class Timer : private Owner {
public:
    explicit Timer(std::function<void()> task)
        : _task(std::move(task))
    {
    }
    ~Timer() override { stop(); }

    void start(FrameClock::Milliseconds time, bool repeat = false); // anew when it runs already
    void stop();
    bool isRunning() const { return _id != 0; }

private:
    std::function<void()> _task;
    int _id = 0;
};

} // namespace runtime
