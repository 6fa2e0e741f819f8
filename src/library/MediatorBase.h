#pragma once

#include "library/Notification.h"
#include "runtime/events/Owner.h"

#include <QStringList>

namespace library {

// Stands between a screen and the rest of the library: turns the screen's events into notifications and
// notifications into changes of the screen. The facade knows it by its name while it is registered.
class MediatorBase : public runtime::Owner {
public:
    explicit MediatorBase(QString name)
        : _name(std::move(name))
    {
    }

    const QString& name() const { return _name; }

    virtual QStringList listNotificationInterests() const { return {}; }
    virtual void handleNotification(const Notification& notification) { }
    virtual void onRegister() { }
    virtual void onRemove() { }

protected:
    void sendNotification(const QString& name, Payload body = {});

private:
    QString _name;
};

} // namespace library
