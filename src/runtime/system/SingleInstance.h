#pragma once

#include "runtime/events/EventDispatcher.h"

#include <QFile>

#include <memory>

class QLocalServer;

namespace runtime {

// At most one program works on a folder. A later one hands its message to the first, over a socket that
// only this user can open, and ends.
class SingleInstance : public EventDispatcher {
public:
    inline static const EventType MESSAGE = "message"; // from a later start; info is its list of texts

    explicit SingleInstance(const QString& folder);
    ~SingleInstance() override;

    // False: another program has the folder, and has got the message if it can be reached.
    bool start(const QStringList& message);

private:
    bool handOver(const QStringList& message) const;
    bool holdFolder();
    void listenForOthers();
    void receive();

    QString _socket;
    QFile _lock; // held for the whole run: the socket may be deleted under it
    std::unique_ptr<QLocalServer> _server;
};

} // namespace runtime
