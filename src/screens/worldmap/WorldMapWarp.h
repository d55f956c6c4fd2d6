#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector3.h"
#include "platform/task/Task.h"

namespace game::data {
class MstConst;
class MstWorldMapAreas;
}  // namespace game::data
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}
namespace game::world {
class WorldMapManager;
struct IUserShipPositionSetter;
struct IWorldMapAreaListMediator;
struct IWorldMapPositionSearcher;
}  // namespace game::world

namespace game::screens {

// Takes the player's ship to another sea at once.
class WorldMapWarp final : public Object {
public:
    // Free water beside the warp point of an area; in an area of an event beside its first main dungeon.
    std::optional<Vector3> FindPlace(const std::string& areaId) const;
    Task<> PutShip(Vector3 place);  // the map follows. Under a cloud the player is told why it stays.

private:
    std::optional<Vector3> FindWarpPoint(const std::string& areaId) const;
    std::optional<Vector3> FindFirstMainDungeon(const std::string& areaId) const;

    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    Inject<data::MstConst> _mstConst;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IWorldMapAreaListMediator> _worldMapAreaList;
    Inject<world::IWorldMapPositionSearcher> _positionSearcher;
    Inject<world::IUserShipPositionSetter> _userShipPosition;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

}  // namespace game::screens
