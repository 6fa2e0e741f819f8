/*
 * Serves one client on a thread of its own, request after request, until either side ends it.
 * serve() lets receive() read a request, passes it to the handler and gives the answer to send(),
 * which also plays the faults an answer may carry: another response, a delay, a wrong length, a
 * slow, stalled or cut body. Bytes that arrive early wait in _received for the next request. A
 * false from any of the sending or waiting methods ends the connection.
 */
#include "service/Connection.h"

#include <csignal>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/sendfile.h>
#include <sys/socket.h>
#include <unistd.h>

namespace service {

namespace {

constexpr qsizetype MaximalRequest = 16 * 1024 * 1024;

// Without this, a client that leaves in the middle of a file would end the whole process.
void ignoreBrokenPipes()
{
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGPIPE);
    // Holds for the calling thread only, so serve() calls it first. Writing to a client that left
    // then fails with an error, which sendBody() notices.
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
}

} // namespace

// Bytes from memory, or straight from a file to the socket.
class Body {
public:
    explicit Body(const Response& response)
        : _bytes(response.body)
        , _file(response.file)
    {
        // A file that can't be opened leaves the bytes in memory as the body, and no date.
        if (!response.file.isEmpty() && _file.open(QIODevice::ReadOnly))
            _changed = _file.fileTime(QFileDevice::FileModificationTime);
    }

    qint64 size() const { return _file.isOpen() ? _file.size() : _bytes.size(); }
    const QDateTime& changed() const { return _changed; } // only files have a date

    ssize_t sendPart(int socket, off_t offset, size_t count) const
    {
        // Given its own offset, sendfile leaves the position of the file alone. Like send, it may
        // take fewer bytes than asked.
        if (_file.isOpen())
            return ::sendfile(socket, _file.handle(), &offset, count);
        return ::send(socket, _bytes.constData() + offset, count, 0);
    }

private:
    QByteArray _bytes;
    QFile _file;
    QDateTime _changed;
};

// The thread starts during construction, so whatever serve() uses must be declared before _thread.
Connection::Connection(int socket, const HttpServer::Handler& handler)
    : _socket(socket)
    , _handler(handler)
    , _thread(&Connection::serve, this)
{
}

Connection::~Connection()
{
    ::shutdown(_socket, SHUT_RDWR);
    // The shutdown above wakes the thread if it is waiting for the client. Closing has to come
    // after the join, or the number of the socket could pass to another one while the thread still
    // uses it.
    _thread.join();
    ::close(_socket);
}

void Connection::serve()
{
    ignoreBrokenPipes();
    const int on = 1;
    ::setsockopt(_socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);

    while (const auto request = receive()) {
        if (!send(*request, _handler(*request)))
            break;
    }
    ::shutdown(_socket, SHUT_RDWR);
    _isOver = true;
}

std::optional<Request> Connection::receive()
{
    qsizetype headEnd;
    while ((headEnd = _received.indexOf("\r\n\r\n")) < 0) {
        if (!receiveMore())
            return std::nullopt;
    }

    auto lines = _received.left(headEnd).split('\n');
    const auto words = lines.takeFirst().trimmed().split(' ');
    if (words.size() != 3)
        return std::nullopt;

    Request request;
    request.method = words[0];
    // "GET /a?b=1 HTTP/1.1" gives the path "/a"; the query is dropped.
    request.path = words[1].split('?').first();
    for (const auto& line : lines) {
        const auto colon = line.indexOf(':');
        request.headers.insert(line.left(colon).toLower(), line.mid(colon + 1).trimmed());
    }

    const auto bodyStart = headEnd + 4;
    // A length that is missing, negative or not a number counts as 0.
    const auto bodySize = std::max(0, request.headers.value("content-length").toInt());
    while (_received.size() < bodyStart + bodySize) {
        if (!receiveMore())
            return std::nullopt;
    }
    request.body = _received.mid(bodyStart, bodySize);
    // Removes just this request; what follows may already be the start of the next.
    _received.remove(0, bodyStart + bodySize);
    return request;
}

bool Connection::receiveMore()
{
    char block[16 * 1024];
    const auto count = ::recv(_socket, block, sizeof block, 0);
    // Covers the end of the stream, errors and requests that grow too large, which are refused
    // before they are stored.
    if (count <= 0 || _received.size() + count > MaximalRequest)
        return false;
    _received.append(block, count);
    return true;
}

// True means that the connection can take another request.
bool Connection::send(const Request& request, const HttpServer::Answer& answer)
{
    const auto& fault = answer.fault;
    const auto& response = fault.instead ? *fault.instead : answer.response;
    const Body body(response);

    auto head = statusLine(response.status) + "\r\nContent-Type: " + response.type
        + "\r\nContent-Length: " + QByteArray::number(body.size() + fault.wrongLength);
    if (body.changed().isValid())
        head += "\r\nLast-Modified: " + httpDate(body.changed());
    if (!response.location.isEmpty())
        head += "\r\nLocation: " + response.location;
    if ((fault.delay.count() > 0 && !pause(fault.delay)) || !sendAll(head + "\r\n\r\n"))
        return false;
    if (request.method == "HEAD")
        return true;

    // The smallest wins: of 1000 bytes with a stall after 400, 400 are sent.
    const auto end = std::min(
        { body.size(), fault.stallAfter.value_or(body.size()), fault.cutAfter.value_or(body.size()) });
    if (!sendBody(body, end, fault.bytesPerSecond))
        return false;
    // Waits without limit for the client to leave, which pause() reports as false.
    if (fault.stallAfter)
        return pause(std::nullopt);
    // Goes on only if as many bytes went out as were announced; otherwise the client would take
    // the next answer for the rest of this one.
    return end == body.size() + fault.wrongLength && request.headers.value("connection").toLower() != "close";
}

bool Connection::sendAll(const QByteArray& bytes)
{
    return sendBody(Body({ .body = bytes }), bytes.size(), 0);
}

bool Connection::sendBody(const Body& body, qint64 end, qint64 bytesPerSecond)
{
    constexpr auto Beat = std::chrono::milliseconds(50);
    // The bytes for each beat: 1000 a second make 50. Slow rates are rounded up to one byte, as a
    // step of 0 would never get on.
    const auto step = bytesPerSecond > 0 ? std::max<qint64>(1, bytesPerSecond * Beat.count() / 1000) : end;

    for (qint64 offset = 0; offset < end;) {
        const auto count = body.sendPart(_socket, offset, std::min(step, end - offset));
        if (count <= 0)
            return false;
        offset += count;
        if (bytesPerSecond > 0 && !pause(Beat))
            return false;
    }
    return true;
}

bool Connection::pause(std::optional<std::chrono::milliseconds> time)
{
    pollfd line{ _socket, POLLRDHUP, 0 };
    // Only a timeout gives 0 and so true. Data that arrives doesn't end the wait, but a client
    // that hangs up does.
    return ::poll(&line, 1, time ? int(time->count()) : -1) == 0;
}

} // namespace service
