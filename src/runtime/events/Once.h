#pragma once

#include <type_traits>

namespace runtime {

// Runs something the first time that this place is reached, and never again: tables of looks and skins are
// added with the first view that wears them.
//
//     once([] { looks::add({ looks::onBar("CalcCloseButton", "close") }); });
template <class Run>
void once(Run run)
{
    static_assert(std::is_empty_v<Run>, "only a lambda of its own has a flag of its own");
    [[maybe_unused]] static const bool hasRun = (run(), true);
}

} // namespace runtime
