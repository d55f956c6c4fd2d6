/*
 * Gives the game's effects fixed string names and picks some of them by drop rank or by element.
 * The names are compile-time constants that point at literals, so nobody owns or frees them. The
 * three rank lookups send the rank through one private helper that clamps it to the four slots of
 * their arrays, so a rank out of range still yields a name. The element lookup has two special
 * cases and falls back to green. A second struct holds built-in effect names, two data paths and a
 * function that fills a name with an element's alias; its body is in ElementResources.cpp.
 */
#pragma once

#include <string>

#include "framework/settings/GameEnums.h"

// Effects by what shows them.
namespace game {

// The text is the key and the member only a handle for it in code, and the two can differ:
// StartInGame_Diorama holds "Start_DioramaSet". Search for the text when you trace an effect back
// to its data, and treat a change of the text as a change of the effect that is asked for.
struct EffectNames {
    static constexpr const char* Item_SurveyPoint0 = "Item_SurveyPoint0";
    static constexpr const char* Item_SurveyPointMultiple = "Item_SurveyPointMultiple";
    static constexpr const char* Item_CoinMultiple = "Item_CoinMultiple";
    static constexpr const char* Item_GetStar = "Item_GetStar";
    static constexpr const char* StartInGame_Diorama = "Start_DioramaSet";
    static constexpr const char* Formation_Put = "Formation_Put";
    static constexpr const char* Formation_DioramaUp = "Formation_DioramaUp";
    static constexpr const char* Formation_ElementMatch = "Formation_ElementMatch";
    static constexpr const char* Formation_FullSlot = "Formation_FullSlot_000";
    static constexpr const char* Hit_Small = "Hit_Small";
    static constexpr const char* Hit_Big = "Hit_Big";
    static constexpr const char* Hit_CriticalSmall = "Hit_CriticalSmall";
    static constexpr const char* Hit_CriticalBig = "Hit_CriticalBig";
    // Has a folder part before the slash, unlike the plain names around it; the whole text, slash
    // included, is the key.
    static constexpr const char* Eff_Status_Buff_Sustain = "Eff_Status/Eff_Status_Buff_Sustain";
    static constexpr const char* Hit_Covering = "Hit_Covered_000";
    // The four heal cases share one text, so size and critical hits make no difference to the
    // effect's name. As separate members they let callers choose by case, and a new text for one
    // leaves the other three alone.
    static constexpr const char* Heal_Small = "Skill_Heal3";
    static constexpr const char* Heal_Big = "Skill_Heal3";
    static constexpr const char* Heal_CriticalSmall = "Skill_Heal3";
    static constexpr const char* Heal_CriticalBig = "Skill_Heal3";
    static constexpr const char* Skill_RangeAttack0 = "Skill_RangeAttack0";
    static constexpr const char* Skill_RangeAttack1 = "Skill_RangeAttack1";
    static constexpr const char* Skill_RangeAttack2 = "Skill_RangeAttack2";
    static constexpr const char* Skill_Heal0 = "Skill_Heal0";
    static constexpr const char* Skill_Heal1 = "Skill_Heal1";
    static constexpr const char* Skill_Heal2 = "Skill_Heal2";
    static constexpr const char* Skill_FaskMove0_Common = "Skill_FaskMove0_Common";
    static constexpr const char* Skill_FaskMove1_Common = "Skill_FaskMove1_Common";
    static constexpr const char* Skill_BeamAttack = "Skill_BeamAttack";
    static constexpr const char* Skill_FireAttack = "Skill_FireBall_000";
    static constexpr const char* Skill_SlashAttack = "Skill_Slash";
    static constexpr const char* Skill_Assemble0 = "Skill_Assemble0";
    static constexpr const char* Skill_ThunderBig_000 = "Skill_ThunderBig_000";
    static constexpr const char* Skill_ThunderMini_Skill_AreaThunder_000 =
        "Skill_ThunderMini_Skill_AreaThunder_000";
    static constexpr const char* Hit_Thunder_000 = "Hit_Thunder_000";
    static constexpr const char* Skill_Buff_000 = "Skill_Buff_000";
    static constexpr const char* Skill_DeBuff_000 = "Skill_DeBuff_000";
    static constexpr const char* Skill_Blow = "Skill_Blow";
    static constexpr const char* Skill_Ready = "Skill_Ready";
    static constexpr const char* Status_Stun = "Status_Stun_000";
    static constexpr const char* Move_Smoke = "Move_Smoke";
    static constexpr const char* Move_DashSkill = "Move_DashSkill";
    static constexpr const char* Party_PutMoveFlag = "Party_PutMoveFlag";
    static constexpr const char* TargetSite_DotLine = "TargetSite_DotLine";
    static constexpr const char* Boss_EnemyAppear = "Boss_EnemyAppear";
    static constexpr const char* Player_Dead = "Player_Dead";
    static constexpr const char* Drop_Base = "Drop_Base";
    static constexpr const char* Drop_Silver = "Drop_Silver";
    static constexpr const char* Drop_Gold = "Drop_Gold";
    static constexpr const char* Drop_Rainbow = "Drop_Rainbow";
    static constexpr const char* Training_Landing = "DirectionStage_Landing";
    static constexpr const char* Training_Aborption_LevelUp = "Strengthen_AbsorptionSPTra";
    static constexpr const char* Training_Aborption_RankUp = "Strengthen_AbsorptionRankUp";
    static constexpr const char* Training_Aborption_SkillUp = "Strengthen_AbsorptionSkillTra";
    // A path to put a name behind, not an effect. The slash at its end matters, because a name
    // appended to it directly then gives a full path.
    static constexpr const char* Training_DioramaEffectsResourcePath = "Prefabs/Effects/OutGame/";
    static constexpr const char* Training_LeaderChangeMarkerId = "Eff_Formation_LDRChange_000_CMN";
    static constexpr const char* Training_NormalChangeMarkerId = "Eff_Formation_CHRChange_000_CMN";
    static constexpr const char* Training_LeaderSelectMarkerId = "Eff_Formation_LDRSelect_000_CMN";
    static constexpr const char* Training_NormalSelectMarkerId = "Eff_Formation_CHRSelect_000_CMN";
    static constexpr const char* HealContinue = "Skill_HealContinue";
    static constexpr const char* HideObject_Hidden = "HiddenOBJ_Benefit_000";
    static constexpr const char* HiddenOBJ_Appear = "HiddenOBJ_Appear_000";
    static constexpr const char* Discovery_Search_Quest = "WorldMap_QuestAppear";
    static constexpr const char* Item_SurveyPointSmoke = "Item_SurveyPointSmoke";
    // This one and BossDrop_Light stand outside BossDrop_Effect_Array, so GetBossDropEffect never
    // returns them; code that wants them must name them.
    static constexpr const char* BossDrop_Common = "BossDrop_Common";
    static constexpr const char* BossDrop_Light = "BossDrop_Light";
    static constexpr const char* BossDrop_Base = "BossDrop_Base";
    static constexpr const char* BossDrop_Silver = "BossDrop_Silver";
    static constexpr const char* BossDrop_Gold = "BossDrop_Gold";
    static constexpr const char* BossDrop_Rainbow = "BossDrop_Rainbow";
    static constexpr const char* Boss_AppearCamera = "Boss_AppearCamera";
    static constexpr const char* Skill_Cutin_000 = "Skill_Cutin_000";
    static constexpr const char* Field_Smoke = "Field_Smoke";
    static constexpr const char* BrokenPiece_Small = "BrokenPiece_Small";
    static constexpr const char* BrokenPiece_Middle = "BrokenPiece_Middle";
    static constexpr const char* BrokenPiece_Large = "BrokenPiece_Large";
    static constexpr const char* BrokenPieceSkill_Small = "BrokenPieceSkill_Small";
    static constexpr const char* BrokenPieceSkill_Middle = "BrokenPieceSkill_Middle";
    static constexpr const char* BrokenPieceSkill_Large = "BrokenPieceSkill_Large";
    static constexpr const char* BrokenPieceDefeat_Small = "Object_BreakPieceDefeatS_000";
    static constexpr const char* BrokenPieceDefeat_Middle = "Object_BreakPieceDefeatM_000";
    static constexpr const char* BrokenPieceDefeat_Large = "Object_BreakPieceDefeatL_000";
    static constexpr const char* WorldMap_Ship_Idle_000 = "WorldMap_Ship_Idle_000";
    static constexpr const char* WorldMap_Ship_Move_000 = "WorldMap_Ship_Move_000";
    static constexpr const char* DirectionStage_Success_Great = "DirectionStage_Success_Great";
    static constexpr const char* DirectionStage_Success_Super = "DirectionStage_Success_Super";
    static constexpr const char* DirectionStage_Success_Normal = "DirectionStage_Success_Normal";
    static constexpr const char* Stage_Green_000 = "Stage_Green_000";
    static constexpr const char* Stage_Blue_000 = "Stage_Blue_000";
    static constexpr const char* Stage_Brown_000 = "Stage_Brown_000";
    // GetStageEffect has no case that leads here, so this effect must be asked for by its member.
    static constexpr const char* Stage_Castle_000 = "Stage_Castle_000";
    static constexpr const char* Dungeon_Discovery = "Dungeon_Discovery";
    static constexpr const char* Quest_Discovery = "Quest_Discovery";
    static constexpr const char* SearchQuest_Discovery = "SearchQuest_Discovery";
    static constexpr const char* StartProtectionDiorama = "StartProtectionDiorama";
    static constexpr const char* StartProtectionChara = "StartProtectionChara";
    static constexpr const char* StartRank = "StartRank";
    static constexpr const char* StartShiny = "StartShiny";
    static constexpr const char* StartShinyEnemy = "StartShinyEnemy";
    static constexpr const char* DailyQuestShiny = "DailyQuestShiny";
    // A pattern, not a finished name: the number or text put in for {0} completes it, so 3 gives
    // "QuestDiscoveryDirection3".
    static constexpr const char* QuestDiscoveryDirectionFormat = "QuestDiscoveryDirection{0}";
    static constexpr const char* Effect_Cube_Base = "Cube_Base";
    static constexpr const char* Effect_Cube_Silver = "Cube_Silver";
    static constexpr const char* Effect_Cube_Gold = "Cube_Gold";
    static constexpr const char* Effect_Cube_Rainbow = "Cube_Rainbow";

