#pragma once

namespace library {

// The looks of the library's buttons and fields. To be added once, at start-up.
void addLibraryLooks();

} // namespace library
