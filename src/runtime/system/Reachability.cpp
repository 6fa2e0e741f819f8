/*
 * Sends one request at a time to the watched address and keeps whether the server answered. A new
 * address, a change of the network or an impatient user starts a probe; its end goes through
 * onAnswer(), which stores the result, tells the listeners and then whoever has asked. A probe
 * exists only while it runs, since drop() clears it.
 */
#include "runtime/system/Reachability.h"

#include "runtime/system/Http.h"
#include "runtime/system/Settings.h"

#include <QNetworkReply>

namespace runtime {
namespace {

constexpr auto LongestWait = std::chrono::seconds(3); // of a user who has pressed something

}

QString Reachability::publicAddress()
{
    return serverSetting("TESSARO_PROBE_URL", "https://www.tessaro.example/");
}

Reachability::Reachability(const QString& address)
{
    _changes.listen(NetworkChanges::CHANGE, this, &Reachability::probeAnew);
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
    _probeTime = FrameClock::instance().now();
    QObject::connect(_probe, &QNetworkReply::finished, &_listener, [this] { onAnswer(); });
}

void Reachability::probeAnew()
{
    http::renewConnections();
    probe();
}

void Reachability::onAnswer()
{
    // Read before drop(), which gives the reply away.
    _answer = http::isAnswered(*_probe);
    drop();
    dispatch(CHANGE);
    answerAsker();
}

void Reachability::askAgain(const Owner& asker, std::function<void(bool)> answer)
{
    if (!_asker) // or who taps again and again never gets an answer
        _patience.start(LongestWait);
    _asker = [life = asker.life(), answer = std::move(answer)](bool isOnline) {
        if (!life.expired())
            answer(isOnline);
    };
    // A younger probe may still answer in time and is waited for; an older one is replaced, on new
    // connections.
    const bool isSilent = FrameClock::instance().now() - _probeTime >= LongestWait;
    if (!_probe || isSilent)
        probeAnew();
}

void Reachability::answerAsker()
{
    _patience.stop();
    // Emptied before the call, so that the asker can ask again from within it. When patience ran
    // out, it hears the last known answer.
    if (const auto asker = std::exchange(_asker, nullptr))
        asker(isOnline());
}

void Reachability::drop()
{
    if (_probe)
        http::drop(std::exchange(_probe, nullptr), _listener);
}

} // namespace runtime
