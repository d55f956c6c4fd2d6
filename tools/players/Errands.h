#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "data/records/Shop.h"
#include "data/records/User.h"

// What a day brings somebody besides his surveys: gifts, digs, shells and the stalls.
namespace players {

constexpr const char* c_medal = "Item_06_medal";
constexpr const char* c_lamp = "Item_09_ticket";

const game::data::UserParameter& Wallet();
int64_t Has(const std::string& itemId);  // coins, or whatever else lies in the bag
std::string TextOf(const std::string& id);

void TakeGifts();  // of missions, and what waits as a present
int OpenShells();  // what costs nothing, and ten at once; how many
void Dig();

// What is left on the stalls of coins and medals, the dearest first.
std::vector<game::data::TradeProduct> Wares();
// Whatever he wants and can pay; says what that was.
std::vector<std::string> Shop(const std::function<bool(const game::data::TradeProduct&)>& isWanted);

}  // namespace players
