/*
 * Reports the startup in two steps: the first merely succeeds, the second turns the status it
 * finds into a notification and finishes the command with it.
 */
#include "library/StartupCommand.h"

#include "library/NotificationList.h"

namespace library {

void StartupCommand::process()
{
    startSequence("processStartupCommand",
        {
            [](Sequencer& sequencer) { sequencer.stepOk(); },
            [this](Sequencer& sequencer) {
                const bool started = sequencer.isSuccess();
                sendNotification(
                    started ? NotificationList::STARTUP_SUCCESS : NotificationList::STARTUP_FAILED);
                finish(sequencer, !started);
            },
        });
}

} // namespace library
