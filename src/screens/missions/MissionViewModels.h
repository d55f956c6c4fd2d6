#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/Enumerations.h"
#include "data/rows/ProgressionRows.h"
#include "screens/missions/RewardIcon.h"

namespace game::screens {

// What a mission counts. The server knows more of them.
ENUM(EnumMissionTriggerType, ReachLevelByCharacter = 21, ReachLevelByVignette, ReachRankByCharacter,
     ReachRankByVignette, CheckSns = 39, CharacterLevel = 44, CharacterRank, VignetteLevel, VignetteRank,
     TrainingCount = 53, RankUpCharacterCount = 60, RankUpOrnamentCount, TrainingCharacterCount,
     TrainingOrnamentCount, DailyMissionClearCount = 70, IaaShopReadCount, IaaReadCount, ReadLandmark = 74,
     LoginCount = 76);
ENUM(EnumMissionTabType, Normal, Limited);

// A mission as lists and the home screen show it.
struct UIMissionViewModel {
    std::string Id;
    std::string IconName;  // of the reward, as all of these
    std::string TitleText;
    EnumMissionTriggerType TriggerType{};
    std::string TriggerCondition1, TriggerCondition2;
    data::EnumItemType RewardItemType{};
    int RewardItemNum = 0;
    std::optional<int> RewardItemRarity;  // of characters and ornaments
    int RewardItemRank = 1;
    EnumElementType RewardElementType = EnumElementType::Unknown;
    bool IsReceived = false;
    float ProgressValue = 0;  // 1 and more: achieved
    std::string ProgressText;
    std::string RemainTime;
    std::optional<data::EnumMissionTagType> MissionTagType;
    EnumMissionTabType MissionTabType{};  // of seven days' missions: the day, from 0
    bool IsReceivable = false;
    int WorldDisplayPriority = 0;  // 0: never on the home screen
    bool IsColorDiff = false;
    bool ChallengeButtonEnable = false;

    bool IsAchieved() const { return ProgressValue >= 1; }
    RewardIcon Reward() const {
        return {RewardItemType, IconName, RewardItemRarity, RewardItemRank, RewardElementType, IsColorDiff};
    }
};

// The missions of all tabs.
struct UIMissionGroupViewModel {
    std::vector<UIMissionViewModel> Missions;

    std::vector<UIMissionViewModel> SelectMissionByTabType(int tabType) const;
    bool HasReceivableMission() const;
    bool HasReceivableMissionByTabType(int tabType) const;
};
using IUIMissionGroupViewModel = UIMissionGroupViewModel;

}  // namespace game::screens
