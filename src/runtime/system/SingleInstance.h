#pragma once

#include "runtime/events/EventDispatcher.h"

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

    // False: another program has the folder and has got the message.
    bool start(const QStringList& message);

private:
    bool handOver(const QStringList& message) const;
    void receive();

    QString _socket;
    std::unique_ptr<QLocalServer> _server;
};

} // namespace runtime
