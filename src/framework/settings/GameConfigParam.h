/*
 * Gathers the numbers, names and colours that the game is tuned with, and a few small formulas
 * over them. Most values are compile-time constants; those marked static inline without constexpr
 * can be written while the game runs, and the whole program shares one copy of each. The formulas
 * encode avoidance priorities, turn a combo count into a damage bonus and turn rank or training
 * experience into rewards. The percentage function is the single source for both the bonus rate
 * and its text, so a change there reaches both.
 */
#pragma once

#include <span>
#include <string>

#include "framework/settings/GameEnums.h"
#include "framework/settings/MotionParams.h"
#include "platform/math/Bounds.h"
#include "platform/math/Color.h"

// The numbers that the game is tuned with. Distances are in world units, times in seconds.
namespace game {

// A boss whose special skill is of that kind gets this behaviour.
struct EnemyAIOverrideParam {
    EnumSkillKind SkillKind = EnumSkillKind::None;
    // Must not be null, because IsValid reads its first character. The empty default makes a
    // default-constructed parameter invalid.
    const char* AIName = "";

    // An empty name is the sign for "no override". GetParam skips such entries and returns one
    // when nothing matches, so callers should test the result with this before they use the name.
    constexpr bool IsValid() const { return *AIName != 0; }
};

struct EnemyAIOverrideParamExtension {
    // The first valid one of the kind; else one that is not valid.
    static EnemyAIOverrideParam GetParam(std::span<const EnemyAIOverrideParam> params,
                                         EnumSkillKind skillKind);
};

// Priorities beyond the plain ones, 0 to 99, that tell an agent to avoid nothing, or no obstacles.
struct NavMeshAvoidanceSpecialPriority_DisableAvoidance {
    // Lies between the plain priorities, 0 to 99, and the values from -200 down that the next
    // struct makes, so one int can carry all three meanings without overlap.
    static constexpr int GetPriority() { return -100; }
};
struct NavMeshAvoidanceSpecialPriority_NoObstacleAvoidance {
    // Maps 0 to 99 onto -200 to -299: 60 becomes -260. The same formula takes it back, as 260 -
    // 200 is 60. The priority must be a plain one, or the result could fall into another range.
    static constexpr int GetPriority(int priority) { return -priority - 200; }
};

struct GameConfigParam {
    // None is set to -1 so that the real grades count from 0: Good is 0 and Marvelous 3. Check for
    // None before using a grade as an index.
    INNER_ENUM(ComboEvalulationType, None = -1, Good, Great, Excellent, Marvelous);
    // One step of the table in FindCombParam: a grade and the lowest combo count that earns it.
    struct ComboParam {
        ComboEvalulationType EvalulationType;
        int ComboCount;  // from which on it counts
    };
    enum class TensionUpwardType { EnemyAttack, BreakFieldObject, EnemyKill, Tutorial };
    // Max comes after the last rarity, so its value, 4, is the number of rarities. A new one must
    // be put before it.
    enum class Rarity { C, UC, R, SR, Max };
    // Starts at 1 so that the value is the rank itself; subtract one to index an array.
    enum class Rank { One = 1, Two, Three, Four, Five };
    enum class FriendShipReactionPriority { Reward, AutoShare, Reaction };

