#include "platform/settings/Settings.h"

#include <cstdlib>
#include <map>
#include <mutex>

#include "platform/file/File.h"
#include "platform/file/TextPairs.h"

namespace platform {

namespace {

using SettingTexts = std::map<std::string, std::string, std::less<>>;

SettingTexts ReadSettings(const std::string& path) {
    try {
        const auto pairs = ReadTextPairs(File::ReadAllText(path));
        return {pairs.begin(), pairs.end()};
    } catch (const Exception& error) {
        throw SettingException("The settings file '" + path + "' can't be read: " + error.Message(),
                               std::current_exception());
    }
}

// The text of a setting in the file in use, empty when it is missing. The file is read once; another one is
// read anew.
std::string FindSetting(std::string_view name) {
    static std::mutex s_lock;
    static std::string s_path;
    static SettingTexts s_texts;
    std::lock_guard guard(s_lock);
    auto path = Settings::FilePath();
    if (path != s_path) {
        s_texts = ReadSettings(path);
        s_path = std::move(path);
    }
    const auto found = s_texts.find(name);
    return found == s_texts.end() ? std::string() : found->second;
}

}  // namespace

std::string Settings::FilePath() {
    const auto* path = std::getenv("GAME_SETTINGS");
    return path && *path ? path : "config/development.json";
}

std::string Settings::Get(std::string_view name) {
    auto text = FindSetting(name);
    if (text.empty()) Require({name});
    return text;
}

void Settings::Require(std::initializer_list<std::string_view> names) {
    std::string missing;
    for (const auto name : names) {
        if (FindSetting(name).empty()) missing.append(missing.empty() ? "" : ", ").append(name);
    }
    if (!missing.empty())
        throw SettingException("Missing or empty in the settings file '" + FilePath() + "': " + missing);
}

}  // namespace platform
