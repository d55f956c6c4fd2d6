#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

using TextPairs = std::vector<std::pair<std::string, std::string>>;

// A JSON object of texts, in its order. A member of an object inside is named "outer.inner"; numbers and
// truth values become texts too. Throws FormatException for anything else.
TextPairs ReadTextPairs(std::string_view json);
// One member a line, so that a person can read and edit it. Throws FormatException for texts that are no
// UTF-8.
std::string WriteTextPairs(const TextPairs& pairs);

}  // namespace platform
