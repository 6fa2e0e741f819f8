#pragma once

#include "library/IDelegate.h"
#include "library/ISequencable.h"
#include "library/Payload.h"
#include "runtime/events/FrameClock.h"

#include <QHash>

namespace library {

class Sequencer;

// What may be said about a sequence when it starts. The texts and the flag are for whoever shows it.
struct SequenceOptions {
    QHash<QString, Payload> params;
    bool disableInterface = true;
    QString progressLocalKey;
    QString finishLocalKey;
};

// One sequence of steps: where it stands, what the step before reported, and what it waits for.
class SequenceBase : public runtime::Owner {
public:
    using Step = std::function<void(Sequencer&)>;

    SequenceBase(Sequencer& sequencer, std::shared_ptr<ISequencable> caller, QString callerFunctionName,
        std::vector<Step> steps, SequenceOptions options);

    int step() const { return _step; } // how many steps have started
    int status() const { return _status; }
    const Payload& result() const { return _result; }
    void setResult(Payload result) { _result = std::move(result); }
    const SequenceOptions& options() const { return _options; }

    void executeNextStep(int status, Payload result);
    // The next step waits for the answer; a timeout of 0 waits for ever.
    void callService(std::shared_ptr<IDelegate> delegate, const Request& request, int timeout);
    // Drops all that it holds and waits for: no step of it runs any more.
    void release();

    void addParam(const QString& name, const Payload& value);
    Payload getParam(const QString& name) const;
    bool existParam(const QString& name) const { return _options.params.contains(name); }

    QString toString() const;

private:
    void startTimer(int timeout);
    void onAnswer(const DelegateEvent& answer);
    void onTimeOut();
    void stopWaiting();

    Sequencer& _sequencer;
    std::shared_ptr<ISequencable> _caller;
    QString _callerFunctionName;
    std::vector<Step> _stepFunctionList;
    SequenceOptions _options;

    int _step = 0;
    int _status = 0;
    Payload _result;
    std::shared_ptr<IDelegate> _currentAsynchroneObject;
    runtime::Timer _timer{ [this] {
        onTimeOut();
    } };
};

} // namespace library
