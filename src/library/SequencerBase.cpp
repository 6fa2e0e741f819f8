/*
 * Keeps a stack of sequences and hands each step's outcome to the one on top. A step that starts a
 * nested sequence pushes it there; when that one ends, it is taken off and the sequence below runs
 * its next step with the outcome. Once the stack is empty, runNextStep() removes the sequencer
 * instead.
 */
#include "library/SequencerBase.h"

#include "library/Logger.h"

namespace library {

std::shared_ptr<SequenceBase> SequencerBase::currentSequence() const
{
    return _sequenceList.empty() ? nullptr : _sequenceList.back();
}

int SequencerBase::step() const
{
    return _sequenceList.empty() ? 0 : _sequenceList.back()->step();
}

int SequencerBase::status() const
{
    // The 0 of an empty stack lies below SUCCESS_STATUS, so isSuccess() is false when nothing
    // runs.
    return _sequenceList.empty() ? 0 : _sequenceList.back()->status();
}

Payload SequencerBase::result() const
{
    return _sequenceList.empty() ? Payload() : _sequenceList.back()->result();
}

void SequencerBase::setResult(Payload result)
{
    if (auto sequence = currentSequence())
        sequence->setResult(std::move(result));
}

void SequencerBase::addParam(const QString& name, const Payload& value)
{
    if (auto sequence = currentSequence())
        sequence->addParam(name, value);
}

Payload SequencerBase::getParam(const QString& name) const
{
    auto sequence = currentSequence();
    return sequence ? sequence->getParam(name) : Payload();
}

bool SequencerBase::existParam(const QString& name) const
{
    auto sequence = currentSequence();
    return sequence && sequence->existParam(name);
}

void SequencerBase::addSequence(std::shared_ptr<ISequencable> caller, const QString& name,
    std::vector<Step> steps, SequenceOptions options)
{
    // Only pushes: the first step waits for the next runNextStep(), which Sequencer::start()
    // brings about with stepOk().
    _sequenceList.push_back(createSequence(std::move(caller), name, std::move(steps), std::move(options)));
}

// Every road on leads through here. A step may end its sequence, and with the last one this sequencer:
// both live until the step has returned.
void SequencerBase::runNextStep(int status, Payload result)
{
    const auto self = shared_from_this();
    if (const auto sequence = currentSequence())
        sequence->executeNextStep(status, std::move(result));
    else
        deleteSequencer();
}

void SequencerBase::finish()
{
    // Read before the sequence goes, because status() then speaks of the one below. Every status
    // under 1 arrives there as FAILED_STATUS: a TIMEOUT_STEP of -2 becomes -1.
    const bool succeeded = isSuccess();
    deleteSequence();
    runNextStep(succeeded ? SUCCESS_STATUS : FAILED_STATUS);
}

void SequencerBase::abort(const QString& message)
{
    // Logged first, since toString() describes the sequence that is about to be removed.
    Logger::getInstance().log(LogLevel::DEBUG, "abort", { message.isEmpty() ? toString() : message });
    deleteSequence();
    stepFailed();
}

void SequencerBase::stop(const QString& message)
{
    Logger::getInstance().log(LogLevel::DEBUG, "stop", { message.isEmpty() ? toString() : message });
    deleteSequence();
    stepOk();
}

void SequencerBase::deleteSequence()
{
    if (_sequenceList.empty())
        return;
    // Moved out so that the sequence is already off the stack while release() runs, yet lives
    // until this method returns.
    const auto ended = std::move(_sequenceList.back());
    _sequenceList.pop_back();
    ended->release();
}

void SequencerBase::callService(std::shared_ptr<IDelegate> delegate, const Request& request, int timeout)
{
    if (auto sequence = currentSequence())
        sequence->callService(std::move(delegate), request, timeout);
}

QString SequencerBase::toString() const
{
    const auto sequence = currentSequence();
    return QStringLiteral("[SequencerBase: (count:%1) %2]")
        .arg(_sequenceList.size())
        .arg(sequence ? sequence->toString() : QString());
}

} // namespace library
