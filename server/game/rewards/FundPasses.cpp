#include "server/game/rewards/FundPasses.h"

#include <algorithm>
#include <cmath>

#include "data/rows/ProgressionRows.h"
#include "server/game/Belongings.h"
#include "server/game/rewards/DigMileage.h"
#include "server/game/rewards/ExplorerPower.h"
#include "server/game/rewards/Missions.h"
#include "server/game/rewards/Presents.h"

namespace server {

using namespace game::data;
using platform::DateTime, platform::TimeSpan;

namespace {

int LastDayOf(const Visit& visit, const FundPass& pass) {
    int last = 0;
    for (const auto& level : visit.Table<FundPassLevel>("fund_pass_levels")) {
        if (level.GroupId == pass.FundPassLevelGroupId) last = std::max(last, level.Point);
    }
    return last;
}

// What a bought track has brought stays the player's when its days are over.
void SendLeftRewards(Visit& visit, const UserFundPass& record, const FundPass& pass) {
    const auto open = OpenRewards(visit, record, pass);
    Gifts gifts{.Note = "present_for_past_pass"};
    for (const auto& row : visit.Table<FundPassLevelReward>("fund_pass_level_rewards")) {
        const bool isBought = row.RewardType && *row.RewardType != EnumFundPassRewardType::Free;
        if (!isBought || row.HasRewardBuff() || std::ranges::count(open, row.Id) == 0) continue;
        const auto reward = RewardNow(visit, pass, row);
        SendPresent(visit, gifts, *reward.RewardItemType, reward.RewardItemId, reward.RewardItemNum,
                    reward.RewardVignetteDeliveryParameterId);
    }
}

void Grow(Visit& visit, UserFundPass& record, const FundPass& pass) {
    const int days = LastDayOf(visit, pass);
    const auto today = StartOfDay(visit);
    if (!record.PassEndAt || *record.PassEndAt <= today) {
        record.Point = days;
        if (record.PassEndAt) SendLeftRewards(visit, record, pass);
        record = {.UserId = visit.player.User.UserId, .FundPassId = pass.Id};
        record.PassEndAt = today + TimeSpan::FromDays(days);
    }
    record.Point = days + 1 - static_cast<int>(std::lround((*record.PassEndAt - today).TotalDays()));
}

// A reward belongs to its own track, and only to who has reached its day.
std::vector<std::string>& ReceivedIn(UserFundPass& record, const FundPassLevelReward& reward) {
    const bool isSilver = reward.RewardType == EnumFundPassRewardType::NormalPrice;
    if (!isSilver && reward.RewardType != EnumFundPassRewardType::ExtraPrice)
        return record.FreeReceiveRewardIds;
    if (!(isSilver ? record.IsNormalPricePurchased : record.IsExtraPricePurchased))
        Refuse<game::net::FundPassRewardOutOfTermException>();
    return isSilver ? record.NormalPriceReceiveRewardIds : record.ExtraPriceReceiveRewardIds;
}

}  // namespace

std::vector<UserFundPass> FundPassesFor(Visit& visit) {
    auto& records = visit.player.FundPasses;
    for (const auto& pass : visit.Table<FundPass>("fund_passes")) {
        if (!pass.PassType) continue;
        auto record = std::ranges::find(records, pass.Id, &UserFundPass::FundPassId);
        if (record == records.end())
            record = records.insert(record, {.UserId = visit.player.User.UserId, .FundPassId = pass.Id});
        switch (*pass.PassType) {
            case EnumFundPassType::Season:
                BeginMonth(visit, *record, pass);
                break;
            case EnumFundPassType::RankUp:
                GrowExplorerPass(visit, *record);
                break;
            case EnumFundPassType::DailyReward:
                Grow(visit, *record, pass);
                break;
        }
    }
    return records;
}

bool HasFundPass(Visit& visit, const std::string& shopProductId) {
    const auto records = FundPassesFor(visit);
    return std::ranges::any_of(visit.Table<FundPass>("fund_passes"), [&](const FundPass& pass) {
        const auto record = std::ranges::find(records, pass.Id, &UserFundPass::FundPassId);
        return record != records.end() &&
               ((record->IsNormalPricePurchased && pass.NormalPriceShopProductId == shopProductId) ||
                (record->IsExtraPricePurchased && pass.ExtraPriceShopProductId == shopProductId));
    });
}

void BuyFundPass(Visit& visit, const std::string& shopProductId) {
    FundPassesFor(visit);
    for (const auto& pass : visit.Table<FundPass>("fund_passes")) {
        for (auto& record : visit.player.FundPasses) {
            if (record.FundPassId != pass.Id) continue;
            record.IsNormalPricePurchased |= pass.NormalPriceShopProductId == shopProductId;
            record.IsExtraPricePurchased |= pass.ExtraPriceShopProductId == shopProductId;
        }
    }
}

ShopFundPassReceivePostDefaultResponse ReceiveFundPass(Visit& visit,
                                                       const ShopFundPassReceivePostRequest& request) {
    FundPassesFor(visit);
    auto& records = visit.player.FundPasses;
    const auto record = std::ranges::find(records, request.FundPassId, &UserFundPass::FundPassId);
    if (record == records.end()) Refuse<game::net::FundPassRewardOutOfTermException>();
    const auto passes = visit.Table<FundPass>("fund_passes");
    const auto pass = std::ranges::find(passes, request.FundPassId, &FundPass::Id);
    if (pass == passes.end()) Refuse<game::net::FundPassRewardOutOfTermException>();
    const auto levels = visit.Table<FundPassLevel>("fund_pass_levels");
    const auto rewards = visit.Table<FundPassLevelReward>("fund_pass_level_rewards");
    Gifts gifts{.Note = "present_for_purchase"};
    for (const auto& id : request.FundPassLevelRewardIds) {
        const auto reward = std::ranges::find(rewards, id, &FundPassLevelReward::Id);
        if (reward == rewards.end()) Refuse<game::net::FundPassRewardOutOfTermException>();
        const auto level = std::ranges::find(levels, reward->FundPassLevelId, &FundPassLevel::Id);
        if (level == levels.end() || level->GroupId != pass->FundPassLevelGroupId ||
            level->Point > record->Point)
            Refuse<game::net::FundPassRewardOutOfTermException>();
        auto& received = ReceivedIn(*record, *reward);
        if (std::ranges::find(received, id) != received.end())
            Refuse<game::net::FundPassRewardAlreadyReceivedException>();
        received.push_back(id);
        if (reward->HasRewardBuff()) continue;
        const auto now = RewardNow(visit, *pass, *reward);
        Give(visit, gifts, *now.RewardItemType, now.RewardItemId, now.RewardItemNum,
             now.RewardVignetteDeliveryParameterId);
    }
    ShopFundPassReceivePostDefaultResponse answer;
    HandOver(visit, std::move(gifts), answer);
    return answer;
}

}  // namespace server
