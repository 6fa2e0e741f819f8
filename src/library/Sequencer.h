#pragma once

#include "library/SequencerBase.h"

namespace library {

class Sequence;

// The sequencer that is used. Nobody owns one: it lives while its sequences run.
class Sequencer : public SequencerBase {
public:
    // Runs the first step at once: on the parent, whose step goes on when this sequence has ended, or
    // on a sequencer of its own.
    //     Sequencer::start(nullptr, self, "LoginCommand", {[](Sequencer& sequencer) { sequencer.stepOk(); },
    //     …});
    static void start(Sequencer* parent, std::shared_ptr<ISequencable> caller, const QString& name,
        std::vector<Step> steps, SequenceOptions options = {});
    // At the end of the application: what still waits for an answer is given up.
    static void abandonAll();

    // The current sequence waits without a limit of its own.
    void callRestApi(const Request& request, const QString& serviceUrl);
    void loadTextResource(const QString& url, int timeout = 0);

protected:
    std::shared_ptr<SequenceBase> createSequence(std::shared_ptr<ISequencable> caller, const QString& name,
        std::vector<Step> steps, SequenceOptions options) override;
    void deleteSequencer() override;

private:
    Sequencer() = default;
    Sequence* currentWebSequence() const;
};

} // namespace library
