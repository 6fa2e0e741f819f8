#include "library/NetworkMonitor.h"

#include "library/Addresses.h"
#include "runtime/system/Http.h"

#include <QNetworkInformation>
#include <QNetworkReply>

#include <stdexcept>

namespace library {

namespace {
NetworkMonitor* theMonitor = nullptr;
}

NetworkMonitor& NetworkMonitor::getInstance()
{
    return theMonitor ? *theMonitor : *new NetworkMonitor;
}

void NetworkMonitor::release()
{
    delete theMonitor;
}

NetworkMonitor::NetworkMonitor()
{
    if (theMonitor)
        throw std::logic_error("singleton already created");
    theMonitor = this;

    if (QNetworkInformation::loadDefaultBackend()) {
        QObject::connect(QNetworkInformation::instance(), &QNetworkInformation::reachabilityChanged,
            &_listener, [this] { probe(); });
    }
    setUrlMonitor(Addresses::probe());
}

NetworkMonitor::~NetworkMonitor()
{
    drop();
    theMonitor = nullptr;
}

void NetworkMonitor::setUrlMonitor(const QString& url)
{
    if (url.isEmpty())
        return;
    _url = QUrl(url);
    probe();
}

void NetworkMonitor::probe()
{
    drop();
    _probe = runtime::http::get(_url);
    QObject::connect(_probe, &QNetworkReply::finished, &_listener, [this] { onAnswer(); });
}

void NetworkMonitor::onAnswer()
{
    _isOnline = runtime::http::isSuccess(*_probe);
    drop();
    dispatch(CHANGE);
}

void NetworkMonitor::drop()
{
    if (_probe)
        runtime::http::drop(std::exchange(_probe, nullptr), _listener);
}

} // namespace library
