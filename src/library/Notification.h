#pragma once

#include "library/Payload.h"

namespace library {

struct Notification {
    QString name; // one of NotificationList
    Payload body;
};

} // namespace library
