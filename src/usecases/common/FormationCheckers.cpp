/*
 * Works out what the player's teams and fund pass bring to others: who leads a team, which
 * discovery skill a leader gives, and which buffs a fund pass level has earned. The answers are
 * computed anew from user and master data at each call.
 */
#include "usecases/common/FormationCheckers.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/OwnedCopies.h"
#include "net/serialize/TimeProvider.h"

namespace game::usecases {

bool FormationLeaderChecker::IsLeader(const std::string& uniqueId) const {
    // An empty id is refused first, as it would match a leader place whose id is empty.
    return !uniqueId.empty() && std::ranges::any_of(_userFormations->GetAll(), [&](const auto& team) {
        return team->Leader().TargetUniqueId == uniqueId;
    });
}

std::vector<const data::DiscoverySkill*> DiscoverySkillSearcher::SearchDiscoverySkill(
    const data::UserFormation& userFormation) const {
    const auto leader = _userCharacters->Get(userFormation.Leader().TargetUniqueId);
    if (!leader) return {};
    const auto& row = leader->MasterData();
    // The leader skill is a gate: without a usable one at this rank no discovery skill is
    // returned, though the leader skill itself isn't part of the result.
    const auto* leaderSkill = _mstLeaderSkills->GetUsable(row.LeaderSkillId, leader->Rank);
    if (!leaderSkill || leaderSkill->IsEmpty()) return {};
    const auto* skill = _mstDiscoverySkills->GetUsable(row.DiscoverySkillGroupId, leader->Rank);
    if (!skill || skill->IsEmpty()) return {};
    return {skill};
}

Ref<world::ExplorerPowerBuffs> ExplorerPowerBuffFactory::GetBuffFactoryByReceiveFundPassLevel(
    int64_t level) const {
    auto buffs = std::make_shared<std::vector<data::BuffId>>();
    const auto* pass = _mstFundPasses->Find(data::EnumFundPassType::RankUp, _timeProvider->TimeOffset());
    if (pass && !pass->IsEmpty()) {
        for (const auto* row : _mstFundPassLevels->GetByGroupId(pass->FundPassLevelGroupId)) {
            // The limit is inclusive: level 3 takes the rows of levels 1 to 3 and skips 4.
            if (row->Level > level) continue;
            for (const auto* reward : _mstFundPassLevelRewards->GetByFundPassLevelId(row->Id)) {
                if (reward->HasRewardBuff()) buffs->push_back(data::BuffId(reward->RewardBuffId));
            }
        }
    }
    return New<world::ExplorerPowerBuffs>(std::move(buffs));
}

}  // namespace game::usecases
