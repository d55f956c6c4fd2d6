#include "data/model/User.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(User, AccountInfo, UserParameter, UserItem, UserShip, UserCloud, UserArea, UserBadge, UserStoreInfo,
        UserStoreAllowance, UserStoreProductHistory, UserFundPass, UserQuickDig, TutorialStatus, TermsVersion)

const UserItem UserItem::Empty;
const UserFundPass UserFundPass::Empty;

UserParameter::DiamondDiff UserParameter::CalcRemainPaidDiamond(int64_t cost) const {
    return {PaidDiamond, PaidDiamond - cost, FreeDiamond, FreeDiamond};
}

UserParameter::DiamondDiff UserParameter::CalcRemainFreeDiamond(int64_t cost) const {
    DiamondDiff diff{PaidDiamond, PaidDiamond, FreeDiamond, FreeDiamond - cost};
    if (!CanConsumeDiamond(cost)) {
        diff.AfterPaid = 0;
        diff.AfterFree = CalcRemainAllDiamond(cost);
    } else if (diff.AfterFree < 0) {
        diff.AfterPaid += diff.AfterFree;
        diff.AfterFree = 0;
    }
    return diff;
}

bool UserItem::IsUserParameter() const {
    return ItemType == EnumItemType::FreeDiamond || ItemType == EnumItemType::PaidDiamond ||
           ItemType == EnumItemType::Coin;
}

}  // namespace game::data
