#include "engine/viewer/BookReaderDefaultSkin.h"

#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace engine {

void BookReaderDefaultSkin::build()
{
    part<PageViewer>("pageViewer")->fill();
}

void addViewerSkins()
{
    static const bool areAdded = [] {
        skins::add<BookReaderDefaultSkin>("BookReaderDefaultSkin");
        StyleSheet::shared().add({ { "BookViewerView", "BookReaderDefaultSkin" } });
        return true;
    }();
    Q_UNUSED(areAdded);
}

} // namespace engine
