#pragma once

#include "library/MediatorBase.h"
#include "runtime/popups/Screen.h"

namespace library {

// A screen of the library. Its mediator, if it has one, is registered while the screen is shown.
class ViewBase : public runtime::Screen {
public:
    ViewBase();
    ~ViewBase() override;

    void removeMediator(); // nothing happens when it is gone already

protected:
    virtual std::shared_ptr<MediatorBase> makeMediator() { return nullptr; }

private:
    void onCreationComplete();

    QString _mediator; // its name
};

} // namespace library
