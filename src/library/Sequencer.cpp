/*
 * Starts sequences and keeps the sequencers behind them alive. A sequencer made without a parent
 * is held by the list in running() until deleteSequencer() or abandonAll() takes it out. Web calls
 * go to the sequence on top of the sequencer's stack and do nothing when there is none.
 */
#include "library/Sequencer.h"

#include "library/Sequence.h"

#include <algorithm>

namespace library {

namespace {
std::vector<std::shared_ptr<Sequencer>>& running()
{
    static std::vector<std::shared_ptr<Sequencer>> sequencers;
    return sequencers;
}
} // namespace

void Sequencer::start(Sequencer* parent, std::shared_ptr<ISequencable> caller, const QString& name,
    std::vector<Step> steps, SequenceOptions options)
{
    if (!parent) {
        // runNextStep() calls shared_from_this(), so a shared_ptr must hold the sequencer before
        // its first step. The private constructor rules out std::make_shared.
        running().push_back(std::shared_ptr<Sequencer>(new Sequencer));
        parent = running().back().get();
    }
    parent->addSequence(std::move(caller), name, std::move(steps), std::move(options));
    parent->stepOk();
}

void Sequencer::abandonAll()
{
    running().clear();
}

void Sequencer::deleteSequencer()
{
    // Drops only the list's reference: runNextStep() holds another until it returns.
    std::erase_if(running(), [this](const auto& sequencer) { return sequencer.get() == this; });
}

std::shared_ptr<SequenceBase> Sequencer::createSequence(std::shared_ptr<ISequencable> caller,
    const QString& name, std::vector<Step> steps, SequenceOptions options)
{
    return std::make_shared<Sequence>(*this, std::move(caller), name, std::move(steps), std::move(options));
}

// All sequences of this sequencer are made by createSequence().
Sequence* Sequencer::currentWebSequence() const
{
    return static_cast<Sequence*>(currentSequence().get());
}

void Sequencer::callRestApi(const Request& request, const QString& serviceUrl)
{
    if (auto* sequence = currentWebSequence())
        sequence->callRestApi(request, serviceUrl);
}

void Sequencer::loadTextResource(const QString& url, int timeout)
{
    if (auto* sequence = currentWebSequence())
        sequence->loadTextResource(url, timeout);
}

} // namespace library
