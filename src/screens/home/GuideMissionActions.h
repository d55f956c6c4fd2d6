#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"
#include "screens/missions/RewardWindows.h"

namespace game::data {
class MstClientPaths;
class MstMissions;
class UserMissionGroups;
struct Mission;
}  // namespace game::data
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ICommonPresentReceiver;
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
class PresentDrawWarningDialogPlayer;

// What the buttons of the home screen's mission do.
class GuideMissionActions final : public Object {
public:
    Task<> Collect();    // and on to the next mission
    Task<> Challenge();  // goes where it can be achieved
    Task<> ShowReward();

private:
    const data::Mission* CurrentMission() const;
    Task<> Receive();
    Task<> Explain(std::exception_ptr failure);  // why there was no reward; others are passed on

    Inject<HomeViewController> _viewController;
    Inject<HomeContentMissionDataCache> _cache;
    Inject<CommonMissionPresenter> _missions;
    Inject<PresentDrawWarningDialogPlayer> _warnings;
    Inject<OtherPageMover> _otherPageMover;
    RewardWindows _rewardWindows;
    Inject<usecases::MissionUseCase> _missionUseCase;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::ICommonPresentReceiver> _presentReceiver;
    Inject<ui::IUILoading> _uiLoading;
    Inject<world::WorldMapBadgeCollection> _badges;
    Inject<data::UserMissionGroups> _userMissionGroups;
    Inject<data::MstMissions> _mstMissions;
    Inject<data::MstClientPaths> _mstClientPaths;
};

}  // namespace game::screens
