/*
 * Holds the record of one dungeon or quest on the world map, with the small questions that can be
 * answered from its fields alone. Enumerations are kept as optionals or plain ints and read
 * through accessors that supply a fallback, so code should ask Type(), Status() and Element()
 * rather than the raw fields. Questions that need master tables, localization or the map service
 * are only declared here. The setup methods write back into the record: the biome and section
 * setup fills fields that the map parameter setup reads afterwards, so it belongs first where both
 * are needed.
 */
#pragma once

#include "data/mapgen/MapGenerateParam.h"
#include "data/records/Positions.h"
#include "data/records/Times.h"

// The dungeons and quests on the player's world map.
namespace game::data {

struct Biome;
struct Character;
struct Enemy;
struct EventSummary;
struct FriendBattleParam;
struct Item;
struct Ornament;
struct OverrideMapResource;
struct WorldMapArea;

// One play of a dungeon.
struct DungeonPlayStatus {
    // CanContinue() compares this with the dungeon's MaxContinueCount.
    int CurrentContinueCount = 0;
    int NextContinueCost = 0;
    std::optional<int> RemainingHp;  // of a raid's boss
    std::optional<int> MaxHp;
    FIELDS(DungeonPlayStatus, CurrentContinueCount, NextContinueCost, RemainingHp, MaxHp)
};

// A clue that was chosen. The fields are those of the dungeon that it led to.
struct SelectClue {
    // Unset is kept apart from every real type here; unlike UserDungeon, this record has no
    // accessor with a fallback.
    std::optional<EnumDungeonType> DungeonType;
    std::string ClueId;
    std::vector<float> Position;
    std::string ModelName;
    int ModelNameType = 0;
    std::string ClueType;
    std::string LocalizeID;
    int Rank = 0;
    std::string BiomeName;
    std::string MainBiomeName;
    bool IsUnregisteredEnemy = false;
    FIELDS(SelectClue, DungeonType, ClueId, Position, ModelName, ModelNameType, ClueType, LocalizeID, Rank,
           BiomeName, MainBiomeName, IsUnregisteredEnemy)
};

// Mostly plain data, with ids in place of pointers to master rows. An empty UserDungeonId marks
// the record as empty, whatever the other fields hold.
struct UserDungeon {
    // Unset is read as Main by Type().
    std::optional<EnumDungeonType> DungeonType;
    std::optional<EnumDungeonStatus> DungeonStatus;
    std::optional<EnumElementType> ElementType;
    std::optional<EnumClearConditionType> ClearCondition;
    std::string UserDungeonId;
    // When present, ID() returns it in place of UserDungeonId.
    std::string MainDungeonId;
    int MainDungeonNo = 0;
    int MainFloorNo = 0;
    // Any value but 0 counts as cleared.
    int ClearCount = 0;
    int UseStamina = 0;
    int Rank = 0;
    int Level = 0;
    // Serves as the sub-biome when override resources are looked up, and as part of the text key
    // for free quests.
    std::string BiomeName;
    // Chooses the biome's override rule, together with the area and the element.
    std::string MainBiomeName;
    int PlayLimitTime = 0;
    // The part after its last underscore names the base section when no section is found by
    // position.
    std::string WorldMapAreaId;
    std::string WorldMapSectionId;
    int ModelNameType = 0;  // what ModelName names, an EnumModelNameType
    // Depending on ModelNameType this is a model path or the id of a character, ornament or enemy.
    // Change the two together, or the lookup goes to the wrong table.
    std::string ModelName;
    // Makes GetModelPath use the row's ColorModelName instead of its ModelName.
    bool IsColorEnemy = false;
    std::string FieldName;
    std::string LocalizeID;
    std::string CameraAnimationListName;
    // Empty means no place yet, which IsFixedPosition() tests for quests. It is converted by
    // VPosition() and SetVPosition().
    std::vector<float> Position;
    std::string LandModelName;
    std::string SeaModelName;
    // May be missing, in which case SetupMapGenerateParam does nothing and GetPopItemId returns an
    // empty id.
    std::optional<data::MapGenerateParam> MapGenerateParam;
    // Looked up both as a character's id and as an ornament's; IsWanderingCharacter() tells
    // whether a character was found.
    std::string WanderingObjectId;
    bool IsUnregisteredEnemy = false;  // not yet in the picture book
    int MaxContinueCount = 0;
    bool WillRemove = false;  // when its play is given up
    bool IsShareQuest = false;
    bool IsShareFriend = false;
    std::string DiscoveryUserName;
    // "Loophole" puts the biome's name before a search quest's title, and "Trace" puts the
    // enemy's. Other values add nothing.
    std::string ClueType;
    std::string BeforeRewardScenarioId;
    std::string AfterRewardScenarioId;
    bool MarkAsReadBeforeScenario = false;
    bool MarkAsReadAfterScenario = false;
    int ShowGlassesCount = 1;
    // Taken as UTC by CreatedAt(), which decides the event the dungeon belongs to.
    std::optional<DateTime> PlayableAt;
    bool ForceShowDiscoveryFlag = false;
    std::vector<SelectClue> SelectClueHistories;
    // When set, the quest's resource is added after the biome's override.
    std::string HardBossQuestId;
    std::string FirstBiomeName;
    bool IsManualRemovable = false;
    std::string QuestStartConstraintId;
    std::string AutoPopupLandmarkId;
    std::optional<PositionLotteryParameter> AutoPopupParameter;
    // Hides the name of a free quest behind a general title.
    bool InCloud = false;
    int DifficultyLevel = 0;
    std::string PlayToken;
    // Missing means that CanContinue() is false, whatever MaxContinueCount says.
    std::optional<DungeonPlayStatus> PlayStatus;
    std::string LocalizeIdParts;
    std::string WorldMapTagName;

