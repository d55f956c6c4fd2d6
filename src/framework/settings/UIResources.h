#pragma once

#include <string>
#include <string_view>

#include "framework/settings/GameEnums.h"

namespace game {

// Where the pictures and parts of the screens are.
struct UIResources {
    static constexpr const char* ResourcePath = "Prefabs/UI/";
    static constexpr const char* CommonResourcePath = "Prefabs/UI/Common/";
    static constexpr const char* OutGameResourcePath = "Prefabs/UI/OutGame/";
    static constexpr const char* InGameResourcePath = "Prefabs/UI/InGame/";
    static constexpr const char* InGameBattleResourcePath = "Prefabs/UI/InGame/Battle/";
    static constexpr const char* InGameFriendBattleResourcePath = "Prefabs/UI/InGame/FriendBattle/";
    static constexpr const char* ResourceEffectPath = "Prefabs/UIEffect/";
    static constexpr const char* OutGameEffectResourcePath = "Prefabs/UIEffect/OutGame/";
    static constexpr const char* IconPath = "Image/";
    static constexpr const char* TeamNumIconPath = "Image/TeamNumIcon/";
    static constexpr const char* RangeIconPath = "Image/RangeIcon/";
    static constexpr const char* CharacterIconPath = "Image/CharacterIcon/";
    static constexpr const char* OrnamentIconPath = "Image/PartsIcon/";
    static constexpr const char* ElementIconPath = "Image/PlaceIcon/";
    static constexpr const char* RarityIconPath = "Image/RarityIcon/";
    static constexpr const char* RarityLargeIconPath = "Image/RarityIconL/";
    static constexpr const char* ShopIconPath = "Image/Shop/";
    static constexpr const char* StatusDetailBGPath = "Image/Card/";
    static constexpr const char* StatusDetailFramePath = "Image/Card/Rarity/";
    static constexpr const char* StatusDetailNameBGPath = "Image/CardNameBase/";
    static constexpr const char* TrainingBlankPath = "Image/TrainingBlank/";
    static constexpr const char* CubeIconPath = "Image/CubeIcon/";
    static constexpr const char* SurveyPointIconPath = "Image/SurveyPointIcon/";
    static constexpr const char* FriendRecordIconPath = "Image/FriendRecord/";
    static constexpr const char* InGameStatusIconPath = "Image/IngameStatusIcon/";
    static constexpr const char* AreaListBgPath = "Image/AreaListBg/";
    static constexpr const char* AreaIconSPath = "Image/AreaIconS/";
    static constexpr const char* BonusIconSPath = "Image/BonusIconS/";
    static constexpr const char* VignetteIconPath = "Image/VignetteIcon/";
    static constexpr const char* ItemIconPath = "Image/ItemIcon/";
    static constexpr const char* ResultIconPath = "Image/ResultStamp/";
    static constexpr const char* ClueIconPath = "Image/ClueIcon/";
    static constexpr const char* CommonIconPath = "Image/Common/";
    static constexpr const char* MissionCategoryTypeIconPath = "Image/MissionIcon/";
    static constexpr const char* TutorialFunctionReleaseIconPath = "Image/Tutorial/";
    static constexpr const char* SearchBonusBuffIconPath = "Image/GetStarBuffIcon/";
    static constexpr const char* SeaDangerLevelIconPath = "Image/SeaDangerLevel/";
    static constexpr const char* SeaDangerLevelInformationPath = "Image/InformationSpeechBubble/";
    static constexpr const char* SeaDangerLevelIconCommonName = "UI_SeaDangerLevel";
    static constexpr const char* InformationSpeechBubbleCommonName = "UI_InformationSpeechBubble";
    static constexpr const char* RotationDuelBattleBanner = "Image/BattleArenaBanner/";
    static constexpr const char* RotationDuelBattleButton = "Image/BattleArenaButton/";
    static constexpr const char* SevenDayMissionIcon = "Image/7DayMissonButton/";
    static constexpr const char* DefeatAttributeBannerName = "other/UI_Defeat_Attribute-000001.png";
    static constexpr const char* MaterialPath = "Materials/";
    static constexpr const char* UnknownHabitIconId = "UI_AreaIconS_00_00";

    struct Atlas {
        static constexpr const char* OutGame = "Atlas/OutGame";
        static constexpr const char* Common = "Atlas/Common";
    };
    struct Common {
        static constexpr const char* CoinIconPath = "Image/ItemIcon/Item_02_000000[Item_02_000000]";
        static constexpr const char* DiamondIconName = "Item_00_000000";
        static constexpr const char* StaminaIconName = "Item_03_000000";
        static constexpr const char* CoinIconName = "Item_02_000000";
        static constexpr const char* EventKeyIconName = "Item_10_duel_ticket";
    };
    struct MissionCategoryTypeIconName {
        static constexpr const char* IconName_Tutorial = "UI_MissionIconTutorial";
        static constexpr const char* IconName_Survey = "UI_MissionIconBinoculars";
        static constexpr const char* IconName_Destroy = "UI_MissionIconSubjugation";
        static constexpr const char* IconName_Challenge = "UI_MissionIconChallenge";
        static constexpr const char* IconName_Training = "UI_MissionIconTraining";
        static constexpr const char* IconName_Friend = "UI_MissionIconFriend";
        static constexpr const char* IconName_Player = "UI_MissionIconPlayer";
        static constexpr const char* IconName_PictureBook = "UI_MissionIconPictorialBook";
        static constexpr const char* IconName_Shop = "UI_MissionIconShop";
    };
    struct Element {
        static constexpr const char* IconName_Base = "UI_PlaceIcon";
        static constexpr const char* IconName_Color_Format = "UI_PlaceIconColor{0}";
        static constexpr const char* IconName_Mono_Format = "UI_PlaceIcon{0}";
    };

