#pragma once

#include "data/records/UserFormation.h"

// Events: rankings and duels, and the rewards of battles against friends.
namespace game::data {

// How a battle has changed the player's score.
struct EventRanking {
    int BeforeScore = 0;
    int AfterScore = 0;
    int NextGoalScore = 0;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;

    int ReceiveScore() const { return AfterScore - BeforeScore; }
    bool IsProgressUp() const { return BeforeScore < AfterScore; }
    bool IsProgressDown() const { return AfterScore < BeforeScore; }
    FIELDS(EventRanking, BeforeScore, AfterScore, NextGoalScore, BeforeLeagueId, AfterLeagueId)
};

// A line of a ranking.
struct EventScore {
    std::string UserId;
    std::string Name;
    std::string IconCharacterId;
    double IconCharacterRank = 0;
    bool IconCharacterColorFlag = false;
    std::optional<double> Ranking;
    std::string LeagueId;
    double Score = 0;
    bool IsBanned = false;
    FIELDS(EventScore, UserId, Name, IconCharacterId, IconCharacterRank, IconCharacterColorFlag, Ranking,
           LeagueId, Score, IsBanned)
};

struct EventSeasonReward {
    std::string EventSummaryId;
    std::string LeagueId;
    int Ranking = 0;
    FIELDS(EventSeasonReward, EventSummaryId, LeagueId, Ranking)
};

// The rotation duel's season, and the one after it.
struct RotationPvpScheduleParameter {
    std::string AutoNumberingEventId;
    DateTime StartAt;
    DateTime EndAt;
    DateTime AggregateStartAt;
    DateTime AggregateEndAt;
    DateTime NextStartAt;
    DateTime NextEndAt;
    DateTime NextAggregateStartAt;
    DateTime NextAggregateEndAt;

    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    DateTimeOffset AggregateStartAtOffset() const { return Utc(AggregateStartAt); }
    DateTimeOffset AggregateEndAtOffset() const { return Utc(AggregateEndAt); }
    DateTimeOffset NextStartAtOffset() const { return Utc(NextStartAt); }
    DateTimeOffset NextEndAtOffset() const { return Utc(NextEndAt); }
    DateTimeOffset NextAggregateStartAtOffset() const { return Utc(NextAggregateStartAt); }
    DateTimeOffset NextAggregateEndAtOffset() const { return Utc(NextAggregateEndAt); }
    FIELDS(RotationPvpScheduleParameter, AutoNumberingEventId, StartAt, EndAt, AggregateStartAt,
           AggregateEndAt, NextStartAt, NextEndAt, NextAggregateStartAt, NextAggregateEndAt)
};

struct DuelBattleOpponentDetail {
    std::optional<EnumDuelBattleOpponentType> OpponentType;
    std::string UserId;
    std::string Name;
    std::optional<UserFriendFormation> Formation;
    std::string LeagueId;
    int Score = 0;
    int AddScore = 0;
    int DifficultyLevel = 0;
    int ExplorerPowerRank = 0;
    std::optional<int> Ranking;
    FIELDS(DuelBattleOpponentDetail, OpponentType, UserId, Name, Formation, LeagueId, Score, AddScore,
           DifficultyLevel, ExplorerPowerRank, Ranking)
};

struct FriendBattleReward {
    std::optional<EnumFriendBattleResultType> ResultType;
    std::string Id;
    DateTime StartAt;
    DateTime EndAt;
    std::string RewardReactionId;
    int64_t ReleaseKey = 0;

    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(FriendBattleReward, ResultType, Id, StartAt, EndAt, RewardReactionId, ReleaseKey)
};

struct FriendBattleChallengerReward {
    std::optional<EnumItemType> ItemType;
    std::string Id;
    std::string ItemId;
    int ItemNum = 0;
    std::string VignetteDeliveryParameterId;
    FIELDS(FriendBattleChallengerReward, ItemType, Id, ItemId, ItemNum, VignetteDeliveryParameterId)
};

// Duels that were interrupted.
struct UnfinishedPlayDuelBattle {
    std::optional<EnumDungeonResumeType> ResumeType;
    std::string EventSummaryId;
    std::string Name;
    FIELDS(UnfinishedPlayDuelBattle, ResumeType, EventSummaryId, Name)
};

struct UnfinishedPlayRotationPvp {
    std::optional<EnumDungeonResumeType> ResumeType;
    std::string AutoNumberingEventId;
    int ResumeCount = 0;
    std::string Name;
    FIELDS(UnfinishedPlayRotationPvp, ResumeType, AutoNumberingEventId, ResumeCount, Name)
};

}  // namespace game::data
