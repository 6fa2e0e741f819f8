#include "runtime/system/Reachability.h"

#include "runtime/system/Http.h"
#include "runtime/system/Settings.h"

#include <QNetworkReply>

namespace runtime {

QString Reachability::publicAddress()
{
    return serverSetting("TESSARO_PROBE_URL", "https://www.tessaro.example/");
}

Reachability::Reachability(const QString& address)
{
    _changes.listen(NetworkChanges::CHANGE, this, &Reachability::probe);
    setUrlMonitor(address);
}

Reachability::~Reachability()
{
    drop();
}

void Reachability::setUrlMonitor(const QString& url)
{
    if (url.isEmpty())
        return;
    _url = QUrl(url);
    probe();
}

void Reachability::probe()
{
    drop();
    _probe = http::get(_url);
    QObject::connect(_probe, &QNetworkReply::finished, &_listener, [this] { onAnswer(); });
}

void Reachability::onAnswer()
{
    _isOnline = http::isSuccess(*_probe);
    drop();
    dispatch(CHANGE);
}

void Reachability::drop()
{
    if (_probe)
        http::drop(std::exchange(_probe, nullptr), _listener);
}

} // namespace runtime
