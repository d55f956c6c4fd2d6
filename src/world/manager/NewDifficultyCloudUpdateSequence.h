#pragma once

#include <string>
#include <vector>

#include "platform/container/Inject.h"
#include "platform/math/Vector2Int.h"
#include "world/map/IWorldMapCloudMediator.h"

namespace game::data {
class MstFixedLocationQuests;
class MstMainDungeons;
}  // namespace game::data

namespace game::world {

class CloudCalculator;
class CloudManager;

// When the next main dungeon is of a higher difficulty, the quests of the player's level lie under clouds
// again.
class NewDifficultyCloudUpdateSequence final : public Object {
public:
    bool IsUpdateDifficultyLevel(const std::string& prevMainDungeonKey,
                                 const std::string& nextMainDungeonKey) const;
    std::vector<Vector2Int> CurrentDifficultyCloudIndexList() const;  // the cells of those quests
    CloudList ExcludeNewDifficultyClouds(const std::string& prevMainDungeonKey,
                                         const std::string& nextMainDungeonKey,
                                         CloudList cloudControllers) const;
    Task<> SetNewDifficultyClouds(std::string prevMainDungeonKey, std::string nextMainDungeonKey);

private:
    Inject<data::MstFixedLocationQuests> MstFixedLocationQuests;
    Inject<data::MstMainDungeons> MstMainDungeons;
    Inject<world::CloudCalculator> CloudCalculator;
    Inject<world::CloudManager> CloudManager;
};

}  // namespace game::world
