#pragma once

#include <string>
#include <vector>

namespace content {

// What stands in each other on the sea of a content folder, as lines that name both.
std::vector<std::string> FindCollisions(const std::string& folder);

}  // namespace content
