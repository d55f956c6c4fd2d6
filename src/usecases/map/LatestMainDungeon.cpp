/*
 * Tells whether a dungeon is the newest normal main dungeon, and keeps the data on what the player
 * was told in local storage.
 */
#include "usecases/map/LatestMainDungeon.h"

#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "platform/record/Records.h"

namespace game::usecases {

RECORDS(ReachLatestMainDungeonData)

bool LatestMainDungeonChecker::IsLatestMainDungeon(const std::string& mainDungeonId) const {
    const auto* latest = _mstMainDungeons->GetLatestNormalMainDungeon();
    // The check for an empty id keeps an empty mainDungeonId from matching a row without one.
    return latest && !latest->Id.empty() && latest->Id == mainDungeonId;
}

void ReachLatestMainDungeonLocal::Save(const ReachLatestMainDungeonData& data) {
    _localFileManager->Get<ReachLatestMainDungeonData>().Save(data);
}
ReachLatestMainDungeonData ReachLatestMainDungeonLocal::Load() const {
    return _localFileManager->Get<ReachLatestMainDungeonData>().Load();
}

}  // namespace game::usecases
