#pragma once

#include <QPointF>

#include <map>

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

    void follow(const QTouchEvent& event);
    void pinch(const Places& before);

    Stage& _stage;
    Places _places;
    bool _isPinching = false;
};

} // namespace runtime
