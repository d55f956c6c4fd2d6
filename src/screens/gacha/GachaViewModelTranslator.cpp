#include "screens/gacha/GachaViewModelTranslator.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "framework/settings/SpriteTagDef.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/gacha/GachaDrawChecker.h"

namespace game::screens {

using data::EnumGachaCostType;
using usecases::GachaDrawChecker;
using usecases::GachaDrawGetter;

// Costs

GachaConsumeDiffArgs GachaViewModelTranslator::GetButtonGachaDiffArgs(
    const usecases::GachaPlayParam& param) const {
    const auto& button = param.ButtonParam;
    GachaConsumeDiffArgs diff{.IsLimitPlayCount = GachaDrawChecker::IsLimitPlayCount(button)};
    if (button.CostType == EnumGachaCostType::Ticket) {
        const auto costId = button.GetCostId(*_mstConst);
        const auto item = _userItems->GetByItemId(costId);
        const int needed = GachaDrawGetter::GetCostNum(button.CostNum, param.GachaDrawCount, false,
                                                       button.IsUseGeneralTicket);
        diff.ItemDiff = {GetConstIconTxt(button.CostType, button.IsUseGeneralTicket, costId), item->ItemNum,
                         item->ItemNum - needed};
        diff.IsOverCost = GachaDrawChecker::IsOverCostItem(*item, needed);
    } else if (button.CostType != EnumGachaCostType::Free && button.CostType != EnumGachaCostType::Ad) {
        const auto wallet = _userManager->Parameter.value_or(data::UserParameter());
        diff.DiamondDiff = GachaDrawGetter::CalcRemainDiamondFree(button.CostType, wallet.PaidDiamond,
                                                                  wallet.FreeDiamond, button.CostNum);
        diff.IsOverCost = diff.DiamondDiff->AfterPaid < 0 || diff.DiamondDiff->AfterFree < 0;
    }
    return diff;
}

std::string GachaViewModelTranslator::GetConstIconTxt(CostType type, bool useCommonTicket,
                                                      const std::string& costItemId) const {
    const auto icon = [this](const std::string& itemId) {
        return SpriteTagDef::GetSpriteIcon(_mstItems->Get(itemId)->IconId);
    };
    if (type == EnumGachaCostType::Ticket) return icon(costItemId);
    if (type != EnumGachaCostType::Diamond && type != EnumGachaCostType::PaidDiamondOnly) return {};
    if (!useCommonTicket) return SpriteTagDef::SpriteTagDiamond();
    return icon(_mstConst->GetValueString(data::MstConstKeyDef::GENERAL_GACHA_TICKET_ITEM_ID));
}

std::string GachaViewModelTranslator::GetBalloonTxt(std::optional<data::EnumGachaPolicyType> type,
                                                    std::optional<int> limit, int current) {
    using Policy = data::EnumGachaPolicyType;
    if (!GachaDrawChecker::IsExistLimitSetting(limit)) return {};
    const bool isDaily = type == Policy::OneDayLimit || type == Policy::OneDayLimitStock;
    return Localization::Get("gacha_remaining_count", isDaily ? Localization::Get("gacha_oneday") : "",
                             *limit - current, *limit);
}

int GachaViewModelTranslator::GetMileageValue() const {
    const auto points = _userItems->GetByItemId(_mstConst->GetValueString("GACHA_MILEAGE_POINT_ITEM_ID"));
    return static_cast<int>(points->ItemNum);
}

// What was drawn

usecases::GachaPlayParam GachaViewModelTranslator::TranslatePlayParam(
    const remote::GachaDrawResultModel& result, usecases::GachaPlayParam before) const {
    auto param = std::move(before);
    param.EffectModel = result.EffectModel;
    param.ResultIconModels = TranslatePlacementIconModelForDrawResult(result.DrawResults, result.EffectModel);
    param.BonusIconModels = TranslatePlacementIconModelForDrawBonus(result.DrawResults, result.EffectModel);
    param.ButtonParam = TranslateGachaButtonParam(result.GachaButtons, std::move(param.ButtonParam));
    param.IsUseGachaTicket = GachaDrawChecker::IsCanUseGachaTicket(param.ButtonParam.CostType,
                                                                   param.ButtonParam.IsUseGeneralTicket);
    param.MileageValue = GetMileageValue();
    return param;
}

// A button that has disappeared was used for the last time.
usecases::GachaButtonParam GachaViewModelTranslator::TranslateGachaButtonParam(
    const std::vector<data::GachaButton>& after, usecases::GachaButtonParam before) {
    const auto button = std::ranges::find(after, before.GachaButtonId, &data::GachaButton::GachaButtonId);
    if (button != after.end()) return usecases::GachaButtonParam::Of(*button);
    before.LimitPlayCount = before.PlayCount = before.LimitPlayCount.value_or(0);
    return before;
}

data::UIPlacementIconModel GachaViewModelTranslator::Translate(
    const std::optional<data::DisplayObtainInfo>& info, bool isNew,
    const data::ExplorerGetEffectModel& effects) const {
    auto icon = _displayObtainInfoTranslator
                    ->TranslateToUIPlacementIconModel(info.value_or(data::DisplayObtainInfo()))
                    .value_or(data::UIPlacementIconModel());
    icon.IsDiscovery = isNew;
    icon.IsUnlockPopDungeon = effects.IsUnlockPopDungeon(icon.MasterId, icon.Rank);
    return icon;
}

std::vector<data::UIPlacementIconModel> GachaViewModelTranslator::TranslatePlacementIconModelForDrawResult(
    const DrawResults& results, const data::ExplorerGetEffectModel& effects) const {
    std::vector<data::UIPlacementIconModel> icons;
    for (const auto& result : results)
        icons.push_back(Translate(result.DisplayObtainInfo, result.IsNew, effects));
    return icons;
}

std::map<int, data::UIPlacementIconModel> GachaViewModelTranslator::TranslatePlacementIconModelForDrawBonus(
    const DrawResults& results, const data::ExplorerGetEffectModel& effects) const {
    std::map<int, data::UIPlacementIconModel> icons;
    for (size_t i = 0; i < results.size(); ++i) {
        const auto& bonus = results[i].BonusDisplayObtainInfo;
        if (bonus) icons[static_cast<int>(i)] = Translate(bonus, results[i].IsNewBonusOrnament, effects);
    }
    return icons;
}

}  // namespace game::screens