    static constexpr Vector2 TopmostCanvasResolution{1080, 1920};
    // Writable at run time, unlike the resolution above it. Being inline, it is one variable for
    // all files that include this header.
    static inline int TopmostCanvasSortingOrder = 1;
    static constexpr MoveStuckCheckerParam MoveStuckCheckerParam_Default{1, 1};
    static constexpr int GameSound_AllocAudioVoice = 8;
    static constexpr int GameSound_FreeVoiceStartIndex = 1;
    static constexpr float NavMesh_BaseMoveSpeed = 11;
    static constexpr float NavMesh_StopDistance = 0.5f;
    static constexpr float NavMesh_RotationThresholdSpeedRate = 0.3f;
    static constexpr float NavMesh_RotationThresholdSpeedRate_UserCharacter = 0.05f;
    static constexpr float NavMesh_RotationThresholdSpeedRateDisable = 3;
    static constexpr int NavMesh_LastMoveVelocityAverageCount = 3;
    static constexpr float NavMesh_BrakingVelocitySpeedRate = 1.001f;
    static constexpr float NavMesh_MaxAcceleration = 10000;
    static constexpr float NavMesh_ForceMoveSpeedRate = 0.2f;
    static constexpr float HideTargetSearchDef = 10;
    static constexpr float PlayerSearchLength = 4.5f;
    static constexpr float ContinueInvincibleTime = 5;
    static constexpr const char* ContinueInvincibleBuffName = "ContinueInvincible";
    // The values are positional, in the order that MoveAccelerationParam takes them, so a
    // reordering there would silently change the sets here.
    static constexpr MoveAccelerationParam NavMesh_AccelerationParam_Default{30, 60, 10000, 10000, 80, 1};
    static constexpr MoveAccelerationParam NavMesh_AccelerationParam_Ship{10000, 10000, 10000, 10000, 100, 2};
    static constexpr MoveAccelerationParam NavMesh_AccelerationParam_OtherShip{10, 10, 10000, 10000, 50, 2};
    static constexpr MoveAccelerationParam NavMesh_AccelerationParam_Player{10000, 10000, 10000,
                                                                            10000, 80,    0.1f};
    // The same numbers as for the player, but a constant of its own: tuning one doesn't carry over
    // to the other.
    static constexpr MoveAccelerationParam NavMesh_AccelerationParam_Party{10000, 10000, 10000,
                                                                           10000, 80,    0.1f};
    // No obstacle avoidance, priority 0.
    static constexpr int NavMeshAvoidancePriority_InorganicMatter = -200;
    // No obstacle avoidance, priority 19.
    static constexpr int NavMeshAvoidancePriority_PartyPivot_Skill = -219;
    // No obstacle avoidance, priority 20.
    static constexpr int NavMeshAvoidancePriority_SkillMove_Executor = -220;
    // No obstacle avoidance, priority 21.
    static constexpr int NavMeshAvoidancePriority_SkillMove_Member = -221;
    // A plain priority from 0 to 99, so obstacle avoidance stays on, while PartyPivot_Move and
    // PartyPivot_Skill are encoded to turn it off.
    static constexpr int NavMeshAvoidancePriority_PartyPivot_Idle = 30;
    static constexpr int NavMeshAvoidancePriority_Boss = 40;
    static constexpr int NavMeshAvoidancePriority_Default = 50;
    // No obstacle avoidance, priority 60.
    static constexpr int NavMeshAvoidancePriority_PartyPivot_Move = -260;
    // The negative priorities are written out as numbers instead of calling
    // NavMeshAvoidanceSpecialPriority_NoObstacleAvoidance::GetPriority. They must keep to its
    // formula, here -65 - 200, so a new offset there means editing them too.
    static constexpr int NavMeshAvoidancePriority_PartyMember = -265;  // no obstacle avoidance, priority 65
    // The top of the plain range; 100 would no longer be a plain priority.
    static constexpr int NavMeshAvoidancePriority_Ignore = 99;
    static constexpr int CharacterPseudoAvoidanceResolution = 12;
    static constexpr int MinimumGuaranteedDamage = 1;
    static constexpr float PlayerDamageVisual_ProcessTime = 0.3f;
    // Ten of these intervals fit into the process time of 0.3.
    static constexpr float PlayerDamageVisual_BlinkInterval = 0.03f;
    static constexpr float SkillBattleSequence_MovePointRange = 0.5f;
    static constexpr float SkillInput_WaitTime = 15;
    static constexpr float SkillReadyWaitTimeForEnemy = 1;
    static constexpr float SkillRangeEffect_DispCircleEffectIntensity = 1;
    static constexpr float SleepDefaultDamageRemoveRate = 0.5f;
    static constexpr int SkillCancelResistantMax = 5;
    // Computed at compile time, so CameraShakeParam's Create functions must stay constexpr for
    // these constants to compile.
    static constexpr CameraShakeParam CameraShake_EnemyDamageVisual_Dead =
        CameraShakeParam::Create(Vector3{0.3f, 0, 0.1f}, 0.2f);
    // Equal to the shake for an enemy's death, yet independent of it: a change to one leaves the
    // other as it is.
    static constexpr CameraShakeParam CameraShake_EnemyDamageVisual_AttackSkill =
        CameraShakeParam::Create(Vector3{0.3f, 0, 0.1f}, 0.2f);
    static constexpr CameraShakeParam CameraShake_CancelSkill =
        CameraShakeParam::Create_FadeEasing({0, 2, 0.1f}, 0.3f, {EasingType::EaseInQuart, 0.3f, 0.3f});
    static constexpr CameraShakeParam CameraShake_Battle_ExplosionAttack =
        CameraShakeParam::Create(Vector3{0.5f, 0, 0.1f}, 0.3f);
    // Made by the factory that takes an easing for the time, with a flag to fade the power out;
    // the arguments come in another order than for Create, with the easing first.
    static constexpr CameraShakeParam CameraShake_Battle_BossDead = CameraShakeParam::Create_TimeEasing(
        {EasingType::EaseInOutSine, 0.25f}, {0.1f, 0, 0}, 1, CameraShakeFlag::FadeOutPower);
    static constexpr CameraShakeParam CameraShake_PlayerDamageVisual_Dead =
        CameraShakeParam::Create(Vector3{0.7f, 0, 0.1f}, 0.2f);
    static constexpr CameraShakeParam CameraShake_FriendDamageVisual_Dead =
        CameraShakeParam::Create(Vector3{0.3f, 0, 0.1f}, 0.2f);
    // The camera priorities run from 0 to 2 and some are equal: skill and grid input share 1,
    // while story, boss appearance and boss death share 2. The number alone can't decide between
    // equals.
    static constexpr int CameraControlPriority_Battle = 0;
    static constexpr int CameraControlPriority_Skill = 1;
    static constexpr int CameraControlPriority_GridInput = 1;
    static constexpr int CameraControlPriority_Story = 2;
    static constexpr int CameraControlPriority_BossAppearance = 2;
    static constexpr int CameraControlPriority_BossDead = 2;
    static constexpr int CameraControlPositionLockDilayTime = 300;
    static constexpr float MoveChase_RaycastOffsetPositionY = 0.2f;
    static constexpr float CharacterRepulsiveForce_Distance = 1;
    static constexpr float CharacterRepulsiveForce_Power = 0.5f;
    static constexpr float CharacterRepulsiveForce_PowerMax = 4;
    static constexpr float CharacterRepulsiveForce_LastMoveRate = 0.4f;
    static constexpr float PartyPseudoAvoidance_MoveSpeedRate = 0.8f;
    static constexpr float UserCharacterSpeedUpRateOnDragMode = 1.1f;
    static constexpr float VirtualPadSkillControlDragSensitivity = 2.5f;
    static constexpr float VirtualPadDragDashMotionSpeedRate = 1.5f;
    static constexpr bool IsVirtualPadDragPartyMoveSpeedUp = true;
    static constexpr bool IsVirtualPadDragIgnoreAreaCost = true;
    static constexpr float VirtualPadFuzzyWallDetectionLength = 6;
    static constexpr float VirtualPadFuzzyWallDetectionScoreThreshold = -0.2f;
    static constexpr float VirtualPadFuzzyWallDetectionCorrectionDistance = 0.95f;
    static constexpr float VirtualPadSkillCancellationAreaW = 0.05f;
    static constexpr float VirtualPadSkillCancellationAreaH = 0.04f;
    static constexpr float UserCharacter_Escort_StopDistance = 0.4f;
    static constexpr float UserCharacter_NavMesh_StopDistance = 0.2f;
    static constexpr float Party_NavMesh_StopDistance = 0.2f;
    // Declared ahead of the braking parameters because their initializers name it, and a static
    // member's initializer can only use what stands before it.
    static constexpr int MoveBrakingParam_Priority_Default = 0;
    static constexpr int MoveBrakingParam_Priority_Skill = 1;
    static constexpr float PartyMoveSpeedLimit = 4;
    // The last value is the priority. All five braking sets here carry the default one, none the
    // skill priority.
    static constexpr MoveBrakingParam MoveBrakingParam_Character{
        5, 0.1f, 1, MoveBrakingType::Linear, 1, MoveBrakingParam_Priority_Default};
    // Differs from the character's set only in the first value, 1.5 instead of 5.
    static constexpr MoveBrakingParam MoveBrakingParam_Party{
        1.5f, 0.1f, 1, MoveBrakingType::Linear, 1, MoveBrakingParam_Priority_Default};
    static constexpr MoveBrakingParam MoveBrakingParam_Character_Escort{
        3, 0.01f, 1.5f, MoveBrakingType::Linear, 2, MoveBrakingParam_Priority_Default};
    static constexpr MoveBrakingParam MoveBrakingParam_PlayerCharacterPartyMove{
        1.5f, 0.01f, 2, MoveBrakingType::Linear, 2, MoveBrakingParam_Priority_Default};
    static constexpr MoveBrakingParam MoveBrakingParam_Ship{
        5, 0.1f, 1, MoveBrakingType::Linear, 1, MoveBrakingParam_Priority_Default};
    static constexpr float InGameMoveDistance = 13;
    static constexpr float AIKeepInBattleTime = 3;
    static constexpr float PvpTargetRefreshRange = 3;
    static constexpr int Buff_CreateSubBuffNestLimit = 10;
    static constexpr int Buff_SlotLimitCount_Player = 3;
    static constexpr int Buff_SlotLimitCount_Mob = 1;
    static constexpr int Buff_SlotLimitCount_Boss = 10;
    static constexpr float Player_DeadContinuationMove = 3;
    static constexpr float Player_DeadAnimTime = 1.82f;
    static constexpr float Player_DeadCubeTime = 0.25f;
    static constexpr float Player_DeadArrivalTime = 0.6f;
    static constexpr float Player_DeadWaitTime = 4;
    static constexpr float Boss_DeadArrivalTime = 0.65f;
    static constexpr float Boss_AddDeadArrivalTime_TreasureBox = 0.15f;
    static constexpr float Boss_DeadWaitTime = 2;
    static constexpr float Boss_DropSmokeSize_TreasureBox = 1.2f;
    static constexpr float Buff_Effect_Wait_Time = 0.5f;
    // Meant for GetParam, which takes the first entry of a kind, so a second entry for the same
    // kind would never be found. The None entry is no fallback: it answers only a request for
    // None, with "Boss_Skill90". A kind that isn't listed gets a parameter with an empty name.
    static constexpr EnemyAIOverrideParam EnemyAIOverrideParams[] = {
        {EnumSkillKind::Attack, "Boss_000_005_01"},
        {EnumSkillKind::Heal, "Boss_000_005_02"},
        {EnumSkillKind::Buff, "Boss_Skill100_toSelft"},
        {EnumSkillKind::Debuff, "Boss_Skill100"},
        {EnumSkillKind::RemoveDebuff, "Boss_Range_Skill_to_Self"},
        {EnumSkillKind::FastMove, "Boss_000_004_01"},
        {EnumSkillKind::None, "Boss_Skill90"},
    };
    static constexpr float InGameEnd_TransitionDelayTime = 0.6f;
    static constexpr int BossAppearance_SpeedPriority = 10;
    static constexpr int Editor_AddressablePlayMode_SimulateAssetBundle_Enable = 0;
    static constexpr int Editor_AddressablePlayMode_SimulateAssetBundle_Disable = 1;
    static constexpr int LevelUp_MaterialMax = 8;
    static constexpr int SkillUp_MaterialMax = 5;
    static constexpr int DefaultMinRank = 1;
    static constexpr int DefaultMinLevel = 1;
    static constexpr int Status_RankMin = 1;
    static constexpr int Status_RankMax = 5;
    static constexpr int Status_RankMax_Upper_Limit = 7;
    static constexpr int QuestRankMin = 1;
    // Lower than QuestRankMax, so ranks 6 to 10 are valid but lie above the display limit. Don't
    // use one limit in place of the other.
    static constexpr int QuestRankDisplayMax = 5;
    static constexpr int QuestRankMax = 10;
    static constexpr const char* EventExParamKey_InGame = "InGame";
    static constexpr const char* EventExParamKey_Generate = "Generate";
    static constexpr int Combo_BreakFieldObjectUpwardValue = 1;
    static constexpr float Combo_IntervalTime = 3;
    // Far above the point where the damage bonus stops growing, which GetDamagePercentage puts at
    // 100.
    static constexpr int Combo_MaxNum = 999;
    static constexpr int TotalDamageShowThreshold = 2;
    static constexpr int MotionPriority_Default = 0;
    static constexpr int MotionPriority_Buff = 5;
    // Has the same value as BossAppearance_SpeedPriority, so the two can't be ranked by number.
    static constexpr int SpeedPriority_MotionSkill = 10;
    static constexpr float Enemy_ReturnSpawnPositionDistance_Default = 18;
    static constexpr float Enemy_IdleMoveRange = 5;
    static constexpr float Enemy_InSpawnPositionDistance_Default = 7;
    static constexpr float InGameNaviMeshIgnoreCollisionHeight = 3;
    static constexpr float InGameInvalidAutoSkillUseTime = 5;
    static constexpr float InGameAutoModeCoolTime = 0.1f;
    static constexpr float InGameAutoAttackSkillUseCoolTime = 3;
    static constexpr float InGameAutoModeSkillCoolTime = 2;
    static constexpr float InGameAutoModeSkillCoolTimeAfterPadInput = 1;
    static constexpr float PvPAutoAttackSkillUseCoolTime = 1;
    static constexpr float PvPAutoModeSkillCoolTime = 1;
    static constexpr float InGameAutoSkillInvokeRangeRate = 0.95f;
    // A pattern with two places to fill: 3 and 2 give "3-2".
    static constexpr const char* DungeonUILabel = "{0}-{1}";
    static constexpr int TeamCharacterMax = 5;
    static constexpr float HidePositionHeight = 100;
    // Forty of these make the gauge limit of 10. A quarter is exact in binary, so adding it up
    // collects no rounding error.
    static constexpr float Tension_EnemyAttackUpwardValue = 0.25f;
    // Half the value for an enemy attack: eighty make the limit. An eighth is exact in binary as
    // well.
    static constexpr float Tension_BreakFieldObjectUpwardValue = 0.125f;
    static constexpr float Tension_GaugeLimit = 10;
    static constexpr FrustumCullingConfigParam FrustumCullingConfigParam_Default{{2, 10, 2}, 1};
    // A quaternion holds the cosine and sine of half the angle. For 180 degrees these are 0 and 1,
    // which is why a single part is 1 and the rest are 0. It is writable, so an assignment changes
    // the default for the whole program.
    static inline Quaternion ModelDefaultRotation{0, 1, 0, 0};  // half a turn
    static constexpr float DefaultOnTimeIntervalTime = 1;
    static constexpr int WorldMapNumCellInSheet = 1;
    static constexpr float QuestCloudSearchRate = 1;
    static constexpr int Effect_BindNestMax = 10;
    static constexpr float UI_ButtonLongPressTime = 0.2f;
    static constexpr float UI_StatusDetailRotateRate = 0.15f;
    static constexpr int MaxDungeonRank = 5;
    static constexpr const char* Default_MapGenerateConfigId = "Default";
    static constexpr float DefaultFieldObjectRange = 3;
    static constexpr int MaxDungeonMapLength = 100;
    static constexpr int AutoMode_MapTargetBlockLength = 7;
    // Four times the block length of 7, but written as its own number, so a new block length
    // doesn't move it.
    static constexpr int AutoMode_MapTargetableDeadline = 28;
    static constexpr float EnemyDebuffIconAnchorYOffset = 48;
    static constexpr float EnemyHPbarIconAnchorYOffset = 8;
    static constexpr float CriticalDamageValue = 1.5f;
    static constexpr float SleepDamageValue = 1.15f;
    static constexpr int NextShowTutorialSkillTapIconDelay = 1000;
    static constexpr int ShowCountFreeSkillTapIconIntroduction = 3;
    static constexpr int Enemy_InorganicMatterHP = 300;
    static constexpr int Enemy_InorganicMatterDefense = 10;
    static constexpr float Enemy_BossSearchDistance = 28;
    static constexpr float Enemy_RandomMoveRange = 5;
    static constexpr float Enemy_SearchDistanceOffset_InBattle = 100;
    static constexpr float Enemy_EscapeSpeedRatio = 1.2f;
    static constexpr int SurveyPointAbsorptionLimit = 5;
    static constexpr int SurveyPointAbsorptionBossCount = 10;
    static constexpr float Player_OffsetFormationRadiusRate = 0.7f;
    static constexpr float ChaseMoveStopDistance = 4;
    static constexpr float PartyRangeOffset = 2;
    static constexpr float ShortAttackDistanceLimit = 9;
    static constexpr float CoinSurveyPointRate = 50;
    static constexpr int CoinSurveyPointCount = 1;
    static constexpr float FlickDistance = 10;
    static constexpr float QuestTapDistance = 5;
    static constexpr float DungeonShipLimitApproachDistance = 5;
    static constexpr int GachaMaxDrawCount = 10;
    static constexpr int FriendLastLoginMaxDay = 7;
    static constexpr float HeavilyDamageKnockBackPower = 5;
    static constexpr float HeavilyDamageKnockBackStopInterval = 0.5f;
    static constexpr float StrongKnockBackThreshold = 20;
    static constexpr float InitialTolerance = 100;
    static constexpr float ToleranceLimit = 500;
    static constexpr float RaycastTouchRate = 3.6f;
    // The lower bound comes first; swapped values would describe a range that holds nothing.
    static constexpr MinMax WorldMapCameraMoveOffset{5, 12};
    static constexpr float WorldMapCameraVelocityLimit = 3;
    static constexpr float WorldMapCameraVelocityThreshold = 0.2f;
    static constexpr float WorldMapCameraCloudRepulsionPower = 10;
    static constexpr MinMax WorldMapPlayerShipSpeedRange{3, 20};
    static constexpr float WorldMapPlayerShipSpeedDownRate = 0.3f;
    static constexpr int FirstRoundSeaDifficultyLevel = 1;
    // Together with the maximum of 165 this spans 75 degrees to either side of 90, so changing
    // only one of the two makes the range lopsided.
    static constexpr float SelectPickUpDragMinAngle = 15;
    static constexpr float SelectPickUpDragMaxAngle = 165;
    static constexpr const char* DefaultConstEventScenarioForcedPlayBackMainId = "MD_002_008";
    static constexpr const char* DefaultConstLastMainDungeonAssetKey = "MD_006_008";
    static constexpr const char* DefaultConstLastMainDungeonOpenCloudStartPositionAssetKey = "MD_006_004";
    static constexpr const char* DefaultConstMainDungeonId_1_1 = "MD_001_001";
    // The digits at the end of the member's name are the two groups in the text, padded to three
    // places: 1_2 is "MD_001_002".
    static constexpr const char* DefaultConstMainDungeonId_1_2 = "MD_001_002";
    static constexpr const char* DefaultConstFormationTutorialMainDungeonId = "MD_001_003";
    static constexpr const char* DefaultConstOpenInformationMainDungeonId = "MD_001_005";
    static constexpr const char* DefaultConstTrainingTutorialMaterialCharacterId = "Chr_0243_01";
    static constexpr float StarAcquisitionEffectWaitTime = 0.1f;
    static constexpr int SelectGachaPickUpMaxCount = 5;

