/*
 * Holds the paths and names of prefabs, icons and scene objects, grouped by where they belong,
 * with a few helpers that work out a name from an element or a number. Among the constants are
 * folders that end in a slash, full paths and bare names, and a {0} marks a slot that has to be
 * filled first. A folder goes before a bare name only, as the full paths contain theirs already.
 * The helpers keep no state and leave the element's part of the name to ElementResources or
 * UIResources.
 */
#pragma once

#include <string>
#include <string_view>

#include "framework/settings/ElementResources.h"

// Where models, scenery and the like are.
namespace game {

// Mixes the forms: Itm_Coin_base is already a full path, while Model_InorganicMatterBase and
// Obj_CubeBase are bare names without a folder.
struct ModelResources {
    static constexpr const char* CharactersPath = "Prefabs/Characters/";
    static constexpr const char* ObjectsPath = "Prefabs/Objects/";
    static constexpr const char* ItemsPath = "Prefabs/Items/";
    static constexpr const char* WorldMapPath = "Prefabs/World/";
    static constexpr const char* Model_InorganicMatterBase = "Chr_t99_InorganicMatter_base";
    static constexpr const char* Obj_CubeBase = "ObjD_CubeBox_base";
    static constexpr const char* Itm_Coin_base = "Prefabs/Items/Itm_Coin_base";
    static constexpr const char* Itm_Chest_base = "Prefabs/Items/Itm_Chest_base";
    static constexpr const char* Obj_BlockWall_base = "Prefabs/Objects/ObjM_BlockWall_base";
    static constexpr const char* NormalCloudModelResName = "Prefabs/World/Wor_Cloud_00";
    static constexpr const char* RestrictCloudModelResName = "Prefabs/World/Wor_Cloud_01";
    static constexpr const char* CloudBaseResName = "Prefabs/World/CloudBase";
    static constexpr const char* CloudColliderResName = "Prefabs/World/CloudCollider";

    // Asks for the alias form, GetElementResAlias, whereas the world map's helpers use
    // GetElementResName; the two are separate functions and should not be swapped for each other.
    static std::string GetElementResName(std::string_view resName, EnumElementType element) {
        return ElementResources::GetElementResAlias(resName, element);
    }
    static std::string GetElementName(EnumElementType element) {
        return ElementResources::GetElementAlias(element);
    }
};

struct WorldMapResources {
    static constexpr const char* ResourcePath = "Prefabs/World/";
    // Not a usable name until GetShipResName has put the element into the slot. The two quest
    // models below are patterns of the same kind.
    static constexpr const char* Ship = "Wor_ShipNormal_{0}";
    static constexpr const char* SearchQuestBaseModel = "Wor_QuestBaseS_{0}";
    static constexpr const char* RewardQuestBaseModel = "Wor_QuestBaseL_{0}";
    static constexpr const char* SeaNormal = "Wor_SeaNormal";
    // These paths start at OutGame, not at Prefabs, so ResourcePath does not belong before them.
    // There is one for each of the six colours of EnumElementType and one more that ends in CMN.
    static constexpr const char* LightPillarBlue = "OutGame/Eff_WorldMap_LightPillar_000_BLU";
    static constexpr const char* LightPillarBrown = "OutGame/Eff_WorldMap_LightPillar_000_BRO";
    static constexpr const char* LightPillarGreen = "OutGame/Eff_WorldMap_LightPillar_000_GRE";
    static constexpr const char* LightPillarPurple = "OutGame/Eff_WorldMap_LightPillar_000_PUR";
    static constexpr const char* LightPillarRed = "OutGame/Eff_WorldMap_LightPillar_000_RED";
    static constexpr const char* LightPillarYellow = "OutGame/Eff_WorldMap_LightPillar_000_YEL";
    static constexpr const char* LightPillarCmn = "OutGame/Eff_WorldMap_LightPillar_000_CMN";

    // Gives the bare name; SearchQuestModelPath is the variant with the folder in front.
    static std::string SearchQuestModel(EnumElementType element) {
        return ElementResources::GetElementResName(SearchQuestBaseModel, element);
    }
    static std::string RewardQuestModel(EnumElementType element) {
        return ElementResources::GetElementResName(RewardQuestBaseModel, element);
    }
    static std::string SearchQuestModelPath(EnumElementType element) {
        // The sum works because the right side is a std::string; two plain character pointers
        // could not be added.
        return ResourcePath + SearchQuestModel(element);
    }
    static std::string RewardQuestModelPath(EnumElementType element) {
        return ResourcePath + RewardQuestModel(element);
    }
    // Returns the name without ResourcePath, unlike the two methods above.
    static std::string GetShipResName(EnumElementType element);
};

struct DioramaResources {
    static constexpr const char* ResourcePath = "Prefabs/Dioramas/";
    // A bare name, while the PrefabPath constants below include the folder.
    static constexpr const char* PrefabName_Base = "Drm_Board_010000";
    static constexpr const char* PrefabPath_BaseBoard = "Prefabs/Dioramas/Drm_Board_010001";
    static constexpr const char* PrefabPath_Floor = "Prefabs/Dioramas/Drm_MapFormation_000000";
    static constexpr const char* PrefabPath_CharacterMotions = "Prefabs/Dioramas/Drm_ChrMove_000000";
    static constexpr const char* PrefabPath_PictureBookPopupMotion = "Prefabs/Dioramas/Drm_Chr_Popup";
    // Filled with "Cmn", this gives the same path as PrefabPath_CmnBox.
    static constexpr const char* PrefabPath_Box = "Prefabs/Dioramas/Drm_{0}_0000";
    static constexpr const char* PrefabPath_CmnBox = "Prefabs/Dioramas/Drm_Cmn_0000";

