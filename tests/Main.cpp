#include <gtest/gtest.h>

#include "tests/support/TemporaryFolder.h"

// The address sanitizer keeps freed memory and left stack frames for a while to notice who still uses them.
// Its usual 256 MB, and 11 MB of frames for each thread, no longer fit into any processor's cache, and cost
// nearly half of all tests. Asking the system for the same pages again and again, and noting thirty callers
// of each allocation, cost another sixth: when a report needs more of them,
// ASAN_OPTIONS=malloc_context_size=30 brings them back.
extern "C" const char* __asan_default_options() {
    return "quarantine_size_mb=8:max_uar_stack_size_log=16:allocator_release_to_os_interval_ms=-1:"
           "malloc_context_size=8";
}

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    // Neither the files of whoever runs the tests nor those of tests beside these ones are touched.
    const test::TemporaryFolder own;
    const test::Environment data("GAME_DATA_FOLDER", own / "data"), cache("GAME_CACHE_FOLDER", own / "cache");
    return RUN_ALL_TESTS();
}
