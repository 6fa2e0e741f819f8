/*
 * Sets up the bar's minimum height, backing plate and bottom line, then the centred row that
 * tool() fills, so a subclass has to run this build before adding tools.
 */
#include "engine/viewer/tools/ToolShelf.h"

#include "runtime/components/Plate.h"

using namespace runtime;

namespace engine {

void ToolShelf::build()
{
    wish({ .minHeight = theme::BarHeight });
    make<Plate>(theme::Graphite)->fillParent();
    make<Plate>(theme::GraphiteSelected)->wish({ .left = 0, .right = 0, .bottom = 0, .height = 1 });
    _tools = make<View>();
    _tools->setLayout(row({ .gap = theme::Step, .padding = { theme::Step, 6, theme::Step, 6 } }));
    _tools->wish({ .horizontalCenter = 0, .verticalCenter = 0 });
}

} // namespace engine
