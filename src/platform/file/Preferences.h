#pragma once

#include <string>
#include <string_view>

namespace platform {

// Small texts that the program remembers between runs, by key. A change is on the disk when the call returns.
class Preferences {
public:
    static std::string Get(std::string_view key, std::string_view fallback = {});
    static bool Has(std::string_view key);
    static void Set(std::string_view key, std::string_view text);
    static void Delete(std::string_view key);
    static void DeleteAll();
};

}  // namespace platform
