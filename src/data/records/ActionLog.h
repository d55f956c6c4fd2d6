#pragma once

#include "data/records/Positions.h"
#include "data/records/Times.h"

// The adventure log, the player's and those of friends.
namespace game::data {

// The quest that a line is about.
struct QuestActionLogData {
    std::optional<EnumDungeonType> TargetType;
    std::optional<EnumElementType> ElementType;
    std::string ShareableId;
    int Rank = 0;
    std::string TargetId;
    std::string WorldMapAreaId;
    DateTime AvailableAt;
    std::string DungeonId;
    std::string ShareUserId;
    std::string LocalizeID;
    int SharedCount = 0;
    int DifficultyLevel = 0;
    FIELDS(QuestActionLogData, TargetType, ElementType, ShareableId, Rank, TargetId, WorldMapAreaId,
           AvailableAt, DungeonId, ShareUserId, LocalizeID, SharedCount, DifficultyLevel)
};

// What it says of a character or an ornament.
struct LoggedVignette {
    std::string character_id;
    std::string ornament_id;
    bool color_flag = false;
    int element_type = 0;
    int rank = 0;

    static LoggedVignette Read(const std::string& json);  // an empty text says nothing
    FIELDS(LoggedVignette, character_id, ornament_id, color_flag, element_type, rank)
};

struct UserActionLog {
    std::optional<EnumShareQuestButtonType> ShareQuestButtonType;
    std::optional<EnumActionLogType> LogType;
    std::string ActionId;
    std::string WorldMapAreaId;
    std::string DungeonId;
    std::string EventId;
    std::optional<QuestActionLogData> QuestData;
    std::string CharacterData;
    std::string OrnamentData;
    std::string FriendName;
    int FriendshipPoint = 0;
    DateTime CreateAt;
    std::vector<float> Position;

    DateTimeOffset CreateAtOffset() const { return Utc(CreateAt); }
    std::optional<Vector3> VPosition() const { return LtoV3::ToVector3IfExact(Position); }
    bool IsPlayerToFriendSharedQuestLog(const std::string& playerId) const;
    bool IsNextPosAreaFirstMainDungeon() const { return LogType == EnumActionLogType::DiscoverArea; }
    FIELDS(UserActionLog, ShareQuestButtonType, LogType, ActionId, WorldMapAreaId, DungeonId, EventId,
           QuestData, CharacterData, OrnamentData, FriendName, FriendshipPoint, CreateAt, Position)
};

struct UserReaction {
    std::string Id;
    std::string FriendId;
    int ReactionType = 0;
    FIELDS(UserReaction, Id, FriendId, ReactionType)
};

// A reward for a friend's reaction.
struct UserRewardReaction {
    std::string Id;
    std::string RewardReactionId;
    DateTime ReceivedLimitAt;

    DateTimeOffset ReceivedLimitAtOffset() const { return Utc(ReceivedLimitAt); }
    FIELDS(UserRewardReaction, Id, RewardReactionId, ReceivedLimitAt)
};

}  // namespace game::data
