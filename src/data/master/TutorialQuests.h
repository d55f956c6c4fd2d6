#pragma once

#include "data/master/Mst.h"
#include "data/records/UserDungeon.h"
#include "data/rows/WorldMapRows.h"

namespace game::data {

// Those are entered and reported in a way of their own. A world without any begins with an ordinary dungeon.
inline bool IsTutorialQuest(const UserDungeon& dungeon) {
    const auto& quests = Master<InGameTutorialQuestsMasterData>().GetAll();
    return quests.First([&](const auto& quest) { return quest.Id == dungeon.ID(); }) != nullptr;
}

}  // namespace game::data
