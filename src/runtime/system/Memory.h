#pragma once

namespace runtime {

// What films, pictures and windows leave goes back to the system. By itself the C library keeps it, in a heap
// for every thread that there has been: hundreds of megabytes after some films. To be called first in main().
void returnFreedMemory();

} // namespace runtime
