#pragma once

#include "engine/board/tools/ToolPropertiesPanel.h"
#include "runtime/components/ToggleButton.h"

namespace engine {

// What the tools of the bar have in common: a name, and a panel where the user chooses what they draw with.
class IToolButton {
public:
    virtual ~IToolButton() = default;

    const QString& toolName() const { return _toolName; }
    void setToolName(const QString& name) { _toolName = name; } // without one, the panel isn't asked
    const std::shared_ptr<ToolPropertiesPanel>& propertiesPanel() const { return _propertiesPanel; }
    void setPropertiesPanel(std::shared_ptr<ToolPropertiesPanel> panel)
    {
        _propertiesPanel = std::move(panel);
    }

private:
    QString _toolName;
    std::shared_ptr<ToolPropertiesPanel> _propertiesPanel;
};

// A tool that stays armed.
class ToolToogleButton : public runtime::ToggleButton, public IToolButton { };

// One that acts at once.
class ToolButton : public runtime::Button, public IToolButton { };

} // namespace engine
