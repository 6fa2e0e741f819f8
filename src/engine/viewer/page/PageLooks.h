#pragma once

namespace engine {

// Registers the looks of the marks' own buttons and of the box for notes, unless it has been done.
void addPageLooks();

} // namespace engine
