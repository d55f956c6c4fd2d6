#include "screens/engagement/EngagementRoulette.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "platform/container/Factory.h"
#include "platform/scene/EngineScene.h"
#include "screens/engagement/EngagementDailyReward.h"
#include "screens/engagement/RouletteLayout.h"
#include "screens/engagement/RouletteTotalRewardDetail.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/VisitNotices.h"
#include "screens/missions/MissionList.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeViewWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/Windows.h"
#include "screens/title/CollaborationTitleController.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/engagement/EngagementBadgeUseCase.h"
#include "usecases/engagement/EngagementDailyRewardUseCase.h"
#include "usecases/engagement/EngagementRouletteUseCase.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

using EngagementRoulette = EngagementRouletteViewController;

bool EngagementRoulette::ExistsInHierarchy() { return static_cast<bool>(FindFirst<UILayoutRoulette>(true)); }

Task<> EngagementRoulette::ViewDidLoad() {
    _layoutRoulette = co_await UILayoutRoulette::Create(View()->GetSceneObject());
    RegisterEvents();
    ShowRoulette();
    ShowBadges();
    _rouletteBgm = _titleBGMStrategyController->DisposablePlayRouletteBgm();
}

// The wheel's music ends with it, whichever way it goes.
void EngagementRoulette::ViewDidUnload() {
    _rouletteBgm = nullptr;
    CommonWindow::ViewDidUnload();
}

void EngagementRoulette::RegisterEvents() {
    auto& layout = *_layoutRoulette;
    layout.OnSingleSpinClicked = [this] {
        if (_viewModel.HasEnoughTicketsForSingleSpin) RunBlocking(SpinRouletteAsync(1));
    };
    layout.OnTenSpinClicked = [this] {
        if (_viewModel.HasEnoughTicketsForSingleSpin)
            RunBlocking(SpinRouletteAsync(_viewModel.MaxAvailableSpinCount));
    };
    layout.OnSkipChanged = [this](bool isSkipped) {
        _useCase->SaveSkipSetting(isSkipped);
        ShowRoulette();
    };
    layout.OnReceiveTotalRewardButtonClicked = Tapped([this] { return ReceiveTotalReward(); });
    layout.OnTotalRewardInformation = Tapped([this] { return _totalRewardDetailViewOpener->Open(this); });
    layout.OnTotalRewardIconClicked = Tapped([this] { return ShowNextTotalReward(); });
    layout.OnProgressRewardDetailButtonClicked = Tapped([this] { return ShowGuaranteedReward(); });
    layout.OnRouletteRewardDetailButtonClicked = [this](int index) { RunBlocking(ShowWheelReward(index)); };
    layout.OnHeaderItemInfo = [this](const std::string& itemId) { RunBlocking(ShowItem(itemId)); };
    layout.OnDropRateButtonClicked = Tapped([this] { return ShowDropRates(); });

    layout.OnShopButtonClicked = Leads([this] { return _homeWireFrame->ToLimitedShop(this, true); });
    layout.OnExchangeButtonClicked =
        Leads([this] { return _homeWireFrame->ToTrade(this, _useCase->GetRouletteData().TradeId, true); });
    layout.OnDailyRewardButtonClicked = Leads([this] { return _dailyRewardViewOpener->Open(this); });
    layout.OnMissionButtonClicked = Leads([this] { return ToMission(); });
    layout.OnBack = [this] { Close(); };
}

// ---- what is seen

void EngagementRoulette::ShowRoulette() {
    if (_useCase->GetRouletteData().Id.empty())
        throw net::ChangeDateErrorException("The wheel's week has ended.");
    _viewModel = _viewModelFactory.CreateViewModel();
    _layoutRoulette->Initialize(_viewModel);
}
void EngagementRoulette::ShowBadges() {
    _layoutRoulette->SetMissionBadge(_badgeUseCase->HasTermEventMissionBadge());
    _layoutRoulette->SetDailyRewardBadge(_dailyRewardUseCase->HasReceivableRewards());
    _layoutRoulette->SetExchangeBadge(_badgeUseCase->CanReceiveEngagementTrade());
    _layoutRoulette->SetShopBadge(_badgeUseCase->HasFreeOrAdEventShopItems());
}
void EngagementRoulette::ReSetView() {
    ShowBadges();
    ShowRoulette();
}

// ---- spins

Task<> EngagementRoulette::SpinRouletteAsync(int spinCount) {
    const auto token = ViewToken();
    usecases::RouletteSpinResult result;
    {
        const auto loading = co_await _uiLoading->PlayLoading();
        result = co_await _useCase->SpinRouletteAsync(spinCount, {});
    }
    token.ThrowIfCancellationRequested();
    std::vector<std::string> rewardIds;
    for (const auto& spin : result.Results) rewardIds.push_back(spin.RewardId);
    _layoutRoulette->SetButtonsInteractable(false);
    co_await _layoutRoulette->SpinRouletteMultiTimes(StopsOf(rewardIds));
    _layoutRoulette->SetButtonsInteractable(true);
    co_await ShowObtained(std::move(result.DisplayObtainInfos), nullptr);
    co_await _useCase->ReadRewardAsync(token);
    ShowRoulette();
}

