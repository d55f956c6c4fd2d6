#pragma once

#include <exception>

// Tells in the window, until the player closes it or `goesOn` says no, why the game can't go on. Nothing of
// the game has to run.
void ShowFailure(const std::exception_ptr& failure, bool (*goesOn)());
