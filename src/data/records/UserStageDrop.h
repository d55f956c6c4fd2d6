#pragma once

#include <memory>
#include <variant>

#include "data/records/BattleLog.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/settings/GameEnums.h"

namespace game::data::mapgen {
struct EnemyVariant;
}

namespace game::data {

// Survey points that were found in a battle, and what gave them.
struct UserStageDropParam_SurveyPoint {
    SurveyPointSourceType SourceType = SurveyPointSourceType::None;
    std::string SourceId;
    EnumSurveyKind Kind = EnumSurveyKind::Unknown;
    EnumElementType ElementType = EnumElementType::Unknown;
    SurveyPointDetail Detail;

    int Point() const { return Detail.Point; }
};

// Something that a battle has yielded, shown before the server gives it to the player. Its records have no
// ids of their own yet.
struct UserStageDrop {
    static constexpr int CoinRank = 1;

    std::string UniqueId;
    std::string DropItemId;  // an enemy, ornament, item or coin
    DropItemType ItemType = DropItemType::Character;
    std::variant<std::monostate, data::UserCharacter, data::UserOrnament, data::UserItem,
                 UserStageDropParam_SurveyPoint>
        Data;

    static const UserStageDrop Empty;
    static std::string GetUniqueId(const std::string& uniqueId);  // a new one for an empty one
    static UserStageDrop Create_Character(data::UserCharacter userCharacter, std::string dropItemId,
                                          const std::string& uniqueId);
    static UserStageDrop Create_Ornament(data::UserOrnament userOrnament, std::string dropItemId,
                                         const std::string& uniqueId);
    static UserStageDrop Create_Item(data::UserItem userItem, std::string dropItemId,
                                     const std::string& uniqueId);
    static UserStageDrop Create_Coin(std::string dropItemId, const std::string& uniqueId);
    static UserStageDrop Create_SurveyPoint(UserStageDropParam_SurveyPoint param);
    // Of what a floor's plan names; none for something that nobody can drop. A character is of the enemy's
    // variant, or else of the enemy that is named.
    static std::optional<UserStageDrop> Create(const std::string& uniqueId,
                                               std::optional<EnumDropItemType> dropItemType,
                                               const std::string& dropItemId, int dropItemRank,
                                               int dropItemCount, const mapgen::EnemyVariant* enemyVariant);

    // What it holds; none when it is something else.
    const data::UserCharacter* UserCharacter() const { return std::get_if<data::UserCharacter>(&Data); }
    const data::UserOrnament* UserOrnament() const { return std::get_if<data::UserOrnament>(&Data); }
    const data::UserItem* UserItem() const { return std::get_if<data::UserItem>(&Data); }
    const UserStageDropParam_SurveyPoint* UserSurveyPoint() const {
        return std::get_if<UserStageDropParam_SurveyPoint>(&Data);
    }

    bool IsCharacter() const { return ItemType == DropItemType::Character && UserCharacter(); }
    bool IsOrnament() const { return ItemType == DropItemType::Ornament && UserOrnament(); }
    bool IsItem() const { return ItemType == DropItemType::Item && UserItem(); }
    bool IsSurveyPoint() const { return ItemType == DropItemType::SurveyPoint && UserSurveyPoint(); }
    bool IsCoin() const { return ItemType == DropItemType::Coin; }
    bool IsCube() const { return ItemType == DropItemType::Character || ItemType == DropItemType::Ornament; }
    bool IsNeedCountCoin() const { return ItemType == DropItemType::Item || ItemType == DropItemType::Coin; }
    bool IsEmpty() const;

    const StageDrop* MasterData() const;  // none for an empty drop
    std::string EffectCubeModelName() const;
    std::string DropEffectName() const;
    std::string BossDropEffectName() const;
    int GetRank() const;
};

}  // namespace game::data
