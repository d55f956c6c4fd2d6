#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"
#include "screens/missions/MissionReward.h"

namespace game::data {
class MstClientPaths;
class MstMissions;
class UserMissionGroups;
struct Mission;
}  // namespace game::data
namespace game::ui {
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class MissionUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapBadgeCollection;
}  // namespace game::world

namespace game::screens {

class CommonMissionPresenter;
class HomeContentMissionDataCache;
class HomeViewController;
class OtherPageMover;

// What the buttons of the home screen's mission do.
class GuideMissionActions final : public Object {
public:
    Task<> Collect();    // and on to the next mission
    Task<> Challenge();  // goes where it can be achieved
    Task<> ShowReward();

private:
    const data::Mission* CurrentMission() const;
    Task<> Receive();

    Inject<HomeViewController> _viewController;
    Inject<HomeContentMissionDataCache> _cache;
    Inject<CommonMissionPresenter> _missions;
    Inject<OtherPageMover> _otherPageMover;
    MissionReward _reward;
    Inject<usecases::MissionUseCase> _missionUseCase;
    Inject<ui::IUILoading> _uiLoading;
    Inject<world::WorldMapBadgeCollection> _badges;
    Inject<data::UserMissionGroups> _userMissionGroups;
    Inject<data::MstMissions> _mstMissions;
    Inject<data::MstClientPaths> _mstClientPaths;
};

}  // namespace game::screens
