/*
 * Holds the data of log lines, built by combining small bases. ILogAdventureModel is the root that
 * gives a line its id and time, and each concrete kind adds the bases for what it can show, such
 * as an area, a friend or a sharable quest. Code that holds a line by its root can cast across to
 * one of those bases and treat several kinds alike.
 */
#pragma once

#include <string>

#include "data/records/ActionLog.h"
#include "framework/settings/GameEnums.h"

// The lines of the adventure log, one class for each kind. What several kinds have in common is a base of
// theirs, which a dynamic_cast finds.
namespace game::remote {

// The virtual destructor allows deleting a line through this base and makes it polymorphic, which
// dynamic_cast needs as its starting point. It also keeps the lines from being aggregates, so
// their fields are set one by one.
struct ILogAdventureModel {
    virtual ~ILogAdventureModel() = default;
    std::string ActionId;
    DateTimeOffset CreateSeverAt;
};

// Like the other bases below, this has no virtual function. A dynamic_cast can reach it from
// ILogAdventureModel but cannot start from it, and a line must not be deleted through it.
struct ILogAdventureFriendModel {
    std::string FriendName;
};

struct ILogAdventureAreaInfoModel {
    int AreaNo = 1;
    std::string AreaName;
};

struct ILogAdventureDungeonModel {
    int DungeonNo = 1;
};

struct ILogAdventureFriendshipPointModel {
    int FriendshipPoint = 0;
};

// A quest that can be shared, or brought back onto the map.
struct ILogAdventureSharableRewardQuestModel {
    // The empty braces set the enum to its zero value until a mapper or caller assigns one.
    data::EnumElementType AreaElementType{};
    int AreaRank = 0;
    int AreaNo = 1;
    std::string AreaName;
    std::string UserDungeonId;
    std::string QuestCategoryName;
    std::string ShareableId;
    data::EnumShareQuestButtonType ShareQuestButtonType{};
    DateTimeOffset AvailableAt;
    int DifficultyLevel = 1;
};

// A character or an ornament.
struct ILogAdventureVignetteModel {
    LogAdventureDef::RewardType Type{};
    std::string UniqueId;
    std::string Name;
    int Rarity = 1;
    int Rank = 0;
    data::EnumElementType ElementType{};
    bool ColorFlag = false;
    int DifficultyLevel = 1;
};

struct LoginAdventureModel : ILogAdventureModel {};
struct LogAdventureAreaInfoModel : ILogAdventureModel, ILogAdventureAreaInfoModel {};  // found
// Has the same bases as LogAdventureAreaInfoModel, so only the concrete type tells a found area
// from a cleared one.
struct ClearAreaLogAdventureModel : ILogAdventureModel, ILogAdventureAreaInfoModel {};
struct ClearDungeonLogAdventureModel : ILogAdventureModel,
                                       ILogAdventureAreaInfoModel,
                                       ILogAdventureDungeonModel {};
struct FriendshipPointLogAdventureModel : ILogAdventureModel,
                                          ILogAdventureFriendshipPointModel,
                                          ILogAdventureFriendModel {};
struct FriendBattleAdventureModel : ILogAdventureModel, ILogAdventureFriendModel {};
// Here too the type alone separates a duel from a friend battle.
struct DuelBattleAdventureModel : ILogAdventureModel, ILogAdventureFriendModel {};

struct ClearBossQuestLogAdventureModel : ILogAdventureModel, ILogAdventureSharableRewardQuestModel {
    std::string BossUniqueId;
};
struct ClearLotEnemyQuestLogAdventureModel : ILogAdventureModel, ILogAdventureSharableRewardQuestModel {
    std::string EnemyUniqueId;
};
struct ClearLotCoinQuestLogAdventureModel : ILogAdventureModel, ILogAdventureSharableRewardQuestModel {};
struct ClearLotEventItemQuestLogAdventureModel : ILogAdventureModel, ILogAdventureSharableRewardQuestModel {
    std::string ItemId;  // that the harvest festival dropped
};
struct ClearLotBreakableQuestLogAdventureModel : ILogAdventureModel, ILogAdventureSharableRewardQuestModel {
    std::string OrnamentUniqueId;
};
struct ClearTreasureQuestLogAdventureModel : ILogAdventureModel, ILogAdventureSharableRewardQuestModel {
    std::string OrnamentUniqueId;
};
// BossUniqueId appears here and in ClearBossQuestLogAdventureModel without a common base, so
// reading it takes a cast to the exact kind. The same holds for OrnamentUniqueId in the two kinds
// above.
struct ClearRaidQuestLogAdventureModel : ILogAdventureModel, ILogAdventureSharableRewardQuestModel {
    std::string BossUniqueId;
};

struct MaxCharacterRankLogAdventureModel : ILogAdventureModel, ILogAdventureVignetteModel {
    // Type is inherited and so has to be set in the constructor body. Code that sees only
    // ILogAdventureVignetteModel can then tell a character from an ornament.
    MaxCharacterRankLogAdventureModel() { Type = LogAdventureDef::RewardType::Character; }
};
struct MaxOrnamentRankLogAdventureModel : ILogAdventureModel, ILogAdventureVignetteModel {
    MaxOrnamentRankLogAdventureModel() { Type = LogAdventureDef::RewardType::Ornament; }
};

}  // namespace game::remote
