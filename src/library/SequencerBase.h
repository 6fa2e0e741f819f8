#pragma once

#include "library/SequenceBase.h"

namespace library {

// Runs sequences of steps. A step decides when the next one runs: at once, or when an answer comes.
// Sequences started by a step run on top of its own one, which goes on when they have ended.
// A status never makes a step be skipped: each step looks at it and decides.
class SequencerBase : public std::enable_shared_from_this<SequencerBase> {
public:
    using Step = SequenceBase::Step;

    static constexpr int SUCCESS_STATUS = 1;
    static constexpr int FAILED_STATUS = -1;
    static constexpr int TIMEOUT_STEP = -2;

    virtual ~SequencerBase() = default;

    // Shared by all sequences of this sequencer; this is how a nested one hands on what it produced.
    QHash<QString, Payload> global;

    // Of the sequence that runs now, the last one started.
    std::shared_ptr<SequenceBase> currentSequence() const;
    int step() const;
    int status() const;
    Payload result() const;
    void setResult(Payload result);
    bool isSuccess() const { return status() >= SUCCESS_STATUS; }
    bool isError() const { return !isSuccess(); }
    void addParam(const QString& name, const Payload& value);
    Payload getParam(const QString& name) const;
    bool existParam(const QString& name) const;

    void addSequence(std::shared_ptr<ISequencable> caller, const QString& name, std::vector<Step> steps,
        SequenceOptions options = {});

    // A step ends its turn with one of these, with a nested sequence or with a wait.
    void stepOk(Payload result = {}) { runNextStep(SUCCESS_STATUS, std::move(result)); }
    void stepFailed() { runNextStep(FAILED_STATUS); }
    void abort(const QString& message = {}); // ends the sequence as failed
    void stop(const QString& message = {}); // ends the sequence as succeeded
    void callService(std::shared_ptr<IDelegate> delegate, const Request& request, int timeout = 0);

    QString toString() const;

protected:
    virtual std::shared_ptr<SequenceBase> createSequence(std::shared_ptr<ISequencable> caller,
        const QString& name, std::vector<Step> steps, SequenceOptions options)
        = 0;
    virtual void deleteSequencer() = 0; // nothing is left to run

private:
    friend class SequenceBase;

    void runNextStep(int status, Payload result = {});
    void stepTimeOut() { runNextStep(TIMEOUT_STEP); }
    void finish(); // the current sequence has run all its steps
    void deleteSequence();

    std::vector<std::shared_ptr<SequenceBase>> _sequenceList; // the current one last
};

} // namespace library
