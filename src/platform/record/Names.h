#pragma once

#include <string_view>
#include <vector>

namespace platform {

// The names in the text of a declaration: "A, B = 1 << 3, C" gives A, B, C.
std::vector<std::string_view> SplitNames(std::string_view declaration);

}  // namespace platform
