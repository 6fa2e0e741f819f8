/*
 * Keeps drawings ordered by last use, so that those unused longest are dropped from the back once
 * the sum of bytes passes the limit.
 */
#include "runtime/pictures/RecentDrawings.h"

#include <algorithm>

namespace runtime {

RecentDrawings& RecentDrawings::shared()
{
    static auto* recent = new RecentDrawings; // views may still ask at the very end
    return *recent;
}

Drawing RecentDrawings::find(const Drawing::Plan& plan)
{
    const auto place = std::find_if(
        _drawings.begin(), _drawings.end(), [&](const Drawing& drawing) { return drawing.plan() == plan; });
    if (place == _drawings.end())
        return {};
    // Relinks the entry without copying it, so _bytes stays right.
    _drawings.splice(_drawings.begin(), _drawings, place);
    return _drawings.front();
}

void RecentDrawings::keep(const Drawing& drawing)
{
    _drawings.push_front(drawing);
    _bytes += drawing.bytes();
    // A drawing larger than the limit pushes out all others, then itself.
    while (_bytes > MostBytes) {
        _bytes -= _drawings.back().bytes();
        _drawings.pop_back();
    }
}

} // namespace runtime
