/*
 * Runs the steps of one sequence in order and carries each result to the next. A step may start a
 * request through callService; its answer, failure or timeout goes to the sequencer, not straight
 * to the next step. At most one request is waited for at a time, and waiting ends before the
 * sequencer is told. After release the steps, parameters and result are gone.
 */
#include "library/SequenceBase.h"

#include "library/Logger.h"
#include "library/Sequencer.h"

namespace library {

SequenceBase::SequenceBase(Sequencer& sequencer, std::shared_ptr<ISequencable> caller,
    QString callerFunctionName, std::vector<Step> steps, SequenceOptions options)
    : _sequencer(sequencer)
    , _caller(std::move(caller))
    , _callerFunctionName(std::move(callerFunctionName))
    , _stepFunctionList(std::move(steps))
    , _options(std::move(options))
{
}

void SequenceBase::executeNextStep(int status, Payload result)
{
    // A timer left over from the step before must not time out the one that starts now.
    _timer.stop();
    _status = status;
    _result = std::move(result);
    Logger::getInstance().log(LogLevel::DEBUG, "executeNextStep", { toString() });

    // Counted before the step runs, so during the first step step() is 1. With three steps, the
    // fourth call gets index 3 and finishes the sequence.
    const auto index = static_cast<std::size_t>(_step++);
    if (index >= _stepFunctionList.size())
        return _sequencer.finish();

    if (const auto run = _stepFunctionList[index]) // a copy: the step may release this sequence
        return run(_sequencer);

    Logger::getInstance().log(
        LogLevel::ERROR, "executeNextStep", { "step function invalid", toString(), "null" });
    _sequencer.stepFailed();
}

void SequenceBase::callService(std::shared_ptr<IDelegate> delegate, const Request& request, int timeout)
{
    // A request still under way is given up, so its answer can't be taken for that of the new one.
    stopWaiting();
    _currentAsynchroneObject = std::move(delegate);
    _currentAsynchroneObject->listen(DelegateEvent::SUCCESS, this, &SequenceBase::onAnswer);
    _currentAsynchroneObject->listen(DelegateEvent::FAILED, this, &SequenceBase::onAnswer);
    // Listeners and timer are in place before the call: an answer given during it would still be
    // heard, and would stop the timer.
    startTimer(timeout);
    _currentAsynchroneObject->callService(request);
}

void SequenceBase::startTimer(int timeout)
{
    _timer.stop();
    // Zero or a negative number leaves the timer stopped.
    if (timeout > 0)
        _timer.start(std::chrono::milliseconds(timeout));
}

void SequenceBase::onAnswer(const DelegateEvent& answer)
{
    const auto& data = answer.data();
    // Has to come before the sequencer is told: the next step may start a request of its own,
    // which a later stopWaiting would cancel.
    stopWaiting();
    if (answer.type() == DelegateEvent::SUCCESS) {
        const auto now = runtime::FrameClock::instance().now().count();
        Logger::getInstance().log(LogLevel::DEBUG, "onCallServiceSuccess", { "timer", now });
        _sequencer.stepOk(data);
    } else {
        Logger::getInstance().log(LogLevel::ERROR, "onCallServiceFailed", { data });
        // A failure doesn't end the sequence here: the next step runs with FAILED_STATUS and the
        // failure's data, and has to check the status.
        _sequencer.runNextStep(SequencerBase::FAILED_STATUS, data);
    }
}

void SequenceBase::onTimeOut()
{
    stopWaiting();
    Logger::getInstance().log(LogLevel::ERROR, "onTimeOut", { "step function timeOut", toString() });
    _sequencer.stepTimeOut();
}

// A late answer reaches nobody.
void SequenceBase::stopWaiting()
{
    if (_currentAsynchroneObject)
        _currentAsynchroneObject->unlistenAll(this);
    _currentAsynchroneObject.reset();
    _timer.stop();
}

void SequenceBase::release()
{
    // Logged first, while the text can still tell the number of steps.
    Logger::getInstance().log(LogLevel::DEBUG, "deleteSequence", { toString() });
    stopWaiting();
    // Also frees whatever the steps have captured. A step that is running goes on, because
    // executeNextStep holds a copy of it.
    _stepFunctionList.clear();
    _options.params.clear();
    _result = {};
}

// An existing parameter is replaced, with a warning in the log.
void SequenceBase::addParam(const QString& name, const Payload& value)
{
    if (existParam(name))
        Logger::getInstance().log(
            LogLevel::WARNING, "addParam", { "param already exists", name, toString() });
    _options.params.insert(name, value);
}

Payload SequenceBase::getParam(const QString& name) const
{
    if (!existParam(name)) {
        const auto* reason = _options.params.isEmpty() ? "param null" : "param not found";
        Logger::getInstance().log(LogLevel::WARNING, "getParam", { reason, name, toString() });
    }
    // A missing name gives an empty Payload, so the caller can't tell it from a parameter stored
    // empty; existParam can.
    return _options.params.value(name);
}

// Parts that say nothing yet are left out, for example
// "[caller:ProductProxy][function:getProducts][step:1 of 3]" while the status is 0. After release
// the total is missing too.
QString SequenceBase::toString() const
{
    QString text;
    if (_caller)
        text += QStringLiteral("[caller:%1]").arg(_caller->toString());
    if (!_callerFunctionName.isEmpty())
        text += QStringLiteral("[function:%1]").arg(_callerFunctionName);
    if (_step != 0) {
        const auto count
            = _stepFunctionList.empty() ? QString() : QStringLiteral(" of %1").arg(_stepFunctionList.size());
        text += QStringLiteral("[step:%1%2]").arg(_step).arg(count);
    }
    if (_status != 0)
        text += QStringLiteral("[status:%1]").arg(_status);
    return text;
}

} // namespace library
