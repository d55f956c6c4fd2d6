/*
 * Gives each world map table an accessor class on top of Mst, which takes the table type as its
 * parameter. Classes with an empty body need only what Mst offers; the others add searches by
 * further keys, by date or along dungeon chains. Results that are row pointers stay owned by the
 * tables.
 */
#pragma once

#include "data/master/Mst.h"
#include "data/records/Periods.h"

// The world map, its dungeons and quests.
namespace game::data {

// Declared but not defined here, although MstMapBgms returns it by value. Code that calls those
// methods must include the full definition.
struct MapBgmPath;
struct UserDungeon;

class MstClue final : public Mst<ClueMasterData> {};
class MstClueCategory final : public Mst<ClueCategoryMasterData> {};
class MstFixedLandmarkPositions final : public Mst<FixedLandmarkPositionMasterData> {};
class MstFixedSchedule final : public Mst<FixedScheduleMasterData> {};
class MstHardBossQuests final : public Mst<HardBossQuestMasterData> {};
class MstInGameTutorialQuests final : public Mst<InGameTutorialQuestsMasterData> {};
class MstLandmarkClues final : public Mst<LandmarkClueMasterData> {};
class MstLotWorldMapPositions final : public Mst<LotWorldMapPositionMasterData> {};
class MstQuestDungeonParameters final : public Mst<QuestDungeonParameterMasterData> {};
class MstQuestStartConstraints final : public Mst<QuestStartConstraintMasterData> {};
class MstWorldMapSections final : public Mst<WorldMapSectionMasterData> {};

class MstWorldMapAreas final : public Mst<WorldMapAreaMasterData> {
public:
    const WorldMapArea* GetByAreaId(const std::string& areaId) const;
    // Unlike GetByAreaId, this also demands that the row is valid at the given time; null if none
    // is.
    const WorldMapArea* GetAvailableArea(const std::string& masterId, const DateTimeOffset& now) const;
};

class MstAreaList final : public Mst<AreaListMasterData> {
public:
    const AreaList* GetByAreaId(const std::string& areaId) const;
};

// A cloud row belongs to an area and a period. The two id lists hold each area once and are split
// by one date test.
class MstRestrictClouds final : public Mst<RestrictCloudMasterData> {
public:
    Found<RestrictCloud> GetNonAlreadyEndAll(const DateTimeOffset& currentTime) const;
    std::vector<std::string> GetHideCloudAreaIds(const DateTimeOffset& currentTime) const;
    std::vector<std::string> GetShowCloudAreaIds(const DateTimeOffset& currentTime) const;
};

class MstLandmarks final : public Mst<LandmarkMasterData> {
public:
    Found<Landmark> GetAllByFixedPositionId(const std::string& fixedPositionId) const;
};

class MstMainDungeons final : public Mst<MainDungeonMasterData> {
public:
    Found<MainDungeon> GetByWorldMapAreaId(const std::string& worldMapAreaId) const;
    const MainDungeon* GetLatestNormalMainDungeon() const;  // the first that ends its chain in a normal area
    // The result is blank at the end of a chain.
    std::string GetNextMainDungeonId(const std::string& mainDungeonId) const;
    std::string GetPrevMainDungeonId(const std::string& mainDungeonId) const;
};

// Searches by the MainDungeonId field, whereas the chain methods of MstMainDungeons look
// parameters up by the row's own key.
class MstMainDungeonParams final : public Mst<MainDungeonParamMasterData> {
public:
    const MainDungeonParameter* GetByMainDungeonId(const std::string& mainDungeonId) const;
};

// The using declaration keeps the inherited Get callable, because the overload with two arguments
// would otherwise hide it.
class MstQuestDungeons final : public Mst<QuestDungeonMasterData> {
public:
    using Mst::Get;
    const QuestDungeon* Get(EnumDungeonType type, const std::string& areaId) const;  // else the empty row
};

class MstFixedLocationQuests final : public Mst<FixedLocationQuestMasterData> {
public:
    const FixedLocationQuest* GetPreviousQuest(const FixedLocationQuest& fixedLocationQuest) const;
};

class MstSecretAreaCondition final : public Mst<SecretAreaConditionMasterData> {
public:
    const SecretAreaCondition* GetByAreaId(const std::string& areaId) const;
};

class MstMapBgms final : public Mst<MapBgmMasterData> {
public:
    // Always gives a complete pair, with defaults for whatever the table leaves out.
    MapBgmPath GetBgmPathByMapResourceId(const std::string& mapResourceId) const;
    // Accepts null. Overrides of the dungeon take precedence over its generated map.
    MapBgmPath GetBgmPathByUserDungeon(const UserDungeon* userDungeon) const;
};

}  // namespace game::data
