#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "framework/localization/Localization.h"
#include "platform/log/Log.h"
#include "platform/text/Text.h"
#include "script/story/Scenario.h"

namespace game::screens {
namespace {

namespace files = std::filesystem;

std::string TextOfFile(const files::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}
bool IsInContent(const std::string& address) {
    const auto ends = {"", ".json", ".svg", ".png"};
    return std::ranges::any_of(ends,
                               [&](const char* end) { return files::exists("content/" + address + end); });
}

TEST(StoryFiles, AreUnderstoodAndNameOnlyWhatIsThere) {
    std::vector<std::string> mistakes;
    const int listener = Log::AddListener([&](const LogEntry& entry) {
        mistakes.push_back(entry.Text());
        return true;
    });
    const std::string english = "_en";
    for (const auto& entry : files::recursive_directory_iterator("content/StoryTellerScenario")) {
        if (entry.path().extension() != ".story") continue;
        const auto path = entry.path().string();
        const script::Scenario scenario(TextOfFile(path));
        platform::DeliverLogEntries();
        for (const auto& [kind, src] : scenario.Assets()) {
            if (!src.empty() && !IsInContent(src)) mistakes.push_back(path + " needs " + src);
        }
        for (const auto& src : scenario.Sources()) {
            if (!IsInContent(src)) mistakes.push_back(path + " goes to " + src);
        }
        const auto name = entry.path().stem().string();
        // A language's own goes back to the first one, and that one has at least an English twin.
        const auto mark = name.rfind('_');
        const bool isTwin =
            mark != name.npos && LocalizeUtility::IsValidFilenameSuffix(name.substr(mark + 1));
        const auto twin = isTwin ? name.substr(0, mark) : name + english;
        if (!files::exists(entry.path().parent_path() / (twin + ".story")))
            mistakes.push_back(path + " has no twin");
    }
    Log::RemoveListener(listener);
    EXPECT_THAT(mistakes, testing::IsEmpty());
}

}  // namespace
}  // namespace game::screens
