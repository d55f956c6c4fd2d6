/*
 * Create turns an item id and two amounts into the texts of one reward line, and takes the rate
 * text from GetBonusRateText. That text depends on no argument: event, time and formation are read
 * anew at each call, so equal arguments can give different texts.
 */
#include "screens/survey/HarvestFestivalItemTranslator.h"

#include "data/master/EventAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/EventRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserFormations.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "world/common/CharacterUtility.h"

namespace game::screens {

HarvestFestivalItemBonusViewModel HarvestFestivalItemTranslator::Create(const std::string& itemId,
                                                                        int baseNum, int totalNum) const {
    // totalNum already contains baseNum: 100 and 130 give a bonus of +30.
    HarvestFestivalItemBonusViewModel item{.BaseNum = data::UIUtility::NumToString(baseNum),
                                           .BonusNum = "+" + data::UIUtility::NumToString(totalNum - baseNum),
                                           .BonusRate = GetBonusRateText()};
    const auto& row = *_mstItems->Get(itemId);
    // Both tests must pass. Otherwise the coin lends its name; without a coin Name stays empty
    // too, while the amounts are kept.
    if (!row.IsEmpty() && _mstEventHarvestFestivalItemDrop->IsEventItem(itemId)) {
        item.Name = row.LocalizeName();
        item.ModelName = row.IconId;
    } else if (const auto* coin = _mstItems->GetCoin()) {
        item.Name = coin->LocalizeName();
    }
    return item;
}

std::string HarvestFestivalItemTranslator::GetBonusRateText() const {
    const auto* event =
        _mstEventSummaries->Get(_timeProvider->TimeOffset(), data::EnumEventSummaryType::Harvest);
    if (!event) return {};
    // Without a current formation the empty one is asked, so a running event still yields a rate
    // text.
    const auto team = _userFormations->GetCurrentFormation();
    const double rate = _harvestFestivalGetter->GetTotalEventItemBonusRate(
        event->Id, team ? *team : data::UserFormation::Empty);
    return Localization::Get("result_coin_bonus", world::CharacterUtility::ConvertBonusRateToString(rate));
}

}  // namespace game::screens
