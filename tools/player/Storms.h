#pragma once

#include <span>
#include <string>

#include "server/game/GameServer.h"

// What happens to a request.
struct Trouble {
    const char* name;
    server::Fault fault;
};
std::span<const Trouble> AllTroubles();

// Lets whatever the game asks its server for fail once in each way, wherever a player asks for it, and prints
// what he then sees and has. `errands` are the names of the only ones to run; empty for all, and
// `trouble` is the only way to fail. False when somebody was left without a way to the map or a sign that he
// waits, or saw anything else than what the server has.
bool SailThroughStorms(const std::string& errands, const std::string& trouble);
