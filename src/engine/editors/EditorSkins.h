#pragma once

#include "runtime/looks/ButtonLook.h"

namespace engine::editors {

// Names of looks that all sheets share.
inline constexpr auto CropSkinName = "editors.ResizableDisplayAreaEmptySkin";
inline constexpr auto ResizerSkinName = "editors.ResizerSkin";
inline constexpr auto DeleteSkinName = "editors.DeleteBtnSkin";
inline constexpr auto ShowSkinName = "editors.ShowBtnSkin";
inline constexpr auto ExportSkinName = "editors.ExportButtonSkin";

// A disc on the rim of an element. Fingers hit it beside itself, too.
runtime::ButtonLook badge(
    const QString& name, const QString& pictogram, QColor color = runtime::theme::Graphite);

// Says what it leads to: the document as others see it, or back to work.
runtime::ButtonLook previewToggle(const QString& name, const QString& caption);

void addEditorSkins(); // once, whoever calls

} // namespace engine::editors
