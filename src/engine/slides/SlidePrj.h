#pragma once

#include "engine/editors/SheetEditor.h"
#include "engine/slides/WorkSpace.h"

namespace engine::slides {

// The editor of simple slides. It stands in a lesson, which has their list and their names.
class SlidePrj : public editors::SheetEditor {
public:
    SlidePrj()
        : SheetEditor(std::make_shared<WorkSpace>())
    {
    }
    WorkSpace& workSpace() const { return static_cast<WorkSpace&>(sheet()); }
    void setConfigData(const runtime::Value& config) override
    {
        workSpace().setSymbolsList(config["special_chars"]);
    }
};

} // namespace engine::slides
