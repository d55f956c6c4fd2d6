/*
 * Holds plain records for friends, friend requests, missions and training. The data sits in public
 * fields, which FIELDS names again, and the small methods derive their answers from those fields
 * on each call, so nothing has to be refreshed after a change. Dates are stored without an offset
 * and become universal times through the Offset methods. Mission state follows from progress,
 * target and the received flag together.
 */
#pragma once

#include "data/records/Enumerations.h"
#include "data/records/Times.h"

// Friends, missions and training.
namespace game::data {

// Forward declarations are enough here, as the rows are only named in return types. Code that
// calls these methods needs the full types from the row headers.
struct CharacterVariant;
struct SevenDaysMission;

struct UserFriend {
    std::optional<EnumElementType> ElementType;  // the leader's, as the other Leader fields
    std::string FriendId;
    std::string UserId;
    std::string Name;
    std::string PlayerCode;
    std::string LeaderCharacterId;
    int LeaderCharacterRank = 0;
    int SurveyRank = 0;
    int FriendshipRank = 0;
    int64_t FriendshipPoint = 0;
    std::string ReachedArea;
    DateTime LoginAt;
    int BeforeFriendshipRank = 0;
    bool ColorFlag = false;
    std::string LineUserKey;
    bool CanSendStamina = false;
    int64_t LastReceiveExplorerPowerFundPassLevel = 0;
    int64_t ExplorerPower = 0;
    int DifficultyLevel = 0;

    // The type needs its data:: prefix because the method of the same name hides it inside the
    // struct.
    data::CharacterVariant CharacterVariant() const;  // the leader
    DateTimeOffset LoginAtOffset() const { return Utc(LoginAt); }
    FIELDS(UserFriend, ElementType, FriendId, UserId, Name, PlayerCode, LeaderCharacterId,
           LeaderCharacterRank, SurveyRank, FriendshipRank, FriendshipPoint, ReachedArea, LoginAt,
           BeforeFriendshipRank, ColorFlag, LineUserKey, CanSendStamina,
           LastReceiveExplorerPowerFundPassLevel, ExplorerPower, DifficultyLevel)
};

// A request that was sent or received, or a player that was found.
struct UserFriendRequest {
    // May be unset, and CharacterVariant passes it on in that state without putting a default in
    // its place.
    std::optional<EnumElementType> ElementType;
    std::string RequestId;
    std::string UserId;
    std::string Name;
    std::string PlayerCode;
    std::string LeaderCharacterId;
    int LeaderCharacterRank = 0;
    std::string ReachedArea;
    DateTime LoginAt;
    bool ColorFlag = false;
    int64_t LastReceiveExplorerPowerFundPassLevel = 0;
    int64_t ExplorerPower = 0;
    int DifficultyLevel = 0;

    data::CharacterVariant CharacterVariant() const;  // the leader
    DateTimeOffset LoginAtOffset() const { return Utc(LoginAt); }
    FIELDS(UserFriendRequest, ElementType, RequestId, UserId, Name, PlayerCode, LeaderCharacterId,
           LeaderCharacterRank, ReachedArea, LoginAt, ColorFlag, LastReceiveExplorerPowerFundPassLevel,
           ExplorerPower, DifficultyLevel)
};

struct UserFriendParameter {
    int FriendCount = 0;
    int FriendLimitCount = 0;
    int RequestCount = 0;
    int PendingCount = 0;
    FIELDS(UserFriendParameter, FriendCount, FriendLimitCount, RequestCount, PendingCount)
};

struct UserMission {
    std::string MissionId;
    bool IsReceived = false;
    // Wider than TargetValue; the comparison in IsAchieved widens the target, so large progress is
    // not cut off.
    int64_t ProgressValue = 0;
    int TargetValue = 0;

    // Progress may run past the target: 12 of 10 still counts. A target of 0 is achieved from the
    // start, which also holds for a default record.
    bool IsAchieved() const { return ProgressValue >= TargetValue; }
    // True only between reaching the target and taking the reward. With 10 of 10 it is true until
    // IsReceived is set, then false for good unless the fields change.
    bool IsReceivable() const { return IsAchieved() && !IsReceived; }
    FIELDS(UserMission, MissionId, IsReceived, ProgressValue, TargetValue)
};

struct UserMissionGroup {
    std::string Id;
    int MissionListType = 0;
    // The missions are held by value, so a copy of the group has its own list and changes to it do
    // not reach the first one.
    std::vector<UserMission> MissionList;
    DateTime ResetAt;

    DateTimeOffset ResetAtOffset() const { return Utc(ResetAt); }
    FIELDS(UserMissionGroup, Id, MissionListType, MissionList, ResetAt)
};

struct UserSevenDaysMission {
    std::string Id;
    std::string UserId;
    std::string MissionId;
    int ProgressValue = 0;
    int TargetValue = 0;
    bool IsReceived = false;

    // The same rule as in UserMission, here with both numbers as int.
    bool IsAchieved() const { return ProgressValue >= TargetValue; }
    bool IsReceivable() const { return IsAchieved() && !IsReceived; }
    const SevenDaysMission& Master() const;  // the empty row when there is none
    // Refers to a string inside the master row, not to one in this record, so it must not be kept
    // longer than that row.
    const std::string& MissionGroupId() const;
    FIELDS(UserSevenDaysMission, Id, UserId, MissionId, ProgressValue, TargetValue, IsReceived)
};

// The campaign that is running.
struct SevenDaysMissionParameter {
    std::string SevenDaysMissionGroupId;
    DateTime StartAt;
    DateTime EndAt;

    // Has no group id, so IsEmpty is true for it. It is defined in the source file, so
    // initializers of globals elsewhere must not count on it being built yet.
    static const SevenDaysMissionParameter Empty;
    // Only the group id decides. The dates are not looked at, neither here nor against the present
    // time.
    bool IsEmpty() const { return SevenDaysMissionGroupId.empty(); }
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(SevenDaysMissionParameter, SevenDaysMissionGroupId, StartAt, EndAt)
};

// One copy to raise, with the copies that it costs.
struct BulkRankUpItem {
    std::optional<EnumVignetteItemType> ItemType;
    std::string BaseId;
    // Ids of single copies, not of kinds, as each copy has its own id.
    std::vector<std::string> MaterialIds;
    std::vector<int> CountByRank;
    FIELDS(BulkRankUpItem, ItemType, BaseId, MaterialIds, CountByRank)
};

}  // namespace game::data
