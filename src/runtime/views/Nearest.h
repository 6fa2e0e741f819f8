#pragma once

#include "runtime/views/View.h"

namespace runtime {

// The nearest view of a class: the given one itself, or the first one above it. Null for none.
template <class V>
V* nearest(View* view)
{
    auto* found = dynamic_cast<V*>(view);
    return found || !view ? found : view->ancestor<V>();
}

} // namespace runtime
