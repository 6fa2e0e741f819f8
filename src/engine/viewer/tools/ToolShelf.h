#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Skin.h"

namespace engine {

// What the bars that open above the bottom bar look like: a line of buttons with words.
class ToolShelf : public runtime::Skin {
protected:
    void build() override;

    template <class B>
    std::shared_ptr<B> tool(const QString& part, const QString& look, const QString& label = {})
    {
        auto button = _tools->make<B>(label);
        button->setSkinName(look);
        offer(part, button);
        return button;
    }

private:
    std::shared_ptr<runtime::View> _tools;
};

} // namespace engine
