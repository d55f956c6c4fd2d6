/*
 * Works out what a gacha button costs and whether the player can pay it. The static getters turn a
 * button into an amount and a cost type, and the checker compares these with the wallet, the
 * tickets and the clock. The general ticket takes precedence over diamonds: where a button uses
 * it, tickets are counted and the wallet isn't looked at.
 */
#include "usecases/gacha/GachaDrawChecker.h"

#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"

namespace game::usecases {

using data::EnumGachaCostType;

// An empty cost type equals neither value, so it gives false.
static bool IsPaidWithDiamonds(GachaDrawGetter::CostType costType) {
    return costType == EnumGachaCostType::Diamond || costType == EnumGachaCostType::PaidDiamondOnly;
}

int GachaDrawGetter::GetCostNum(int costNum, int drawCount, bool isFree, bool isUseGeneralTicket) {
    // Free wins over the ticket. Otherwise a button of 10 draws for 3000 costs 10 with the general
    // ticket and 3000 without it.
    if (isFree) return 0;
    return isUseGeneralTicket ? drawCount : costNum;
}
int GachaDrawGetter::GetCostNum(const data::GachaButton& button) {
    return GetCostNum(button.CostNum, button.DrawCount, button.IsFree(), button.UseGeneralTicket);
}

EnumGachaCostType GachaDrawGetter::GetCostTypeForConfirm(const data::GachaButton& button) {
    if (button.UseGeneralTicket) return EnumGachaCostType::Ticket;
    return button.CostType.value_or(EnumGachaCostType::Diamond);
}

data::UserParameter::DiamondDiff GachaDrawGetter::CalcRemainDiamondFree(CostType costType,
                                                                        int64_t currentPaid,
                                                                        int64_t currentFree, int64_t cost) {
    const data::UserParameter wallet{.FreeDiamond = currentFree, .PaidDiamond = currentPaid};
    if (costType == EnumGachaCostType::Diamond) return wallet.CalcRemainFreeDiamond(cost);
    if (costType == EnumGachaCostType::PaidDiamondOnly) return wallet.CalcRemainPaidDiamond(cost);
    // Only a free draw changes a balance here; tickets, ads and an empty type leave both as they
    // are. Nothing is clamped: a cost of 5 with 3 free diamonds leaves -2.
    const int64_t free = costType == EnumGachaCostType::Free ? currentFree - cost : currentFree;
    return {currentPaid, currentPaid, currentFree, free};
}

bool GachaDrawChecker::IsOverCost(const data::GachaButton& button) const {
    if (IsPaidWithDiamonds(button.CostType)) {
        if (button.UseGeneralTicket) return IsOverCostItem(*_userItems->GetCommonTicket(), button.DrawCount);
        // Before the player's parameters are there, a default wallet stands in for them.
        const auto wallet = _userManager->Parameter.value_or(data::UserParameter());
        const auto rest = GachaDrawGetter::CalcRemainDiamondFree(button.CostType, wallet.PaidDiamond,
                                                                 wallet.FreeDiamond, button.CostNum);
        // One negative rest is enough, since each kind of diamond has its own balance.
        return rest.AfterPaid < 0 || rest.AfterFree < 0;
    }
    // Ads, free draws and an empty type are never over cost.
    return button.CostType == EnumGachaCostType::Ticket &&
           IsOverCostItem(*_userItems->GetByItemId(button.CostId), GachaDrawGetter::GetCostNum(button));
}

bool GachaDrawChecker::IsOverCostTicket(const GachaButtonParam& button, const std::string& costId,
                                        int drawCount) const {
    // Unlike IsOverCost, this gives false for plain diamonds however few there are, which keeps
    // the button usable in IsDisableGachaDraw. A param made by GachaButtonParam::Of has the type
    // Ticket when it uses the general ticket, so it takes the second branch and costId must name
    // that ticket.
    if (IsPaidWithDiamonds(button.CostType))
        return button.IsUseGeneralTicket && IsOverCostItem(*_userItems->GetCommonTicket(), drawCount);
    return button.CostType == EnumGachaCostType::Ticket &&
           IsOverCostItem(*_userItems->GetByItemId(costId), drawCount);
}

bool GachaDrawChecker::IsInvalidDateTime(DateTimeOffset endAt) const {
    return TimeUtility::IsAlreadyEnd(_timeProvider->TimeOffset(), endAt);
}

bool GachaDrawChecker::IsCanUseGachaTicket(CostType costType, bool isUseCommonGachaTicket) {
    return costType == EnumGachaCostType::Ticket || (IsPaidWithDiamonds(costType) && isUseCommonGachaTicket);
}

}  // namespace game::usecases
