/*
 * Answers lookups on world map areas, dungeons, events and picture books by scanning tables of
 * fixed rows. A predicate goes either to First, which yields one row or null, or to Where, which
 * collects the matches as pointers; some methods reach a second table through Master and join it
 * by id. Row pointers refer to the tables' own rows and are not the caller's to free, while texts
 * and BGM paths come back by value. The methods are const and store nothing between calls, so a
 * result depends on the arguments and the rows alone.
 */
#include <algorithm>
#include <climits>

#include "data/master/MapBgmPath.h"
#include "data/master/MasterAccessors.h"
#include "data/records/UserCharacter.h"
#include "data/records/UserDungeon.h"
#include "data/rows/AllRows.h"
#include "platform/collection/Sort.h"
#include "platform/math/Rounding.h"

// The world map, events and the picture book.
namespace game::data {

// The values of a text field, each once, in the order in which they first come.
template <class Row, class Match>
static std::vector<std::string> Distinct(const Rows<Row>& rows, std::string Row::*field, Match match) {
    std::vector<std::string> values;
    for (const auto& row : rows) {
        // The match is tested first, so a row that fails it neither costs a search nor reserves a
        // place in the order. Matching rows with the values b, a, b give b, a.
        if (match(row) && std::ranges::find(values, row.*field) == values.end()) values.push_back(row.*field);
    }
    return values;
}

// Compares whole ids one after another. The filters below call it once per row, so their cost
// grows with rows times ids; an empty list matches no row.
static bool Contains(const std::vector<std::string>& ids, const std::string& id) {
    return std::ranges::find(ids, id) != ids.end();
}

const WorldMapArea* MstWorldMapAreas::GetByAreaId(const std::string& areaId) const {
    return GetAll().First([&](const auto& row) { return row.WorldMapAreaId == areaId; });
}
// Id and date are tested on the same row. If an id has several rows with different periods, this
// finds the one valid now, which a search by id followed by a date check could miss.
const WorldMapArea* MstWorldMapAreas::GetAvailableArea(const std::string& masterId,
                                                       const DateTimeOffset& now) const {
    return GetAll().First(
        [&](const auto& row) { return row.WorldMapAreaId == masterId && row.IsValidDateTime(now); });
}
const AreaList* MstAreaList::GetByAreaId(const std::string& areaId) const {
    return GetAll().First([&](const auto& row) { return row.AreaId == areaId; });
}

// Looks at the end alone: a cloud that ends exactly at currentTime is still included, and so is
// one whose period has not begun.
Found<RestrictCloud> MstRestrictClouds::GetNonAlreadyEndAll(const DateTimeOffset& currentTime) const {
    return GetAll().Where([&](const auto& row) { return row.RestrictCloudEndAtOffset() >= currentTime; });
}
// The test is made per row, not per area. An area is listed as soon as one of its rows passes, so
// an area with several rows can be in this list and in that of GetShowCloudAreaIds at once.
std::vector<std::string> MstRestrictClouds::GetHideCloudAreaIds(const DateTimeOffset& currentTime) const {
    return Distinct(GetAll(), &RestrictCloud::RestrictCloudAreaId,
                    [&](const auto& row) { return row.IsHideCloudValidDate(currentTime); });
}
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
// The dungeon's own Id is the key into the parameter table, and a blank next id there marks the
// end of a chain. Only for such an end is the area looked up, since && stops at the first false.
const MainDungeon* MstMainDungeons::GetLatestNormalMainDungeon() const {
    return GetAll().First([&](const auto& row) {
        return Master<MainDungeonParamMasterData>().Get(row.Id)->NextMainDungeonParameterId.empty() &&
               Master<WorldMapAreaMasterData>().Get(row.AreaId)->AreaType == EnumAreaType::Normal;
    });
}
// Reads one step forward along the chain. The last dungeon of a chain has a blank next id, so
// callers must test for that before they use the result as a key.
std::string MstMainDungeons::GetNextMainDungeonId(const std::string& mainDungeonId) const {
    return Master<MainDungeonParamMasterData>().Get(mainDungeonId)->NextMainDungeonParameterId;
}
// The chain is stored forwards only, so the step back searches for the row whose next id is this
// dungeon. With A leading to B, asking for B finds the row of A. If several rows lead to the same
// dungeon, the first in the table is taken.
std::string MstMainDungeons::GetPrevMainDungeonId(const std::string& mainDungeonId) const {
    const auto* row = Master<MainDungeonParamMasterData>().GetAll().First(
        [&](const auto& each) { return each.NextMainDungeonParameterId == mainDungeonId; });
    return row ? row->Id : "";
}
const MainDungeonParameter* MstMainDungeonParams::GetByMainDungeonId(const std::string& mainDungeonId) const {
    return GetAll().First([&](const auto& row) { return row.MainDungeonId == mainDungeonId; });
}

// Never returns null: a miss gives the address of the shared empty row, so callers can read fields
// without a null test but must check for emptiness to notice the miss.
const QuestDungeon* MstQuestDungeons::Get(EnumDungeonType type, const std::string& areaId) const {
    const auto* row =
        GetAll().First([&](const auto& each) { return each.AreaId == areaId && each.DungeonType == type; });
    return row ? row : &QuestDungeon::Empty;
}
// Only the Id of the given quest is used; the table itself works out which quest comes before it.
const FixedLocationQuest* MstFixedLocationQuests::GetPreviousQuest(
    const FixedLocationQuest& fixedLocationQuest) const {
    return Master<FixedLocationQuestMasterData>().GetPreviousQuest(fixedLocationQuest.Id);
}
const SecretAreaCondition* MstSecretAreaCondition::GetByAreaId(const std::string& areaId) const {
    return Master<SecretAreaConditionMasterData>().GetAll().First(
        [&](const auto& row) { return row.AreaId == areaId; });
}

// Starts from the default pair and overrides each half on its own. A row with BgmName "field" and
// a blank BossBgmName gives Bgm "Audio/BGM/field" and keeps the default boss track; an id without
// a row keeps both defaults.
MapBgmPath MstMapBgms::GetBgmPathByMapResourceId(const std::string& mapResourceId) const {
    auto path = MapBgmPath::Default();
    if (const auto* row =
            GetAll().First([&](const auto& each) { return each.MapResourceId == mapResourceId; })) {
        if (!row->BgmName.empty()) path.Bgm = "Audio/BGM/" + row->BgmName;
        if (!row->BossBgmName.empty()) path.BossBgm = "Audio/BGM/" + row->BossBgmName;
    }
    return path;
}

// Picks one map resource to decide the music: first an override of the dungeon, then the first
// resource that the map was generated from. A null dungeon, or one without generation parameters,
// gets the default.
MapBgmPath MstMapBgms::GetBgmPathByUserDungeon(const UserDungeon* userDungeon) const {
    if (!userDungeon || !userDungeon->MapGenerateParam) return MapBgmPath::Default();
    for (const auto* resource : userDungeon->GetOverrideMapResource(true)) {
        // The first override that is not null settles it. If that resource has no BGM row the
        // result is the default, not the music of the generated map.
        if (resource) return GetBgmPathByMapResourceId(resource->Id);
    }
    const auto& ids = userDungeon->MapGenerateParam->MapResourceIds;
    // The emptiness test must come before front(), which is undefined on an empty vector.
    return ids.empty() ? MapBgmPath::Default() : GetBgmPathByMapResourceId(ids.front());
}

// Returns the first row valid at the time, whatever type is passed. Where periods overlap, the
// table order decides.
const EventSummary* MstEventSummaries::Get(const DateTimeOffset& time, EnumEventSummaryType) const {
    return GetAll().First([&](const auto& row) { return row.IsValidDate(time); });
}
const EventSummary* MstEventSummaries::GetLeaguesByEventLeagueGroupId(
    const std::string& eventLeagueGroupId) const {
    return GetAll().First([&](const auto& row) { return row.LeagueGroupId == eventLeagueGroupId; });
}
// Takes the rotation-pvp row that starts last. No current time is involved, so the result can be
// an event that has not begun or is already over; null means that there is no such row.
const EventSummary* MstEventSummaries::GetRotationDuelBattle() const {
    const EventSummary* latest = nullptr;
    for (const auto& row : GetAll()) {
        // The comparison is strict, so of equal starts the earlier row stays: starts of day 1, day
        // 3 and day 3 give the second row.
        if (row.Type == "rotation-pvp" && (!latest || row.StartAt > latest->StartAt)) latest = &row;
    }
    return latest;
}

Found<EventLeague> MstEventLeague::GetLeaguesByGroupId(const std::string& groupId) const {
    return GetAll().Where([&](const auto& row) { return row.GroupId == groupId; });
}
// True as soon as one row carries the group id; no date is compared.
bool MstEventLeague::IsLeagueOpenByGroupId(const std::string& groupId) const {
    return GetAll().First([&](const auto& row) { return row.GroupId == groupId; }) != nullptr;
}
const EventDuelBattle* MstEventDuelBattles::GetByEventSummaryId(const std::string& eventSummaryId) const {
    return GetAll().First([&](const auto& row) { return row.EventSummaryId == eventSummaryId; });
}

// Takes the first running scenario in table order, which need not be the one that started first.
// GetCurrentAll puts the running ones in order of their start.
const EventScenario* MstEventScenario::GetCurrent(const DateTimeOffset& time) const {
    return GetAll().First([&](const auto& row) { return IsInPeriod(time, row.StartAt, row.EndAt); });
}
Found<EventScenario> MstEventScenario::GetCurrentAll(const DateTimeOffset& time) const {
    auto rows = GetAll().Where([&](const auto& row) { return IsInPeriod(time, row.StartAt, row.EndAt); });
    StableSort(rows, By([](const auto* row) { return row->StartAt; }));
    return rows;
}

const EventHarvestFestivalItemDrop* MstEventHarvestFestivalItemDrop::Get(const std::string& eventSummaryId,
                                                                         const std::string& area,
                                                                         const std::string& section) const {
    return GetAll().First([&](const auto& row) {
        return row.EventSummaryId == eventSummaryId && row.AreaId == area && row.SectionId == section;
    });
}
const EventHarvestFestivalItemDrop* MstEventHarvestFestivalItemDrop::GetByItemId(
    const std::string& itemId) const {
    return GetAll().First([&](const auto& row) { return row.EventItemId == itemId; });
}
const EventHarvestFestivalItemDrop* MstEventHarvestFestivalItemDrop::GetByEventId(
    const std::string& eventId) const {
    return GetAll().First([&](const auto& row) { return row.EventSummaryId == eventId; });
}
// Combines the three-key Get with a null test, as an area section without a drop is an ordinary
// case here.
std::string MstEventHarvestFestivalItemDrop::GetDropItemId(const std::string& eventSummaryId,
                                                           const std::string& area,
                                                           const std::string& section) const {
    const auto* row = Get(eventSummaryId, area, section);
    return row ? row->EventItemId : "";
}
// Goes by the event alone and so reports the item of its first row. An event that drops several
// items needs GetDropItemIds.
std::string MstEventHarvestFestivalItemDrop::GetDropItemId(const std::string& eventSummaryId) const {
    const auto* row = GetByEventId(eventSummaryId);
    return row ? row->EventItemId : "";
}
// An item dropped in several sections has several rows, hence the distinct list.
std::vector<std::string> MstEventHarvestFestivalItemDrop::GetDropItemIds(
    const std::string& eventSummaryId) const {
    return Distinct(GetAll(), &EventHarvestFestivalItemDrop::EventItemId,
                    [&](const auto& row) { return row.EventSummaryId == eventSummaryId; });
}

// Narrows the overload that takes only a date. Erasing removes pointers from the local list and
// leaves the table's rows as they are.
Found<EventHarvestFestivalSpecialCharacter> MstEventHarvestFestivalSpecialCharacters::GetAll(
    const DateTimeOffset& date, const std::string& eventSummaryId) const {
    auto rows = GetAll(date);
    std::erase_if(rows, [&](const auto* row) { return row->EventSummaryId != eventSummaryId; });
    return rows;
}
Found<EventHarvestFestivalSpecialCharacter> MstEventHarvestFestivalSpecialCharacters::GetAll(
    const DateTimeOffset& date) const {
    return GetAll().Where([&](const auto& row) { return IsInPeriod(date, row.StartAt, row.EndAt); });
}
Found<EventHarvestFestivalSpecialCharacter>
MstEventHarvestFestivalSpecialCharacters::GetAllOderByDescendingBonusRate(
    const DateTimeOffset& date, const std::string& eventSummaryId) const {
    auto rows = GetAll(date, eventSummaryId);
    StableSort(rows, ByDescending([](const auto* row) { return row->ItemCountBonusRate; }));
    return rows;
}
// Adds up the surplus of each character's rate over 1 and puts the sum on top of
// BONUS_RATE_SUM_MIN. Two characters with the rates 1.2 and 1.35 add 0.2 + 0.35 = 0.55 to that
// constant. A character listed twice counts twice, and one without a matching row adds nothing.
double MstEventHarvestFestivalSpecialCharacters::GetItemCountBonusRate(
    const std::vector<UserCharacter>& userCharacters, const DateTimeOffset& date,
    const std::string& eventSummaryId) const {
    auto rows = GetAll(date, eventSummaryId);
    // Highest rank first, so that the search below stops at the best row a character has reached.
    // With rows for the ranks 1, 3 and 5, a character of rank 4 gets the row of rank 3; in
    // ascending order it would get that of rank 1.
    StableSort(rows, ByDescending([](const auto* row) { return row->Rank; }));
    double sum = 0;
    for (const auto& character : userCharacters) {
        const auto row = std::ranges::find_if(rows, [&](const auto* each) {
            return each->CharacterId == character.CharacterId && each->Rank <= character.Rank;
        });
        // Each rate is rounded to two decimals before it is added, not the sum afterwards, so
        // rounding differences can add up over the characters.
        if (row != rows.end()) sum += RoundHalfToEven((*row)->ItemCountBonusRate, 2) - 1;
    }
    return sum + EventHarvestFestivalSpecialCharacter::BONUS_RATE_SUM_MIN;
}

// Without a replacement for this event the given id comes back unchanged, so callers can pass any
// text id through here.
std::string MstEventLocalizeTextReplacements::GetReplaceTextId(const std::string& eventSummaryId,
                                                               const std::string& localizeId) const {
    const auto* row = GetAll().First([&](const auto& each) {
        return each.EventSummaryId == eventSummaryId && each.LocalizeTextId == localizeId;
    });
    return row ? row->TextId : localizeId;
}

// The contents are grouped in the order of the given ids, and an id given twice brings its
// contents twice. The vignette filter by books below instead keeps the table order and ignores
// repeats.
Found<PictureBookContent> MstPictureBookContents::GetFilteredByPictureBookIds(
    const std::vector<std::string>& pictureBookIds) const {
    Found<PictureBookContent> contents;
    for (const auto& id : pictureBookIds) {
        const auto ofBook = Master<PictureBookContentMasterData>().GetContentsByPictureBookId(id);
        contents.insert(contents.end(), ofBook.begin(), ofBook.end());
    }
    return contents;
}
// Shared by the two methods below, which differ only in the item type. Ids are not made distinct:
// each content row contributes one.
static std::vector<std::string> ItemsOfBook(const std::string& pictureBookId, EnumVignetteItemType type) {
    std::vector<std::string> ids;
    for (const auto* row : Master<PictureBookContentMasterData>().GetContentsByType(pictureBookId, type))
        ids.push_back(row->VignetteItemId);
    return ids;
}
std::vector<std::string> MstPictureBookContents::GetCharacterIdsByPictureBookId(
    const std::string& pictureBookId) const {
    return ItemsOfBook(pictureBookId, EnumVignetteItemType::Character);
}
std::vector<std::string> MstPictureBookContents::GetOrnamentIdsByPictureBookId(
    const std::string& pictureBookId) const {
    return ItemsOfBook(pictureBookId, EnumVignetteItemType::Ornament);
}

Found<PictureBookReward> MstPictureBookRewards::GetFilteredByPictureBookId(
    const std::string& pictureBookId) const {
    return GetAll().Where([&](const auto& row) { return row.PictureBookId == pictureBookId; });
}
Found<PictureBookVignette> MstPictureBookVignettes::GetFilteredByPictureBookId(
    const std::string& pictureBookId) const {
    return GetAll().Where([&](const auto& row) { return row.PictureBookId == pictureBookId; });
}
// A single pass over the table, so each row comes at most once, however often its book is in the
// list.
Found<PictureBookVignette> MstPictureBookVignettes::GetFilteredByPictureBookIds(
    const std::vector<std::string>& pictureBookIds) const {
    return GetAll().Where([&](const auto& row) { return Contains(pictureBookIds, row.PictureBookId); });
}
Found<PictureBookVignette> MstPictureBookVignettes::GetFilteredByVignetteIds(
    const std::vector<std::string>& vignetteIds) const {
    return GetAll().Where([&](const auto& row) { return Contains(vignetteIds, row.Id); });
}
Found<PictureBookVignetteItem> MstPictureBookVignetteItems::GetAll(EnumVignetteItemType type) const {
    return Master<PictureBookVignetteItemMasterData>().GetAll().Where(
        [&](const auto& row) { return row.VignetteItemType == type; });
}
// Runs one query per vignette and joins the results in the order of the ids, so an item list
// follows the vignette list, repeats included.
Found<PictureBookVignetteItem> MstPictureBookVignetteItems::GetFilteredByVignetteIds(
    EnumVignetteItemType type, const std::vector<std::string>& vignetteIds) const {
    Found<PictureBookVignetteItem> items;
    for (const auto& id : vignetteIds) {
        const auto ofVignette =
            Master<PictureBookVignetteItemMasterData>().GetVignetteItemIdsByType(type, id);
        items.insert(items.end(), ofVignette.begin(), ofVignette.end());
    }
    return items;
}

// Completes a delivery row with the element of the character it is for.
VignetteDeliveryParameter MstVignetteDeliveryParameters::Get(const std::string& vignetteDeliveryId,
                                                             EnumItemType itemType,
                                                             const std::string& itemId) const {
    // Copies the row, so that the element filled in below stays in this result and does not reach
    // the table.
    auto parameter = *Get(vignetteDeliveryId);
    // An ElementType of 0 means that the row sets none. A value already set wins over the
    // character's, and items that are not characters leave the 0 in place.
    if (itemType == EnumItemType::Character && parameter.ElementType == 0)
        parameter.ElementType = Master<CharacterMasterData>().Get(itemId)->ElementType;
    return parameter;
}

// Finds the row of an item whose area has the lowest AreaNo. It is a template because the plain
// and the override discovery tables have different row types but share the two id fields.
template <class Row>
static const Row* InFirstArea(const Rows<Row>& rows, const std::string& masterId) {
    const Row* first = nullptr;
    int64_t firstNumber = 0;
    for (const auto& row : rows) {
        if (row.VignetteItemId != masterId) continue;
        const auto number = Master<WorldMapAreaMasterData>().Get(row.AreaId)->AreaNo;
        // The test on first lets the first matching row in whatever its number, so the starting 0
        // is never compared. Areas numbered 5, 2 and 2 give the first row with 2, as an equal
        // number does not replace it.
        if (!first || number < firstNumber) {
            first = &row;
            firstNumber = number;
        }
    }
    return first;
}
const VignetteItemDiscoveryData* MstVignetteItemDiscoveryDataList::GetYoungestAreaData(
    const std::string& masterId) const {
    return InFirstArea(GetAll(), masterId);
}
const VignetteItemDiscoveryData* MstVignetteItemDiscoveryDataList::GetFilteredByAreaId(
    const std::string& masterId, const std::string& areaId) const {
    return GetAll().First(
        [&](const auto& row) { return row.VignetteItemId == masterId && row.AreaId == areaId; });
}
const OverrideVignetteItemDiscoveryData* MstOverrideVignetteItemDiscoveryData::GetYoungestAreaData(
    const std::string& masterId) const {
    return InFirstArea(GetAll(), masterId);
}
// Searches at most twice: for the given area, then for the fallback row of the same item. The
// result is null only if both fail.
const OverrideVignetteItemDiscoveryData* MstOverrideVignetteItemDiscoveryData::GetFilteredByAreaId(
    const std::string& masterId, const std::string& areaId) const {
    const auto find = [&](const std::string& area) {
        return GetAll().First(
            [&](const auto& row) { return row.VignetteItemId == masterId && row.AreaId == area; });
    };
    // The row of the area itself must be tried first, or the fallback would hide it.
    const auto* row = find(areaId);
    return row ? row : find("");
}

}  // namespace game::data
