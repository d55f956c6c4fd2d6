/*
 * Turns gacha draws, purchases and pass rewards into analytics events. The gacha and pass methods
 * build a PropertyMap, in a helper of the unnamed namespace or in place, and hand it to Send under
 * a fixed event name. The purchase methods go another way: they call the attribution and event
 * agents directly, inside TryCatch. Nothing is kept between calls, so the methods may be called in
 * any order.
 */
#include "services/analyzers/PurchaseAnalyzers.h"

#include "data/records/Shop.h"
#include "services/analytics/AdjustAgent.h"
#include "services/analytics/ThinkingEngineAgent.h"
#include "services/analyzers/LogHelpers.h"

namespace game::services {

namespace {

PropertyMap GetGachaLog(const std::string& gachaId, int playCount, bool isFree,
                        const std::optional<std::vector<std::string>>& selectableCharaIds,
                        const std::vector<data::GachaDrawResult>& drawResults) {
    // A draw result can feed both lists, one or neither, so their lengths needn't match
    // drawResults.
    Value::List characters, ornaments;
    for (const auto& result : drawResults) {
        if (const auto& character = result.UserCharacter)
            characters.push_back(
                PropertyMap{{"chara_id", character->CharacterId}, {"chara_level", character->Level}});
        if (const auto& ornament = result.UserOrnament)
            ornaments.push_back(
                PropertyMap{{"ornament_id", ornament->OrnamentId}, {"ornament_level", ornament->Level}});
    }
    PropertyMap map{{"gacha_id", gachaId}, {"draw_count", playCount}, {"is_free", isFree}};
    // An empty list leaves its key out: ten draws that gave nothing but characters are logged
    // without get_ornament_info.
    if (!characters.empty()) map["get_chara_info"] = std::move(characters);
    if (!ornaments.empty()) map["get_ornament_info"] = std::move(ornaments);
    // No value and an empty vector are logged differently: the first leaves select_chara out, the
    // second puts in an empty list. Empty ids are skipped, so {"a", "", "b"} gives two entries.
    if (selectableCharaIds) {
        Value::List selected;
        for (const auto& id : *selectableCharaIds) {
            if (!id.empty()) selected.push_back(PropertyMap{{"chara_id", id}});
        }
        map["select_chara"] = std::move(selected);
    }
    return map;
}

// The grade is taken as a Value so that the list of a mileage or daily reward and the optional
// text of a rank bonus fit one layout. Unlike in the gacha log, the reward keys are set even when
// their lists are empty.
PropertyMap PassProperties(Value grade, int stepId, const IFundPassAnalyzer::Maps& getCharaInfo,
                           const IFundPassAnalyzer::Maps& getOrnamentInfo,
                           const IFundPassAnalyzer::Maps& getItemInfo) {
    return {{"grade", std::move(grade)},
            {"step_id", stepId},
            {"get_chara_info", ListOf(getCharaInfo)},
            {"get_ornament_info", ListOf(getOrnamentInfo)},
            {"get_item_info", ListOf(getItemInfo)}};
}

}  // namespace

void GachaAnalyzer::SendGachaPlay(const std::string& gachaId, int playCount, bool isFree,
                                  const std::optional<std::vector<std::string>>& selectableCharaIds,
                                  const std::vector<data::GachaDrawResult>& drawResults) {
    Send("gacha", GetGachaLog(gachaId, playCount, isFree, selectableCharaIds, drawResults));
}

void PurchaseAnalyzer::RequestShopView() {
    AnalyticsExceptionExtension::TryCatch([&] { AttributionAgent().Track("shopview"); });
}

void PurchaseAnalyzer::RequestPurchase(const std::string& productId, double price,
                                       const std::string& currency, int paidAmount, bool isSandbox,
                                       bool isFirstPay) {
    AnalyticsExceptionExtension::TryCatch([&] {
        // Comes before the sandbox check, so a sandbox purchase still reaches the attribution
        // agent and only order_results_app is held back. If this call throws, the event below
        // isn't sent either.
        AttributionAgent().TrackWithPayment("purchase", price, currency);
        if (isSandbox) return;
        EventAgent().TrackForPayment("order_results_app", {{"pay_amount", price},
                                                           {"currency_type", currency},
                                                           {"payment_name", productId},
                                                           {"payment_num", paidAmount},
                                                           {"is_first_pay", isFirstPay}});
    });
}

void FundPassAnalyzer::SendMileage(const std::vector<std::string>& grade, int stepId,
                                   const Maps& getCharaInfo, const Maps& getOrnamentInfo,
                                   const Maps& getItemInfo) {
    Send("mileage", PassProperties(ListOf(grade), stepId, getCharaInfo, getOrnamentInfo, getItemInfo));
}
void FundPassAnalyzer::SetDailyReward(const std::vector<std::string>& grade, int stepId,
                                      const Maps& getCharaInfo, const Maps& getOrnamentInfo,
                                      const Maps& getItemInfo) {
    Send("daily_reward", PassProperties(ListOf(grade), stepId, getCharaInfo, getOrnamentInfo, getItemInfo));
}
void FundPassAnalyzer::SendRankBonus(const std::optional<std::string>& grade, int stepId,
                                     const Maps& getCharaInfo, const Maps& getOrnamentInfo,
                                     const Maps& getItemInfo) {
    // There is at most one grade here, so it goes through OrNull where the two methods above use
    // ListOf.
    Send("rank_bonus", PassProperties(OrNull(grade), stepId, getCharaInfo, getOrnamentInfo, getItemInfo));
}
void FundPassAnalyzer::SendOrderPass(const std::string& passType, bool isFirst, int passPaymentNum) {
    Send("order_pass",
         {{"pass_type", passType}, {"is_first", isFirst}, {"pass_payment_num", passPaymentNum}});
}

}  // namespace game::services
