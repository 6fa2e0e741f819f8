#pragma once

#include "service/HttpServer.h"

#include <atomic>

namespace service {

// One client: its requests are answered one after the other until either side closes.
class Connection {
public:
    Connection(int socket, const HttpServer::Handler& handler);
    ~Connection(); // cuts the line

    bool isOver() const { return _isOver; }

private:
    void serve();
    std::optional<Request> receive();
    bool receiveMore();

    // False when the connection can't be used any more.
    bool send(const Request&, const HttpServer::Answer&);
    bool sendAll(const QByteArray&);
    bool sendBody(const class Body&, qint64 end, qint64 bytesPerSecond);

    // Waits unless the line goes first; without a time it waits for just that.
    bool pause(std::optional<std::chrono::milliseconds> time);

    const int _socket;
    const HttpServer::Handler& _handler;
    QByteArray _received; // what belongs to the next request
    std::atomic_bool _isOver = false;
    std::thread _thread;
};

} // namespace service
