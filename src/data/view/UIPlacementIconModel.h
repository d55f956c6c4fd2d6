#pragma once

#include <functional>
#include <memory>

#include "data/records/Enumerations.h"
#include "data/records/Times.h"
#include "data/user/StatusCalculators.h"
#include "framework/settings/GameEnums.h"

namespace game::data {

struct UserCharacter;
struct UserOrnament;

enum class IconViewType { None, Level, Amount };  // what stands in the icon's corner

// The small square icon of a character, ornament or item, as lists, their sorting and the status panels use
// it.
struct UIPlacementIconModel {
    data::IconViewType IconViewType = data::IconViewType::None;
    std::string UniqueId;  // of an owned copy
    int Rarity = 0;
    int Rank = 0;
    int64_t Amount = 0;
    std::string MasterId;
    int LibraryNo = 0;
    std::string IconName;
    game::UIIconType UIIconType = game::UIIconType::Character;
    EnumElementType Element = EnumElementType::Unknown;
    EnumTrainingType MaterialType = EnumTrainingType::Normal;
    bool IsElementVisible = true;
    int Level = 0;
    bool IsUsed = false;
    bool IsSelected = false;
    bool IsGrayOut = false;
    bool DontSelectWhenFavorite = false;
    bool IsShowDetail = false;  // its detail is open
    bool IsChecked = false;
    bool IsUndiscovered = false;
    bool IsShowInfo = true;
    bool IsShowAmount = false;
    bool IsShowRank = false;
    bool IsSelectGachaDiscovered = false;
    std::function<bool()> GetIsFormationMemberFunc;
    int Order = 0;  // given by the screen
    std::string TribeId;
    std::string StyleId;
    int Color = 0;  // 1 for a colour variant
    int64_t Exp = 0;
    DateTimeOffset CreatedAt;
    bool Favorite = false;
    bool IsDiscovery = false;         // newly acquired
    bool IsUnlockPopDungeon = false;  // its rise in rank has opened dungeons
    bool IsLevelMax = false;
    bool IsFix = false;
    bool IsNew = false;
    bool IsEventBonus = false;
    std::string EventBonusRateString;
    std::string EventBonusIconName;
    double EventBonusRate = 0;
    bool EnableTap = true;
    int LowEncounterDifficultyLevel = 1;
    bool CanRankUp = false;
    bool CanLevelUp = false;
    bool IsColorDiff = false;
    bool CanUseMaterialForRankUp = true;

    UIPlacementIconModel() = default;
    // So many of something.
    UIPlacementIconModel(std::string masterId, game::UIIconType uiIconType, std::string iconName, int amount,
                         int rank = 1, int level = 1, EnumElementType element = EnumElementType::Unknown,
                         bool isColorDiff = false);
    // A character that the player doesn't own.
    UIPlacementIconModel(const Character& character, int rank, int level, int64_t maxHp, int attack,
                         int defense, int speed, int wisdom, int luck, EnumElementType element,
                         bool isColorDiff);
    // Owned copies. The status follows their changes.
    explicit UIPlacementIconModel(std::shared_ptr<const UserCharacter> userCharacter);
    explicit UIPlacementIconModel(std::shared_ptr<const UserOrnament> userOrnament);

    // Computed when asked; 0 without such a thing.
    int64_t HP() const { return Status(StatusType::MaxHP); }
    int Attack() const { return static_cast<int>(Status(StatusType::Attack)); }
    int Defense() const { return static_cast<int>(Status(StatusType::Defence)); }
    int Speed() const { return static_cast<int>(Status(StatusType::Speed)); }
    int Wisdom() const { return static_cast<int>(Status(StatusType::Wisdom)); }
    int Luck() const { return static_cast<int>(Status(StatusType::Luck)); }
    float AttackDistance() const;
    int AttackDistanceType() const;
    int TeamNum() const { return _getTeamNum ? _getTeamNum() : 0; }  // places for characters on its board

    bool IsFormationMember() const { return GetIsFormationMemberFunc && GetIsFormationMemberFunc(); }
    game::DioramaPlacementType DioramaPlacementType() const {
        return SettingConverter::ConvertToDioramaPlacementType(UIIconType);
    }
    EnumVignetteItemType VignetteItemType() const {
        return DioramaPlacementType() == game::DioramaPlacementType::Character
                   ? EnumVignetteItemType::Character
                   : EnumVignetteItemType::Ornament;
    }
    bool IsShowFade() const { return IsUsed || IsChecked || IsSelected || IsShowDetail || IsGrayOut; }

private:
    int64_t Status(StatusType type) const { return _getStatus ? _getStatus(type, Level) : 0; }
    void Show(const Character& character);

    std::function<int64_t(StatusType type, int level)> _getStatus;
    std::function<int()> _getTeamNum;
    const Character* _character = nullptr;
};

}  // namespace game::data
