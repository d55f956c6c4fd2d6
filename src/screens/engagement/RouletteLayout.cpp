#include "screens/engagement/RouletteLayout.h"

#include <algorithm>

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Toggle.h"
#include "screens/engagement/RouletteWheel.h"
#include "screens/marketplace/MarketplaceHeader.h"
#include "ui/widgets/ReadOuts.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsIcon.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::UIUtility;
using RouletteLayout = UILayoutRoulette;

static const Template<UIPartsTotalReward> s_totalRewardPanel{
    "Prefabs/UI/OutGame/EngagementRoulette/UI_Parts_TotalReward"};
static const Template<RouletteLayout> s_roulette{"Prefabs/UI/OutGame/EngagementRoulette/UI_Layout_Roulette"};

static ui::UIButton::Action RouletteAction(Ptr<Object> owner, std::function<void()>& event) {
    return {std::move(owner), [&event] {
                if (event) event();
            }};
}
static void AllowRouletteButton(const Ptr<ui::UIButton>& button, bool isAllowed) {
    button->SetGrayOut(!isAllowed);
    button->SetInteractable(isAllowed);
}
static float RouletteShare(int count, int whole) {
    return whole > 0 ? std::clamp(static_cast<float>(count) / static_cast<float>(whole), 0.0f, 1.0f) : 1;
}

// ---- what many spins bring

void UIPartsTotalReward::Setup(int currentCount, const TotalRewardViewModel& viewModel) {
    _detailButton->SetButtonEvent(RouletteAction(this, OnDetailButtonClicked));
    _receiveButton->SetButtonEvent(RouletteAction(this, OnReceiveButtonClicked));
    _completeStamp->SetActive(viewModel.IsComplete);
    _rewardIcon->GetSceneObject()->SetActive(viewModel.IconModel.has_value());
    if (viewModel.IconModel) ShowIcon(*viewModel.IconModel);
    _receivableBadge->SetActive(viewModel.CanReceivable);
    _messageText->GetSceneObject()->SetActive(!viewModel.IsComplete);
    _messageText->SetText(
        Localization::Get("txt_roulette_total_reward_message_label", viewModel.RequiredCount));
    _progressText->SetText(UIUtility::NumToString(currentCount) + "/" +
                           UIUtility::NumToString(viewModel.RequiredCount));
    _uiSimpleBar->SetRate(RouletteShare(currentCount, viewModel.RequiredCount));
    _canReceive = viewModel.CanReceivable;
    SetInteractable(true);
}

void UIPartsTotalReward::ShowIcon(const data::UIPlacementIconModel& model) {
    const Ptr<ui::UIPlacementIcon> icon = _rewardIcon;
    icon->Setup(false, true);
    icon->OnClickUp = [this] {
        if (OnIconClicked) OnIconClicked();
    };
    icon->SetIcon(model.UIIconType, model.IconName);
    icon->SetElementColor(model.Element, model.Element != EnumElementType::Unknown);
    icon->SetRank(model.Rank);
    if (model.Rarity > 0) icon->SetStatus(true, true, TextIcon::GetRarity(model.Rarity), {});
    icon->SetAmountVisible(true);
    icon->SetAmount(model.Amount);
    icon->SetColorDiff(model.IsColorDiff);
}

void UIPartsTotalReward::SetInteractable(bool isInteractable) {
    AllowRouletteButton(_detailButton, isInteractable);
    AllowRouletteButton(_receiveButton, isInteractable && _canReceive);
}

// ---- the screen

Task<Ptr<RouletteLayout>> RouletteLayout::Create(Ptr<SceneObject> parent) {
    return ui::CreateWidget<RouletteLayout>(s_roulette.Address(), std::move(parent));
}

