#pragma once

#include "runtime/events/FrameClock.h"

class QNetworkReply;

namespace books {

// Asks the publisher's catalogue which files of a book are for teachers only. A book opens without a
// network too: without an answer within five seconds there are none.
class TeacherList {
public:
    using Answer = std::function<void(const QString& files)>; // each name between two commas

    ~TeacherList();

    void request(const QString& bookCode, Answer answer);

private:
    void end(const QString& files);

    QNetworkReply* _reply = nullptr;
    QObject _listener; // hears the network
    Answer _answer;
    runtime::Timer _patience{ [this] {
        end(",");
    } };
};

} // namespace books
