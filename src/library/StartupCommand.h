#pragma once

#include "library/MirtCommand.h"

namespace library {

// Opens the library module: "startupSuccess" or "startupFailed".
class StartupCommand : public MirtCommand {
public:
    StartupCommand()
        : MirtCommand("StartupCommand")
    {
    }

protected:
    void process() override;
};

} // namespace library
