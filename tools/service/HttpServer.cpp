/*
 * Accepts clients on the loopback address in a thread of its own and keeps a Connection for each,
 * which refers to the server's handler. The list of connections has no lock: while the acceptor
 * runs, only that thread touches it, and stop() clears it after joining the thread.
 */
#include "service/HttpServer.h"

#include "service/Connection.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace service {

HttpServer::HttpServer(Handler handler)
    : _handler(std::move(handler))
{
}

HttpServer::~HttpServer()
{
    stop();
}

bool HttpServer::start(quint16 port)
{
    // Assigning to a std::thread that is still joinable would end the program, so a running server
    // is stopped first.
    stop();
    _socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int on = 1;
    ::setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);

    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(port);
    socklen_t size = sizeof address;
    auto* const generic = reinterpret_cast<sockaddr*>(&address);
    if (::bind(_socket, generic, size) != 0 || ::listen(_socket, SOMAXCONN) != 0) {
        ::close(std::exchange(_socket, -1));
        return false;
    }
    ::getsockname(_socket, generic, &size);
    // For port 0 the system has chosen one, and getsockname() has just written it into the
    // address.
    _port = ntohs(address.sin_port);
    _acceptor = std::thread(&HttpServer::acceptClients, this);
    return true;
}

void HttpServer::stop()
{
    if (_socket < 0)
        return;
    ::shutdown(_socket, SHUT_RDWR); // ends the acceptor's wait
    _acceptor.join();
    _connections.clear();
    ::close(std::exchange(_socket, -1));
}

void HttpServer::acceptClients()
{
    for (;;) {
        const int client = ::accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC);
        // A client that gave up early or a signal doesn't end the loop; other errors do, as after
        // the shutdown in stop().
        if (client < 0 && errno != ECONNABORTED && errno != EINTR)
            return;
        // Finished connections stay in the list until the next client comes.
        _connections.remove_if([](const Connection& connection) { return connection.isOver(); });
        if (client >= 0)
            _connections.emplace_back(client, _handler);
    }
}

} // namespace service
