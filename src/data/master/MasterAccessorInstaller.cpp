#include "data/master/MasterAccessorInstaller.h"

#include "data/master/MasterAccessors.h"

namespace game::data {

void MasterAccessorInstaller::InstallBindings() {
    BindWithInterfaces<
        MstActionLogs, MstAmountConvertItems, MstAreaList, MstBiomeOverrideMapResources, MstBiomes,
        MstBuffVfxes, MstBuffs, MstCampaign, MstCharacterParameters, MstCharacterRankContentReleases,
        MstCharacters, MstClientPaths, MstClue, MstClueCategory, MstConst, MstDifficultyLevels, MstDioramas,
        MstDiscoverySkills, MstDuelBattleChallengerReward, MstElementCharacters, MstElementOrnaments,
        MstEnemies, MstEnemyGroups, MstEnemyMultiplierTarget, MstEnemyMultiplierValue, MstEngagement,
        MstEventDuelBattles, MstEventExParams, MstEventHarvestFestivalItemDrop,
        MstEventHarvestFestivalSpecialCharacters, MstEventLandmarkSymbols, MstEventLeague,
        MstEventLocalizeTextReplacements, MstEventScenario, MstEventSpecialCharacters, MstEventSummaries,
        MstFieldBreakables, MstFixedLandmarkPositions, MstFixedLocationQuests, MstFixedSchedule,
        MstFriendshipRanks, MstFundPassLevelRewardOverwrites, MstFundPassLevelRewards, MstFundPassLevels,
        MstFundPasses, MstGimmicks, MstGrowthGroups, MstHardBossQuests, MstInGameTutorialQuests,
        MstInviteRewardItems, MstInvites, MstItems, MstLandmarkClues, MstLandmarks, MstLeaderSkills,
        MstLevelGroups, MstLoginBonusItems, MstLoginBonuses, MstLotWorldMapPositions, MstMainDungeonParams,
        MstMainDungeons, MstMapBgms, MstMapGenerateConfigs, MstMapResources, MstMaxLevels, MstMissionGroups,
        MstMissions, MstNormalAttackSkills, MstOrnaments, MstOverrideMapResources,
        MstOverrideVignetteItemDiscoveryData, MstPaidRecoveryStamina, MstPictureBookContents,
        MstPictureBookRewards, MstPictureBookVignetteItems, MstPictureBookVignettes, MstPictureBooks,
        MstQuestDungeonParameters, MstQuestDungeons, MstQuestStartConstraints, MstReactions,
        MstRestrictClouds, MstRewardReaction, MstRewardScenarios, MstRoulette, MstRouletteCumulativeReward,
        MstRouletteReward, MstSecretAreaCondition, MstSevenDaysMissionGroups, MstSevenDaysMissions,
        MstSkillAdditionalVisualBehaviors, MstSkillBehaviorVisuals, MstSkillCharacterMoveBehaviors,
        MstSkillGroups, MstSkillObjectActionBehaviors, MstSkillObjectActionEffectFilters,
        MstSkillObjectActionEffects, MstSkillSequenceGroups, MstSkillSequences, MstSkills, MstStageDrops,
        MstStoreProducts, MstSurveyPointGrade, MstTalentRankBonuses, MstTexts, MstTitleThemes, MstTrainingExp,
        MstTutorialTips, MstTutorials, MstVignetteCharacterMultiplier, MstVignetteDeliveryParameters,
        MstVignetteItemDiscoveryDataList, MstWorldMapAreas, MstWorldMapSections>()
        .Single()
        .IfNotBound();
}

}  // namespace game::data
