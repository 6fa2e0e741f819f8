#pragma once

#include "runtime/looks/ButtonLook.h"

namespace engine::editors {

// Names of looks that all sheets share.
inline constexpr auto CropSkinName = "editors.ResizableDisplayAreaEmptySkin";
inline constexpr auto ResizerSkinName = "editors.ResizerSkin";
inline constexpr auto DeleteSkinName = "editors.DeleteBtnSkin";
inline constexpr auto ShowSkinName = "editors.ShowBtnSkin";

// A disc on the rim of an element. Fingers hit it beside itself, too.
runtime::ButtonLook badge(
    const QString& name, const QString& pictogram, QColor color = runtime::theme::Graphite);

void addEditorSkins(); // once, whoever calls

} // namespace engine::editors
