#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "world/map/WorldMapContracts.h"
#include "world/map/WorldMapScreenContracts.h"

namespace game::data {
class MstFixedLocationQuests;
class MstQuestDungeonParameters;
class MstQuestDungeons;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
class WorldMapUpdateQuestInfoRemoteLogic;
}

// What changes among the quests of the map while the player is busy elsewhere.
namespace game::world {

class NotifyWorldMapInfo;

// Learns from the server whether quests have gone or a raid has ended. When it doesn't answer, what was known
// stays.
class WorldMapQuestFlagsUpdater final : public Object {
public:
    // Good news takes back an earlier notice only by force.
    Task<> RequestUpdateQuestFlags(bool isForceUpdate, CancellationToken token);

private:
    Inject<NotifyWorldMapInfo> NotifyWorldMapFlags;
    Inject<remote::WorldMapUpdateQuestInfoRemoteLogic> _updateQuestInfoRemoteLogic;
};

// Notices when more or fewer quests with a place of their own are open than at the last look.
class FixedPositionQuestUpdateChecker final : public Object {
public:
    bool IsChangedListHash() const { return ListHash() != _beforeListHash; }
    void UpdateListHash() { _beforeListHash = ListHash(); }

private:
    int ListHash() const;

    Inject<data::MstFixedLocationQuests> FixedLocationQuests;
    Inject<net::ITimeProvider> TimeProvider;
    int _beforeListHash = 0;
};

// The start leaves word here for the home screen.
class FixQuestUpdateNotifier final : public Object {
public:
    void NotifyFixQuestUpdate() { _isFixQuestUpdate = true; }
    bool IsFixQuestUpdate() const { return _isFixQuestUpdate; }
    void Reset() { _isFixQuestUpdate = false; }

private:
    bool _isFixQuestUpdate = false;
};

struct IPopUpDungeonSearchSetter {
    virtual ~IPopUpDungeonSearchSetter() = default;
    virtual void SetDungeonSearchPosAndCenter(const Vector3& center, float radius) = 0;
};
class PopUpDungeonSearch final : public Object,
                                 public Implements<IPopUpDungeonSearchGetter, IPopUpDungeonSearchSetter> {
public:
    Vector3 Center() const override { return _center; }
    float Radius() const override { return _radius; }
    void SetDungeonSearchPosAndCenter(const Vector3& center, float radius) override {
        _center = center;
        _radius = radius;
    }

private:
    Vector3 _center;
    float _radius = 0;
};

class WorldMapFreeQuestInfoGetter final : public Object, public Implements<IWorldMapFreeQuestInfoGetter> {
public:
    std::pair<int, std::string> GetFreeQuestParam(const std::string& areaId,
                                                  const std::string& biomeName) const override;

private:
    Inject<data::MstQuestDungeons> MstQuestDungeons;
    Inject<data::MstQuestDungeonParameters> MstQuestDungeonParameters;
};

}  // namespace game::world
