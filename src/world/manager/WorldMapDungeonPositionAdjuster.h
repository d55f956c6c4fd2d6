#pragma once

#include <vector>

#include "data/records/UserDungeon.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"

namespace game::remote {
class SetDungeonInfoRemoteLogic;
}

namespace game::world {

class CloudManager;
class DungeonController;
class WorldMapManager;
struct IWorldMapPositionSearcher;
struct IWorldMapQuestGrid;
struct IWorldMapQuestGridRegister;

// Moves markers apart that stand on each other. The older quest yields; the server hears where it went.
class WorldMapDungeonPositionAdjuster final : public Object {
public:
    using Markers = std::vector<Ptr<DungeonController>>;

    // One that finds no place is destroyed, unless it pops up somewhere else.
    void DoAdjustDungeonPositions(const Markers& markers, const CancellationToken& token);

private:
    using Moved = std::vector<std::shared_ptr<data::UserDungeon>>;

    void Adjust(const Ptr<DungeonController>& marker, Moved& moved, Markers& popups);
    void MoveTo(const Ptr<DungeonController>& marker, const Vector3& position, Moved& moved);
    void OverridePosition(const Ptr<DungeonController>& marker, const Vector3& position);
    void Report(const Moved& moved, const CancellationToken& token);

    Inject<remote::SetDungeonInfoRemoteLogic> SetDungeonInfoRemoteLogic;
    Inject<IWorldMapQuestGrid> WorldMapQuestGrid;
    Inject<IWorldMapQuestGridRegister> WorldMapQuestGridRegister;
    Inject<IWorldMapPositionSearcher> WorldMapPositionSearcher;
    Inject<world::CloudManager> CloudManager;
    Inject<world::WorldMapManager> WorldMapManager;
};

}  // namespace game::world
