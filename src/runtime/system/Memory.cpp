#include "runtime/system/Memory.h"

#include <malloc.h>

namespace runtime {

void returnFreedMemory()
{
    constexpr int Large = 1 << 20; // bytes: frames and pages, which then have memory of their own
    mallopt(M_MMAP_THRESHOLD, Large);
    mallopt(M_ARENA_MAX, 2);
}

} // namespace runtime
