#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace {

std::string Trimmed(const std::string& line) {
    const auto first = line.find_first_not_of(' ');
    return first == std::string::npos ? "" : line.substr(first, line.find_last_not_of(' ') - first + 1);
}

// Whether nothing goes on in the next line: after a statement, a block, a label, a remark, an empty line.
bool IsEnd(const std::string& line) {
    const auto code = Trimmed(line.substr(0, line.find("//")));
    return code.empty() || code.front() == '#' || std::string(";{}:").find(code.back()) != std::string::npos;
}

// A remark behind a line that has no room for it makes clang-format tear the line in two.
TEST(House, ARemarkThatHasNoRoomBehindItsLineStandsAboveIt) {
    constexpr size_t c_columns = 110;
    const std::regex remark(R"(^(\s*[^\s/].*?[;{])\s*// )");
    for (const char* folder : {"src", "server", "tools", "tests", "bench"}) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
            std::ifstream file(entry.path());
            std::string begun;  // the statement's lines until now, as one
            std::string line;
            for (int number = 1; std::getline(file, line); ++number) {
                std::smatch match;
                if (!begun.empty() && line.find("// ") != std::string::npos &&
                    std::regex_search(line, match, remark)) {
                    const auto whole =
                        begun + (begun.ends_with('(') || begun.ends_with('{') ? "" : " ") + Trimmed(match[1]);
                    EXPECT_GT(whole.size(), c_columns) << entry.path().string() << ":" << number;
                }
                if (IsEnd(line)) {
                    begun.clear();
                } else {
                    begun += begun.empty() ? line : " " + Trimmed(line);
                }
            }
        }
    }
}

}  // namespace
