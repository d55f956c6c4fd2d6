/*
 * Turns an area id into a spot for the ship and puts the ship there. FindPlace picks a target, a
 * warp point or a dungeon marker, shifts it if something stands on it and lets the position
 * searcher settle the final spot. PutShip sets the ship, brings the camera after it and waits out
 * the transition. The two are not joined here: the caller hands the place on, and an empty result
 * means there is none to hand on.
 */
#include "screens/worldmap/WorldMapWarp.h"

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/settings/GameConstants.h"
#include "platform/physics/Physics.h"
#include "platform/scene/EngineScene.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/UserShipPosition.h"
#include "world/map/WarpPoint.h"
#include "world/map/WorldMapAreaController.h"

namespace game::screens {

constexpr float c_reach = 5;  // how far a ship is put from where it can't be

// Beside what stands there.
static Vector3 AdjustWarpPosition(const Vector3& target) {
    // The ray starts 10 above the target and is 15 long, so it covers 10 above to 5 below. On a
    // hit (100, 0, 40) becomes (105, 0, 40), which is not probed again here.
    constexpr float c_above = 10, c_depth = 15;
    const int obstacles = Layers::MaskOf(Layers::Player) | Layers::MaskOf(Layers::Placement);
    RaycastHit hit;
    const Ray down{target + Vector3{0, c_above, 0}, {0, -1, 0}};
    return Physics::RaycastNearest(down, c_depth, hit, obstacles) ? target + Vector3{c_reach, 0, 0} : target;
}

std::optional<Vector3> WorldMapWarp::FindPlace(const std::string& areaId) const {
    const auto* area = _mstWorldMapAreas->GetByAreaId(areaId);
    if (!area) return std::nullopt;
    const auto target = area->EventAreaFlag ? FindFirstMainDungeon(areaId) : FindWarpPoint(areaId);
    if (!target) return std::nullopt;
    return _positionSearcher->ReSetMovablePosition(AdjustWarpPosition(*target), NavMeshAgentTypeIndex::SHIP,
                                                   c_reach);
}

// The first one, should an area have several.
std::optional<Vector3> WorldMapWarp::FindWarpPoint(const std::string& areaId) const {
    for (const auto& point : FindAll<world::WarpPoint>()) {
        const auto place = point->GetPosition();
        // A point carries no area id, so its area is looked up by x and z; a point outside every
        // area is passed over.
        const auto area =
            world::WorldMapUtility::GetController<world::WorldMapAreaController>(place.x, place.z);
        if (area && area->WorldMapAreaId() == areaId) return place;
    }
    return std::nullopt;
}

std::optional<Vector3> WorldMapWarp::FindFirstMainDungeon(const std::string& areaId) const {
    const auto area = _worldMapAreaList->GetWorldMapArea(areaId);
    const auto marker = area ? area->GetFirstMainDungeonController() : nullptr;
    if (!marker) return std::nullopt;
    const auto offset =
        _mstConst->GetValueConvertedJson<std::vector<float>>("EVENT_AREA_WARP_POSITION_OFFSET");
    // The offset is added along the world's axes, however the marker is turned.
    return marker->GetTransform()->Position() + data::LtoV3::ToVector3(offset);
}

Task<> WorldMapWarp::PutShip(Vector3 place) {
    if (!_userShipPosition->SetPosition({place.x, place.z})) {
        // The dialog is not awaited: the task may end while it is still open, with the camera
        // unmoved and no transition wait.
        AsyncFlow::Run(_dialogs->PlayConfirmDialogAsync(
            nullptr, {}, Localization::Get("dlg_mes_cloud_position_not_open"),
            Localization::Get("cmn_mes_ok"), {.flag = ui::CreateDialogFlag::BackBlur}));
        co_return;
    }
    _worldMapManager->MoveCameraToShipImmediate();
    co_await wait::Seconds(_mstConst->GetValueFloat("WARP_TRANSITION_DURATION_SECONDS"));
}

}  // namespace game::screens
