#include <gtest/gtest.h>

#include "tests/support/TemporaryFolder.h"

// The address sanitizer keeps freed memory for a while to notice who still uses it. Its usual 256 MB no
// longer fit into any processor's cache, and cost a third of all tests.
extern "C" const char* __asan_default_options() { return "quarantine_size_mb=32"; }

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    // Neither the files of whoever runs the tests nor those of tests beside these ones are touched.
    const test::TemporaryFolder own;
    const test::Environment data("GAME_DATA_FOLDER", own / "data"), cache("GAME_CACHE_FOLDER", own / "cache");
    return RUN_ALL_TESTS();
}
