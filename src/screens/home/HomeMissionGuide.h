/*
 * Joins two interfaces in one object: one for places and taps on the map, one for the current
 * mission. The methods are thin calls to injected objects, so an answer reflects their state at
 * the moment of the call and may differ the next time.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/tutorial/MissionGuideSurroundings.h"

namespace game::ui {
struct ITutorialFreeTrigger;
}
namespace game::usecases {
class WorldMapSceneUseCase;
}
namespace game::world {
class CloudChecker;
class WorldMapInputController;
class WorldMapManager;
}  // namespace game::world

namespace game::screens {

class HomeContentMissionDataCache;

// Tells the mission's guide where things are on the map, and which mission it is.
class HomeMissionGuide final : public Object, public Implements<IMissionGuideMap, ICurrentGuideMission> {
public:
    // Empty while the dungeon has no marker on the map.
    std::optional<Vector3> GetDungeonPosition(const data::UserDungeon& userDungeon) const override;
    std::optional<Vector3> GetLandmarkPosition(const std::string& landmarkId) const override;
    bool IsValidCloud(const Vector3& position) const override;
    bool IsCompleteFreeCloud() const override;
    Vector2 WorldToScreenPointFromWorldMapCamera(const Vector3& position) const override;
    void SelectAt(const Vector3& position) override;

    std::string GetCurrentMissionId() const override;
    // Empty is not the same as false: it means there's no mission to judge, so test for a value
    // before reading it.
    std::optional<bool> IsAchieved() const override;

private:
    Inject<HomeContentMissionDataCache> _missions;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::WorldMapInputController> _mapInput;
    Inject<world::CloudChecker> _cloudChecker;
    Inject<usecases::WorldMapSceneUseCase> _worldMapScene;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

}  // namespace game::screens
