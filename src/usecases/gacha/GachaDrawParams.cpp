/*
 * Turns a button of the data layer into the param that the screens pass on, with cost type and
 * amount already settled by GachaDrawGetter, and answers small questions about such params.
 */
#include "usecases/gacha/GachaDrawParams.h"

#include "data/master/ConstAccessors.h"
#include "usecases/gacha/GachaDrawChecker.h"

namespace game::usecases {

GachaButtonParam GachaButtonParam::Of(const data::GachaButton& button) {
    return {button.GachaButtonId,
            button.PolicyType,
            GachaDrawGetter::GetCostTypeForConfirm(button),
            button.CostId,
            GachaDrawGetter::GetCostNum(button),
            button.PlayCount,
            button.LimitPlayCount,
            button.UseGeneralTicket,
            button.IsDrawBadge};
}

std::string GachaButtonParam::GetCostId(const data::MstConst& mstConst) const {
    // A button's own id wins; the constant is read only for a general ticket without one.
    if (!CostId.empty() || !IsUseGeneralTicket) return CostId;
    return mstConst.GetValueString(data::MstConstKeyDef::GENERAL_GACHA_TICKET_ITEM_ID);
}

std::optional<std::vector<std::string>> GachaPlayAnalyzeParam::ChosenCharaIds() const {
    auto ids = SelectableCharaIds;
    // Erases from a copy, so SelectableCharaIds keeps its places: "a", "", "b" gives "a", "b".
    if (ids) std::erase(*ids, "");
    return ids;
}

}  // namespace game::usecases
