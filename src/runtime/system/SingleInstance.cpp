#include "runtime/system/SingleInstance.h"

#include <QCryptographicHash>
#include <QDataStream>
#include <QDeadlineTimer>
#include <QDir>
#include <QLocalServer>
#include <QLocalSocket>
#include <QStandardPaths>
#include <QThread>

#include <sys/file.h>

namespace runtime {
namespace {

constexpr int Patience = 3000; // ms
constexpr int Pause = 20; // ms
constexpr qsizetype LongestSocketPath = 100; // the system allows 107

// In the folder itself, which belongs to this user alone; below the user's runtime folder when the
// folder's path is too long for a socket.
QString socketIn(const QString& folder)
{
    const auto inside = QDir(folder).absoluteFilePath("instance");
    if (QFile::encodeName(inside).size() <= LongestSocketPath)
        return inside;
    const auto hash = QCryptographicHash::hash(inside.toUtf8(), QCryptographicHash::Sha1).toHex();
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/tessaro-" + hash;
}

} // namespace

SingleInstance::SingleInstance(const QString& folder)
    : _socket(socketIn(folder))
    , _lock(_socket + ".lock")
{
}

SingleInstance::~SingleInstance() = default;

bool SingleInstance::start(const QStringList& message)
{
    const QDeadlineTimer patience(Patience); // with one that starts at the same time
    while (!handOver(message)) {
        if (holdFolder()) {
            listenForOthers();
            return true;
        }
        if (patience.hasExpired()) {
            qWarning("Another program works on this folder, and doesn't answer: %s", qPrintable(_socket));
            return false;
        }
        QThread::msleep(Pause);
    }
    return false;
}

// The lock goes with the program, however it ends. Where a disk knows no locks, the socket has to do.
bool SingleInstance::holdFolder()
{
    if (!_lock.isOpen() && !_lock.open(QIODevice::ReadWrite))
        return true;
    return ::flock(_lock.handle(), LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

void SingleInstance::listenForOthers()
{
    QLocalServer::removeServer(_socket); // left behind by a program that was killed
    _server = std::make_unique<QLocalServer>();
    _server->setSocketOptions(QLocalServer::UserAccessOption);
    QObject::connect(_server.get(), &QLocalServer::newConnection, _server.get(), [this] { receive(); });
    if (!_server->listen(_socket))
        qWarning("A later start won't find this one: %s", qPrintable(_server->errorString()));
}

bool SingleInstance::handOver(const QStringList& message) const
{
    QLocalSocket socket;
    socket.connectToServer(_socket);
    if (!socket.waitForConnected(Patience))
        return false;
    QDataStream stream(&socket);
    stream << message;
    socket.waitForReadyRead(Patience); // taken over; a busy program reads it later
    return true;
}

void SingleInstance::receive()
{
    while (auto* socket = _server->nextPendingConnection()) {
        QObject::connect(socket, &QLocalSocket::disconnected, socket, &QObject::deleteLater);
        const auto read = [this, socket] {
            QDataStream stream(socket);
            stream.startTransaction();
            QStringList message;
            stream >> message;
            if (!stream.commitTransaction())
                return;
            socket->write("+");
            socket->flush();
            auto texts = Value::list();
            for (const auto& text : message)
                texts.append(text);
            dispatch(MESSAGE, texts);
        };
        QObject::connect(socket, &QLocalSocket::readyRead, socket, read);
        if (socket->bytesAvailable())
            read();
    }
}

} // namespace runtime
