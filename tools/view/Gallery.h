#pragma once

#include <string>
#include <vector>

// Draws what has these addresses into a folder, with a page that shows all of it and what is wrong with each.
// False when something is wrong.
bool DrawGallery(const std::string& folder, const std::vector<std::string>& addresses);
