#pragma once

#include <string>

// What a random hand shall play.
struct Voyage {
    int rounds = 1, seed = 1;
    int minutes = 5;  // of the game's time, in each round
    std::string pictures = "build/pictures";
    std::string pages;      // a folder for each screen that he reaches, if somebody wants to look them over
    bool isStormy = false;  // each request fails at first, in another way in each round
    std::string language = "en";
};

// Plays by touches alone, and prints what each round reached and left behind. False when a screen stayed
// locked or the log had an error.
bool PlayByItself(const Voyage& voyage);
