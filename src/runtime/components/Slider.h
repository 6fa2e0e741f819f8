#pragma once

#include "runtime/components/Button.h"

namespace runtime {

namespace slider {
inline const EventType ChangeStart = "changeStart"; // a finger takes the thumb, or presses the track
inline const EventType Change = "change"; // by the finger; setting it from code sends nothing
inline const EventType ChangeEnd = "changeEnd";
} // namespace slider

// Sets a value between two others with a thumb on a horizontal track. The skin places the track; the thumb
// finds its place on it.
class Slider : public Component {
public:
    SkinPart<Button> track{ *this, "track", Need::Required };
    SkinPart<Button> thumb{ *this, "thumb", Need::Required };
    SkinPart<View> playedArea{ *this, "playedArea" }; // from the start of the track to the thumb

    Slider();
    QStringList styleClasses() const override { return { "Slider" }; }

    double maximum() const { return _maximum; }
    void setRange(double minimum, double maximum);
    double value() const { return _value; }
    void setValue(double value); // kept in the range
    bool isHeld() const { return _drag.isActive(); }

protected:
    void partAdded(const PartSlot& part) override;

private:
    void take(PointerEvent& press);
    void follow(double x);
    double room() const { return track->width() - thumb->width(); } // for the thumb's way
    void placeThumb();

    double _minimum = 0;
    double _maximum = 100;
    double _value = 0;
    PointerDrag _drag{ *this };
};

} // namespace runtime
