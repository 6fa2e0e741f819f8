/*
 * Creates the viewer so that it fills this view, and takes it down.
 */
#include "engine/core/ReaderView.h"

namespace engine {

ReaderView::ReaderView()
{
    _component = make<tabroReader>();
    _component->fillParent();
}

void ReaderView::dispose()
{
    _component->dispose();
    _component->removeFromParent();
}

} // namespace engine
