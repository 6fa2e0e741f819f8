#pragma once

#include "runtime/components/List.h"
#include "runtime/views/DragDrop.h"

namespace engine::panel {

// Resources to choose from. A tap chooses one more or takes it back, two taps open one, and what is chosen
// can be dragged: whoever takes it finds the rows under "itemsByIndex".
class MultiSelectionList : public runtime::List {
public:
    static inline const runtime::EventType ChoiceChanged = "choiceChanged"; // whoever has changed it
    static inline const runtime::EventType DragBegun = "dragBegun"; // climbs

    MultiSelectionList();

    void setResources(const runtime::Value& rows);
    runtime::Value chosen() const; // their rows, in the order in which they were chosen

private:
    void chooseNone();
    void play(runtime::Event& tap);
    void drag(runtime::DragStartEvent& start);
    void endDrag(runtime::DragEvent& end);

    runtime::Value _rows;
};

} // namespace engine::panel
