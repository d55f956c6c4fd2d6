#pragma once

#include <malloc.h>

#include <climits>

// What a program frees stays with it, so that a benchmark measures work
// and not the system handing out fresh pages.
namespace bench {
inline const bool s_keepsMemory = mallopt(M_TRIM_THRESHOLD, INT_MAX) && mallopt(M_MMAP_THRESHOLD, 32 << 20);
}
