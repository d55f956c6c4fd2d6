#pragma once

namespace game::data {
struct UserDungeon;
struct UserFormation;
}  // namespace game::data

namespace game::usecases {

// Whether such a crew loses about every other first try, as measured (docs/fight.md). Levels count, and so do
// ranks and how many they are. On the first islands everybody comes through.
bool IsAboveCrew(const data::UserDungeon& dungeon, const data::UserFormation& team);

}  // namespace game::usecases
