#pragma once

#include "data/master/WorldMapAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/WorldMapRows.h"

namespace game::data {

// Those are entered and reported in a way of their own. A world without any begins with an ordinary dungeon.
inline bool IsTutorialQuest(const MstInGameTutorialQuests& quests, const UserDungeon& dungeon) {
    return quests.GetAll().First([&](const auto& quest) { return quest.Id == dungeon.ID(); }) != nullptr;
}

}  // namespace game::data