    static std::string GetElementResName(std::string_view resName, EnumElementType element);
};

struct EnvironmentResources {
    static constexpr const char* ResourcePath = "Prefabs/Environment/";
    static constexpr const char* Grass = "Prefabs/Environment/Environment_Grass";
    static constexpr const char* Water = "Prefabs/Environment/Environment_Water";
    static constexpr const char* Rock = "Prefabs/Environment/Environment_Rock";
    static constexpr const char* Castle = "Prefabs/Environment/Environment_Castle";

    // Blue gives Water and Brown gives Rock; the rest, Unknown and Max included, give Grass.
    // Castle is not reached through an element, so it has to be named directly.
    static constexpr const char* GetResourcePath(EnumElementType element) {
        return element == EnumElementType::Blue ? Water : element == EnumElementType::Brown ? Rock : Grass;
    }
};

struct SpecialSkillCutInResources {
    static constexpr const char* Direction_SpecialSkillCutIn = "Prefabs/Battle/SpecialSkillCutIn";
    static constexpr const char* DemoResourcePath = "Prefabs/Demo/";
    // A full path but for the party number, which GetCharacterLocPath fills in without checking
    // its range.
    static constexpr const char* DemoCutCharacterLoc = "Prefabs/Demo/Demo_Cut_CharacterLoc_{0:00}";
    static constexpr const char* UIResourcePath = "Prefabs/UI/InGame/BattleAnnounce/UI_Layout_CutIn";

