/*
 * Works out the explorer power and hands out the rewards of the pass that grows with it.
 * GrowExplorerPass writes the power to the pass record and to the wallet alike, and
 * ReceiveExplorerPass leaves the giving to ReceiveFundPass before it notes the highest level
 * taken.
 */
#include "server/game/rewards/ExplorerPower.h"

#include <algorithm>

#include "data/rows/ProgressionRows.h"

namespace server {

using namespace game::data;

void GrowExplorerPass(Visit& visit, UserFundPass& record) {
    // The sum starts afresh each time, so repeated calls don't add up. 12 surveys, characters of
    // rank 3 and 4 and an ornament of rank 2 make 21.
    record.Point = visit.player.Surveys;
    for (const auto& character : visit.player.BookCharacters) record.Point += character.CaptureMaxRank;
    for (const auto& ornament : visit.player.BookOrnaments) record.Point += ornament.CaptureMaxRank;
    visit.player.Wallet.ExplorerPower = record.Point;
}

std::optional<UserFundPass> ExplorerPassFor(Visit& visit) {
    const auto records = FundPassesFor(visit);
    for (const auto& pass : visit.Table<FundPass>("fund_passes")) {
        if (pass.PassType != EnumFundPassType::RankUp) continue;
        const auto record = std::ranges::find(records, pass.Id, &UserFundPass::FundPassId);
        // The table may hold several passes of this kind; the first one that the player has a
        // record of is his.
        if (record != records.end()) return *record;
    }
    return std::nullopt;
}

// The buffs of all levels up to the highest one that he has taken something of are in force.
ShopFundRankUpPassReceivePostDefaultResponse ReceiveExplorerPass(
    Visit& visit, const ShopFundRankUpPassReceivePostRequest& request) {
    const auto own = ExplorerPassFor(visit);
    if (!own || own->FundPassId != request.FundPassId) Refuse<game::net::FundPassRewardOutOfTermException>();
    auto taken = ReceiveFundPass(visit, {request.FundPassId, request.FundPassLevelRewardIds});
    const auto levels = visit.Table<FundPassLevel>("fund_pass_levels");
    auto& last = visit.player.Wallet.LastReceiveExplorerPowerFundPassLevel;
    for (const auto& reward : visit.Table<FundPassLevelReward>("fund_pass_level_rewards")) {
        const auto& ids = request.FundPassLevelRewardIds;
        if (std::ranges::find(ids, reward.Id) == ids.end()) continue;
        const auto level = std::ranges::find(levels, reward.FundPassLevelId, &FundPassLevel::Id);
        // Levels may be taken in any order, so the value only rises: after level 8, taking level 5
        // leaves 8, and level 10 makes it 10. It refers into the wallet, which is therefore read
        // for the answer after this loop.
        last = std::max<int64_t>(last, level->Level);
    }
    return {.AddPresentNum = taken.AddPresentNum,
            .UserParameter = visit.player.Wallet,
            .UserCharacters = std::move(taken.UserCharacters),
            .UserOrnaments = std::move(taken.UserOrnaments),
            .UserItems = std::move(taken.UserItems),
            .DisplayObtainInfos = std::move(taken.DisplayObtainInfos)};
}

}  // namespace server
