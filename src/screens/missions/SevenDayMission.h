#pragma once

#include "platform/task/Cancellation.h"
#include "remote/home/MissionRemoteLogic.h"
#include "screens/missions/MissionReward.h"
#include "screens/missions/SevenDayMissionLayout.h"
#include "screens/windows/CommonWindow.h"

namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::world {
class WorldMapBadgeCollection;
}

namespace game::screens {

class OtherPageMover;
class SevenDayMissionPresenter;

// The missions of a player's first days.
class SevenDayMissionViewController final : public CommonWindow {
public:
    struct Args {
        Ref<remote::ISevenDayMissionListHandler> MissionHandler;  // on its way already
    };

    const Ptr<UILayoutSevenDayMission>& Layout() const { return _sevenDayMissionUI; }
    void Run(Task<> action) { RunBlocking(std::move(action)); }

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    Task<> InitMissionList(CancellationToken token);
    Task<> Leave();

    Inject<Args> _args;
    Inject<SevenDayMissionPresenter> _presenter;
    Ptr<UILayoutSevenDayMission> _sevenDayMissionUI;
    std::exception_ptr _failure;  // of the first list; explained as soon as the screen can be seen
};

// What its buttons do.
class SevenDayMissionPresenter final : public Object {
public:
    using Handler = Ref<remote::ISevenDayMissionListHandler>;

    Task<> WaitLoadingAndUpdateUI(Handler missionHandler, CancellationToken token);
    Task<> ExplainLoading(std::exception_ptr failure);  // and passes it on
    void OnCollectAll(int tabIndex);                    // nothing without a reward to take
    void OnCollect(const std::string& sevenDayMissionId);
    void OnCellIconClick(const std::string& sevenDayMissionId);
    void OnTabSelect(int index);
    void OnChallenge(const std::string& sevenDayMissionId);

private:
    Task<> CollectInternal(std::vector<std::string> missionIds);
    Task<> Receive(std::vector<std::string> missionIds);
    Task<> UpdateSoon(CancellationToken token);                           // while the rewards are looked at
    Task<> ExplainDate(std::exception_ptr failure, const char* message);  // and passes it on
    Task<> LoadAgain();
    Task<> Challenge(std::string missionId);
    void UpdateUI();
    CancellationToken ViewToken() const;

    Inject<SevenDayMissionViewController> _viewController;
    Inject<SevenDayMissionGroupViewModelCreator> _viewModelCreator;
    Inject<usecases::SevenDayMissionUseCase> _useCase;
    Inject<OtherPageMover> _otherPageMover;
    MissionReward _reward;
    Inject<world::WorldMapBadgeCollection> _badges;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::IUILoading> _uiLoading;
};

}  // namespace game::screens