    // By rank, beginning with 1.
    static constexpr const char* Drop_Effect_Array[] = {Drop_Base, Drop_Silver, Drop_Gold, Drop_Rainbow};
    // Keeps the same order as Drop_Effect_Array, as both are read with the same index. Each of the
    // three arrays needs exactly the four entries that RankIndex can point at; a shorter one would
    // be read past its end.
    static constexpr const char* BossDrop_Effect_Array[] = {BossDrop_Base, BossDrop_Silver, BossDrop_Gold,
                                                            BossDrop_Rainbow};
    // Slot 0 is rank 1 here too. The constants named in the list must be declared above it, since
    // a static member's initializer sees only what comes before it in the class.
    static constexpr const char* Effect_Cube_Array[] = {Effect_Cube_Base, Effect_Cube_Silver,
                                                        Effect_Cube_Gold, Effect_Cube_Rainbow};
    // Rank 2 becomes index 1 and gives "Drop_Silver". Rank 0 or less gives "Drop_Base", and rank 5
    // or more stays at "Drop_Rainbow".
    static constexpr const char* GetDropEffect(int rank) { return Drop_Effect_Array[RankIndex(rank)]; }
    // Takes the same way through RankIndex, so a boss drop and a plain drop of one rank agree in
    // tier: rank 3 is index 2, "BossDrop_Gold".
    static constexpr const char* GetBossDropEffect(int rank) {
        return BossDrop_Effect_Array[RankIndex(rank)];
    }
    // Rank 4 is index 3, "Cube_Rainbow", and so is every higher rank.
    static constexpr const char* GetEffectCube(int rank) { return Effect_Cube_Array[RankIndex(rank)]; }
    // Only blue and brown have a case of their own. Every other value, Unknown and the red, yellow
    // and purple elements included, ends at the green stage, so a new stage effect needs a new
    // branch here.
    static constexpr const char* GetStageEffect(EnumElementType element) {
        return element == EnumElementType::Blue    ? Stage_Blue_000
               : element == EnumElementType::Brown ? Stage_Brown_000
                                                   : Stage_Green_000;
    }

private:
    // Turns a rank that counts from 1 into an index from 0 to 3. The bounds are tested before the
    // subtraction, so even the smallest int can't overflow in rank - 1. The 4 and the 3 are the
    // size and last index of the arrays above: a fifth rank means raising both and adding an entry
    // to all three arrays.
    static constexpr int RankIndex(int rank) { return rank < 1 ? 0 : rank > 4 ? 3 : rank - 1; }
};

// Names with a leading "@" stand for effects that are built in, the others here are paths of data.
struct EffectResources {
    // The built-in names below repeat this prefix by hand instead of being composed from it, so a
    // new prefix must be written into each of them as well.
    static constexpr const char* Builtin_Prefix = "@";
    static constexpr const char* Builtin_DoF = "@DoF";
    static constexpr const char* Builtin_RadialBlur = "@RadialBlur";
    static constexpr const char* Builtin_UIRadialBlur = "@UIRadialBlur";
    static constexpr const char* Builtin_UIBlur = "@UIBlur";
    static constexpr const char* Builtin_SimplePostEffects = "@SimplePostEffects";
    static constexpr const char* PlayInfoList = "Data/EffectPlayInfoList";
    static constexpr const char* PreloadInfoList = "Data/EffectPreloadInfoList";

    // Fills the pattern with the three-letter alias, not the full name, although ElementResources
    // has a function of the same name that uses the full one: "Hit_{0}" with green gives
    // "Hit_GRE". Unknown gives an empty string.
    static std::string GetElementResName(std::string_view resName, EnumElementType type);
};

}  // namespace game
