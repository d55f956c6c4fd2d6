/*
 * Gathers the places proposed for the clues of a survey and lays them out for the server.
 * CreateDungeonCluePrepareInfo tries the settings in order; SearchSurroundings goes through the
 * columns of cells around the dungeon, SearchCells draws positions in them, and
 * CreateUserDungeonFromPosition turns a position into a dungeon record or refuses it. A cloud is
 * added only for a dungeon that lies in one. Drawing positions also moves the current area of
 * WorldMapAreaList, so that state is different after a search.
 */
#include "world/manager/DungeonCluePrepareInfo.h"

#include <algorithm>

#include "data/rows/WorldMapRows.h"
#include "platform/collection/Sort.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "world/manager/CloudPositionSearcher.h"
#include "world/manager/DungeonCandidateList.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/WorldMapAreaController.h"

namespace game::world {

using data::EnumPositionSlot;
using data::UserDungeon;

// ---- The proposals

std::vector<Vector3> DungeonCluePrepareInfo::OriginCloudPositionList() const {
    std::vector<Vector3> positions;
    for (const auto& place : _cloudPositionList) positions.push_back(place.UserDungeon.VPosition());
    return positions;
}
std::vector<std::vector<float>> DungeonCluePrepareInfo::CloudPositionList() const {
    return DungeonCandidateList::ToPositionList(OriginCloudPositionList());
}
std::vector<UserDungeon> DungeonCluePrepareInfo::OriginSampleDungeons() const {
    std::vector<UserDungeon> dungeons;
    for (const auto& place : _sampleDungeons) dungeons.push_back(place.UserDungeon);
    return dungeons;
}

std::vector<data::PositionSamplingResult> DungeonCluePrepareInfo::PositionSamplingResults() const {
    std::vector<data::PositionSamplingResult> results;
    const auto add = [&](const std::vector<Place>& places, bool isCloud) {
        for (const auto& [dungeon, slot] : places) {
            // The id is the number of results so far, and it runs on from the samples into the
            // clouds: three samples and one cloud get 0, 1, 2 and 3. Samples have to be added
            // first, since their ids then equal their indices in the candidate list.
            results.push_back({.PositionSlot = slot,
                               .AreaId = dungeon.WorldMapAreaId,
                               .SectionId = dungeon.WorldMapSectionId,
                               .BiomeName = dungeon.BiomeName,
                               .IsCloud = isCloud,
                               .SampledCount = 1,
                               .SampledPositions = {{std::to_string(results.size()), dungeon.Position}}});
        }
    };
    add(_sampleDungeons, false);
    add(_cloudPositionList, true);
    return results;
}

// ---- The search

const std::vector<DungeonCluePrepareInfoCreator::PositionCheckSetting>
    DungeonCluePrepareInfoCreator::CheckSettings{
        {.SearchRange = {3, 3},
         .OrderBySearchLine = {0, -1, 1},
         .RetryCountBySearch = 3,
         .RequiredDungeonCount = 3,
         .AllowOverlapPosition = true,
         .RequiredFirstBiomeCount = 2},
        {.SearchRange = {3, 3},
         .OrderBySearchLine = {0, -1, 1},
         .RequiredDungeonCount = 3,
         .AllowOverlapPosition = true},
    };

// Only the column counts: (0, 2) is Center, (-1, 1) is Left and (1, 0) is Right.
static EnumPositionSlot IndexToSlot(const Vector2Int& relativeIndex) {
    if (relativeIndex.x == 0) return EnumPositionSlot::Center;
    return relativeIndex.x < 0 ? EnumPositionSlot::Left : EnumPositionSlot::Right;
}
static EnumElementType BiomeElement(const UserDungeon& userDungeon) {
    const auto* biome = userDungeon.BiomeMasterData();
    return biome ? biome->BaseElementType.value_or(EnumElementType::Unknown) : EnumElementType::Unknown;
}

std::optional<UserDungeon> DungeonCluePrepareInfoCreator::CreateUserDungeonFromPosition(
    const Vector3& position, EnumElementType element, world::WorldMapAreaList& areaList,
    const std::string& targetAreaId, const std::string& targetSectionId) {
    UserDungeon dungeon;
    dungeon.SetVPosition(position);
    // From here on the current area may have changed, even if the place is refused below.
    const auto area = areaList.UpdateCurrentWorldMapArea(position);
    if (!area) return std::nullopt;
    dungeon.WorldMapAreaId = area->WorldMapAreaId();
    dungeon.SetupDungeonBiomeAndSection();
    dungeon.SetElement(element);
    // An empty id is refused even when nothing particular is wanted, so a place without a section
    // never becomes a proposal.
    const auto fits = [](const std::string& id, const std::string& wanted) {
        return !id.empty() && (wanted.empty() || id == wanted);
    };
    if (!fits(dungeon.WorldMapAreaId, targetAreaId) || !fits(dungeon.WorldMapSectionId, targetSectionId))
        return std::nullopt;
    return dungeon;
}

DungeonCluePrepareInfo DungeonCluePrepareInfoCreator::CreateDungeonCluePrepareInfo(
    const UserDungeon& userDungeon) const {
    std::vector<Place> samples;
    for (const auto& setting : CheckSettings) {
        samples = SearchSurroundings(userDungeon, setting);
        // One place is enough to end the search, even if the setting asked for three. The second
        // setting gets its turn only when the first found nothing at all; it makes a single pass
        // and has no wish for a biome.
        if (!samples.empty()) break;
    }
    // The dungeon itself stands in, so there is always at least one sample.
    if (samples.empty()) samples.push_back({userDungeon, EnumPositionSlot::Center});

    std::vector<Place> clouds;
    if (userDungeon.InCloud) {
        for (const auto& [position, relativeIndex] :
             CloudPositionSearcher->SearchCloudNearUserDungeonWithIndex(userDungeon.VPosition())) {
            // No area or section is asked for here, so the cloud may belong to another area than
            // the dungeon.
            if (auto dungeon =
                    CreateUserDungeonFromPosition(position, BiomeElement(userDungeon), *WorldMapAreaList))
                clouds.push_back({std::move(*dungeon), IndexToSlot(relativeIndex)});
        }
    }
    return {std::move(clouds), std::move(samples)};
}

std::vector<DungeonCluePrepareInfoCreator::Place> DungeonCluePrepareInfoCreator::SearchSurroundings(
    const UserDungeon& userDungeon, const PositionCheckSetting& setting) const {
    Wish wish{.AreaId = userDungeon.WorldMapAreaId,
              .Element = BiomeElement(userDungeon),
              .AllowOverlap = setting.AllowOverlapPosition || _tutorialTrigger->IsMain01_01_01()};
    // A section left empty in the wish lets places from every section of the area through.
    if (setting.RequiredKeepSection) wish.SectionId = userDungeon.WorldMapSectionId;
    if (setting.RequiredFirstBiomeCount > 0)
        wish.FirstBiome =
            userDungeon.FirstBiomeName.empty() ? userDungeon.BiomeName : userDungeon.FirstBiomeName;
    const auto cells = _worldMapManager->SearchSurroundCloudGrid(
        wish.AreaId, wish.SectionId, userDungeon, setting.SearchRange.x, setting.SearchRange.y);

    std::vector<Place> places;
    std::vector<Vector2Int> used;
    int firstBiomeCount = 0;
    // Adds one place at most from a column. Cells that have not yielded a place yet go first, the
    // nearest leading; once all cells of the column are used, they are drawn from again.
    const auto searchColumn = [&](int column) {
        std::vector<const SearchCloudSubset*> all, fresh;
        for (const auto& cell : cells) {
            if (cell.RelativeIndex.x != column) continue;
            all.push_back(&cell);
            if (!std::ranges::count(used, cell.RelativeIndex)) fresh.push_back(&cell);
        }
        auto& candidates = fresh.empty() ? all : fresh;
        StableSort(candidates, [](const auto* a, const auto* b) {
            return a->SqrDistanceFromSearchRoot < b->SqrDistanceFromSearchRoot;
        });
        auto found = SearchCells(candidates, wish);
        if (!found) return;
        used.push_back(found->RelativeIndex);
        // Only places in the wished biome are counted. With two required, a match in the centre
        // and one on the left clear the wish, and the right column then takes its first place of
        // whatever biome. This has to happen before the dungeon is moved from below.
        if (found->UserDungeon.BiomeName == wish.FirstBiome &&
            ++firstBiomeCount >= setting.RequiredFirstBiomeCount)
            wish.FirstBiome.clear();
        places.push_back({std::move(found->UserDungeon), IndexToSlot(found->RelativeIndex)});
    };
    // When every column yields a place, the first pass over 0, -1 and 1 already gives three and
    // the search ends. Further passes make up for columns that came back empty, and what was found
    // is returned even if it is too little.
    for (int i = 0; i < setting.RetryCountBySearch; ++i) {
        for (const int column : setting.OrderBySearchLine) {
            searchColumn(column);
            if (static_cast<int>(places.size()) >= setting.RequiredDungeonCount) return places;
        }
    }
    return places;
}

// The first place in the wanted biome, or else the first one at all.
std::optional<DungeonCluePrepareInfoCreator::Find> DungeonCluePrepareInfoCreator::SearchCells(
    const std::vector<const SearchCloudSubset*>& cells, const Wish& wish) const {
    // Other quests may be overlapped if the wish allows it, but main dungeons keep their place in
    // either case.
    const auto mayIgnore = [](const Ptr<IWorldMapDungeonPresenter>& marker, bool allowOverlap) {
        return allowOverlap && !marker->IsMainDungeon();
    };
    std::optional<Find> other;
    for (const auto* cell : cells) {
        // Positions are drawn by lot, so a cell gets several tries. If the wished biome never
        // turns up, four cells can take twelve draws before the fallback is returned.
        for (int i = 0; i < RetryCountByCloudGrid; ++i) {
            const auto drawn = cell->LotteryPosition(wish.AllowOverlap, mayIgnore);
            auto dungeon = drawn.IsValid
                               ? CreateUserDungeonFromPosition(drawn.Position, wish.Element,
                                                               *WorldMapAreaList, wish.AreaId, wish.SectionId)
                               : std::nullopt;
            if (!dungeon) continue;
            const bool isWanted = wish.FirstBiome.empty() || dungeon->BiomeName == wish.FirstBiome;
            if (isWanted) return Find{std::move(*dungeon), cell->RelativeIndex};
            // Only the first fallback is kept; as the cells come sorted, it is from the nearest
            // cell that gave a valid place.
            if (!other) other = Find{std::move(*dungeon), cell->RelativeIndex};
        }
    }
    return other;
}

}  // namespace game::world
