#pragma once

namespace engine {

// The buttons of the comparator: the arrangements of its pictures, and their first form.
void addComparatorLooks(); // once, whoever calls

} // namespace engine
