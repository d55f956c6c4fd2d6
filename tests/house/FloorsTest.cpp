/*
 * Reads the sources line by line and looks up the first folder of each quoted include in a table,
 * so that a dependency pointing upwards fails with its place. The path is relative: it has to run
 * in the folder above src.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

// The house has floors: a file includes only files of its own floor or of one further down.
TEST(House, FilesIncludeOnlyTheirOwnFloorAndThoseBelow) {
    const std::map<std::string, int> floors = {
        {"platform", 0}, {"framework", 1}, {"assets", 2},  {"net", 2},     {"data", 3},
        {"services", 4}, {"remote", 5},    {"ui", 6},      {"script", 7},  {"world", 7},
        {"battle", 7},   {"usecases", 8},  {"screens", 9}, {"scenes", 10}, {"app", 11},
    };
    const std::regex include(R"re(^\s*#include "(\w+)/)re");
    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        if (!entry.is_regular_file()) continue;
        ++files;
        // The second part of the path: net for src/net/api/x.h.
        const auto floor = std::next(entry.path().begin())->string();
        ASSERT_TRUE(floors.contains(floor)) << entry.path() << " stands on no floor";
        std::ifstream file(entry.path());
        std::string line;
        for (int number = 1; std::getline(file, line); ++number) {
            std::smatch match;
            if (!std::regex_search(line, match, include)) continue;
            const auto used = floors.find(match[1]);
            if (used == floors.end()) continue;
            // Equal numbers pass, so world and battle may include each other.
            EXPECT_LE(used->second, floors.at(floor))
                << entry.path().string() << ":" << number << " " << line;
        }
    }
    // Guards against a walk that found next to nothing.
    EXPECT_GT(files, 100);
}
