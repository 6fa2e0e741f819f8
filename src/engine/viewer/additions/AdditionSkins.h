#pragma once

#include "runtime/components/Button.h"

namespace engine {

void addAdditionSkins(); // once, whoever calls

inline const runtime::Filter PopupShadow{
    .color = runtime::theme::rgb(0x000000, 90), .blur = 16, .distance = 4
};

// Its look goes by its name: "saveBtn", "cancelBtn" or "checkBtn".
std::shared_ptr<runtime::Button> makePopupButton(
    runtime::View& parent, const QString& name, const QString& label);

} // namespace engine
