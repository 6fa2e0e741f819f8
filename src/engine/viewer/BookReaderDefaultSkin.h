#pragma once

#include "engine/viewer/BookViewerView.h"
#include "runtime/components/Skin.h"

namespace engine {

// The reader screen's look: the bars, the page between them, and the panels above.
class BookReaderDefaultSkin : public runtime::Skin {
    void build() override;
};

void addViewerSkins(); // once, whoever calls

} // namespace engine
