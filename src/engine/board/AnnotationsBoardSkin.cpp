#include "engine/board/AnnotationsBoardSkin.h"

#include "engine/board/AnnotationsBoard.h"
#include "runtime/components/Plate.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace engine {

void AnnotationsBoardSkin::build()
{
    part<Plate>("sensibleArea")->fillParent();
    part<DrawArea>("drawArea")->fillParent();
}

void addBoardSkins()
{
    static const bool areAdded = [] {
        skins::add<AnnotationsBoardSkin>("AnnotationsBoardSkin");
        StyleSheet::shared().addDefaults({ { "AnnotationsBoard", "AnnotationsBoardSkin" } });
        return true;
    }();
    Q_UNUSED(areAdded);
}

} // namespace engine
