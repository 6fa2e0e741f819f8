#pragma once

#include "runtime/components/Component.h"

namespace runtime {

class ViewNavigator;

namespace screen {
inline const EventType Activate = "viewActivate"; // laid out and shown, after "creationComplete"
inline const EventType Deactivate = "viewDeactivate"; // another one takes its place; it won't come back
} // namespace screen

// One full screen of a navigator.
class Screen : public Container {
public:
    Screen() { fillParent(); }
    QStringList styleClasses() const override { return { "Screen", "Container" }; }

    ViewNavigator* navigator() const;
    // The back key, asked of the screen in front: true when it has done something of its own.
    virtual bool back() { return false; }
};

} // namespace runtime
