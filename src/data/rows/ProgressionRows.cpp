/*
 * Holds what the progression rows keep out of their header: the RECORDS list and one shared,
 * default-built Empty object for each type.
 */
#include "data/rows/ProgressionRows.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(Mission, MissionGroup, SevenDaysMission, SevenDaysMissionGroup, LoginBonus, LoginBonusItem, FundPass,
        FundPassLevel, FundPassLevelReward, FundPassLevelRewardOverwrite, Engagement, Roulette,
        RouletteReward, RouletteCumulativeReward, Invite, InviteReward, Campaign, StoreProduct,
        PaidRecoveryStamina, FriendshipRank)

const Mission Mission::Empty;
// A class cannot define a static member of its own type inside its body, so a new row type needs a
// line here besides the declaration in the header; otherwise the first use of its Empty fails to
// link. Static initialisers in other source files must not read these, as the order between files
// is not fixed.
const MissionGroup MissionGroup::Empty;
const SevenDaysMission SevenDaysMission::Empty;
const SevenDaysMissionGroup SevenDaysMissionGroup::Empty;
const LoginBonus LoginBonus::Empty;
const LoginBonusItem LoginBonusItem::Empty;
const FundPass FundPass::Empty;
const FundPassLevel FundPassLevel::Empty;
const FundPassLevelReward FundPassLevelReward::Empty;
const FundPassLevelRewardOverwrite FundPassLevelRewardOverwrite::Empty;
const Engagement Engagement::Empty;
const Roulette Roulette::Empty;
const RouletteReward RouletteReward::Empty;
const RouletteCumulativeReward RouletteCumulativeReward::Empty;
const Invite Invite::Empty;
const InviteReward InviteReward::Empty;
const Campaign Campaign::Empty;
const StoreProduct StoreProduct::Empty;
const PaidRecoveryStamina PaidRecoveryStamina::Empty;
const FriendshipRank FriendshipRank::Empty;

}  // namespace game::data
