#pragma once

#include "runtime/system/NetworkChanges.h"

#include <QObject>
#include <QUrl>

class QNetworkReply;

namespace runtime {

// Watches whether one address can be reached: asked once when the address is set, once for each change of
// the device's network and when somebody would have to say that there is none, never by a timer.
class Reachability : public EventDispatcher {
public:
    inline static const EventType CHANGE = "change"; // after every answer

    static QString publicAddress(); // tells whether there is a network at all

    explicit Reachability(const QString& address = publicAddress());
    ~Reachability() override;

    bool isOnline() const { return _answer.value_or(false); } // the last answer; false before the first
    bool hasAnswered() const { return _answer.has_value(); }
    void setUrlMonitor(const QString& url);

    // Before a user reads that there is no network: one answer may have been wrong, or be out of date.
    // Answers after three seconds at most; when two ask, the one who came last.
    void askAgain(const Owner& asker, std::function<void(bool isOnline)> answer);

private:
    void probe();
    void probeAnew();
    void onAnswer();
    void answerAsker();
    void drop(); // the answer of the running probe counts no more

    QUrl _url;
    QNetworkReply* _probe = nullptr;
    FrameClock::Milliseconds _probeTime{ 0 }; // when it began
    QObject _listener; // hears the probe
    NetworkChanges _changes;
    std::optional<bool> _answer;
    std::function<void(bool)> _asker; // none: nobody waits
    Timer _patience{ [this] {
        answerAsker();
    } };
};

} // namespace runtime