    // Ranks begin with 1 and look alike from 4 on; there is no name below 1.
    struct Rank {
        static constexpr const char* Frame_Format = "CharacterIcon_Rarity{0}";
        static constexpr const char* Cube_Format = "UI_Itm_CommonCube_{0}";

        static std::string GetResName(std::string_view format, int rank);
        static std::string GetFrameResName(int rank) { return GetResName(Frame_Format, rank); }
        static std::string GetCubeResName(std::string_view format, int rank);
        static std::string GetCubeResName(int rank) { return GetCubeResName(Cube_Format, rank); }
    };
    // Rarities are 0 to 3; others have no name.
    struct Rarity {
        static constexpr const char* IconName_Format = "UI_RarityIcon{0}";
        static constexpr const char* LargeIconName_Format = "UI_RarityIconL_{0}";
        static constexpr const char* Frame_Format = "CharacterIcon_Rarity{0}";
        static constexpr const char* NameBG_Format = "UI_StatusNameBase{0}";

        static std::string GetResName(std::string_view format, int rarity);
        static std::string GetIconResName(int rarity) { return GetResName(IconName_Format, rarity); }
        static std::string GetLargeIconResName(int rarity) {
            return GetResName(LargeIconName_Format, rarity);
        }
        static std::string GetFrameResName(int rarity) { return GetResName(Frame_Format, rarity); }
    };

    // Icons are sprites of the same name as their asset: "Image/ItemIcon/Item[Item]".
    struct IconHelper {
        static std::string ConvertSpriteAssetPath(std::string_view folder, std::string_view name);
        static std::string GetCharacterIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(CharacterIconPath, name);
        }
        static std::string GetOrnamentIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(OrnamentIconPath, name);
        }
        static std::string GetItemIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(ItemIconPath, name);
        }
        static std::string GetTeamNumIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(TeamNumIconPath, name);
        }
        static std::string GetRangeIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(RangeIconPath, name);
        }
        static std::string GetElementIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(ElementIconPath, name);
        }
        static std::string GetRarityIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(RarityIconPath, name);
        }
        static std::string GetRarityLargeIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(RarityLargeIconPath, name);
        }
        static std::string GetShopIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(ShopIconPath, name);
        }
        static std::string GetStatusDetailBGPath(std::string_view name) {
            return ConvertSpriteAssetPath(StatusDetailBGPath, name);
        }
        static std::string GetStatusDetailFramePath(std::string_view name) {
            return ConvertSpriteAssetPath(StatusDetailFramePath, name);
        }
        static std::string GetStatusDetailNameBGPath(std::string_view name) {
            return ConvertSpriteAssetPath(StatusDetailNameBGPath, name);
        }
        static std::string GetCubeIconAssetPath(std::string_view name) {
            return ConvertSpriteAssetPath(CubeIconPath, name);
        }
        static std::string GetSurveyPointIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(SurveyPointIconPath, name);
        }
        static std::string GetFriendIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(FriendRecordIconPath, name);
        }
        static std::string GetInGameStatusIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(InGameStatusIconPath, name);
        }
        static std::string GetAreaListBgPath(std::string_view name) {
            return ConvertSpriteAssetPath(AreaListBgPath, name);
        }
        static std::string GetAreaIconSPath(std::string_view name) {
            return ConvertSpriteAssetPath(AreaIconSPath, name);
        }
        static std::string GetBonusIconSPath(std::string_view name) {
            return ConvertSpriteAssetPath(BonusIconSPath, name);
        }
        static std::string GetResultItemIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(ResultIconPath, name);
        }
        static std::string GetClueIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(ClueIconPath, name);
        }
        static std::string GetCommonIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(CommonIconPath, name);
        }
        static std::string GetMissionCategoryTypeIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(MissionCategoryTypeIconPath, name);
        }
        static std::string GetFunctionReleaseIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(TutorialFunctionReleaseIconPath, name);
        }
        static std::string GetSearchBonusBuffIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(SearchBonusBuffIconPath, name);
        }
        static std::string Get7DayMissonButtonIconPath(std::string_view name) {
            return ConvertSpriteAssetPath(SevenDayMissionIcon, name);
        }
        static std::string GetDifficultyLevelIconPath(int level);
        static std::string GetInformationBubblePath(int level);
    };

    static std::string GetElementResName(std::string_view resName, EnumElementType element);
    static std::string GetElementName(EnumElementType element);
    static std::string GetDuelBattleIconName(EnumElementType element);
};

}  // namespace game
