#pragma once

#include "library/MirtCommand.h"

namespace library {

// Signs a user in and announces "loginSucces" or "loginFailed".
class LoginCommand : public MirtCommand {
public:
    LoginCommand()
        : MirtCommand("LoginCommand")
    {
    }

protected:
    void process() override;

private:
    void authenticate(Sequencer& sequencer);
    void announce(Sequencer& sequencer);
};

} // namespace library
