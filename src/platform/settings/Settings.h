#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "platform/object/Exception.h"

namespace platform {

// A setting is absent or empty, or the file can't be read. The message names both, never a value.
EXCEPTION(SettingException, Exception);

// What this installation is set up with: hosts, passwords and keys. They stand in one JSON file:
// GAME_SETTINGS, else config/development.json. A name is its section and its key: "hosts.api".
class Settings {
public:
    static std::string Get(std::string_view name);
    static std::string Find(std::string_view name);  // for one that may be absent: empty then
    // At start-up: one error for all that are missing, before anything is done with the others.
    static void Require(std::initializer_list<std::string_view> names);
    static std::string FilePath();
};

}  // namespace platform
