#pragma once

#include "library/ISequencable.h"
#include "library/MirtCommandParams.h"
#include "library/Notification.h"
#include "library/Sequencer.h"

#include <memory>

namespace library {

// One run of a command: made for one notification, it does its work as a sequence of steps, announces
// the outcome and is gone.
class MirtCommand : public ISequencable, public std::enable_shared_from_this<MirtCommand> {
public:
    explicit MirtCommand(QString name)
        : _name(std::move(name))
    {
    }

    void execute(const Notification& notification);
    QString toString() const override { return _name; }

protected:
    virtual void process() = 0;
    // Ends the sequence of the command as its last step stands, or as failed.
    void finish(Sequencer& sequencer, bool abort = false);

    void startSequence(const QString& name, std::vector<Sequencer::Step> steps);
    void sendNotification(const QString& name, Payload body = {});

    // None when the notification carried something else.
    const std::shared_ptr<MirtCommandParams>& params() const { return _params; }

private:
    QString _name;
    std::shared_ptr<MirtCommandParams> _params;
};

} // namespace library
