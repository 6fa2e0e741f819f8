/*
 * Matches notifications with observers by name and delivers them from a queue. A mediator is
 * entered as an observer once for each of its interests, with its address as the owner. Observers
 * may send, register and remove during a delivery, which is why deliver() walks a copy of the list
 * and checks each entry before the call.
 */
#include "library/MirtView.h"

#include "library/MediatorBase.h"
#include "runtime/events/Guard.h"

#include <algorithm>

namespace library {

MirtView& MirtView::getInstance()
{
    static MirtView view;
    return view;
}

void MirtView::registerObserver(const QString& name, const void* owner, Observer observer)
{
    _observers.push_back({ name, owner, std::make_shared<const Observer>(std::move(observer)) });
}

void MirtView::removeObservers(const void* owner)
{
    std::erase_if(_observers, [&](const Entry& entry) { return entry.owner == owner; });
}

void MirtView::removeObserver(const QString& name, const void* owner)
{
    std::erase_if(_observers, [&](const Entry& entry) { return entry.owner == owner && entry.name == name; });
}

void MirtView::registerMediator(const std::shared_ptr<MediatorBase>& mediator)
{
    if (retrieveMediator(mediator->name()))
        return;

    // Listed and observing before onRegister() runs, so the mediator can already be found by name
    // and hear what is sent from there.
    _mediators.push_back(mediator);
    for (const auto& name : mediator->listNotificationInterests()) {
        registerObserver(name, mediator.get(), [mediator = mediator.get()](const Notification& notification) {
            mediator->handleNotification(notification);
        });
    }
    mediator->onRegister();
}

std::shared_ptr<MediatorBase> MirtView::retrieveMediator(const QString& name) const
{
    auto found = std::ranges::find(_mediators, name, [](const auto& mediator) { return mediator->name(); });
    return found == _mediators.end() ? nullptr : *found;
}

void MirtView::removeMediator(const QString& name)
{
    // Keeps the mediator alive until onRemove() has returned. `name` may be a reference into it,
    // as when removeAllMediators() calls.
    auto mediator = retrieveMediator(name);
    if (!mediator)
        return;

    // The observers hold a plain pointer to the mediator, so they go first.
    removeObservers(mediator.get());
    std::erase(_mediators, mediator);
    mediator->onRemove();
}

void MirtView::removeAllMediators()
{
    while (!_mediators.empty())
        removeMediator(_mediators.back()->name());
}

void MirtView::notifyObservers(Notification notification)
{
    _notificationQueue.push(std::move(notification));
    // Sent from within an observer: the loop below is already running further up the stack and
    // will deliver it.
    if (_isDelivering)
        return;

    _isDelivering = true;
    while (!_notificationQueue.empty()) {
        auto next = std::move(_notificationQueue.front());
        _notificationQueue.pop();
        deliver(next);
    }
    _isDelivering = false;
}

void MirtView::deliver(const Notification& notification)
{
    // Observers may come and go meanwhile: newcomers wait for the next notification, and who has gone
    // hears nothing more.
    auto observers = _observers;
    for (const auto& observer : observers) {
        // The copied entry shares ownership of its function, so an observer can remove itself
        // while it runs.
        if (observer.name == notification.name && isRegistered(observer))
            runtime::guarded("notification", [&] { (*observer.notify)(notification); });
    }
}

bool MirtView::isRegistered(const Entry& entry) const
{
    // The pointer is new for each registration, so an observer removed and registered again during
    // a delivery doesn't match its old entry.
    return std::ranges::any_of(_observers, [&](const Entry& other) { return other.notify == entry.notify; });
}

} // namespace library
