/*
 * Answers the guide's questions by passing them to the map, cloud, input and mission objects,
 * keeping no state of its own. Absent things are turned into empty values here, so the guide
 * needn't know how each source marks them.
 */
#include "screens/home/HomeMissionGuide.h"

#include "screens/battle/HomeContentMissionDataCache.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/manager/WorldMapInputController.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudChecker.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

std::optional<Vector3> HomeMissionGuide::GetDungeonPosition(const data::UserDungeon& userDungeon) const {
    const auto marker = _worldMapManager->GetDungeonPresenter(userDungeon);
    return marker ? std::optional(marker->Transform()->Position()) : std::nullopt;
}
std::optional<Vector3> HomeMissionGuide::GetLandmarkPosition(const std::string& landmarkId) const {
    const auto position = _worldMapManager->GetLandmarkPosition(landmarkId);
    // A default-built vector counts as no position and becomes nullopt; any other value, such as
    // (3, 0, 5), is passed on.
    return position == Vector3() ? std::nullopt : std::optional(position);
}
bool HomeMissionGuide::IsValidCloud(const Vector3& position) const {
    return _cloudChecker->IsValidCloud(position);
}
bool HomeMissionGuide::IsCompleteFreeCloud() const { return _tutorialFreeTrigger->IsCompleteFreeCloud(); }
Vector2 HomeMissionGuide::WorldToScreenPointFromWorldMapCamera(const Vector3& position) const {
    return _worldMapScene->WorldToScreenPointFromWorldMapCamera(position);
}
void HomeMissionGuide::SelectAt(const Vector3& position) { _mapInput->SelectAt(position); }

std::string HomeMissionGuide::GetCurrentMissionId() const {
    const auto mission = _missions->GetUIMissionViewModel();
    // No current mission gives an empty id, which callers can compare without a null check.
    return mission ? mission->Id : std::string();
}
std::optional<bool> HomeMissionGuide::IsAchieved() const {
    const auto mission = _missions->GetUIMissionViewModel();
    // Three answers are possible: no mission, a mission still open, a mission achieved.
    return mission ? std::optional(mission->IsAchieved()) : std::nullopt;
}

}  // namespace game::screens
