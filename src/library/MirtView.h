#pragma once

#include "library/Notification.h"

#include <functional>
#include <memory>
#include <queue>
#include <vector>

namespace library {

class MediatorBase;

// Delivers notifications one at a time: those sent during a delivery wait for its end, in the order in
// which they were sent.
class MirtView {
public:
    using Observer = std::function<void(const Notification&)>;

    static MirtView& getInstance();

    // `owner` only tells whose observers to remove.
    void registerObserver(const QString& name, const void* owner, Observer observer);
    void removeObservers(const void* owner);
    void removeObserver(const QString& name, const void* owner);

    // A second mediator under a name that is taken is ignored.
    void registerMediator(const std::shared_ptr<MediatorBase>& mediator);
    std::shared_ptr<MediatorBase> retrieveMediator(const QString& name) const;
    void removeMediator(const QString& name);
    void removeAllMediators();

    void notifyObservers(Notification notification);

private:
    struct Entry {
        QString name;
        const void* owner;
        std::shared_ptr<const Observer> notify;
    };

    MirtView() = default;
    void deliver(const Notification& notification);
    bool isRegistered(const Entry& entry) const;

    std::vector<Entry> _observers;
    std::vector<std::shared_ptr<MediatorBase>> _mediators;
    std::queue<Notification> _notificationQueue;
    bool _isDelivering = false;
};

} // namespace library
