#include "runtime/system/NetworkChanges.h"

#include <QNetworkInterface>
#include <QSocketNotifier>

#include <linux/netlink.h>
#include <linux/rtnetlink.h>
#include <sys/socket.h>
#include <unistd.h>

namespace runtime {

using namespace std::chrono_literals;

namespace {

// Address and route follow soon after a cable or a radio link.
constexpr auto Settling = 1s;

QStringList connections()
{
    QStringList connections;
    for (const auto& interface : QNetworkInterface::allInterfaces()) {
        if (!interface.flags().testFlags(QNetworkInterface::IsUp | QNetworkInterface::IsRunning))
            continue;
        for (const auto& entry : interface.addressEntries())
            connections << interface.name() + ' ' + entry.ip().toString();
    }
    return connections;
}

} // namespace

NetworkChanges::NetworkChanges()
    : _socket(::socket(AF_NETLINK, SOCK_RAW | SOCK_CLOEXEC | SOCK_NONBLOCK, NETLINK_ROUTE))
    , _connections(connections())
{
    sockaddr_nl address{};
    address.nl_family = AF_NETLINK;
    address.nl_groups = RTMGRP_LINK | RTMGRP_IPV4_IFADDR | RTMGRP_IPV6_IFADDR;
    if (::bind(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0) {
        qWarning("Changes of the network will go unnoticed");
        return;
    }
    _notifier = std::make_unique<QSocketNotifier>(_socket, QSocketNotifier::Read);
    QObject::connect(_notifier.get(), &QSocketNotifier::activated, _notifier.get(), [this] { onNews(); });
}

NetworkChanges::~NetworkChanges()
{
    _notifier.reset();
    ::close(_socket);
}

void NetworkChanges::onNews()
{
    char news[8192]; // what it says doesn't matter
    while (::recv(_socket, news, sizeof news, 0) > 0) { }
    if (!_settling.isRunning())
        _settling.start(Settling);
}

// The kernel also tells when a known address is renewed, every few minutes in some networks.
void NetworkChanges::compare()
{
    const auto before = std::exchange(_connections, connections());
    if (_connections != before)
        dispatch(CHANGE);
}

} // namespace runtime
