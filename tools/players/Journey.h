#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "platform/record/Fields.h"

namespace players {

// How somebody got past one floor.
struct Stage {
    std::string Dungeon;
    int Floor = 1;
    int Tries = 0;      // until it was cleared
    int Detours = 0;    // surveys elsewhere, to grow after a defeat
    float Seconds = 0;  // of the last fight
    float Keeper = 0;   // of those against its keeper
    int Day = 0;        // on which he got there
    int Level = 0;      // of the crew in it, on average
    int Health = 100;   // of the crew when it was worst, in percent
    int Opponents = 0;  // what health another captain's crew has at the end of a duel, in percent
    int Points = 0;     // of the last survey
    int Stamina = 0;    // spent on all of this
    bool IsCleared = false;
    FIELDS(Stage, Dungeon, Floor, Tries, Detours, Seconds, Keeper, Day, Level, Health, Opponents, Points,
           Stamina, IsCleared)
};

// What somebody has at the end of a day.
struct Day {
    int Surveys = 0, Lost = 0, Digs = 0, Shells = 0;
    int Islands = 0, Level = 0, Friends = 0, Things = 0;
    int64_t Coins = 0, Diamonds = 0, Medals = 0, Lamps = 0;
    std::string Bought;
};

// A ware that he can't pay yet, in the words of its stall.
struct Wish {
    std::string Ware, Purse;
    int64_t Cost = 0, Has = 0;
};

// Plays from that round of the sea to the last dungeon on auto mode, against a server of its own. Trains with
// what the surveys bring. Who has lost a floor surveys once where he has won before, or at sea when that is
// of an earlier round. Who has lost it twice lives on there day by day, digs, opens shells and buys friends
// and twins, until the floor's plan doesn't call it hard for his crew any more. Gives up after so many tries.
std::vector<Stage> PlayThrough(int firstRound, int mostTries);

// The first week of somebody who has so many minutes a day, on three visits. He takes no part in events,
// opens shells, and buys who or what only a stall has. Tells of each day when it ends, and gives what he
// still wishes for, the dearest first.
std::vector<Wish> PlayWeek(int minutesADay, const std::function<void(const Day&)>& tell);

// One survey by a new player's crew, as if it had that level and rank.
std::vector<Stage> Fight(const std::string& dungeonId, int level, int rank);

// One duel between the crew of a new player and a captain's, as if they had these levels.
std::vector<Stage> Duel(int level, int opponentLevel);

}  // namespace players
