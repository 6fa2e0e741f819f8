#pragma once

#include "runtime/views/InputEvents.h"

#include <functional>
#include <map>

namespace runtime {

class View;

// What is dragged, in named formats. Each value is asked for when somebody wants it.
class DragData {
public:
    void set(const QString& format, std::function<Value()> value) { _values[format] = std::move(value); }
    bool has(const QString& format) const { return _values.contains(format); }
    Value value(const QString& format) const; // undefined: not in this format

private:
    std::map<QString, std::function<Value()>> _values;
};

// Drag and drop inside the scene. Once a finger is more than 6 pixels away from its press, "start" climbs
// from the pressed view. The first one that has something to drag answers it:
//
//     row->listen(drag::Start, this, &Drawer::drag);      // void drag(DragStartEvent& event)
//     event.begin(data, picture);                         // in drag()
//
// The views under the finger are asked whether they take it, the topmost first, when the finger enters them:
//
//     page->listen(drag::Enter, this, [](DragEvent& event) { event.accept(); });
//     page->listen(drag::Drop, this, &Page::place);       // void place(DragEvent& event)
namespace drag {
inline const EventType Start = "dragStart";
inline const EventType Enter
    = "dragEnter"; // whoever accepts it gets the next three; none of the four bubbles
inline const EventType Over = "dragOver";
inline const EventType Exit = "dragExit"; // the finger has left, or a view on top of this one takes it
inline const EventType Drop = "dragDrop";
// Climbs from where the drag began, after the drop; accepted when there was one.
inline const EventType End = "dragEnd";
} // namespace drag

class DragStartEvent : public PointerEvent {
public:
    DragStartEvent(QPointF pressPoint, QPointF stagePoint);
    std::unique_ptr<Event> clone() const override { return std::make_unique<DragStartEvent>(*this); }

    QPointF pressPoint() const { return _pressPoint; } // on the stage
    // The picture follows the finger, which holds it at the grab point. Works as well on a copy of this event
    // that was sent on from elsewhere.
    void begin(DragData data, std::shared_ptr<View> picture, QPointF grabPoint = {});

    struct Answer {
        bool isGiven = false;
        DragData data;
        std::shared_ptr<View> picture;
        QPointF grabPoint;
    };
    const Answer& answer() const { return *_answer; }

private:
    QPointF _pressPoint;
    std::shared_ptr<Answer> _answer;
};

class DragEvent : public PointerEvent {
public:
    DragEvent(EventType type, QPointF stagePoint, const DragData& data, std::shared_ptr<View> source)
        : PointerEvent(type, stagePoint, {}, type == drag::End)
        , _data(data)
        , _source(std::move(source))
    {
    }
    std::unique_ptr<Event> clone() const override { return std::make_unique<DragEvent>(*this); }

    const DragData& data() const { return _data; }
    View* source() const { return _source.get(); } // where the drag began; none: it has gone
    void accept() { _isAccepted = true; }
    bool isAccepted() const { return _isAccepted; }

private:
    DragData _data;
    std::shared_ptr<View> _source;
    bool _isAccepted = false;
};

} // namespace runtime
