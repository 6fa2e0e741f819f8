#pragma once

#include "library/MirtCommand.h"
#include "library/UserVo.h"

namespace library {

// Finds the list of products to show, and announces "loadProductSuccess" or "loadProductFailed",
// after a failure also the list that was known before.
class LoadProductCommand : public MirtCommand {
public:
    LoadProductCommand()
        : MirtCommand("LoadProductCommand")
    {
    }

protected:
    void process() override;

private:
    void findProducts(Sequencer& sequencer);
    void announce(Sequencer& sequencer);

    std::shared_ptr<UserVo> _user; // who asked
};

} // namespace library
