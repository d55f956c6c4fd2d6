#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/engagement/RouletteViewModels.h"

namespace platform {
class Label;
class Toggle;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIPartsIcon;
class UIPlacementIcon;
class UISimpleBar;
}  // namespace game::ui

namespace game::screens {

class UILayoutMarketplaceHeader;
class UIPartsRouletteWheel;

// What many spins bring, and how many there were.
class UIPartsTotalReward final : public CancellationComponent {
public:
    void Setup(int currentCount, const TotalRewardViewModel& viewModel);
    void SetInteractable(bool isInteractable);

    std::function<void()> OnDetailButtonClicked, OnReceiveButtonClicked, OnIconClicked;

private:
    void ShowIcon(const data::UIPlacementIconModel& model);

    Serialized<ui::UIPlacementIcon> _rewardIcon{"rewardIcon"};
    Serialized<ui::UISimpleBar> _uiSimpleBar{"uiSimpleBar"};
    Serialized<Label> _messageText{"messageText"}, _progressText{"progressText"};
    Serialized<ui::UIButton> _detailButton{"detailButton"}, _receiveButton{"receiveButton"};
    Serialized<SceneObject> _receivableBadge{"receivableBadge"}, _completeStamp{"completeStamp"};
    bool _canReceive = false;
};

class UILayoutRoulette final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutRoulette>> Create(Ptr<SceneObject> parent);
    void Setup();

    void Initialize(EngagementRouletteViewModel viewModel);
    void SetButtonsInteractable(bool isInteractable);  // but for the one that closes
    void SetMissionBadge(bool isShown) { Show(_missionBadge, isShown); }
    void SetDailyRewardBadge(bool isShown) { Show(_dailyRewardBadge, isShown); }
    void SetExchangeBadge(bool isShown) { Show(_exchangeBadge, isShown); }
    void SetShopBadge(bool isShown) { Show(_shopBadge, isShown); }
    Task<std::vector<int>> SpinRouletteMultiTimes(std::vector<int> resultIndices);  // one after the other

    std::function<void()> OnSingleSpinClicked, OnTenSpinClicked, OnShopButtonClicked, OnExchangeButtonClicked,
        OnMissionButtonClicked, OnDailyRewardButtonClicked, OnDropRateButtonClicked,
        OnProgressRewardDetailButtonClicked, OnReceiveTotalRewardButtonClicked, OnTotalRewardInformation,
        OnTotalRewardIconClicked, OnBack;
    std::function<void(int index)> OnRouletteRewardDetailButtonClicked;
    std::function<void(bool isSkipped)> OnSkipChanged;
    std::function<void(const std::string& itemId)> OnHeaderItemInfo;

protected:
    void OnDestroyed() override;

private:
    static void Show(const Ptr<SceneObject>& badge, bool isShown) {
        if (badge) badge->SetActive(isShown);
    }
    void ShowProgress();
    void ShowCosts();

    Serialized<UIPartsRouletteWheel> _rouletteWheel{"rouletteWheel"};
    Serialized<UIPartsTotalReward> _totalReward{"totalReward"};
    Serialized<ui::UIPartsIcon> _totalGuaranteeIcon{"totalGuaranteeIcon"};
    Serialized<ui::UIButton> _totalGuaranteeButton{"totalGuaranteeButton"};
    Serialized<ui::UISimpleBar> _totalProgressSlider{"totalProgressSlider"};
    Serialized<Label> _totalGuaranteeItemCountText{"totalGuaranteeItemCountText"};
    Serialized<Label> _totalCountText{"totalCountText"};
    Serialized<Label> _titleText{"titleText"}, _remainingDaysText{"remainingDaysText", Optional};
    Serialized<Toggle> _skipCheckBox{"skipCheckBox"};
    Serialized<ui::UIButton> _singleSpinButton{"singleSpinButton"}, _tenSpinButton{"tenSpinButton"};
    Serialized<Label> _singleTicketIconText{"singleTicketIconText"}, _tenTicketIconText{"tenTicketIconText"};
    Serialized<Label> _tenSpinButtonText{"tenSpinButtonText"}, _tenSpinCostText{"tenSpinCostText"};
    Serialized<ui::UIButton> _shopButton{"shopButton"}, _exchangeButton{"exchangeButton"};
    Serialized<ui::UIButton> _missionButton{"missionButton"}, _dailyRewardButton{"dailyRewardButton"};
    Serialized<ui::UIButton> _dropRateButton{"dropRateButton"}, _close{"close"};
    Serialized<SceneObject> _missionBadge{"missionBadge", Optional}, _shopBadge{"shopBadge", Optional};
    Serialized<SceneObject> _dailyRewardBadge{"dailyRewardBadge", Optional};
    Serialized<SceneObject> _exchangeBadge{"exchangeBadge", Optional};
    Serialized<UILayoutMarketplaceHeader> _headerResources{"headerResources", Optional};
    EngagementRouletteViewModel _viewModel;
};

}  // namespace game::screens
