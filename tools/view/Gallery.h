#pragma once

#include <string>

// Draws everything that has an address into a folder, with a page that shows all of it and what is wrong with
// each. False when something is wrong.
bool DrawGallery(const std::string& folder, const std::string& part);
