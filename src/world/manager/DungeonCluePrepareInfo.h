#pragma once

#include "data/records/UserDungeon.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector2Int.h"
#include "world/map/IWorldMapPositionSearcher.h"

namespace game::ui {
struct ITutorialTrigger;
}

namespace game::world {

class CloudPositionSearcher;
class WorldMapAreaList;
class WorldMapManager;

// The places that the client proposes for the clues of one survey: free ones near the dungeon, and a cloud.
// The server names its choice by the place's index, the clouds coming last.
class DungeonCluePrepareInfo {
public:
    struct Place {
        data::UserDungeon UserDungeon;
        data::EnumPositionSlot Slot{};  // as seen from the dungeon
    };

    DungeonCluePrepareInfo() = default;
    DungeonCluePrepareInfo(std::vector<Place> cloudPositionList, std::vector<Place> sampleDungeons)
        : _cloudPositionList(std::move(cloudPositionList)), _sampleDungeons(std::move(sampleDungeons)) {}

    bool ExistsCloud() const { return !_cloudPositionList.empty(); }
    std::vector<std::vector<float>> CloudPositionList() const;  // the origin without any
    std::vector<data::PositionSamplingResult> PositionSamplingResults() const;
    std::vector<Vector3> OriginCloudPositionList() const;
    std::vector<data::UserDungeon> OriginSampleDungeons() const;

private:
    std::vector<Place> _cloudPositionList, _sampleDungeons;
};

class DungeonCluePrepareInfoCreator final : public Object {
public:
    // How places near a dungeon are looked for. Cells of clouds are asked column by column.
    struct PositionCheckSetting {
        Vector2Int SearchRange;              // in cells
        std::vector<int> OrderBySearchLine;  // columns, counted from that of the dungeon
        int RetryCountBySearch = 1;          // how often all columns are asked
        int RequiredDungeonCount = 0;
        bool AllowOverlapPosition = false;  // other quests may stand there
        int RequiredFirstBiomeCount = 0;    // places in the dungeon's own biome, before others are taken
        bool RequiredKeepSection = false;
    };
    // The first one that finds something counts.
    static const std::vector<PositionCheckSetting> CheckSettings;
    static constexpr int RetryCountByCloudGrid = 3;

    DungeonCluePrepareInfo CreateDungeonCluePrepareInfo(const data::UserDungeon& userDungeon) const;

    // None outside the areas, or outside the wanted area or section. Makes its area the current one.
    static std::optional<data::UserDungeon> CreateUserDungeonFromPosition(
        const Vector3& position, EnumElementType element, WorldMapAreaList& areaList,
        const std::string& targetAreaId = {}, const std::string& targetSectionId = {});

private:
    using Place = DungeonCluePrepareInfo::Place;
    struct Wish {  // empty texts are no wish
        std::string FirstBiome, AreaId, SectionId;
        EnumElementType Element{};
        bool AllowOverlap = false;
    };
    struct Find {
        data::UserDungeon UserDungeon;
        Vector2Int RelativeIndex;
    };
    std::vector<Place> SearchSurroundings(const data::UserDungeon& userDungeon,
                                          const PositionCheckSetting& setting) const;
    std::optional<Find> SearchCells(const std::vector<const SearchCloudSubset*>& cells,
                                    const Wish& wish) const;

    Inject<WorldMapManager> _worldMapManager;
    Inject<world::WorldMapAreaList> WorldMapAreaList;
    Inject<world::CloudPositionSearcher> CloudPositionSearcher;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
};

}  // namespace game::world