void RouletteLayout::Setup() {
    const auto bind = [this](const Ptr<ui::UIButton>& button, std::function<void()>& event) {
        button->SetButtonEvent(RouletteAction(this, event));
    };
    bind(_singleSpinButton, OnSingleSpinClicked);
    bind(_tenSpinButton, OnTenSpinClicked);
    bind(_shopButton, OnShopButtonClicked);
    bind(_exchangeButton, OnExchangeButtonClicked);
    bind(_missionButton, OnMissionButtonClicked);
    bind(_dailyRewardButton, OnDailyRewardButtonClicked);
    bind(_dropRateButton, OnDropRateButtonClicked);
    bind(_totalGuaranteeButton, OnProgressRewardDetailButtonClicked);
    _close->SetButtonEventWithCancel(RouletteAction(this, OnBack), "onRouletteBack");
    _rouletteWheel->OnRouletteItemTapped = [this](int index) {
        if (OnRouletteRewardDetailButtonClicked) OnRouletteRewardDetailButtonClicked(index);
    };
    const auto pass = [](std::function<void()>& event) {
        return [&event] {
            if (event) event();
        };
    };
    _totalReward->OnDetailButtonClicked = pass(OnTotalRewardInformation);
    _totalReward->OnReceiveButtonClicked = pass(OnReceiveTotalRewardButtonClicked);
    _totalReward->OnIconClicked = pass(OnTotalRewardIconClicked);
    _skipCheckBox->Changed().Subscribe(this, [this](bool isSkipped) {
        if (OnSkipChanged) OnSkipChanged(isSkipped);
    });
    if (!_headerResources) return;
    _headerResources->OnInfo = [this](const std::string& itemId) {
        if (OnHeaderItemInfo) OnHeaderItemInfo(itemId);
    };
}

void RouletteLayout::Initialize(EngagementRouletteViewModel viewModel) {
    _viewModel = std::move(viewModel);
    _rouletteWheel->Initialize(_viewModel.RouletteItems);
    _totalReward->Setup(_viewModel.CurrentCount, _viewModel.TotalReward);
    _titleText->SetText(_viewModel.Title);
    if (_remainingDaysText) _remainingDaysText->SetText(_viewModel.TimeString);
    ShowProgress();
    ShowCosts();
    _skipCheckBox->SetOnSilently(_viewModel.IsSkipAnimation);
    if (_headerResources) _headerResources->SetViewModel(_viewModel.HeaderViewModel);
}

void RouletteLayout::ShowProgress() {
    const auto& guaranteed = _viewModel.GuaranteedItemIcon;
    _totalGuaranteeIcon->SetIcon(guaranteed.UIIconType, guaranteed.IconName);
    _totalGuaranteeItemCountText->SetText("x " + UIUtility::NumToString(guaranteed.Amount));
    const int goal = _viewModel.GoalCount, rest = _viewModel.RestGoalCount;
    _totalProgressSlider->SetRate(RouletteShare(goal - rest, goal));
    _totalCountText->SetText(
        Localization::Get("txt_roulette_total_reward_label", UIUtility::NumToString(rest)));
}

// Who has one ticket can also turn the wheel as often as his tickets last.
void RouletteLayout::ShowCosts() {
    _singleTicketIconText->SetText(_viewModel.SpinCostIconText);
    _tenTicketIconText->SetText(_viewModel.SpinCostIconText);
    _tenSpinButtonText->SetText(_viewModel.TenSpinButtonText);
    _tenSpinCostText->SetText(_viewModel.TenSpinCostText);
    AllowRouletteButton(_singleSpinButton, _viewModel.HasEnoughTicketsForSingleSpin);
    AllowRouletteButton(_tenSpinButton, _viewModel.HasEnoughTicketsForSingleSpin);
}

void RouletteLayout::SetButtonsInteractable(bool isInteractable) {
    for (const Ptr<ui::UIButton>& button :
         {Ptr<ui::UIButton>(_singleSpinButton), Ptr<ui::UIButton>(_tenSpinButton),
          Ptr<ui::UIButton>(_shopButton), Ptr<ui::UIButton>(_exchangeButton),
          Ptr<ui::UIButton>(_missionButton), Ptr<ui::UIButton>(_dailyRewardButton),
          Ptr<ui::UIButton>(_dropRateButton)})
        AllowRouletteButton(button, isInteractable);
    _totalReward->SetInteractable(isInteractable);
}

Task<std::vector<int>> RouletteLayout::SpinRouletteMultiTimes(std::vector<int> resultIndices) {
    std::vector<int> stops;
    for (const int index : resultIndices)
        stops.push_back(co_await _rouletteWheel->Spin(index, _viewModel.IsSkipAnimation, stops.empty()));
    co_return stops;
}

void RouletteLayout::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    if (_headerResources) _headerResources->ReleaseResources();
}

}  // namespace game::screens
