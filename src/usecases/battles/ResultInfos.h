/*
 * Plain records that carry a battle's outcome from the battle to the result screens. The friend
 * and duel records pair the model of the battle's end with the same InGamePvPResultInfo, which
 * lists both parties; the raid record stands alone and holds scores, coins and new acquisitions.
 * The result params are built from these, so a value needed on a result screen has to be put in
 * here first.
 */
#pragma once

#include "data/records/DungeonPlay.h"
#include "framework/settings/GameEnums.h"
#include "platform/object/Object.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "remote/worldmap/WorldMapModels.h"
#include "world/map/BattleEndModels.h"

namespace game {
struct ISceneTransition;
}
namespace game::ui {
class RZUIViewController;
}

// What a battle's end hands over to the result screens on the world map.
namespace game::usecases {

// Plays later what celebrates new acquisitions.
struct INewGetLazyDiscoveryPlayer {
    virtual ~INewGetLazyDiscoveryPlayer() = default;
    // The strings and the token come by value, so an implementation written as a coroutine keeps
    // its own copies across suspensions.
    virtual Task<> PlayDiscovery(Ptr<ui::RZUIViewController> viewController,
                                 DioramaPlacementType dioramaPlacementType, std::string uniqueId,
                                 CancellationToken token) = 0;
};

// A character's places in its party, from 0. One without a score comes last.
struct InGamePvPResultCharacterDamageRank {
    int AttackRank = 0;
    int64_t AttackScore = 0;
    int ReceiveRank = 0;
    int64_t ReceiveScore = 0;

    // Only declared here, because the struct is still incomplete inside its own body. The
    // definition below is inline, so that several sources can include the header.
    static const InGamePvPResultCharacterDamageRank NoScore;
};
inline const InGamePvPResultCharacterDamageRank InGamePvPResultCharacterDamageRank::NoScore{};

// The order of the fields matters: Unhurt in ResultParams.cpp fills them by position.
struct InGamePvPResultCharacterInfo {
    EnumElementType ElementType{};
    std::string CharacterId;
    int Rank = 0;
    int64_t Hp = 0;
    int64_t MaxHp = 0;
    bool IsColorDiff = false;
    int Rarity = 0;
    InGamePvPResultCharacterDamageRank DamageRank;
};

struct InGamePvPResultInfo {
    Ptr<ISceneTransition> Transition;  // out of the battle
    std::vector<InGamePvPResultCharacterInfo> PlayerCharacters;
    std::vector<InGamePvPResultCharacterInfo> FriendCharacters;
    // The type is written with its namespace because the member takes the same name and hides it
    // inside the struct.
    game::GameOverType GameOverType{};
    // Passed on to the friend battle's result; the duel's result has no field for it.
    game::GameOverJudgeType GameOverJudgeType{};
    std::string FriendName;
};

struct InGameFriendBattleResultInfo {
    world::FriendBattleEndInfoModel FriendBattleEndInfoModel;
    usecases::InGamePvPResultInfo InGamePvPResultInfo;
};

struct InGameDuelBattleResultInfo {
    world::DuelBattleEndInfoModel DuelBattleEndInfoModel;
    usecases::InGamePvPResultInfo InGamePvPResultInfo;
};

struct InGameRaidResultInfo {
    Ptr<ISceneTransition> Transition;
    data::UserDungeon UserDungeon;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    game::GameOverJudgeType GameOverJudgeType{};
    // An empty score is not the same as 0: RaidResultParam shows both as 0, but HasRanking tells
    // them apart.
    std::optional<int> BeforeScore;
    std::optional<int> AfterScore;
    std::optional<int> NextGoalScore;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    // When either of these two counts is empty, RaidResultParam uses Coin in its place.
    std::optional<int> EventItemBaseCount;    // before bonuses
    std::optional<int> EventItemObtainCount;  // with them
    float EndTime = 0;
    std::string CoinItemId;  // of the event
    int Coin = 0;
    int64_t Damage = 0;
    std::vector<std::string> NewAcquiredIds;
    std::vector<data::EventScore> EventScores;
    std::shared_ptr<INewGetLazyDiscoveryPlayer> LazyDiscoveryPlayer;
};

}  // namespace game::usecases
