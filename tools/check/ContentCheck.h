#pragma once

#include <string>
#include <vector>

namespace content {

// What the tables of a content folder name and nobody has: rows, texts, pictures, models, sounds, scripts.
// Each mistake is a line that says file, row and field. Rules.h says what the fields mean.
std::vector<std::string> FindMistakes(const std::string& folder);

}  // namespace content
