#include "screens/power/SearchBonusViewModels.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/AllRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/collection/Sort.h"
#include "screens/power/ExplorerBuffs.h"

namespace game::screens {

using namespace data;
using Creator = SearchBonusViewModelCreator;

// ---- what can be taken

std::string UISearchBonusCompositeRewardIconViewModel::RewardId() const {
    if (RewardIconViewModel) return RewardIconViewModel->Id;
    return BuffIconViewModel ? BuffIconViewModel->Id : "";
}
bool UISearchBonusCompositeRewardIconViewModel::CanReceive(bool hasGoldPass) const {
    return !IsInValid() && !IsReceived && (!IsGoldPassReward || hasGoldPass);
}
bool UISearchBonusGroupViewModel::CanReceive() const {
    return IsReached && std::ranges::any_of(CompositeRewardIconViewModels, [this](const auto& slot) {
               return slot.CanReceive(HasGoldPass);
           });
}
bool UISearchBonusViewModel::CanReceive() const {
    return std::ranges::any_of(GroupViewModel, [](const auto& row) { return row.CanReceive(); });
}

bool Creator::CanReceive(const UserFundPass& userFundPass) const {
    const auto screen = CreateUISearchViewModel(userFundPass);
    return screen && screen->CanReceive();
}

// ---- the screen

// The player's level lies in view, with two above it.
static int FocusRowOf(const std::vector<UISearchBonusGroupViewModel>& rows) {
    constexpr int rowsAround = 2;
    const int count = static_cast<int>(rows.size());
    if (count <= rowsAround) return 0;
    const auto reached = std::ranges::find(rows, true, &UISearchBonusGroupViewModel::IsReached);
    const int current = reached == rows.end() ? -1 : static_cast<int>(reached - rows.begin());
    return std::min(std::max(current, rowsAround), count - 1 - rowsAround);
}

std::optional<UISearchBonusViewModel> Creator::CreateUISearchViewModel(
    const UserFundPass& userFundPass) const {
    const auto* pass = _mstFundPasses->Get(userFundPass.FundPassId);
    if (!pass || pass->IsEmpty()) return std::nullopt;
    auto rows = CreateRows(*pass, userFundPass);
    const int focus = FocusRowOf(rows);
    return UISearchBonusViewModel{
        .SearchBonusDescription = Localization::Get("dlg_description_explorer_training_description"),
        .GoldPassDescription = Localization::Get("dlg_description_search_rank_bonus_gold_and_dia",
                                                 UIUtility::NumToString(CountDiamondsOfGoldPass(*pass))),
        .GoldPassPurchaseText = Localization::Get("dlg_purchase_search_rank_bonus_gold"),
        .GoldPassPriceText =
            _describer.GetPriceText(pass->NormalPriceShopProductId, userFundPass.IsNormalPricePurchased),
        .HasGoldPass = userFundPass.IsNormalPricePurchased,
        .FocusRowIndex = focus,
        .GroupViewModel = std::move(rows)};
}

int64_t Creator::CountDiamondsOfGoldPass(const FundPass& pass) const {
    int64_t diamonds = 0;
    for (const auto* level : _mstFundPassLevels->GetByGroupId(pass.FundPassLevelGroupId)) {
        for (const auto* reward : _mstFundPassLevelRewards->GetByFundPassLevelId(level->Id)) {
            const bool isDiamond = reward->RewardItemType == EnumItemType::FreeDiamond ||
                                   reward->RewardItemType == EnumItemType::PaidDiamond;
            if (isDiamond && reward->RewardType == EnumFundPassRewardType::NormalPrice)
                diamonds += reward->RewardItemNum;
        }
    }
    return diamonds;
}

// ---- its rows

static float ProgressFrom(const FundPassLevel& level, int nextPoint, int points) {
    if (points <= level.Point) return 0;
    if (points >= nextPoint) return 1;
    return 1 - static_cast<float>(nextPoint - points) / static_cast<float>(nextPoint - level.Point);
}

std::vector<Creator::Row> Creator::CreateRows(const FundPass& pass, const UserFundPass& own) const {
    auto levels = _mstFundPassLevels->GetByGroupId(pass.FundPassLevelGroupId);
    StableSort(levels, [](const auto* a, const auto* b) { return a->Level > b->Level; });
    std::vector<Row> rows;
    for (size_t i = 0; i < levels.size(); ++i) {
        const auto& level = *levels[i];
        rows.push_back({.Star = level.Point,
                        .CurrentStar = own.Point,
                        .HasGoldPass = own.IsNormalPricePurchased,
                        .IsReached = own.Point >= level.Point,
                        .Progress = ProgressFrom(level, levels[i ? i - 1 : 0]->Point, own.Point),
                        .IsFirst = i == 0,
                        .CompositeRewardIconViewModels = CreateSlots(pass, level.Id, own)});
    }
    if (rows.empty()) return rows;
    const auto current = std::ranges::find(rows, true, &Row::IsReached);
    (current == rows.end() ? rows.front() : *current).HasSearchRankIcon = true;
    return rows;
}

std::vector<Creator::Slot> Creator::CreateSlots(const FundPass& pass, const std::string& levelId,
                                                const UserFundPass& own) const {
    using enum EnumFundPassRewardType;
    const auto isReceived = [&own](const std::string& id) {
        const auto isIn = [&id](const auto& ids) { return std::ranges::find(ids, id) != ids.end(); };
        return isIn(own.FreeReceiveRewardIds) || isIn(own.NormalPriceReceiveRewardIds) ||
               isIn(own.Free2ReceiveRewardIds);
    };
    const auto rewards = _mstFundPassLevelRewards->GetByFundPassLevelId(levelId);
    std::vector<Slot> slots;
    for (const auto track : {Free, NormalPrice, Free2}) {
        auto& slot = slots.emplace_back();
        const auto found =
            std::ranges::find_if(rewards, [track](const auto* row) { return row->RewardType == track; });
        if (found == rewards.end()) continue;
        const auto& reward = **found;
        const auto* other = _mstFundPassLevelRewardOverwrites->GetByGroupIdAndRewardId(
            pass.FundPassLevelRewardOverwriteGroupId, reward.Id);
        if (reward.HasRewardBuff()) {
            slot.BuffIconViewModel = CreateBuff(reward, other);
        } else {
            slot.RewardIconViewModel = CreateItem(reward, other);
        }
        if (slot.IsInValid()) continue;
        slot.IsReceived = isReceived(reward.Id);
        slot.IsGoldPassReward = track == NormalPrice;
    }
    return slots;
}

// ---- and what lies there

static const std::string& Either(const std::string& first, const std::string& second) {
    return first.empty() ? second : first;
}

std::optional<UISearchBonusRewardIconViewModel> Creator::CreateItem(
    const FundPassLevelReward& reward, const FundPassLevelRewardOverwrite* other) const {
    auto track = reward.RewardType;
    auto type = reward.RewardItemType;
    UISearchBonusRewardIconViewModel icon{
        .Id = reward.Id,
        .RewardItemId = reward.RewardItemId,
        .VignetteDeliveryParameterId = reward.RewardVignetteDeliveryParameterId,
        .RewardItemNum = reward.RewardItemNum};
    if (other) {
        if (other->RewardType) track = other->RewardType;
        if (other->RewardItemType) type = other->RewardItemType;
        icon.RewardItemId = Either(other->RewardItemId, reward.RewardItemId);
        icon.VignetteDeliveryParameterId =
            Either(other->RewardVignetteDeliveryParameterId, reward.RewardVignetteDeliveryParameterId);
        icon.RewardItemNum = other->RewardItemNum;
    }
    if (!track || track == EnumFundPassRewardType::Free2 || !type || icon.RewardItemId.empty())
        return std::nullopt;
    icon.RewardItemType = *type;
    _describer.DescribeItem(icon);
    return icon;
}

std::optional<UISearchBonusBuffIconViewModel> Creator::CreateBuff(
    const FundPassLevelReward& reward, const FundPassLevelRewardOverwrite* other) const {
    if (!reward.RewardType && !(other && other->RewardType)) return std::nullopt;
    const auto* buff =
        _mstBuffs->Get(other ? Either(other->RewardBuffId, reward.RewardBuffId) : reward.RewardBuffId);
    if (!buff || buff->EffectValues.empty()) return std::nullopt;
    const auto* kind = ExplorerBuffKind::Find(buff->EffectType);
    if (!kind) return std::nullopt;
    return UISearchBonusBuffIconViewModel{
        reward.Id, kind->IconName, Localization::Get(kind->NameKey),
        ExplorerTrainingDetailViewModelCreator::ToDiffAndString(buff->EffectValues.front())};
}

}  // namespace game::screens
