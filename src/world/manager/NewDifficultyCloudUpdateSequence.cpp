/*
 * Finds the cloud cells over the fixed quests of the player's difficulty level and treats them
 * apart when the next main dungeon is harder than the previous one. The two dungeon keys only
 * decide whether anything happens; which quests count comes from the user's parameter at the time
 * of the call.
 */
#include "world/manager/NewDifficultyCloudUpdateSequence.h"

#include <algorithm>

#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserManager.h"
#include "world/manager/CloudManager.h"
#include "world/map/CloudCalculator.h"

namespace game::world {

bool NewDifficultyCloudUpdateSequence::IsUpdateDifficultyLevel(const std::string& prevMainDungeonKey,
                                                               const std::string& nextMainDungeonKey) const {
    const auto* previous = MstMainDungeons->Get(prevMainDungeonKey);
    const auto* next = MstMainDungeons->Get(nextMainDungeonKey);
    // A missing or empty row on either side means no rise, and so does an equal level: 2 to 3
    // counts, 3 to 3 doesn't.
    return previous && !previous->IsEmpty() && next && !next->IsEmpty() &&
           previous->DifficultyLevel < next->DifficultyLevel;
}

std::vector<Vector2Int> NewDifficultyCloudUpdateSequence::CurrentDifficultyCloudIndexList() const {
    const auto& parameter = data::UserManager::GetInstance()->Parameter;
    std::vector<Vector2Int> cells;
    for (const auto& quest : MstFixedLocationQuests->GetAll()) {
        // Without a user parameter the list stays empty. Two quests in one cell give that cell
        // twice.
        if (!parameter || quest.CreateDifficultyLevel != parameter->DifficultyLevel) continue;
        const Vector3 position = quest.VPosition();
        cells.push_back(
            {CloudCalculator->ToWideHeightValue(position.x), CloudCalculator->ToWideHeightValue(position.z)});
    }
    return cells;
}

CloudList NewDifficultyCloudUpdateSequence::ExcludeNewDifficultyClouds(const std::string& prevMainDungeonKey,
                                                                       const std::string& nextMainDungeonKey,
                                                                       CloudList cloudControllers) const {
    // Without a rise the list goes back whole.
    if (!IsUpdateDifficultyLevel(prevMainDungeonKey, nextMainDungeonKey)) return cloudControllers;
    const auto cells = CurrentDifficultyCloudIndexList();
    std::erase_if(cloudControllers, [&](const auto& cloud) {
        return std::ranges::count(cells, Vector2Int{cloud->W(), cloud->H()}) > 0;
    });
    return cloudControllers;
}

// The keys come by value, so the coroutine has its own copies while it waits. The cells are
// gathered once, then updated one after another.
Task<> NewDifficultyCloudUpdateSequence::SetNewDifficultyClouds(std::string prevMainDungeonKey,
                                                                std::string nextMainDungeonKey) {
    if (!IsUpdateDifficultyLevel(prevMainDungeonKey, nextMainDungeonKey)) co_return;
    for (const auto cell : CurrentDifficultyCloudIndexList())
        co_await CloudManager->ForceValidUpdateByIndex(cell.x, cell.y);
}

}  // namespace game::world