    bool IsRemember = false;  // shown again from the adventure log; the server doesn't know of it

    static const UserDungeon Empty;
    UserDungeon() = default;
    // An empty id becomes a new one.
    UserDungeon(const std::string& worldMapAreaId, const std::string& uniqueId);
    static UserDungeon ConvertFromFriendBattleParam(const FriendBattleParam& param);

    EnumDungeonType Type() const { return DungeonType.value_or(EnumDungeonType::Main); }
    void SetType(EnumDungeonType type) { DungeonType = type; }
    EnumDungeonStatus Status() const { return DungeonStatus.value_or(EnumDungeonStatus::None); }
    void SetStatus(EnumDungeonStatus status) { DungeonStatus = status; }
    EnumElementType Element() const { return ElementType.value_or(EnumElementType::Unknown); }
    void SetElement(EnumElementType element) { ElementType = element; }
    // A plain cast without a range check. The lookups by model type send values they don't know to
    // their default case, which gives an empty string.
    EnumModelNameType ModelType() const { return static_cast<EnumModelNameType>(ModelNameType); }
    void SetModelType(EnumModelNameType type) { ModelNameType = static_cast<int>(type); }

    bool IsMainDungeon() const { return Type() == EnumDungeonType::Main; }
    bool IsQuest() const { return !IsMainDungeon(); }
    bool IsRaidQuest() const { return Type() == EnumDungeonType::RaidQuest; }
    bool IsSearchQuest() const { return Type() == EnumDungeonType::SearchQuest; }
    bool IsFreeQuest() const { return Type() == EnumDungeonType::FreeQuest; }
    // Defined by what is left over, so a newly added dungeon type counts as a reward quest until
    // it is excluded here.
    bool IsRewardQuest() const { return !IsMainDungeon() && !IsSearchQuest() && !IsFreeQuest(); }
    bool IsDungeonTypeOrnamentBoss() const;
    bool IsPlayable() const { return Status() == EnumDungeonStatus::Playable; }
    bool IsPopupReady() const { return Status() == EnumDungeonStatus::PopupReady; }
    bool IsPopupActive() const { return Status() == EnumDungeonStatus::PopupActive; }
    bool IsDisappear() const { return Status() == EnumDungeonStatus::Disappear; }
    bool IsDiscovery() const { return Status() == EnumDungeonStatus::Discovery; }

