/*
 * Implements the lookups of the world map tables: areas, clouds, landmarks, dungeons, quests and
 * map music. Single results are pointers to table rows, null on a miss except where an empty row
 * stands in, and lists hold such pointers or copied ids. Dungeon chains are followed through the
 * parameter table, and the music of a dungeon is found by reducing it to one map resource id.
 */
#include "data/master/WorldMapAccessors.h"

#include <algorithm>

#include "data/master/MapBgmPath.h"
#include "data/master/RowSearch.h"
#include "data/records/UserDungeon.h"
#include "data/rows/AllRows.h"

namespace game::data {

const WorldMapArea* MstWorldMapAreas::GetByAreaId(const std::string& areaId) const {
    return GetAll().First([&](const auto& row) { return row.WorldMapAreaId == areaId; });
}

// Null can mean an unknown id or an area outside its period; GetByAreaId, which ignores dates,
// tells the two apart.
const WorldMapArea* MstWorldMapAreas::GetAvailableArea(const std::string& masterId,
                                                       const DateTimeOffset& now) const {
    return GetAll().First(
        [&](const auto& row) { return row.WorldMapAreaId == masterId && row.IsValidDateTime(now); });
}

const AreaList* MstAreaList::GetByAreaId(const std::string& areaId) const {
    return GetAll().First([&](const auto& row) { return row.AreaId == areaId; });
}

// Clouds still to come are kept along with the running ones, as no start is compared.
Found<RestrictCloud> MstRestrictClouds::GetNonAlreadyEndAll(const DateTimeOffset& currentTime) const {
    return GetAll().Where([&](const auto& row) { return row.RestrictCloudEndAtOffset() >= currentTime; });
}

std::vector<std::string> MstRestrictClouds::GetHideCloudAreaIds(const DateTimeOffset& currentTime) const {
    return Distinct(GetAll(), &RestrictCloud::RestrictCloudAreaId,
                    [&](const auto& row) { return row.IsHideCloudValidDate(currentTime); });
}

// The exact opposite of the row test in GetHideCloudAreaIds. Together the two lists name every
// area in the table, and an area whose rows disagree is in both.
std::vector<std::string> MstRestrictClouds::GetShowCloudAreaIds(const DateTimeOffset& currentTime) const {
    return Distinct(GetAll(), &RestrictCloud::RestrictCloudAreaId,
                    [&](const auto& row) { return !row.IsHideCloudValidDate(currentTime); });
}

Found<Landmark> MstLandmarks::GetAllByFixedPositionId(const std::string& fixedPositionId) const {
    return GetAll().Where([&](const auto& row) { return row.FixedPositionId == fixedPositionId; });
}

Found<MainDungeon> MstMainDungeons::GetByWorldMapAreaId(const std::string& worldMapAreaId) const {
    return GetAll().Where([&](const auto& row) { return row.AreaId == worldMapAreaId; });
}

// Joins two tables per row: the parameters under the dungeon's Id, then the area under its AreaId.
// Neither result is tested for null, so this relies on both lookups giving a row.
const MainDungeon* MstMainDungeons::GetLatestNormalMainDungeon() const {
    return GetAll().First([&](const auto& row) {
        return Master<MainDungeonParamMasterData>().Get(row.Id)->NextMainDungeonParameterId.empty() &&
               Master<WorldMapAreaMasterData>().Get(row.AreaId)->AreaType == EnumAreaType::Normal;
    });
}

std::string MstMainDungeons::GetNextMainDungeonId(const std::string& mainDungeonId) const {
    return Master<MainDungeonParamMasterData>().Get(mainDungeonId)->NextMainDungeonParameterId;
}

// Has to scan for the row that points here, as a row stores only its successor. The first dungeon
// of a chain has no such row, which is why the null test precedes the read of Id.
std::string MstMainDungeons::GetPrevMainDungeonId(const std::string& mainDungeonId) const {
    const auto* row = Master<MainDungeonParamMasterData>().GetAll().First(
        [&](const auto& each) { return each.NextMainDungeonParameterId == mainDungeonId; });
    return row ? row->Id : "";
}

const MainDungeonParameter* MstMainDungeonParams::GetByMainDungeonId(const std::string& mainDungeonId) const {
    return GetAll().First([&](const auto& row) { return row.MainDungeonId == mainDungeonId; });
}

const QuestDungeon* MstQuestDungeons::Get(EnumDungeonType type, const std::string& areaId) const {
    const auto* row =
        GetAll().First([&](const auto& each) { return each.AreaId == areaId && each.DungeonType == type; });
    // The shared empty row is returned by address and belongs to no table.
    return row ? row : &QuestDungeon::Empty;
}

const FixedLocationQuest* MstFixedLocationQuests::GetPreviousQuest(
    const FixedLocationQuest& fixedLocationQuest) const {
    return Master<FixedLocationQuestMasterData>().GetPreviousQuest(fixedLocationQuest.Id);
}

const SecretAreaCondition* MstSecretAreaCondition::GetByAreaId(const std::string& areaId) const {
    return Master<SecretAreaConditionMasterData>().GetAll().First(
        [&](const auto& row) { return row.AreaId == areaId; });
}

// The row names bare tracks, and the folder is put in front here. The blank tests matter: without
// them a missing name would replace a default with the folder alone.
MapBgmPath MstMapBgms::GetBgmPathByMapResourceId(const std::string& mapResourceId) const {
    auto path = MapBgmPath::Default();
    if (const auto* row =
            GetAll().First([&](const auto& each) { return each.MapResourceId == mapResourceId; })) {
        if (!row->BgmName.empty()) path.Bgm = "Audio/BGM/" + row->BgmName;
        if (!row->BossBgmName.empty()) path.BossBgm = "Audio/BGM/" + row->BossBgmName;
    }
    return path;
}

// The result depends on one resource even if the dungeon has several: with no override and the ids
// r1 and r2, the music is that of r1.
MapBgmPath MstMapBgms::GetBgmPathByUserDungeon(const UserDungeon* userDungeon) const {
    if (!userDungeon || !userDungeon->MapGenerateParam) return MapBgmPath::Default();
    for (const auto* resource : userDungeon->GetOverrideMapResource(true)) {
        // Null entries are skipped, so a list holding only nulls falls through to the generated
        // map.
        if (resource) return GetBgmPathByMapResourceId(resource->Id);
    }
    const auto& ids = userDungeon->MapGenerateParam->MapResourceIds;
    return ids.empty() ? MapBgmPath::Default() : GetBgmPathByMapResourceId(ids.front());
}

}  // namespace game::data
