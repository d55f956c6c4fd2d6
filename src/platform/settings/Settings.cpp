/*
 * Looks settings up in a JSON file that is read at the first use and then kept in memory. Find
 * does the work under a lock, and Get and Require build on it, turning an empty answer into an
 * exception.
 */
#include "platform/settings/Settings.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>

#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "platform/text/Text.h"

namespace platform {

namespace {

Value ReadSettings(const std::string& path) {
    try {
        return ReadJson<Value>(File::ReadAllText(path));
    } catch (const Exception& error) {
        throw SettingException("The settings file '" + path + "' can't be read: " + error.Message(),
                               std::current_exception());
    }
}

}  // namespace

std::string Settings::FilePath() {
    const auto* path = std::getenv("GAME_SETTINGS");
    // A variable that is set but empty counts as not set.
    return path && *path ? path : "config/development.json";
}

std::string Settings::Find(std::string_view name) {
    static std::mutex s_lock;  // the file is read once, another one anew
    static std::string s_path;
    static Value s_settings;
    std::lock_guard guard(s_lock);
    auto path = Settings::FilePath();
    // FilePath never gives an empty path, so the first call always reads. Edits to a file already
    // read go unnoticed while the path stays the same.
    if (path != s_path) {
        s_settings = ReadSettings(path);
        // Set only after the reading has succeeded, so a failed one is tried again at the next
        // call.
        s_path = std::move(path);
    }
    const Value* setting = &s_settings;
    // "hosts.api" steps from the root to "hosts" and from there to "api".
    for (const auto part : Split(name, ".")) setting = &(*setting)[part];
    if (setting->As<Value::List>() || setting->As<PropertyMap>())
        throw SettingException(std::string(name) + " in the settings file '" + s_path + "' is no text");
    return setting->ToText();
}

std::string Settings::Get(std::string_view name) {
    auto text = Find(name);
    // Require is called for its exception, so that both report a missing setting in the same
    // words.
    if (text.empty()) Require({name});
    return text;
}

void Settings::Require(std::initializer_list<std::string_view> names) {
    std::string missing;
    for (const auto name : names) {
        if (Find(name).empty()) missing.append(missing.empty() ? "" : ", ").append(name);
    }
    if (!missing.empty())
        throw SettingException("Missing or empty in the settings file '" + FilePath() + "': " + missing);
}

}  // namespace platform
