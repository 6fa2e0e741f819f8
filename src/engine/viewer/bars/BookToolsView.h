#pragma once

#include "engine/events/BookNavigationEvent.h"
#include "runtime/components/ToggleButton.h"

namespace engine {

// The buttons that open the tools of the book, at most one at a time.
class BookToolsView : public runtime::Component {
public:
    runtime::SkinPart<runtime::ToggleButton> resourcesBtn{ *this, "resourcesBtn" };
    runtime::SkinPart<runtime::ToggleButton> drawingToolsBtn{ *this, "drawingToolsBtn" };
    runtime::SkinPart<runtime::ToggleButton> bookToolsBtn{ *this, "bookToolsBtn" };
    runtime::SkinPart<runtime::ToggleButton> addResourceBtn{ *this, "addResourceBtn" };

    QStringList styleClasses() const override { return { "BookToolsView" }; }

    // For one that is on, or for none, all others go off, and say so whether or not they were on.
    void selectButton(runtime::ToggleButton* button);

protected:
    void partAdded(const runtime::PartSlot& part) override;

private:
    struct Tool {
        runtime::SkinPart<runtime::ToggleButton>& button;
        runtime::EventType toggles;
    };

    void onClick(const Tool& tool);

    const std::array<Tool, 4> _tools{ {
        { resourcesBtn, BookNavigationEvent::TOGGLE_RESOURCES_PANEL },
        { drawingToolsBtn, BookNavigationEvent::TOGGLE_DRAWING_TOOLS_PANEL },
        { bookToolsBtn, BookNavigationEvent::TOGGLE_BOOK_TOOLS_PANEL },
        { addResourceBtn, BookNavigationEvent::TOGGLE_ADD_RESOURCES_PANEL },
    } };
};

} // namespace engine
