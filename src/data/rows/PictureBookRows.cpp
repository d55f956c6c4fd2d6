/*
 * Holds what the picture-book rows keep out of their header: the RECORDS list, the shared Empty
 * objects and the two reward texts that PictureBookReward fetches through Localization.
 */
#include "data/rows/PictureBookRows.h"

#include "framework/localization/Localization.h"
#include "platform/record/Records.h"
#include "platform/text/Number.h"

namespace game::data {

RECORDS(PictureBook, PictureBookContent, PictureBookReward, PictureBookVignette, PictureBookVignetteItem,
        VignetteDeliveryParameter, VignetteItemDiscoveryData, OverrideVignetteItemDiscoveryData,
        VignetteItemDiscoveryLandmarkMap, VignetteItemDiscoveryMap, Reaction, RewardReaction, RewardScenario,
        ActionLog)

const PictureBook PictureBook::Empty;
// Empty has the type of its own class, which is still incomplete inside the class body, so the
// definitions stand here. Static initialisers in other source files must not count on them being
// built yet.
const PictureBookContent PictureBookContent::Empty;
const PictureBookReward PictureBookReward::Empty;
const PictureBookVignette PictureBookVignette::Empty;
const PictureBookVignetteItem PictureBookVignetteItem::Empty;
const VignetteDeliveryParameter VignetteDeliveryParameter::Empty;
const VignetteItemDiscoveryData VignetteItemDiscoveryData::Empty;
const OverrideVignetteItemDiscoveryData OverrideVignetteItemDiscoveryData::Empty;
const Reaction Reaction::Empty;
const RewardReaction RewardReaction::Empty;
const RewardScenario RewardScenario::Empty;
const ActionLog ActionLog::Empty;

std::string PictureBookReward::GetRequiredSurveyRateDescription() const {
    return Localization::Get("pbr_desc_survey_rate", std::to_string(RequiredSurveyRate));
}

std::string PictureBookReward::GetRewardDescription() const {
    // An unset BonusType also differs from the enumerator, so it takes this plain text too.
    if (BonusType != EnumBonusType::ColorDifferenceDetectionRate) return Localization::Get(DescriptionTextId);
    // Without a BonusNum the text gets an empty argument.
    return Localization::Get(DescriptionTextId, BonusNum ? ToText(*BonusNum) : "");
}

}  // namespace game::data
