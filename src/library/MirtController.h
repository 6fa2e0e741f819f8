#pragma once

#include "library/Notification.h"

#include <functional>
#include <memory>

namespace library {

class MirtCommand;
class MirtView;

// Runs a new command for every notification that has one. Commands are observers like all others, and
// so wait in the same queue.
class MirtController {
public:
    using CommandFactory = std::function<std::shared_ptr<MirtCommand>()>;

    static MirtController& getInstance();

    void registerCommand(const QString& name, CommandFactory makeCommand); // replaces the one before
    void removeAllCommands();

private:
    MirtController();

    MirtView& _view;
};

} // namespace library
