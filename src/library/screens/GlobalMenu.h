/*
 * Declares a menu whose administrator entry can be relabelled, shown and hidden.
 */
#pragma once

#include "library/IGlobalMenu.h"
#include "runtime/components/Button.h"

namespace library {

class GlobalMenu : public IGlobalMenu {
public:
    GlobalMenu();

    void adminVisible(bool visible) override;
    void setAdminLabel(const QString& label) override { _adminBtn->setLabel(label); }

private:
    std::shared_ptr<runtime::View> addLine();
    std::shared_ptr<runtime::Button> addEntry(const QString& id, const QString& label, const QString& look);

    std::shared_ptr<runtime::View> _adminLine1;
    // Kept, unlike the other entries, because setAdminLabel() and adminVisible() reach for it
    // after construction.
    std::shared_ptr<runtime::Button> _adminBtn;
    std::shared_ptr<runtime::View> _adminLine2;
};

} // namespace library
