#pragma once

#include "runtime/views/LastTap.h"

#include <QPointF>

#include <map>
#include <optional>

class QTouchEvent;

namespace runtime {

class Stage;

// Makes of what a touch screen reports the presses of one finger and the pinches of two.
class Fingers {
public:
    explicit Fingers(Stage& stage)
        : _stage(stage)
    {
    }
    void touch(const QTouchEvent& event);

private:
    using Places = std::map<int, QPointF>; // of the fingers on the glass

    void press(quint64 time); // by the only finger
    void follow(const QTouchEvent& event);
    void pinch(const Places& before);
    void cancel();

    Stage& _stage;
    Places _places;
    LastTap _lastTap;
    std::optional<int> _pressing; // the finger that presses
    bool _isPinching = false;
};

} // namespace runtime
