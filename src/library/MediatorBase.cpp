/*
 * Passes a mediator's notifications to the one MirtView, which delivers or queues them.
 */
#include "library/MediatorBase.h"

#include "library/MirtView.h"

namespace library {

void MediatorBase::sendNotification(const QString& name, Payload body)
{
    MirtView::getInstance().notifyObservers({ name, std::move(body) });
}

} // namespace library
