/*
 * Works out what a payment leaves of the paid and free diamonds, and links items to their master
 * rows and effect names. The payment methods only calculate; the wallet stays as it is.
 */
#include "data/records/User.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/OrnamentRows.h"
#include "framework/settings/EffectNames.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(User, AccountInfo, UserParameter, UserItem, UserShip, UserCloud, UserArea, UserBadge, UserStoreInfo,
        UserStoreAllowance, UserStoreProductHistory, UserFundPass, UserQuickDig, TutorialStatus, TermsVersion)

const UserItem UserItem::Empty;
const UserFundPass UserFundPass::Empty;

// With 100 paid and a cost of 130, AfterPaid is -30, and the free side does not change.
UserParameter::DiamondDiff UserParameter::CalcRemainPaidDiamond(int64_t cost) const {
    return {PaidDiamond, PaidDiamond - cost, FreeDiamond, FreeDiamond};
}

UserParameter::DiamondDiff UserParameter::CalcRemainFreeDiamond(int64_t cost) const {
    DiamondDiff diff{PaidDiamond, PaidDiamond, FreeDiamond, FreeDiamond - cost};
    // Too little in all: paid goes to 0 and free carries the whole shortfall. With 30 free, 100
    // paid and a cost of 150, AfterFree is -20.
    if (!CanConsumeDiamond(cost)) {
        diff.AfterPaid = 0;
        diff.AfterFree = CalcRemainAllDiamond(cost);
    } else if (diff.AfterFree < 0) {
        // AfterFree is negative here, so adding it takes the rest from paid: 30 free, 100 paid,
        // cost 50 leaves 80 paid.
        diff.AfterPaid += diff.AfterFree;
        diff.AfterFree = 0;
    }
    return diff;
}

// An unset ItemType equals none of these, so the answer is then false.
bool UserItem::IsUserParameter() const {
    return ItemType == EnumItemType::FreeDiamond || ItemType == EnumItemType::PaidDiamond ||
           ItemType == EnumItemType::Coin;
}

const Item& UserItem::MasterData() const { return *Master<ItemMasterData>().Get(ItemId); }
std::string UserItem::EffectCubeModelName() const { return EffectNames::GetEffectCube(1); }
std::string UserItem::DropEffectName() const { return EffectNames::GetDropEffect(1); }
std::string UserItem::BossDropEffectName() const { return EffectNames::GetBossDropEffect(1); }

}  // namespace game::data
