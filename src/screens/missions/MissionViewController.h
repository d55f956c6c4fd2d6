#pragma once

#include "remote/home/MissionRemoteLogic.h"
#include "screens/missions/MissionList.h"
#include "screens/missions/MissionReward.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstClientPaths;
class MstMissions;
class UserMissionGroups;
struct ClientPath;
}  // namespace game::data
namespace game::ui {
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class EngagementBadgeUseCase;
class MissionUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapBadgeCollection;
}

namespace game::screens {

class HomeContentMissionDataCache;
class MissionGroupViewModelCreator;
class MissionPresenter;
class OtherPageMover;

// The player's missions: what there is to do, and what can be taken for it.
class MissionViewController final : public CommonWindow {
public:
    struct Args {
        EnumMissionTabType TabIndex{};                    // that opens first
        Ref<remote::IMissionListHandler> MissionHandler;  // on its way already
        std::function<void()> OnTransitWorldMap;          // when a mission leads to a place on the map
    };

    const Ptr<UILayoutMission>& Layout() const { return _missionUI; }
    void Run(Task<> action) { RunBlocking(std::move(action)); }
    void LeaveFor(const data::ClientPath& path);

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> InitMissionList(CancellationToken token);
    Task<> Leave();

    Inject<Args> _args;
    Inject<MissionPresenter> _presenter;
    Ptr<UILayoutMission> _missionUI;
};

// What its buttons do.
class MissionPresenter final : public Object {
public:
    using Handler = Ref<remote::IMissionListHandler>;

    Task<> OnUpdateMissionList(Handler handler, CancellationToken token);
    void OnCollectAll(int tabIndex);  // nothing without a reward to take
    void OnCollect(const std::string& missionId);
    void OnCellIconClick(const std::string& missionId);
    void OnTabSelect(int index);
    void OnChallenge(const std::string& missionId);

private:
    Task<> CollectInternal(std::vector<std::string> missionIds);
    Task<> Receive(std::vector<std::string> missionIds);
    Task<> UpdateSoon(Handler handler, CancellationToken token);  // while the rewards are looked at
    Task<> Challenge(std::string missionId);
    void ShowMissions();
    CancellationToken ViewToken() const;

    Inject<MissionViewController> _viewController;
    Inject<MissionGroupViewModelCreator> _viewModelCreator;
    Inject<OtherPageMover> _otherPageMover;
    Inject<HomeContentMissionDataCache> _cache;
    MissionReward _reward;
    Inject<usecases::MissionUseCase> _useCase;
    Inject<usecases::EngagementBadgeUseCase> _engagementBadgeUseCase;
    Inject<world::WorldMapBadgeCollection> _badges;
    Inject<ui::IUILoading> _uiLoading;
    Inject<data::UserMissionGroups> _userMissionGroups;
    Inject<data::MstMissions> _mstMissions;
    Inject<data::MstClientPaths> _mstClientPaths;
};

}  // namespace game::screens