// A reward that isn't on the wheel is only told of afterwards.
std::vector<int> EngagementRoulette::StopsOf(const std::vector<std::string>& rewardIds) const {
    const auto items = EngagementRouletteViewModelFactory::InWheelOrder(_useCase->GetRouletteData());
    std::vector<int> stops;
    for (const auto& id : rewardIds) {
        const auto item = std::ranges::find(items, id, &usecases::RouletteItemData::Id);
        if (item != items.end()) stops.push_back(static_cast<int>(item - items.begin()));
    }
    return stops;
}

Task<> EngagementRoulette::ShowObtained(std::vector<data::DisplayObtainInfo> infos,
                                        std::shared_ptr<data::ExplorerGetEffectModel> effectModel) {
    std::vector<data::ObtainItemEntryModel> entries;
    for (auto& entry : _displayObtainInfoTranslator->TranslateToObtainItemEntryModels(infos)) {
        if (entry) entries.push_back(std::move(*entry));
    }
    _sePlayer->PlaySe(ui::SystemSeCue::present).Forget();
    co_await _commonWireFrame->ToCommonItemObtain(this, std::move(entries),
                                                  {.effectModel = std::move(effectModel)});
    co_await _unreadRewardNotifier->NotifyIfUnreadAsync(this, ViewToken());
}

Task<> EngagementRoulette::ReceiveTotalReward() {
    if (!_useCase->HasReceivableCumulativeRewards()) co_return;
    auto received = co_await _useCase->ReceiveCumulativeRewardAsync(ViewToken());
    co_await ShowObtained(std::move(received.Response.DisplayObtainInfos),
                          std::make_shared<data::ExplorerGetEffectModel>(std::move(received.EffectModel)));
    ReSetView();
}

// ---- details

template <class Reward>
Task<> EngagementRoulette::ShowRewardDetail(Reward reward) {
    const auto entry = _detailEntryModelCreator->CreateDetailEntryModel(reward.ItemType, reward.MasterId,
                                                                        reward.VignetteDeliveryParameterId);
    if (usecases::EngagementRouletteUseCase::GetUIIconType(reward.ItemType) == UIIconType::Item) {
        co_await _commonWireFrame->ToItemDetail(this, entry, false);
    } else {
        co_await _commonWireFrame->ToStatusDetail(this, entry, false, true);
    }
}
Task<> EngagementRoulette::ShowWheelReward(int index) {
    const auto items = EngagementRouletteViewModelFactory::InWheelOrder(_useCase->GetRouletteData());
    if (index < static_cast<int>(items.size())) return ShowRewardDetail(items[index]);
    return {};
}
Task<> EngagementRoulette::ShowGuaranteedReward() {
    const auto items = _useCase->GetRouletteData().Items;
    const auto reward = std::ranges::find(items, true, &usecases::RouletteItemData::IsGuaranteed);
    return reward == items.end() ? Task<>() : ShowRewardDetail(*reward);
}
Task<> EngagementRoulette::ShowNextTotalReward() {
    const auto total = _useCase->GetTotalRewardDataAsync();
    const auto* next = total.GetNearestTotalReward();
    return next ? ShowRewardDetail(*next) : Task<>();
}
Task<> EngagementRoulette::ShowItem(std::string itemId) {
    const auto* item = itemId.empty() ? nullptr : _mstItems->Get(itemId);
    if (!item || item->IsEmpty()) co_return;
    const auto entry = _detailEntryModelCreator->CreateDetailEntryModel(
        item->ItemType.value_or(data::EnumItemType::Ticket), itemId, {});
    co_await _commonWireFrame->ToItemDetail(this, entry, false);
}
Task<> EngagementRoulette::ShowDropRates() {
    return _dialogs->PlayConfirmDialogAsync(this, Localization::Get("txt_roulette_drop_rate_title"),
                                            _viewModelFactory.GenerateDropRateText(),
                                            Localization::Get("cmn_mes_ok"));
}

// ---- ways to other screens

template <class Move>
std::function<void()> EngagementRoulette::Leads(Move move) {
    return [self = Ptr<EngagementRoulette>(this), move] {
        if (!self) return;
        self->_sePlayer->PlaySe(ui::SystemSeCue::sys_tap_01).Forget();
        self->RunBlocking(self->GoAndComeBack(move));
    };
}
template <class Move>
Task<> EngagementRoulette::GoAndComeBack(Move move) {
    const auto token = ViewToken();
    co_await move();
    token.ThrowIfCancellationRequested();
    ReSetView();
}

Task<> EngagementRoulette::ToMission() {
    const auto token = ViewToken();
    co_await _homeViewWireFrame->ToMission(this, EnumMissionTabType::Limited,
                                           [self = Ptr<EngagementRoulette>(this)] {
                                               if (self) AsyncFlow::Run(self->Dismiss());
                                           });
    co_await _commonMissionPresenter->HandleMissionDisplay(token);
}

// ---- how it opens

Task<> EngagementViewOpener::Open(Ptr<ui::RZUIViewController> parent, data::EnumEngagementType) {
    if (EngagementRoulette::ExistsInHierarchy()) return {};
    return PresentAndWait(std::move(parent), _rouletteFactory->Create());
}

}  // namespace game::screens
