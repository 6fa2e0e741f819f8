#pragma once

#include "engine/board/tools/ToolsBar.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"

namespace engine {

// What a bar of tools offers.
struct BarForm {
    QString looks{}; // the set that its buttons wear
    QStringList missing{}; // tools
    QStringList withoutPanel{};
    QString panelSkin{};
    std::map<QString, QString> ownLooks{}; // of single buttons, in place of those of the set
};

// Tools side by side. A tap on one that can be told something opens its panel, too.
class ToolsSkin : public runtime::Skin {
public:
    explicit ToolsSkin(BarForm form)
        : _form(std::move(form))
    {
    }

protected:
    std::shared_ptr<runtime::View> addTools(runtime::View& parent); // all that aren't missing
    std::shared_ptr<runtime::View> addTools(runtime::View& parent, const QStringList& tools);

private:
    template <class Tool, class Row>
    void addTool(runtime::View& line, const Row& row);

    const BarForm _form;
};

// For windows: a small plate that can be closed.
class ClosableToolsSkin : public ToolsSkin {
public:
    using ToolsSkin::ToolsSkin;

private:
    void build() override;
};

} // namespace engine
