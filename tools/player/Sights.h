#pragma once

#include <string>

// Plays to the map and into a battle, and draws the pictures that the README shows. False when it
// didn't get there.
bool DrawSights(const std::string& folder);
