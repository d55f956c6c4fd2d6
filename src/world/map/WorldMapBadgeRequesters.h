#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "world/map/WorldMapContracts.h"

namespace game::remote {
class WorldMapRemoteLogic;
}

namespace game::world {

class WorldMapBadgeCollection;

// Asks the server for new marks: one time in five.
class WorldMapCheckBadgeRequester final
    : public Object,
      public Implements<IWorldMapCheckBadgeRequester, IWorldMapCheckBadgeRequesterReset> {
public:
    static constexpr int DoRequestInTimes = 5;
    Task<std::optional<remote::WorldCheckBadgePostDefaultModel>> RequestCheckBadgeWithSkipControl(
        CancellationToken token) override;  // none as well when that fails
    void ResetSkipCounter() override { _currentRequestTimes = 0; }

private:
    Inject<remote::WorldMapRemoteLogic> _worldMapRemoteLogic;
    Inject<WorldMapBadgeCollection> _badges;
    int _currentRequestTimes = 0;
};

// Tells the server that the player has seen one.
class WorldMapSetBadgeRequester final : public Object {
public:
    Task<remote::WorldSetBadgePostDefaultModel> RequestSetBadge(data::EnumBadgeType badgeType,
                                                                CancellationToken token);

private:
    Inject<remote::WorldMapRemoteLogic> _worldMapRemoteLogic;
};

}  // namespace game::world
