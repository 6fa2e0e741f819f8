#pragma once

#include "engine/signs/LearningTypeSign.h"
#include "runtime/components/ListRow.h"
#include "runtime/text/RichLabel.h"

namespace engine::panel {

// A resource among those that were found: the sign of its kind, its title, and a box that is ticked while it
// is chosen.
class PageContainerRenderer : public runtime::ListRow {
public:
    static constexpr double Height = 64;

    PageContainerRenderer();
    void setItem(const runtime::Value& row);
    const runtime::Value& item() const { return _item; }

protected:
    void draw(QPainter& painter) override;

private:
    runtime::Value _item;
    std::shared_ptr<LearningTypeSign> _sign = make<LearningTypeSign>();
    std::shared_ptr<runtime::RichLabel> _title = make<runtime::RichLabel>();
};

} // namespace engine::panel