    static std::string GetCharacterLocPath(int partyNum);
};

// Both are complete paths, but under different roots: Prefabs for the camera, Data for the
// animation list.
struct CameraResources {
    static constexpr const char* InGame_BattleCamera = "Prefabs/Camera/BattleCamera";
    static constexpr const char* AnimationList_InGameDefault = "Data/CameraAnimationList_InGame";
};

// The numbers do not follow the order of the constants: Icon_Buff_AttackSpeed has 23 although it
// stands between 07 and 08. Each number from 01 to 24 is used once, so a further icon needs one
// above these.
struct InGameStatusIconResources {
    static constexpr const char* Icon_Hp_Heal = "UI_IngameStatusIcon_01";
    static constexpr const char* Icon_Buff_Attack = "UI_IngameStatusIcon_02";
    static constexpr const char* Icon_Buff_Defense = "UI_IngameStatusIcon_03";
    static constexpr const char* Icon_Buff_Speed = "UI_IngameStatusIcon_04";
    static constexpr const char* Icon_Buff_Wisdom = "UI_IngameStatusIcon_05";
    static constexpr const char* Icon_Buff_Luck = "UI_IngameStatusIcon_06";
    static constexpr const char* Icon_Buff_Max_Hp = "UI_IngameStatusIcon_07";
    static constexpr const char* Icon_Buff_AttackSpeed = "UI_IngameStatusIcon_23";
    static constexpr const char* Icon_DeBuff_Attack = "UI_IngameStatusIcon_08";
    static constexpr const char* Icon_DeBuff_Defense = "UI_IngameStatusIcon_09";
    static constexpr const char* Icon_DeBuff_Speed = "UI_IngameStatusIcon_10";
    static constexpr const char* Icon_DeBuff_Wisdom = "UI_IngameStatusIcon_11";
    static constexpr const char* Icon_DeBuff_Luck = "UI_IngameStatusIcon_12";
    static constexpr const char* Icon_DeBuff_Max_Hp = "UI_IngameStatusIcon_13";
    static constexpr const char* Icon_DeBuff_Poison = "UI_IngameStatusIcon_14";
    static constexpr const char* Icon_DeBuff_Burn = "UI_IngameStatusIcon_15";
    static constexpr const char* Icon_DeBuff_SealedSkill = "UI_IngameStatusIcon_16";
    static constexpr const char* Icon_DeBuff_Paralysis = "UI_IngameStatusIcon_17";
    static constexpr const char* Icon_DeBuff_Sleep = "UI_IngameStatusIcon_18";
    static constexpr const char* Icon_DeBuff_Stun = "UI_IngameStatusIcon_19";
    static constexpr const char* Icon_DeBuff_Frozen = "UI_IngameStatusIcon_20";
    static constexpr const char* Icon_DeBuff_Charm = "UI_IngameStatusIcon_21";
    static constexpr const char* Icon_DeBuff_Confusion = "UI_IngameStatusIcon_22";
    static constexpr const char* Icon_DeBuff_SurveyPointUp = "UI_IngameStatusIcon_24";
};

struct InGameObjectName {
    static constexpr const char* CoinGroup = "CoinGroup";
    static constexpr const char* BreakableGroup = "BreakableGroup";
    static constexpr const char* HideController = "HideController";
    static constexpr const char* HideDiscoveryEffect = "HideDiscoveryEffect";
};

// The @ belongs to the label and has to be part of any text compared with it.
struct BuiltinObjectLabel {
    static constexpr const char* Player = "@Player";
    static constexpr const char* Leader = "@Leader";
    // Filled with 2, for example, this gives "@Player_2".
    static constexpr const char* PlayerIndividual_Format = "@Player_{0}";
};

struct VolueResources {
    static constexpr const char* VolumePath = "Prefabs/Common/Volume/";
    static constexpr const char* BossAppearance = "BossAppearanceRadialBlurAnimator";
    static constexpr const char* SkillCutin = "SkillCutin_RadialBlur";
    // The same as VolumePath followed by BossAppearance, with a $ in front. It is written out in
    // full, so a new folder or name has to be entered in both places; the same holds for
    // Volume_SkillCutin.
    static constexpr const char* Volume_BossAppearance =
        "$Prefabs/Common/Volume/BossAppearanceRadialBlurAnimator";
    static constexpr const char* Volume_SkillCutin = "$Prefabs/Common/Volume/SkillCutin_RadialBlur";
};

// The names are bare: ResourcePath and TrainingGround together give
// "Prefabs/Training/TrainingGround".
struct TrainingResoureces {
    static constexpr const char* ResourcePath = "Prefabs/Training/";
    static constexpr const char* DirectionStage = "DirectionStage";
    static constexpr const char* DirectionStageSkillUp = "DirectionStageSkillUp";
    static constexpr const char* TrainingGround = "TrainingGround";
};

struct ClueResoureces {
    // The slot takes the ending of the icon's name, which can differ from the constant's:
    // "SharpClaw" gives Claw, and "BigMoneyRumor" gives Money.
    static constexpr const char* Icon_Base = "UI_ClueIcon_{0}";
    static constexpr const char* UnknownLand = "UI_ClueIcon_UnknownLand";
    static constexpr const char* Claw = "UI_ClueIcon_SharpClaw";
    static constexpr const char* Footprints = "UI_ClueIcon_ManyFootprints";
    static constexpr const char* Treasure = "UI_ClueIcon_TreasureSmell";
    static constexpr const char* Money = "UI_ClueIcon_BigMoneyRumor";
    static constexpr const char* Sign = "UI_ClueIcon_BigEnemySign";
    static constexpr const char* Trace = "UI_ClueIcon_UnknownTrace";
    static constexpr const char* LoopHole = "UI_ClueIcon_LoopHole";
    // Does not fit the pattern of Icon_Base, and neither do the two silhouettes below, so these
    // need their constants.
    static constexpr const char* Coin = "UI_CoinRush";
    static constexpr const char* Book = "UI_ClueIcon_ExpBook";
    static constexpr const char* Hammer = "UI_ClueIcon_ExpHammer";
    static constexpr const char* UnregisteredSilhouette = "UI_UnregisteredSilhouette";
    static constexpr const char* UnregisteredItemSilhouette = "UI_UnregisteredItemSilhouette";
};

// The endings are short forms, such as LUK for Icon_Luck, so an icon's name cannot be derived from
// the name of its constant.
struct ExplorerTrainingResource {
    static constexpr const char* Icon_Hp = "UI_Icon_HP";
    static constexpr const char* Icon_Attack = "UI_Icon_ATK";
    static constexpr const char* Icon_Defense = "UI_Icon_DEF";
    static constexpr const char* Icon_Luck = "UI_Icon_LUK";
};

struct GachaResources {
    static constexpr const char* BackGroundResourcePath = "Prefabs/Gacha/";
    static constexpr const char* EffectResourcePath = "Prefabs/Effects/OutGame/Gacha/";
    // A complete path under Prefabs/UIEffect, so EffectResourcePath must not be put before it.
    static constexpr const char* GachaCutInModelEffect =
        "Prefabs/UIEffect/OutGame/Gacha_CutIn/UI_Eff_Gacha_Trail_2";
};

}  // namespace game
