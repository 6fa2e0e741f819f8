/*
 * Takes the parameters out of the notification and hands over to process(), whose steps run in a
 * Sequencer.
 */
#include "library/MirtCommand.h"

#include "library/MirtView.h"

namespace library {

void MirtCommand::execute(const Notification& notification)
{
    _params = notification.body.object<MirtCommandParams>();
    process();
}

void MirtCommand::finish(Sequencer& sequencer, bool abort)
{
    if (abort)
        sequencer.abort();
    else if (sequencer.isSuccess())
        sequencer.stepOk();
    else
        sequencer.stepFailed();
}

void MirtCommand::startSequence(const QString& name, std::vector<Sequencer::Step> steps)
{
    // shared_from_this() throws unless a std::shared_ptr holds the command, as the factory in
    // MirtFacade::registerCommand() provides.
    Sequencer::start(nullptr, shared_from_this(), name, std::move(steps));
}

void MirtCommand::sendNotification(const QString& name, Payload body)
{
    MirtView::getInstance().notifyObservers({ name, std::move(body) });
}

} // namespace library
