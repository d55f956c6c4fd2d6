/*
 * Turns mission records and their master data into what the mission screens show: reward icon,
 * progress, remaining time and whether the challenge button works. Describe joins a player's state
 * with the mission's definition and calls DescribeReward and CheckChallengeButtonEnable for its
 * parts. The methods are const and only read, so a view model is a snapshot that has to be made
 * anew when progress changes.
 */
#include "screens/missions/MissionDescriber.h"

#include <set>

#include "data/master/CharacterAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/records/Social.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/PictureBookRows.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "framework/text/StringExtension.h"
#include "net/serialize/TimeProvider.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "usecases/common/Items.h"

namespace game::screens {

// Gathers the icon's data from the delivery parameters, then adds rarity and rank for characters
// and ornaments alone. Other types keep the defaults of RewardIcon.
RewardIcon MissionDescriber::DescribeReward(data::EnumItemType type, const std::string& itemId,
                                            const std::string& vignetteDeliveryParameterId) const {
    const auto delivery = _mstVignetteDeliveryParameters->Get(vignetteDeliveryParameterId, type, itemId);
    RewardIcon icon{
        .ItemType = type,
        .IconName = _itemIconNameGetter->GetItemIconName(type, itemId, vignetteDeliveryParameterId),
        .Element = delivery.Element(),
        .IsColorDiff = delivery.ColorFlag};
    // Generic because the two tables have different row types. Without a row the rarity keeps its
    // default, but the rank is still set and is at least 1: a delivery rank of 0 becomes 1, and 3
    // stays 3.
    const auto addRarity = [&](const auto* row) {
        if (row) icon.Rarity = row->Rarity;
        icon.Rank = std::max(delivery.Rank, 1);
    };
    if (type == data::EnumItemType::Character) addRarity(_mstCharacters->Get(itemId));
    if (type == data::EnumItemType::Ornament) addRarity(_mstOrnaments->Get(itemId));
    return icon;
}

// Serves both normal and seven-day missions, which need fields of the same names but share no type
// here. A mission without a vignette variant is described with a default one, so the reward lookup
// still runs.
template <class UserMission, class Mission>
UIMissionViewModel MissionDescriber::Describe(const UserMission& userMission, const Mission& mission) const {
    const auto variant = mission.VignetteVariant.value_or(data::VignetteVariant());
    const auto reward =
        DescribeReward(variant.GetItemTypeOrDefault(), variant.ItemId, variant.VignetteDeliveryParameterId);
    // The bar gets a fraction and the text both numbers: 3 of 12 gives 0.25. A target of 0 would
    // divide by zero, so it counts as complete, with 1.
    const auto progress = userMission.ProgressValue;
    const auto target = userMission.TargetValue;
    return {.Id = mission.Id,
            .IconName = reward.IconName,
            .TitleText = Localization::Get(mission.TitleTextId),
            .TriggerType = static_cast<EnumMissionTriggerType>(mission.TriggerType),
            .TriggerCondition1 = mission.TriggerCondition1,
            .TriggerCondition2 = mission.TriggerCondition2,
            .RewardItemType = reward.ItemType,
            .RewardItemNum = mission.RewardItemNum,
            .RewardItemRarity = reward.Rarity,
            .RewardItemRank = reward.Rank,
            .RewardElementType = reward.Element,
            .IsReceived = userMission.IsReceived,
            .ProgressValue = target > 0 ? static_cast<float>(progress) / static_cast<float>(target) : 1,
            .ProgressText = ToNumberFixedCultureString(progress) + "/" + ToNumberFixedCultureString(target),
            .IsReceivable = userMission.IsReceivable(),
            .IsColorDiff = reward.IsColorDiff,
            .ChallengeButtonEnable = CheckChallengeButtonEnable(mission.ClientPathId)};
}
// The template's body is in this source file, so other files can link only against the pairs
// instantiated here. A new kind of mission needs another line.
template UIMissionViewModel MissionDescriber::Describe(const data::UserMission&, const data::Mission&) const;
template UIMissionViewModel MissionDescriber::Describe(const data::UserSevenDaysMission&,
                                                       const data::SevenDaysMission&) const;

// Tells whether the button has somewhere to lead. An unknown path id gives false, and so does a
// path that none of the rules below mentions.
bool MissionDescriber::CheckChallengeButtonEnable(const std::string& clientPathId) const {
    const auto* path = _mstClientPaths->Get(clientPathId);
    if (!path) return false;
    static const std::set<std::string> s_alwaysOpen{"Shop",        "Training",  "Gacha",
                                                    "PictureBook", "Formation", "Roulette"};
    // These two need a target, so the row's value decides: with an empty one the button stays off.
    if (path->Path == "Web" || path->Path == "WorldMap") return !path->Value.empty();
    // Opens only once the tutorial trigger reports its explorer power part as complete.
    if (path->Path == "ExplorePower") return _tutorialFreeTrigger->IsCompleteExplorerPowerEnd();
    return s_alwaysOpen.contains(path->Path);
}

std::string MissionDescriber::RemainTimeUntil(DateTimeOffset end) const {
    // Read once, so the comparison and the text use the same moment. An end that is reached
    // exactly counts as over and gives 0 minutes, never a negative time.
    const auto now = _timeProvider->TimeOffset();
    return now < end ? TimeUtility::TranslateEndDateString(now, end)
                     : Localization::Get("cmn_time_remaining_minutes", 0);
}

}  // namespace game::screens
