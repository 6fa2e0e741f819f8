#pragma once

#include "service/HttpMessage.h"

#include <mutex>

namespace service {

// What goes wrong with an answer. Several at once are fine: a slow line that is cut in the end.
struct Fault {
    std::optional<Response> instead; // this is answered, whatever was asked
    std::chrono::milliseconds delay{}; // before the first byte
    std::optional<qint64> stallAfter; // so many bytes of the body, then silence on an open connection
    std::optional<qint64> cutAfter; // so many bytes of the body, then the connection is closed
    qint64 wrongLength = 0; // added to the length that is announced
    qint64 bytesPerSecond = 0; // 0: as fast as it goes
    int times = -1; // answers it spoils before it is over; -1: all

    // The page with which a school's network greets everybody who hasn't signed in: status 200.
    static Fault signInPage();

    // The service itself says no, in its own envelope.
    static Fault refusal(const QString& message);
};

// The faults in force, each for all paths that begin alike. Safe to use while the service runs.
class Faults {
public:
    void set(const QByteArray& path, Fault fault);

    // One in the form of README.md; false when it isn't understood.
    bool set(QJsonObject description);

    void clear();

    // The fault for the next answer to this path: the one set last counts.
    Fault take(const QByteArray& path);

private:
    struct Rule {
        QByteArray path;
        Fault fault;
    };

    std::mutex _mutex;
    std::vector<Rule> _rules; // the newest first
};

} // namespace service
