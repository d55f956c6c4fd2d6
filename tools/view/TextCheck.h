#pragma once

#include <string>
#include <vector>

std::vector<std::string> TextsOnScreen();

// What is wrong with the texts on the screen: one is cut off, runs over its neighbour, lacks a letter, or
// stands there in English though the chosen language has its own words. An example's own texts are English in
// every language.
std::vector<std::string> FindTextMistakes(bool isExample = false);
