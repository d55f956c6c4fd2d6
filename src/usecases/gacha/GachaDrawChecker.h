#pragma once

#include "data/records/Shop.h"
#include "data/records/User.h"
#include "platform/container/Inject.h"
#include "usecases/gacha/GachaDrawParams.h"

namespace game::data {
class UserItems;
class UserManager;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::usecases {

// What draws cost.
struct GachaDrawGetter {
    using CostType = std::optional<data::EnumGachaCostType>;

    // Of the general ticket, one for each draw.
    static int GetCostNum(int costNum, int drawCount, bool isFree, bool isUseGeneralTicket);
    static int GetCostNum(const data::GachaButton& button);
    static data::EnumGachaCostType GetCostTypeForConfirm(const data::GachaButton& button);
    // What is missing makes the rest negative.
    static data::UserParameter::DiamondDiff CalcRemainDiamondFree(CostType costType, int64_t currentPaid,
                                                                  int64_t currentFree, int64_t cost);
};

// Whether a draw can be made and paid. Every answer is that of the moment.
class GachaDrawChecker final : public Object {
public:
    using CostType = GachaDrawGetter::CostType;

    bool IsOverCost(const data::GachaButton& button) const;
    static bool IsOverCostItem(const data::UserItem& userItem, int needCost) {
        return userItem.ItemNum < needCost;
    }
    bool IsOverCostTicket(const GachaButtonParam& button, const std::string& costId, int drawCount) const;

    static bool IsExistLimitSetting(std::optional<int> limitPlayCount) { return limitPlayCount > 0; }
    static bool IsLimitPlayCount(int playCount, std::optional<int> limitPlayCount) {
        return IsExistLimitSetting(limitPlayCount) && playCount >= limitPlayCount;
    }
    static bool IsLimitPlayCount(const GachaButtonParam& button) {
        return IsLimitPlayCount(button.PlayCount, button.LimitPlayCount);
    }
    bool IsInvalidDateTime(DateTimeOffset endAt) const;  // it has ended

    static bool IsCanUseGachaTicket(CostType costType, bool isUseCommonGachaTicket);
    static bool IsPaidOnly(const data::GachaButton& button) {
        return button.CostType == data::EnumGachaCostType::PaidDiamondOnly && !button.UseGeneralTicket;
    }
    // For whatever reason but a lack of diamonds, which can be bought.
    bool IsDisableGachaDraw(const GachaButtonParam& button, const std::string& costId, int drawCount,
                            DateTimeOffset endAt) const {
        return IsInvalidDateTime(endAt) || IsLimitPlayCount(button) ||
               IsOverCostTicket(button, costId, drawCount);
    }

private:
    Inject<data::UserItems> _userItems;
    Inject<data::UserManager> _userManager;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::usecases
