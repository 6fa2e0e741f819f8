#pragma once

#include "engine/signs/LearningTypeSign.h"
#include "runtime/components/Button.h"
#include "runtime/components/ListRow.h"
#include "runtime/text/RichLabel.h"
#include "runtime/views/DragDrop.h"

namespace engine {

// A resource in the drawer: its title beside the sign of its learning type. A finger drags it out, a double
// tap opens it.
class SidePanelRenderer : public runtime::ListRow {
public:
    SidePanelRenderer();
    void setItem(const runtime::Value& link);

private:
    void drag(runtime::DragStartEvent& start);
    void remove();

    runtime::Value _link;
    std::shared_ptr<LearningTypeSign> _sign = make<LearningTypeSign>();
    std::shared_ptr<runtime::RichLabel> _title = make<runtime::RichLabel>();
    std::shared_ptr<runtime::Button> _deleteButton = make<runtime::Button>();
};

} // namespace engine
