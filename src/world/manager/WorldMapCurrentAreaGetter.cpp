/*
 * At most twice a second, looks for a loaded area at the camera's focus where HasDungeons holds,
 * and keeps its id until a later look finds a match.
 */
#include "world/manager/WorldMapCurrentAreaGetter.h"

#include <algorithm>

#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapCameraController.h"

namespace game::world {

void WorldMapCurrentAreaGetter::UpdateCurrentAtPosAreaId() {
    constexpr float c_interval = 0.5f;
    _elapsedTime += Time::Delta();
    if (_elapsedTime < c_interval) return;
    // The excess is dropped: frames of 0.2 s reach 0.6 on the third, so the look comes every 0.6
    // s.
    _elapsedTime = 0;
    const Vector3 at = WorldMapCameraMediator->WorldMapCameraController()->AtPos();
    for (const auto& [id, area] : WorldMapAreaList->WorldMapAreaControllerMap) {
        // The height is set to 0, so the area's bounds must reach that level to match.
        if (!area || !area->Bounds().Contains({at.x, 0, at.z}) || !HasDungeons(id)) continue;
        _currentAreaId = id;
        return;
    }
}

bool WorldMapCurrentAreaGetter::HasDungeons(const std::string& areaId) const {
    const auto& parameter = data::UserManager::GetInstance()->Parameter;
    // Above difficulty 1 an area counts without a look at its dungeons.
    if (parameter && parameter->DifficultyLevel > 1) return true;
    return std::ranges::any_of(UserDungeons->GetUseDungeonList(areaId),
                               [](const auto& dungeon) { return dungeon->IsMainDungeon(); });
}

}  // namespace game::world
