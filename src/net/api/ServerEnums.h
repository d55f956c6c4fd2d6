/*
 * Lists the kinds of things in the server's data and gives small constexpr predicates and mappings
 * over them. Each function depends on its argument alone, so they work in constant expressions and
 * need no setup. Some name the values they accept and others work by exclusion, which decides what
 * happens to a value added later.
 */
#pragma once

#include "framework/settings/GameEnums.h"

// Enumerations of the server's data, with the questions that screens and use cases ask of them.
namespace game::net {

ENUM(EnumActionLogType, None, Login, DiscoverArea, ClearDungeon, ClearArea, FriendshipPoint, ClearBossQuest,
     ClearLotEnemyQuest, ClearLotCoinQuest, MaxCharacterRank, MaxOrnamentRank, ClearLotBreakableQuest,
     ClearTreasureQuest, MaxCharacterLevel, MaxOrnamentLevel, ManualQuestShareable, ManualQuestShared,
     AutoQuestShared, AddPictureBookCharacter, AddPictureBookOrnament, PictureBookAreaComplete,
     FriendBattlePlayed, ClearRaidQuest, DuelBattlePlayed);
ENUM(EnumDungeonType, Main, BossQuest, LotCoinQuest, LotBreakableQuest, LotEnemyQuest, TreasureQuest,
     SearchQuest, FreeQuest, TravelerQuest, RaidQuest);
ENUM(EnumItemType, FreeDiamond, PaidDiamond, Coin, Stamina, Ticket, Map, SurveyMedal, Character, Ornament,
     GachaTicket, EventTicket, GachaMileagePoint, EventItem);
ENUM(EnumItemGroupType, Character, Ornament, Item);
ENUM(EnumLandmarkType, Fixed, Lot);
ENUM(EnumTrainingType, Normal, LevelUp, RankUp);

// A cleared quest that can be shared with friends.
constexpr bool IsShareQuestLog(EnumActionLogType type) {
    using enum EnumActionLogType;
    // The accepted values are listed one by one, so a new quest log is not shareable until it is
    // added here. ClearRaidQuest gives true; ClearDungeon and ManualQuestShared give false.
    return type == ClearBossQuest || type == ClearLotEnemyQuest || type == ClearLotCoinQuest ||
           type == ClearLotBreakableQuest || type == ClearTreasureQuest || type == ClearRaidQuest;
}

constexpr bool IsFreeOrSearchQuest(EnumDungeonType type) {
    return type == EnumDungeonType::SearchQuest || type == EnumDungeonType::FreeQuest;
}

constexpr bool IsCharacter(EnumItemType itemType) { return itemType == EnumItemType::Character; }
constexpr bool IsOrnament(EnumItemType itemType) { return itemType == EnumItemType::Ornament; }
// Defined by exclusion: Coin, Stamina and GachaTicket are items, and so is a value added to
// EnumItemType later.
constexpr bool IsItem(EnumItemType itemType) { return !IsCharacter(itemType) && !IsOrnament(itemType); }
// Character and Ornament have groups of their own; the other values fall to Item, so EventTicket
// gives Item.
constexpr EnumItemGroupType ItemGroup(EnumItemType itemType) {
    return IsCharacter(itemType)  ? EnumItemGroupType::Character
           : IsOrnament(itemType) ? EnumItemGroupType::Ornament
                                  : EnumItemGroupType::Item;
}
// Makes the same three-way split as ItemGroup; a new group needs a branch in both, or icon and
// group disagree.
constexpr UIIconType IconType(EnumItemType itemType) {
    return IsCharacter(itemType)  ? UIIconType::Character
           : IsOrnament(itemType) ? UIIconType::Ornament
                                  : UIIconType::Item;
}

// Tests for one value, as does IsLotType. With a third landmark type both could be false, so
// neither may stand for the negation of the other.
constexpr bool IsFixedType(EnumLandmarkType type) { return type == EnumLandmarkType::Fixed; }
constexpr bool IsLotType(EnumLandmarkType type) { return type == EnumLandmarkType::Lot; }

constexpr bool IsNormalType(EnumTrainingType type) { return type == EnumTrainingType::Normal; }
constexpr bool IsLevelUpType(EnumTrainingType type) { return type == EnumTrainingType::LevelUp; }
constexpr bool IsRankUpType(EnumTrainingType type) { return type == EnumTrainingType::RankUp; }
// True for LevelUp and RankUp, false for Normal.
constexpr bool IsResourceType(EnumTrainingType type) { return IsLevelUpType(type) || IsRankUpType(type); }

}  // namespace game::net
