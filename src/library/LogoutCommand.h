#pragma once

#include "library/MirtCommand.h"

namespace library {

// Forgets the stored user with his list of products, and announces "logoutSuccess" or "logoutFailed".
class LogoutCommand : public MirtCommand {
public:
    LogoutCommand()
        : MirtCommand("LogoutCommand")
    {
    }

protected:
    void process() override;
};

} // namespace library
