/*
 * Collects the words of source and content files in one set, then checks that each key of the
 * English text table occurs among them, whole or as the beginning of a composed name. The set has
 * to be filled before the first key is looked up. Paths are relative to the folder that holds src
 * and content.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>
#include <set>
#include <utility>

namespace {

namespace fs = std::filesystem;

void AddWordsOf(const fs::path& path, std::set<std::string>& words) {
    std::ifstream file(path);
    std::string word;
    for (std::istreambuf_iterator<char> letter(file), end; letter != end; ++letter) {
        if (std::isalnum(static_cast<unsigned char>(*letter)) || *letter == '_') {
            word += *letter;
        } else if (!word.empty()) {
            words.insert(std::exchange(word, {}));
        }
    }
}

// Some texts are put together: "marketplace_sale_text_day" with "_once", "item_name_" with a number.
bool IsNamed(const std::string& text, const std::set<std::string>& words) {
    if (words.contains(text)) return true;
    // Cuts off one part after the other from the right: item_name_12 matches the word item_name_.
    // At an underscore in first place the loop stops, since end - 1 would wrap round and start the
    // search again.
    for (auto end = text.rfind('_'); end != std::string::npos && end > 0; end = text.rfind('_', end - 1)) {
        const auto stem = text.substr(0, end);
        const bool isLong = std::ranges::count(stem, '_') >= 2;
        if (words.contains(stem + "_") || (isLong && words.contains(stem))) return true;
    }
    return false;
}

// A text that no window shows any more would still be kept in every language.
TEST(House, SomebodyShowsEachText) {
    const fs::path texts = "content/strings";
    std::set<std::string> words;
    for (const char* folder : {"src", "server", "tools", "content"}) {
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            const auto kind = entry.path().extension();
            const bool isRead = kind == ".cpp" || kind == ".h" || kind == ".json" || kind == ".story";
            // The tables themselves are left out, or each text would count as its own user.
            if (isRead && !entry.path().string().starts_with(texts.string())) {
                AddWordsOf(entry.path(), words);
            }
        }
    }
    const std::regex entry(R"re(^\s*"(\w+)": ")re");
    std::ifstream english(texts / "DebugLocalization/en.json");
    std::string line;
    int count = 0;
    for (std::smatch match; std::getline(english, line);) {
        if (!std::regex_search(line, match, entry)) continue;
        ++count;
        EXPECT_TRUE(IsNamed(match[1], words)) << "nobody shows " << match[1];
    }
    EXPECT_GT(count, 1000);
}

}  // namespace