    bool IsEmpty() const { return UserDungeonId.empty(); }
    bool IsClear() const { return ClearCount != 0; }
    const std::string& ID() const { return MainDungeonId.empty() ? UserDungeonId : MainDungeonId; }
    bool IsDependentPopupQuest() const { return AutoPopupParameter.has_value(); }
    // Main dungeons count as fixed even while Position is empty.
    bool IsFixedPosition() const { return IsMainDungeon() || !Position.empty(); }
    bool IsNeedDiscoveryEffect() const;
    // With a maximum of 3, a count of 2 may still continue and a count of 3 may not.
    bool CanContinue() const { return PlayStatus && PlayStatus->CurrentContinueCount < MaxContinueCount; }
    bool IsValidCreatedAt() const { return PlayableAt.has_value(); }
    // Without PlayableAt this is the earliest possible time, so check IsValidCreatedAt() first
    // where the difference matters.
    DateTimeOffset CreatedAt() const { return PlayableAt ? Utc(*PlayableAt) : DateTimeOffset::MinValue; }

    Vector3 VPosition() const { return LtoV3::ToVector3(Position); }
    void SetVPosition(const Vector3& position) { Position = LtoV3::ToList(position); }
    bool IsDefaultSectionId() const;

    // The fixed rows that it names. One that is missing is the empty row.
    const WorldMapArea& WorldMapAreaMasterData() const;
    const Biome* BiomeMasterData() const;  // none when missing
    const Character& ModelCharacter() const;
    const Ornament& ModelOrnament() const;
    const Enemy& ModelEnemy() const;
    const Character& WanderingCharacterMaster() const;
    const Ornament& WanderingOrnamentMaster() const;
    bool IsWanderingCharacter() const;

    bool IsCharacterBoss() const;
    bool IsOrnamentBoss() const;
    // Both questions read the enemy row of ModelName and don't look at ModelNameType.
    bool HasBossInfo() const { return IsCharacterBoss() || IsOrnamentBoss(); }
    std::string GetPopBossId() const;
    std::string GetPopItemId() const;

    // The marker on the map; empty without one.
    std::string GetBaseModelPath() const;
    // The event item's model name matters only for LotCoinQuest; other types ignore it.
    std::string GetModelPath(const std::string& eventItemModelName = {}) const;
    std::string GetModelIconName() const;
    std::string GetModelLocalizeText() const;

    // Where it lies, by its position. A main dungeon's biome and section are the server's.
    void SetupDungeonBiomeAndSection();
    // What replaces parts of the floor; an entry may be none.
    std::vector<const OverrideMapResource*> GetOverrideMapResource(bool biomeCheckOnly) const;
    // Call it again after changing Level, the biomes, area, element or hard boss quest, because
    // the parameters are given values worked out from them.
    void SetupMapGenerateParam();

    const EventSummary* GetEventSummary() const;  // the harvest festival in which it appeared
    // Null without an event or a matching drop row. The item found can also be the empty row.
    const Item* FindDropEventItem() const;
    std::string GetReplaceQuestName(const std::string& textKey) const;  // as the event calls it
    std::string GetLocalizeText(const std::optional<std::string>& overrideModelNameText = std::nullopt) const;

    // IsRemember is the one data member left out of this list. A new field has to be added here as
    // well to be treated like the others.
    FIELDS(UserDungeon, DungeonType, DungeonStatus, ElementType, ClearCondition, UserDungeonId, MainDungeonId,
           MainDungeonNo, MainFloorNo, ClearCount, UseStamina, Rank, Level, BiomeName, MainBiomeName,
           PlayLimitTime, WorldMapAreaId, WorldMapSectionId, ModelNameType, ModelName, IsColorEnemy,
           FieldName, LocalizeID, CameraAnimationListName, Position, LandModelName, SeaModelName,
           MapGenerateParam, WanderingObjectId, IsUnregisteredEnemy, MaxContinueCount, WillRemove,
           IsShareQuest, IsShareFriend, DiscoveryUserName, ClueType, BeforeRewardScenarioId,
           AfterRewardScenarioId, MarkAsReadBeforeScenario, MarkAsReadAfterScenario, ShowGlassesCount,
           PlayableAt, ForceShowDiscoveryFlag, SelectClueHistories, HardBossQuestId, FirstBiomeName,
           IsManualRemovable, QuestStartConstraintId, AutoPopupLandmarkId, AutoPopupParameter, InCloud,
           DifficultyLevel, PlayToken, PlayStatus, LocalizeIdParts, WorldMapTagName)
};

}  // namespace game::data
