#pragma once

#include "data/records/UserDungeon.h"

// What the calls around a dungeon's play carry.
namespace game::data {

struct Clue;

// A clue that is offered, or was chosen, after a survey.
struct UserClue {
    std::optional<EnumClueCategory> ClueCategory;
    std::string Id;  // of the offer; selects it
    std::string ClueId;
    std::optional<data::UserDungeon> UserDungeon;  // where it leads
    std::string PositionCaptureId;

    const Clue& ClueMasterData() const;  // the empty row when there is none
    std::string Title() const;
    std::string Description() const;
    FIELDS(UserClue, ClueCategory, Id, ClueId, UserDungeon, PositionCaptureId)
};

// What all who fight a raid's boss have done to it.
struct UserRaidDungeon {
    int UserCount = 0;
    int Damage = 0;  // the player's own
    DateTime RemoveAt;
    int MaxHp = 0;
    int RemainingHp = 0;
    std::string DiscoveryUserName;
    bool IsJoinRaidQuest = false;
    bool IsDefeat = false;
    DateTime CreatedAt;
    std::optional<DateTime> DefeatedAt;

    DateTimeOffset RemoveAtOffset() const { return Utc(RemoveAt); }
    DateTimeOffset CreatedAtOffset() const { return Utc(CreatedAt); }
    std::optional<DateTimeOffset> DefeatedAtOffset() const { return Utc(DefeatedAt); }
    FIELDS(UserRaidDungeon, UserCount, Damage, RemoveAt, MaxHp, RemainingHp, DiscoveryUserName,
           IsJoinRaidQuest, IsDefeat, CreatedAt, DefeatedAt)
};

struct AutoShareableDungeon {
    std::optional<EnumAutoShareType> AutoShareType;
    std::string ShareableId;
    std::vector<float> Position;

    std::optional<Vector3> VPosition() const { return LtoV3::ToVector3IfExact(Position); }
    FIELDS(AutoShareableDungeon, AutoShareType, ShareableId, Position)
};

struct ShareableDungeonInfo {
    std::string AreaId;
    std::optional<DateTime> CreatedAt;

    std::optional<DateTimeOffset> CreatedAtOffset() const { return Utc(CreatedAt); }
    FIELDS(ShareableDungeonInfo, AreaId, CreatedAt)
};

// A play that did not end.
struct UnfinishedPlayDungeon {
    std::optional<EnumDungeonResumeType> ResumeType;
    std::string PlayToken;
    std::optional<UserDungeon> UnfinishedUserDungeon;
    FIELDS(UnfinishedPlayDungeon, ResumeType, PlayToken, UnfinishedUserDungeon)
};

struct UnfinishedSelectClue {
    std::string UserDungeonId;
    std::vector<UserClue> AvailableClues;
    std::string SurveyLog;
    bool IsReDraw = false;
    FIELDS(UnfinishedSelectClue, UserDungeonId, AvailableClues, SurveyLog, IsReDraw)
};

// A quest that the client has placed.
struct SetDungeonInfo {
    std::optional<EnumDungeonType> DungeonType;
    std::string Id;
    std::vector<float> Position;
    std::string BiomeName;
    std::string SectionId;
    std::string AreaId;
    std::string WorldMapTagName;
    FIELDS(SetDungeonInfo, DungeonType, Id, Position, BiomeName, SectionId, AreaId, WorldMapTagName)
};

struct SetMainDungeonInfo {
    std::string Id;
    FIELDS(SetMainDungeonInfo, Id)
};

// Something obtained, to be shown.
struct DisplayObtainInfo {
    std::optional<EnumItemType> ItemType;
    std::string MasterId;
    int ItemNum = 0;
    std::string UniqueId;  // of an owned character or ornament
    std::string VignetteDeliveryParameterId;
    FIELDS(DisplayObtainInfo, ItemType, MasterId, ItemNum, UniqueId, VignetteDeliveryParameterId)
};

// The dungeon of a battle against a friend, with the fields of a dungeon on the map.
struct FriendBattleParam {
    std::optional<EnumDungeonType> DungeonType;
    std::optional<EnumDungeonStatus> DungeonStatus;
    std::optional<EnumElementType> ElementType;
    std::optional<EnumClearConditionType> ClearCondition;
    std::string UserDungeonId;
    std::string MainDungeonId;
    int MainDungeonNo = 0;
    int MainFloorNo = 0;
    int ClearCount = 0;
    int UseStamina = 0;
    int Rank = 0;
    int Level = 0;
    std::string BiomeName;
    int PlayLimitTime = 0;
    std::string WorldMapAreaId;
    std::string WorldMapSectionId;
    int ModelNameType = 0;
    std::string ModelName;
    std::string FieldName;
    std::string LocalizeID;
    std::string CameraAnimationListName;
    std::vector<float> Position;
    std::string LandModelName;
    std::string SeaModelName;
    std::optional<data::MapGenerateParam> MapGenerateParam;
    std::string WanderingObjectId;
    int MaxContinueCount = 0;
    bool WillRemove = false;
    FIELDS(FriendBattleParam, DungeonType, DungeonStatus, ElementType, ClearCondition, UserDungeonId,
           MainDungeonId, MainDungeonNo, MainFloorNo, ClearCount, UseStamina, Rank, Level, BiomeName,
           PlayLimitTime, WorldMapAreaId, WorldMapSectionId, ModelNameType, ModelName, FieldName, LocalizeID,
           CameraAnimationListName, Position, LandModelName, SeaModelName, MapGenerateParam,
           WanderingObjectId, MaxContinueCount, WillRemove)
};

}  // namespace game::data
