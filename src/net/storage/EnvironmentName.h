#pragma once

#include <string>
#include <string_view>

namespace game::net {

// The name of a server environment comes from outside and becomes part of paths: letters, digits, "-" and "_"
// only. Gives it back, or throws ArgumentException. It may be empty.
std::string CheckedEnvironmentName(std::string_view name);

}  // namespace game::net
