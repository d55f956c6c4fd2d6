#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "screens/engagement/RouletteViewModels.h"
#include "screens/windows/CommonWindow.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class ExplorerGetEffectModel;
class MstItems;
struct DisplayObtainInfo;
}  // namespace game::data
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ISystemSePlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
class DisplayObtainInfoTranslator;
class EngagementBadgeUseCase;
class EngagementDailyRewardUseCase;
}  // namespace game::usecases

namespace game::screens {

class CommonMissionPresenter;
class EngagementDailyRewardViewOpener;
class RouletteTotalRewardDetailViewOpener;
class TitleBGMStrategyController;
class UILayoutRoulette;
struct ICommonWireFrame;
struct IHomeViewWireFrame;
struct IHomeWireFrame;
struct IUserRouletteUnreadRewardNotifier;

// A wheel of rewards that is turned with tickets. The server draws; the wheel only shows it.
class EngagementRouletteViewController final : public CommonWindow {
public:
    static bool ExistsInHierarchy();
    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;

private:
    void RegisterEvents();
    void ShowRoulette();
    void ShowBadges();
    void ReSetView();

    Task<> SpinRouletteAsync(int spinCount);
    std::vector<int> StopsOf(const std::vector<std::string>& rewardIds) const;
    Task<> ShowObtained(std::vector<data::DisplayObtainInfo> infos,
                        std::shared_ptr<data::ExplorerGetEffectModel> effectModel);
    Task<> ReceiveTotalReward();

    template <class Reward>
    Task<> ShowRewardDetail(Reward reward);
    Task<> ShowWheelReward(int index);
    Task<> ShowGuaranteedReward();
    Task<> ShowNextTotalReward();
    Task<> ShowItem(std::string itemId);
    Task<> ShowDropRates();

    // To another screen, which may change what is seen here.
    template <class Move>
    std::function<void()> Leads(Move move);
    template <class Move>
    Task<> GoAndComeBack(Move move);
    Task<> ToMission();

    Ptr<UILayoutRoulette> _layoutRoulette;
    EngagementRouletteViewModel _viewModel;
    AutoReleaseHandle _rouletteBgm;
    EngagementRouletteViewModelFactory _viewModelFactory;

    Inject<usecases::EngagementRouletteUseCase> _useCase;
    Inject<usecases::EngagementDailyRewardUseCase> _dailyRewardUseCase;
    Inject<usecases::EngagementBadgeUseCase> _badgeUseCase;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<IHomeViewWireFrame> _homeViewWireFrame;
    Inject<CommonMissionPresenter> _commonMissionPresenter;
    Inject<EngagementDailyRewardViewOpener> _dailyRewardViewOpener;
    Inject<RouletteTotalRewardDetailViewOpener> _totalRewardDetailViewOpener;
    Inject<IUserRouletteUnreadRewardNotifier> _unreadRewardNotifier;
    Inject<TitleBGMStrategyController> _titleBGMStrategyController;
    Inject<data::MstItems> _mstItems;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::ISystemSePlayer> _sePlayer;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

// Opens what an engagement offers, once.
class EngagementViewOpener final : public Object {
public:
    Task<> Open(Ptr<ui::RZUIViewController> parent, data::EnumEngagementType engagementType);

private:
    Inject<IFactory<EngagementRouletteViewController>> _rouletteFactory;
};

}  // namespace game::screens
