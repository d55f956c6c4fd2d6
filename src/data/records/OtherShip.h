/*
 * Describes other players' ships and the closer look at them. An OtherShip starts with an empty
 * Detail, which an UpdateDetailInfo overload fills from a UserFriendDetail or an OtherShipDetail.
 * Detail has room for fields that just one of the two sources carries, and the other source resets
 * them. UpdateRequestId changes a single field of Detail, so it has to come after
 * UpdateDetailInfo, or its value is lost.
 */
#pragma once

#include "data/records/ActionLog.h"
#include "data/records/DungeonPlay.h"
#include "data/records/PictureBook.h"
#include "data/records/UserFormation.h"

// Other players: their ships on the world map, and what is known of them.
namespace game::data {

// Knows the player code and the request id but nothing of friendship, the reverse of
// UserFriendDetail.
struct OtherShipDetail {
    std::string UserId;
    std::string Name;
    std::optional<UserFriendFormation> Formation;
    std::string LastDungeonScreenshot;
    int SurveyRank = 0;
    // Written with data:: because the member takes the name of its own type.
    std::optional<data::UserPictureBookProgress> UserPictureBookProgress;
    std::string PlayerCode;
    std::string FriendRequestId;
    int64_t LastReceiveExplorerPowerFundPassLevel = 0;
    int64_t ExplorerPower = 0;
    int DifficultyLevel = 0;
    FIELDS(OtherShipDetail, UserId, Name, Formation, LastDungeonScreenshot, SurveyRank,
           UserPictureBookProgress, PlayerCode, FriendRequestId, LastReceiveExplorerPowerFundPassLevel,
           ExplorerPower, DifficultyLevel)
};

// Knows friendship rank and points, but no player code or request id. UpdateDetailInfo does not
// pass on its name, survey rank or ranking icon.
struct UserFriendDetail {
    std::string FriendId;
    std::string UserId;
    std::string Name;
    std::optional<UserFriendFormation> Formation;
    std::string LastDungeonScreenshot;
    int FriendshipRank = 0;
    int FriendshipPoint = 0;
    int SurveyRank = 0;
    int BeforeFriendshipRank = 0;
    std::optional<data::UserPictureBookProgress> UserPictureBookProgress;
    int64_t LastReceiveExplorerPowerFundPassLevel = 0;
    int64_t ExplorerPower = 0;
    int DifficultyLevel = 0;
    std::string RotationPvpRankingIconLeagueId;
    std::optional<DateTime> RotationPvpRankingIconEndAt;
    FIELDS(UserFriendDetail, FriendId, UserId, Name, Formation, LastDungeonScreenshot, FriendshipRank,
           FriendshipPoint, SurveyRank, BeforeFriendshipRank, UserPictureBookProgress,
           LastReceiveExplorerPowerFundPassLevel, ExplorerPower, DifficultyLevel,
           RotationPvpRankingIconLeagueId, RotationPvpRankingIconEndAt)
};

// What is asked for when somebody looks closer.
struct OtherShipDetailInfo {
    // The order of these fields matters: both UpdateDetailInfo overloads use named initialisers,
    // which C++ requires in the order of declaration.
    int FriendshipPoint = 0;
    std::optional<UserFriendFormation> Formation;
    std::string LastDungeonScreenshot;
    // Filled from LastReceiveExplorerPowerFundPassLevel of either source.
    int64_t ReceiveExplorerPowerFundPassLevel = 0;
    int64_t ExplorerPower = 0;
    int FriendshipRank = 0;
    int BeforeFriendshipRank = 0;
    std::optional<data::UserPictureBookProgress> UserPictureBookProgress;
    std::string PlayerCode;
    std::string FriendRequestId;
    int DifficultyLevel = 0;
};

struct OtherShip {
    std::string UserId;
    std::string Name;
    std::string FriendId;  // empty for a stranger
    std::optional<UserFriendCharacter> FriendLeaderCharacter;
    std::optional<data::AutoShareableDungeon> AutoShareableDungeon;
    std::vector<UserActionLog> UserActionLogs;
    // Holds x, y and z in that order; go through VPosition and SetVPosition rather than indexing,
    // as the list can be empty.
    std::vector<float> Position;
    std::optional<DateTime> LoginAt;
    std::vector<UserRewardReaction> UserRewardReactions;
    bool IsTutorial = false;
    bool IsNonPlayableUser = false;
    std::string RotationPvpRankingIconLeagueId;
    std::optional<DateTime> RotationPvpRankingIconEndAt;

    // Left out of FIELDS, since it is put together by the update methods below.
    OtherShipDetailInfo Detail;  // empty until the first UpdateDetailInfo

    // Gives the zero vector for fewer than three numbers, so a ship without a position looks like
    // one at the origin. Check Position itself to tell them apart.
    Vector3 VPosition() const { return LtoV3::ToVector3(Position); }
    void SetVPosition(const Vector3& position) { Position = LtoV3::ToList(position); }
    std::optional<DateTimeOffset> LoginAtOffset() const { return Utc(LoginAt); }
    void UpdateDetailInfo(const UserFriendDetail& detail);
    void UpdateDetailInfo(const OtherShipDetail& detail);  // also of the name
    // Leaves the rest of Detail as it is, so a new request id needs no fresh detail record.
    void UpdateRequestId(const std::string& requestId) { Detail.FriendRequestId = requestId; }

    FIELDS(OtherShip, UserId, Name, FriendId, FriendLeaderCharacter, AutoShareableDungeon, UserActionLogs,
           Position, LoginAt, UserRewardReactions, IsTutorial, IsNonPlayableUser,
           RotationPvpRankingIconLeagueId, RotationPvpRankingIconEndAt)
};

}  // namespace game::data
