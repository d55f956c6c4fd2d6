/*
 * Declares the message bodies exchanged for event duels, rotation PvP, raids, harvest festivals
 * and rankings, as plain structs without behaviour. Data goes out in a type ending in PostRequest
 * and comes back in one ending in PostDefaultResponse. Two battle families run side by side:
 * EventDuelBattle requests name their event, where they do so, by EventSummaryId, and
 * EventRotationPvp requests by AutoNumberingEventId. Each struct closes with a FIELDS list holding
 * the type and then its members in declaration order. A macro sees only its arguments, so adding
 * or renaming a member means changing that list too.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/mapgen/MapGenerateParam.h"
#include "data/records/BattleLog.h"
#include "data/records/DungeonPlay.h"
#include "data/records/Enumerations.h"
#include "data/records/Events.h"
#include "data/records/PictureBook.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"

// Events: duels, rankings, festivals.
namespace game::data {

// Carries the outcome of a duel as the caller states it. Time and MaxDamage belong to this family;
// the rotation end request does without them.
struct EventDuelBattleEndPostRequest {
    std::string EventSummaryId;
    // The braces value-initialise the member, so an enum starts at zero. Without them a
    // default-constructed request would hold an indeterminate value.
    EnumDuelBattleOpponentType OpponentType{};
    std::string OpponentUserId;
    EnumFriendBattleResultType ResultType{};
    int Time = 0;
    int MaxDamage = 0;
    // Needs the data:: prefix because the member has the same name as its type: inside the struct,
    // plain BattleLog would change meaning once the member is declared. The optional lets a result
    // be reported with no log.
    std::optional<data::BattleLog> BattleLog;
    FIELDS(EventDuelBattleEndPostRequest, EventSummaryId, OpponentType, OpponentUserId, ResultType, Time,
           MaxDamage, BattleLog)
};

struct EventDuelBattleInfoPostRequest {
    std::string EventSummaryId;
    FIELDS(EventDuelBattleInfoPostRequest, EventSummaryId)
};

struct EventDuelBattleOpponentsPostRequest {
    std::string EventSummaryId;
    FIELDS(EventDuelBattleOpponentsPostRequest, EventSummaryId)
};

// Names neither an event nor a battle, so nothing in the body tells which duel is meant; the
// rotation counterpart does send its event id. FIELDS still receives the type name, followed by no
// members.
struct EventDuelBattleResumePostRequest {
    FIELDS(EventDuelBattleResumePostRequest)
};

// Has an empty body as well. Opponent and result are not stated by the caller, as they are in the
// end request; the response brings the opponent back.
struct EventDuelBattleRetirePostRequest {
    FIELDS(EventDuelBattleRetirePostRequest)
};

struct EventDuelBattleStartPostRequest {
    std::string AreaId;
    // Is a list rather than named coordinates, so the type fixes neither their number nor their
    // order. It starts empty; check the size before indexing.
    std::vector<float> Position;
    std::string BiomeName;
    EnumDuelBattleOpponentType OpponentType{};
    std::string OpponentUserId;
    std::string EventSummaryId;
    std::string UserFormationId;
    std::string SectionId;
    FIELDS(EventDuelBattleStartPostRequest, AreaId, Position, BiomeName, OpponentType, OpponentUserId,
           EventSummaryId, UserFormationId, SectionId)
};

struct EventDuelBattleUpdateOpponentsPostRequest {
    std::string EventSummaryId;
    FIELDS(EventDuelBattleUpdateOpponentsPostRequest, EventSummaryId)
};

struct EventHarvestFestivalInfoPostRequest {
    std::string EventSummaryId;
    FIELDS(EventHarvestFestivalInfoPostRequest, EventSummaryId)
};

struct EventRaidInfoPostRequest {
    std::string EventSummaryId;
    FIELDS(EventRaidInfoPostRequest, EventSummaryId)
};

struct EventRankingInfoPostRequest {
    std::string EventSummaryId;
    FIELDS(EventRankingInfoPostRequest, EventSummaryId)
};

// Carries no event id, unlike the rotation version of this request, so the caller cannot choose an
// event through the body.
struct EventReceiveSeasonRewardPostRequest {
    FIELDS(EventReceiveSeasonRewardPostRequest)
};

// Mirrors the duel end request with a different event key and without the two performance figures.
struct EventRotationPvpEndPostRequest {
    std::string AutoNumberingEventId;
    EnumDuelBattleOpponentType OpponentType{};
    std::string OpponentUserId;
    EnumFriendBattleResultType ResultType{};
    std::optional<data::BattleLog> BattleLog;
    FIELDS(EventRotationPvpEndPostRequest, AutoNumberingEventId, OpponentType, OpponentUserId, ResultType,
           BattleLog)
};

// Is the one rotation request without an AutoNumberingEventId. Its response carries that field, so
// a caller can start here without knowing an id and use the answer to fill in the other requests.
struct EventRotationPvpInfoPostRequest {
    FIELDS(EventRotationPvpInfoPostRequest)
};

struct EventRotationPvpOpponentsPostRequest {
    std::string AutoNumberingEventId;
    FIELDS(EventRotationPvpOpponentsPostRequest, AutoNumberingEventId)
};

struct EventRotationPvpRankingInfoPostRequest {
    std::string AutoNumberingEventId;
    FIELDS(EventRotationPvpRankingInfoPostRequest, AutoNumberingEventId)
};

struct EventRotationPvpReceiveSeasonRewardPostRequest {
    std::string AutoNumberingEventId;
    FIELDS(EventRotationPvpReceiveSeasonRewardPostRequest, AutoNumberingEventId)
};

struct EventRotationPvpResumePostRequest {
    std::string AutoNumberingEventId;
    FIELDS(EventRotationPvpResumePostRequest, AutoNumberingEventId)
};

struct EventRotationPvpRetirePostRequest {
    std::string AutoNumberingEventId;
    FIELDS(EventRotationPvpRetirePostRequest, AutoNumberingEventId)
};

// Has no BiomeName, unlike the duel start request; for rotation events a biome name arrives in the
// info response.
struct EventRotationPvpStartPostRequest {
    std::string AutoNumberingEventId;
    std::string AreaId;
    std::vector<float> Position;
    EnumDuelBattleOpponentType OpponentType{};
    std::string OpponentUserId;
    std::string UserFormationId;
    std::string SectionId;
    FIELDS(EventRotationPvpStartPostRequest, AutoNumberingEventId, AreaId, Position, OpponentType,
           OpponentUserId, UserFormationId, SectionId)
};

struct EventRotationPvpTicketRecoverPostRequest {
    std::string AutoNumberingEventId;
    FIELDS(EventRotationPvpTicketRecoverPostRequest, AutoNumberingEventId)
};

struct EventRotationPvpUpdateOpponentsPostRequest {
    std::string AutoNumberingEventId;
    FIELDS(EventRotationPvpUpdateOpponentsPostRequest, AutoNumberingEventId)
};

struct EventTicketRecoverPostRequest {
    std::string EventSummaryId;
    FIELDS(EventTicketRecoverPostRequest, EventSummaryId)
};

// Brings back the score movement together with the player records that go with the reward. The
// retire response has the same members plus the opponent.
struct EventDuelBattleEndPostDefaultResponse {
    std::optional<FriendBattleChallengerReward> ChallengerReward;
    // Both totals are sent, not the difference: with BeforeScore 1200 and AfterScore 1250, the
    // caller works out a gain of 50. The same subtraction gives a negative number when score was
    // lost.
    int BeforeScore = 0;
    int AfterScore = 0;
    int NextGoalScore = 0;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    // A plain vector cannot tell a list that was not sent from one that was sent empty, so an
    // empty list here says just that there are no entries. The same holds for the other lists in
    // this struct.
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    // Can use the type name without data:: because the member is called something else.
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(EventDuelBattleEndPostDefaultResponse, ChallengerReward, BeforeScore, AfterScore, NextGoalScore,
           BeforeLeagueId, AfterLeagueId, UserCharacters, UserOrnaments, UserItems, UserParameter,
           UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments, ExplorerPowerFundPass)
};

struct EventDuelBattleInfoPostDefaultResponse {
    int Score = 0;
    int NextGoalScore = 0;
    std::string LeagueId;
    // Unset means that no ranking was given, which a plain int would blur with 0. Test it before
    // reading: dereferencing an empty optional is undefined behaviour, and value() throws.
    std::optional<int> Ranking;
    int TicketRecoverCount = 0;
    bool MissionBadge = false;
    FIELDS(EventDuelBattleInfoPostDefaultResponse, Score, NextGoalScore, LeagueId, Ranking,
           TicketRecoverCount, MissionBadge)
};

// Combines the opponent list with the counters and standing, so a caller holding this has the
// score and ranking without the info response.
struct EventDuelBattleOpponentsPostDefaultResponse {
    std::vector<DuelBattleOpponentDetail> Opponents;
    int OpponentUpdateCount = 0;
    int TicketRecoverCount = 0;
    int Score = 0;
    std::optional<int> Ranking;
    FIELDS(EventDuelBattleOpponentsPostDefaultResponse, Opponents, OpponentUpdateCount, TicketRecoverCount,
           Score, Ranking)
};

// Contains all that the start response has, and adds the opponent, the update count and the
// formation id. A caller that starts a duel names the opponent and formation itself, but the empty
// resume request names nothing, so they have to come back here.
struct EventDuelBattleResumePostDefaultResponse {
    std::optional<FriendBattleParam> DuelBattleParam;
    std::optional<DuelBattleOpponentDetail> Opponent;
    int OpponentUpdateCount = 0;
    std::string FormationId;
    std::optional<data::UserParameter> UserParameter;
    // Has 64 bits, as in the start response; copying it into an int could cut off values above
    // 2147483647 where int is 32 bits wide.
    int64_t OpponentLastReceiveExplorerPowerFundPassLevel = 0;
    FIELDS(EventDuelBattleResumePostDefaultResponse, DuelBattleParam, Opponent, OpponentUpdateCount,
           FormationId, UserParameter, OpponentLastReceiveExplorerPowerFundPassLevel)
};

// Matches the end response apart from Opponent, which is added because the retire request does not
// say whom the duel was against.
struct EventDuelBattleRetirePostDefaultResponse {
    std::optional<FriendBattleChallengerReward> ChallengerReward;
    int BeforeScore = 0;
    int AfterScore = 0;
    int NextGoalScore = 0;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    std::optional<DuelBattleOpponentDetail> Opponent;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(EventDuelBattleRetirePostDefaultResponse, ChallengerReward, BeforeScore, AfterScore, NextGoalScore,
           BeforeLeagueId, AfterLeagueId, UserCharacters, UserOrnaments, UserItems, UserParameter, Opponent,
           UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments, ExplorerPowerFundPass)
};

// Is a subset of the resume response, so code that sets up a battle from these three members can
// serve both paths.
struct EventDuelBattleStartPostDefaultResponse {
    std::optional<FriendBattleParam> DuelBattleParam;
    std::optional<data::UserParameter> UserParameter;
    int64_t OpponentLastReceiveExplorerPowerFundPassLevel = 0;
    FIELDS(EventDuelBattleStartPostDefaultResponse, DuelBattleParam, UserParameter,
           OpponentLastReceiveExplorerPowerFundPassLevel)
};

// Returns a UserParameter along with the new list, which the plain opponents response does not, so
// a caller has to take over the player's values here too.
struct EventDuelBattleUpdateOpponentsPostDefaultResponse {
    std::vector<DuelBattleOpponentDetail> Opponents;
    int OpponentUpdateCount = 0;
    std::optional<data::UserParameter> UserParameter;
    FIELDS(EventDuelBattleUpdateOpponentsPostDefaultResponse, Opponents, OpponentUpdateCount, UserParameter)
};

// Makes the score and the next goal optional, where the duel and raid responses use plain ints. A
// Score of 0 and an unset Score are therefore different states, and code shared with those
// responses must handle the unset one.
struct EventHarvestFestivalInfoPostDefaultResponse {
    std::optional<int> Score;
    std::string LeagueId;
    std::optional<int> NextGoalScore;
    std::optional<int> Ranking;
    std::vector<ItemData> EventUserItems;
    bool MissionBadge = false;
    FIELDS(EventHarvestFestivalInfoPostDefaultResponse, Score, LeagueId, NextGoalScore, Ranking,
           EventUserItems, MissionBadge)
};

// Score defaults to 0 here, so zero and not given look alike; Ranking alone keeps the two apart.
struct EventRaidInfoPostDefaultResponse {
    int Count = 0;
    int Progress = 0;
    int Score = 0;
    std::optional<int> Ranking;
    std::string LeagueId;
    bool MissionBadge = false;
    int NextGoalScore = 0;
    FIELDS(EventRaidInfoPostDefaultResponse, Count, Progress, Score, Ranking, LeagueId, MissionBadge,
           NextGoalScore)
};

struct EventRankingInfoPostDefaultResponse {
    std::vector<EventScore> TopScores;
    // Stands apart from TopScores, so the player's own entry can be read without searching the
    // list. It is unset when there is no such entry.
    std::optional<EventScore> MyScore;
    FIELDS(EventRankingInfoPostDefaultResponse, TopScores, MyScore)
};

struct EventReceiveSeasonRewardPostDefaultResponse {
    // Unset when the answer holds no reward, so check it before showing one.
    std::optional<EventSeasonReward> ReceivedEventSeasonReward;
    FIELDS(EventReceiveSeasonRewardPostDefaultResponse, ReceivedEventSeasonReward)
};

// Extends the duel end response with the ranking before and after the battle and a group number.
struct EventRotationPvpEndPostDefaultResponse {
    std::optional<FriendBattleChallengerReward> ChallengerReward;
    int BeforeScore = 0;
    int AfterScore = 0;
    int NextGoalScore = 0;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    // Either ranking may be unset on its own. With BeforeRanking unset and AfterRanking 40 there
    // is a new position but no movement to compute, so test both before subtracting.
    std::optional<int> BeforeRanking;
    std::optional<int> AfterRanking;
    int GroupNo = 0;
    FIELDS(EventRotationPvpEndPostDefaultResponse, ChallengerReward, BeforeScore, AfterScore, NextGoalScore,
           BeforeLeagueId, AfterLeagueId, UserCharacters, UserOrnaments, UserItems, UserParameter,
           UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments, ExplorerPowerFundPass,
           BeforeRanking, AfterRanking, GroupNo)
};

// Describes the current rotation event and the player's standing in it. CheatBanStatus is a number
// and not a flag: both 1 and 2 mean banned, so compare with >= 1, since a test for == 1 would miss
// the 2.
struct EventRotationPvpInfoPostDefaultResponse {
    std::optional<EnumElementType> ElementType;
    int Score = 0;
    int NextGoalScore = 0;
    std::string LeagueId;
    std::optional<int> Ranking;
    int TicketRecoverCount = 0;
    bool MissionBadge = false;
    std::string AutoNumberingEventId;
    int CheatBanStatus = 0;  // 1 and more: the player is banned from duels
    std::string BannerUrl;
    std::string BiomeName;
    FIELDS(EventRotationPvpInfoPostDefaultResponse, ElementType, Score, NextGoalScore, LeagueId, Ranking,
           TicketRecoverCount, MissionBadge, AutoNumberingEventId, CheatBanStatus, BannerUrl, BiomeName)
};

// Adds the floor and wall asset names to what the duel resume response holds. The start response
// has them too, so a resumed battle can be given the same surroundings.
struct EventRotationPvpResumePostDefaultResponse {
    std::optional<FriendBattleParam> DuelBattleParam;
    std::optional<DuelBattleOpponentDetail> Opponent;
    int OpponentUpdateCount = 0;
    std::string FormationId;
    std::optional<data::UserParameter> UserParameter;
    int64_t OpponentLastReceiveExplorerPowerFundPassLevel = 0;
    std::string FloorAssetName;
    std::string WallAssetName;
    FIELDS(EventRotationPvpResumePostDefaultResponse, DuelBattleParam, Opponent, OpponentUpdateCount,
           FormationId, UserParameter, OpponentLastReceiveExplorerPowerFundPassLevel, FloorAssetName,
           WallAssetName)
};

// Has the rankings of the rotation end response and the Opponent of the duel retire response, but
// no GroupNo, so code shared with the end path cannot rely on a group.
struct EventRotationPvpRetirePostDefaultResponse {
    std::optional<FriendBattleChallengerReward> ChallengerReward;
    int BeforeScore = 0;
    int AfterScore = 0;
    int NextGoalScore = 0;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    std::optional<DuelBattleOpponentDetail> Opponent;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    std::optional<int> BeforeRanking;
    std::optional<int> AfterRanking;
    FIELDS(EventRotationPvpRetirePostDefaultResponse, ChallengerReward, BeforeScore, AfterScore,
           NextGoalScore, BeforeLeagueId, AfterLeagueId, UserCharacters, UserOrnaments, UserItems,
           UserParameter, Opponent, UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments,
           ExplorerPowerFundPass, BeforeRanking, AfterRanking)
};

// All five members also occur in the rotation resume response, with the same names and types.
struct EventRotationPvpStartPostDefaultResponse {
    std::optional<FriendBattleParam> DuelBattleParam;
    std::optional<data::UserParameter> UserParameter;
    int64_t OpponentLastReceiveExplorerPowerFundPassLevel = 0;
    std::string FloorAssetName;
    std::string WallAssetName;
    FIELDS(EventRotationPvpStartPostDefaultResponse, DuelBattleParam, UserParameter,
           OpponentLastReceiveExplorerPowerFundPassLevel, FloorAssetName, WallAssetName)
};

// Returns the item list and the player's values next to the recovery count, so a caller can update
// all three from one answer.
struct EventTicketRecoverPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    int TicketRecoverCount = 0;
    std::vector<UserItem> UserItems;
    FIELDS(EventTicketRecoverPostDefaultResponse, UserParameter, TicketRecoverCount, UserItems)
};

}  // namespace game::data
