#include <gtest/gtest.h>

#include "tests/support/TemporaryFolder.h"

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    // Neither the files of whoever runs the tests nor those of tests beside these ones are touched.
    const test::TemporaryFolder own;
    const test::Environment data("GAME_DATA_FOLDER", own / "data"), cache("GAME_CACHE_FOLDER", own / "cache");
    return RUN_ALL_TESTS();
}
