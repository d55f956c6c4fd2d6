#pragma once

#include "data/records/ActionLog.h"
#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "remote/worldmap/WorldMapModels.h"
#include "world/map/IShip.h"

// What others ask of the world map.
namespace game::world {

struct IUserShipPositionGetter {
    virtual ~IUserShipPositionGetter() = default;
    virtual Vector3 Position() const = 0;
};

struct IOtherShipPositionGetter {
    virtual ~IOtherShipPositionGetter() = default;
    // None when unseen.
    virtual std::optional<Vector3> TryGetOtherShipPos(const std::string& userId) const = 0;
};

struct IWorldMapFreeQuestInfoGetter {
    virtual ~IWorldMapFreeQuestInfoGetter() = default;
    // The cost in stamina and the key of the name; 0 and empty without such a quest.
    virtual std::pair<int, std::string> GetFreeQuestParam(const std::string& areaId,
                                                          const std::string& biomeName) const = 0;
};

struct IWorldSecretAreaInfoRequester {
    virtual ~IWorldSecretAreaInfoRequester() = default;
    virtual Task<remote::WorldSecretAreaInfoPostDefaultModel> PostSecretAreaInfo(
        std::vector<data::UserCloud> userClouds, CancellationToken token) = 0;
};

struct IWorldMapCheckBadgeRequester {
    virtual ~IWorldMapCheckBadgeRequester() = default;
    // None when it is too soon to ask again.
    virtual Task<std::optional<remote::WorldCheckBadgePostDefaultModel>> RequestCheckBadgeWithSkipControl(
        CancellationToken token) = 0;
};
struct IWorldMapCheckBadgeRequesterReset {
    virtual ~IWorldMapCheckBadgeRequesterReset() = default;
    virtual void ResetSkipCounter() = 0;
};

struct IRotationDuelBattleHeldInfoGetter {
    virtual ~IRotationDuelBattleHeldInfoGetter() = default;
    virtual std::string AutoNumberingEventId() const = 0;  // of the current season, as all of these
    virtual DateTimeOffset StartAt() const = 0;
    virtual DateTimeOffset EndAt() const = 0;
    virtual DateTimeOffset AggregateStartAt() const = 0;  // when its results are counted
    virtual DateTimeOffset AggregateEndAt() const = 0;
};

}  // namespace game::world
