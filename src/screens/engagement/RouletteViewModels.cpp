#include "screens/engagement/RouletteViewModels.h"

#include <algorithm>

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "framework/settings/SpriteTagDef.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"
#include "platform/text/Format.h"
#include "usecases/common/Items.h"
#include "usecases/engagement/EngagementRouletteUseCase.h"

namespace game::screens {

using RouletteViewModels = EngagementRouletteViewModelFactory;
using usecases::RouletteData;
using usecases::RouletteItemData;

static constexpr int64_t c_spinsAtOnce = 10;

std::vector<RouletteItemData> RouletteViewModels::InWheelOrder(const RouletteData& roulette) {
    auto items = roulette.Items;
    StableSort(items, [](const auto& a, const auto& b) { return a.Priority < b.Priority; });
    return items;
}

RouletteItemViewModel RouletteViewModels::Describe(const RouletteItemData& item) const {
    return {
        usecases::EngagementRouletteUseCase::GetUIIconType(item.ItemType),
        _itemIconNameGetter->GetItemIconName(item.ItemType, item.MasterId, item.VignetteDeliveryParameterId),
        item.Amount, item.BackgroundColor};
}

static int SpinsLeft(const RouletteData& roulette) {
    return roulette.GoalCount > 0 ? roulette.GoalCount - roulette.CurrentCount % roulette.GoalCount : 0;
}

static MarketplaceHeaderViewModel CountTickets(const data::Item& ticket, int64_t tickets) {
    constexpr int64_t c_shownTickets = 99999;
    if (ticket.Id.empty()) return {};
    return {{{.Value = tickets,
              .Limit = c_shownTickets,
              .Icon = SpriteTagDef::GetSpriteIcon(ticket.IconId),
              .ItemId = ticket.Id}}};
}

EngagementRouletteViewModel RouletteViewModels::CreateViewModel() const {
    const auto roulette = _useCase->GetRouletteData();
    const auto tickets = _useCase->GetCurrentTicketCount();
    const auto items = InWheelOrder(roulette);
    const auto guaranteed = std::ranges::find(items, true, &RouletteItemData::IsGuaranteed);
    if (guaranteed == items.end()) throw InvalidOperationException("Guaranteed item icon is null");

    const int spins = static_cast<int>(std::clamp<int64_t>(tickets, 1, c_spinsAtOnce));
    EngagementRouletteViewModel viewModel{
        .GuaranteedItemIcon = Describe(*guaranteed),
        .TotalReward = CreateTotalRewardViewModel(roulette.CurrentCount, _useCase->GetTotalRewardDataAsync()),
        .CurrentCount = roulette.CurrentCount,
        .GoalCount = roulette.GoalCount,
        .RestGoalCount = SpinsLeft(roulette),
        .IsSkipAnimation = _useCase->GetSkipSetting(),
        .SpinCostIconText = SpriteTagDef::GetSpriteTagItem(roulette.CostItem.IconId),
        .Title = Localization::Get(roulette.Title),
        .TimeString =
            TimeUtility::FormatRemainingTimeForDailyRewardPage(_timeProvider->TimeOffset(), roulette.EndAt),
        .HasEnoughTicketsForSingleSpin = tickets > 0,
        .MaxAvailableSpinCount = spins,
        .TenSpinButtonText = Localization::Get("txt_ten_spin_button_text", spins),
        .TenSpinCostText = Localization::Get("txt_ten_spin_cost_text", spins),
        .HeaderViewModel = CountTickets(roulette.CostItem, tickets)};
    for (const auto& item : items) viewModel.RouletteItems.push_back(Describe(item));
    return viewModel;
}

TotalRewardViewModel RouletteViewModels::CreateTotalRewardViewModel(
    int currentCount, const usecases::TotalRewardData& total) const {
    const auto* next = total.GetNearestTotalReward();
    if (!next) return {.RequiredCount = currentCount, .IsComplete = true};
    return {.IconModel = data::UIPlacementIconModel(
                next->MasterId, usecases::EngagementRouletteUseCase::GetUIIconType(next->ItemType),
                _itemIconNameGetter->GetItemIconName(next->ItemType, next->MasterId,
                                                     next->VignetteDeliveryParameterId),
                next->Amount, next->Rank, next->Level, static_cast<EnumElementType>(next->ElementType),
                next->IsColorDiff),
            .RequiredCount = next->RequiredCount,
            .CanReceivable = next->RequiredCount <= currentCount};
}

std::string RouletteViewModels::GenerateDropRateText() const {
    const auto roulette = _useCase->GetRouletteData();
    const auto nameAndAmount = [this](const RouletteItemData& item) {
        const auto name = _itemIconNameGetter->GetItemLocalizeName(item.ItemType, item.MasterId);
        return name.empty() ? name : name + " × " + data::UIUtility::NumToString(item.Amount);
    };
    float total = 0;
    for (const auto& item : roulette.Items) total += item.Weight;

    auto text = Localization::Get("txt_roulette_drop_rate_header_line1") + "\n\n";
    for (const auto& item : InWheelOrder(roulette)) {
        const auto line = nameAndAmount(item);
        const float rate = total > 0 ? item.Weight / total * 100 : 0;
        if (!line.empty()) text += Format("{0} : {1:F3}%\n", line, rate);
    }
    if (std::ranges::find(roulette.Items, true, &RouletteItemData::IsGuaranteed) != roulette.Items.end()) {
        text +=
            "\n" + Localization::Get("txt_roulette_guaranteed_reward_header", roulette.GoalCount) + "\n\n";
        for (const auto& item : roulette.Items) {
            const auto line = nameAndAmount(item);
            if (item.IsGuaranteed && !line.empty()) text += line + "\n";
        }
    }
    return text + "\n" + Localization::Get("txt_roulette_drop_rate_notice") + "\n";
}

}  // namespace game::screens
