#pragma once

#include <string>
#include <vector>

namespace content {

// What a native reader stumbles over in the texts and stories of a content folder, as lines that name the
// text: a Japanese word that is spelt in another way elsewhere, a letter that the country doesn't write, a
// Korean particle whose form depends on the word that the game puts before it.
std::vector<std::string> FindMisspelt(const std::string& folder);

}  // namespace content
