#pragma once

#include <cstdint>

#include "data/records/UserDungeon.h"

// Who sails with the player who is signed in, and how his friends grow: by the game's own requests.
namespace players {

void Reload();  // what the server knows of the player

// Four of different kinds: the strongest as they are now, or those who can become it with the stars that they
// have.
enum class Choice { Strongest, MostPromising };
void FormTeam(Choice choice);
int CrewLevel();                                             // of those who sail, on average
bool IsHardForCrew(const game::data::UserDungeon& dungeon);  // as its plan would say

// Copies and twins raise the ranks of those who sail, and whoever came to teach does so.
void Train();
// Whatever there is more than once becomes one of a higher rank, so that there is room for more.
void Unite();

}  // namespace players
