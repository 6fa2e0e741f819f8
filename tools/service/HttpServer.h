#pragma once

#include "service/Faults.h"

#include <list>
#include <thread>

namespace service {

class Connection;

// A small HTTP/1.1 server for this machine only. Every client has a thread of its own with blocking
// calls, so the server answers while a test keeps its own thread busy, and a stalled client holds up
// nobody else.
class HttpServer {
public:
    struct Answer {
        Response response;
        Fault fault;
    };
    using Handler = std::function<Answer(const Request&)>; // called on the clients' threads

    explicit HttpServer(Handler handler);
    ~HttpServer();

    bool start(quint16 port = 0); // 0: any free port
    void stop(); // cuts every connection

    quint16 port() const { return _port; }

private:
    void acceptClients();

    Handler _handler;
    int _socket = -1;
    quint16 _port = 0;
    std::thread _acceptor;
    std::list<Connection> _connections; // the acceptor's, as long as it runs
};

} // namespace service