    // Gives the highest grade whose threshold the count reaches: 49 gives Excellent with its
    // threshold 30, not the count itself. Below 10 it gives None.
    static ComboParam FindCombParam(int comboCount);
    // The damage grows with the combo, one percent for each ten, up to a hundred.
    static constexpr bool IsOverDamageRate(int comboCount) { return comboCount > 100; }
    // Caps the count first and then divides in whole numbers, so the bonus moves in steps: 9 gives
    // 0, 57 gives 5 and 250 gives 10. Expects a count of zero or more, as only the top is capped.
    static constexpr int GetDamagePercentage(int comboCount) {
        return (comboCount < 100 ? comboCount : 100) / 10;
    }
    // The bonus as a fraction, without the base of one: 57 gives 0.05, so the full factor is 1
    // plus this. The cast must come before the division, or whole-number division would make every
    // result 0.
    static constexpr float GetDamageRate(int comboCount) {
        return static_cast<float>(GetDamagePercentage(comboCount)) / 100;
    }
    // Uses the localized words under "combo_damage" and falls back to English when they are empty:
    // 35 then reads "+3% damage".
    static std::string GetDamageRateText(int comboCount);  // empty below ten

    // Fifteen for each rank above the first: rank 1 gives 0, rank 2 gives 15 and rank 5 gives 60.
    static constexpr int Status_ExpRankBonus(int rank) { return 15 * rank - 15; }
    // Ten coins for each full eight points of experience; a remainder earns nothing, so 15 gives
    // 10 and 16 gives 20. The result is narrowed to int, which holds for experience up to about
    // 1.7 billion.
    static int Status_CalcTrainingCoin(int64_t trainingExp);
};

// Unlike the constants above, these can be changed while the game runs, and a change is seen
// everywhere at once.
struct GameConfigVariableParam {
    static inline float GameSpeed_Skill = 0.2f;
    // Zero is a regular value here, so code must not divide by a game speed without checking it.
    static inline float GameSpeed_SpecialSkill = 0;
};

struct GameConfigUserDeleteDefine {
    // A relative path without a leading slash, to be joined to a base address. The pointer can be
    // replaced but not the text behind it, and a replacement must outlive its use.
    static inline const char* UserDeleteConfirmURL = "delete/index.html";
    static inline int64_t UserDeleteWaitSecond = 3;
};

// The boxes are given as centre and full size, so each reaches half its size to either side of the
// centre.
struct FormationParam {
    // Centre 1.5 and height 3 make it reach from 0 to 3, so it stands on its origin. Raising the
    // height alone would push it below.
    static constexpr Bounds CharacterAnchorSize = Bounds::FromSize({0, 1.5f, 0}, {2.25f, 3, 3});
    // Reaches from 0 to 2 in height; the shifted centre puts its depth at -0.75 to 1.75.
    static constexpr Bounds OrnamentAnchorSize = Bounds::FromSize({0, 1, 0.5f}, {2.25f, 2, 2.5f});
    // As large as the ornament's box but lower, from -0.75 to 1.25, and centred in depth.
    static constexpr Bounds UnplacedAnchorSize = Bounds::FromSize({0, 0.25f, 0}, {2.25f, 2, 2.5f});
    // A flat plate, 3 by 3 and only 0.1 high, centred on the origin.
    static constexpr Bounds CharacterDragAnchorSize = Bounds::FromSize({0, 0, 0}, {3, 0.1f, 3});
    static constexpr Bounds OrnamentDragAnchorSize = Bounds::FromSize({0, 0, 0}, {3, 0.1f, 3});
};

struct TrainingParam {
    // Reaches from -0.5 to 2.5 in height and from -0.2 to 1.8 in depth, so it lies mostly to one
    // side of its origin.
    static constexpr Bounds AnchorSize = Bounds::FromSize({0, 1, 0.8f}, {2.6f, 3, 2});
};

// Colours are given as red, green and blue from 0 to 255; the alpha is left to Color32's own
// default. They are writable and shared by the whole program.
struct UIParam {
    static inline Color32 PlayerHpColor{12, 202, 238};
    static inline Color32 BossHpColor{213, 61, 227};
    static inline Color32 EnemyHpColor{255, 59, 111};
    static inline Color32 OpponentHpColor{255, 136, 57};
    static inline Color32 DamageColor{202, 34, 70};
    static inline Color32 HealColor{190, 255, 88};
    static inline Color32 NormalColor{224, 247, 249};
    static inline Color32 LevelUpColor{84, 212, 96};
    static inline Color32 WarnColor{245, 70, 70};
};

struct InGameParamDefine {
    static constexpr float WaitHideOutNonBossEnemy = 0.25f;
};

// Keys of constants in the master data, with what counts when one is missing.
struct InventoryLimitNumbers {
    static constexpr const char* LimitCharacter = "CHARACTER_INVENTORY_LIMIT";
    static constexpr const char* LimitOrnament = "ORNAMENT_INVENTORY_LIMIT";
    static constexpr const char* LimitExtenstionPurchasableCount = "INVENTORY_EXTENSION_PURCHASABLE_COUNT";
    // From here on the values are numbers to use directly, not keys to look up.
    static constexpr int DefaultLimitExtenstionCount = 20;
    static constexpr int DefaultLimitExtenstionPurchasableCount = 10;
};
// Holds keys alone, without fallback numbers, so the code that looks one up has to settle what a
// missing entry means.
struct ItemLimitNumbers {
    static constexpr const char* LimitCoin = "DISPLAY_LIMIT_COIN";
    static constexpr const char* LimitDiamond = "DISPLAY_LIMIT_DIAMOND";
    static constexpr const char* LimitGachaTicket = "DISPLAY_LIMIT_GACHA_TICKET";
    static constexpr const char* LimitSurveyMedal = "DISPLAY_LIMIT_SURVEY_MEDAL";
    static constexpr const char* LimitItemAmount = "ITEM_LIMIT_AMOUNT";
};

struct SurveyPointDefine {
    static constexpr double SurveyPointBonusCoefficient = 200;
    static constexpr double SurveyPointBonusCapRate = 0.5;
    // At 2 it lies outside the 0 to 1 of the drop rates below, so it is not such a rate itself.
    static constexpr double SurveyPointMissMatchPenaltyDropRate = 2;
    // The bounds are plain numbers that nothing here applies; code that works out a drop rate must
    // clamp to them itself.
    static constexpr double SurveyPointDropRateMax = 1;
    static constexpr double SurveyPointDropRateMin = 0;
};

struct MarketplaceResources {
    static constexpr const char* QUICK_DIG_PASS_DUMMY = "QUICK_DIG_PASS_DUMMY";
};
struct BiomeNameDefine {
    // Lower case, which counts when texts are compared. Compare the characters, as == on two const
    // char* compares addresses.
    static constexpr const char* Ocean = "ocean";
};

}  // namespace game
