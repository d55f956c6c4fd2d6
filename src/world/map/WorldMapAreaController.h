/*
 * Keeps the content of one map area in two forms: serialized arrays that come with the scene, and
 * the maps and lists built from them or filled while the game runs. Both maps are handed out by
 * mutable reference, so entries that others add or remove take part in the next UpdateScene. The
 * places for quests depend on what Initialize stores, which IsInitialized can tell.
 */
#pragma once

#include "data/records/UserDungeon.h"
#include "platform/math/Bounds.h"
#include "platform/object/Implements.h"
#include "world/map/IWorldMapArea.h"
#include "world/map/IWorldMapPositionSearcher.h"
#include "world/map/WorldMapRegions.h"

namespace game::ui {
struct IWorldMapResourceSource;
}

namespace game::world {

class LandmarkController;
class WorldMapNpcController;

// One area of the map, with all that lies in it: markers, landmarks, regions and people. Finds places inside
// its limits.
class WorldMapAreaController final : public WorldMapAreaChildController, public Implements<IWorldMapArea> {
public:
    static constexpr const char* DungeonRootName = "DungeonRoot";
    using Landmarks = std::vector<Ptr<LandmarkController>>;
    using Npcs = std::vector<Ptr<WorldMapNpcController>>;

    // Once; puts the area where it belongs.
    void Initialize(const std::string& worldMapAreaId,
                    Ptr<IWorldMapPositionSearcher> worldMapPositionSearcher,
                    Ptr<ui::IWorldMapResourceSource> worldMapResourceSource);
    // Takes a non-empty id and both services, so it stays false if Initialize was given a null
    // one.
    bool IsInitialized() const;
    const std::string& WorldMapAreaId() const { return _worldMapAreaId; }
    const data::WorldMapArea& MasterData() const;
    platform::Bounds Bounds() const;  // all zero while it is off
    bool IsActive() const { return GetSceneObject()->IsActiveSelf(); }
    void SetActive(bool isActive) { GetSceneObject()->SetActive(isActive); }
    const Landmarks& LandmarkList() const { return _landmarkList; }
    // Returns a new list on each call, unlike LandmarkList, which gives a reference to the area's
    // own.
    Npcs NpcList() const;

    void UpdateScene();
    void LateUpdateScene();

    // Markers, by the main dungeon's asset or the dungeon's id.
    DungeonMapType& DungeonMap() override { return _dungeonMap; }
    // Starts empty; OnCreated fills only the dungeon map.
    DiscovererMapType& DependentPopupQuestDiscovererMap() override { return _discovererMap; }
    Ptr<SceneObject> DungeonGenerateRoot() const override { return _dungeonRoot; }
    Ptr<DungeonController> GetDungeonController(const AssetKey& dungeonId) const;
    void RemoveDungeonController(const AssetKey& dungeonId);
    void SetActiveDungeon(const AssetKey& dungeonId, bool isActive);
    void SetVisibleDungeons(bool isVisible, bool isIgnoreMainDungeon);
    // Null when the area has no main dungeon that qualifies; by default those with status None
    // don't.
    Ptr<DungeonController> GetFirstMainDungeonController(bool ignoreStatus = false) const;

    // Places for quests, in rings around a centre.
    void SetupQuestPositionIfNecessary(const Vector3& shipPosition, float searchDistance,
                                       data::UserDungeon& userDungeon) const;
    // Moves the dungeon in any case, even a free quest or one with a fixed position.
    void SetupQuestPosition(const Vector3& searchCenter, float searchDistance,
                            data::UserDungeon& userDungeon) const;
    // Changes nothing in the dungeon; it only reads what kind of quest it is.
    Vector3 SearchMovablePosition(const data::UserDungeon& userDungeon, const Vector3& searchCenter,
                                  float searchDistance) const;
    // An empty limitSectionId means the limits of the whole area.
    std::vector<SearchCloudSubset> SearchSurroundCloudGrid(const Vector3& basePosition, int gridNumW,
                                                           int gridNumH, const Ptr<SceneObject>& modelUse,
                                                           bool isValidCloud,
                                                           const std::string& limitSectionId) const;

protected:
    void OnCreated() override;

private:
    // The pieces of a cell in which a place may be sought, possibly none.
    std::vector<platform::Bounds> AllowedParts(const platform::Bounds& cell,
                                               const std::string& limitSectionId) const;

    // A marker's key is the name of its object.
    Serialized<std::vector<DungeonController>> _dungeonArray{"DungeonArray"};
    // Copied to _landmarkList by OnCreated; later changes here don't show in LandmarkList.
    Serialized<std::vector<LandmarkController>> _landmarkArray{"LandmarkArray"};
    Serialized<std::vector<BiomeController>> _biomeArray{"BiomeArray"};
    Serialized<std::vector<SectionController>> _sectionArray{"SectionArray"};
    Serialized<std::vector<WorldMapNpcController>> _npcArray{"NpcArray"};
    // Offsets from the area until Initialize, world coordinates afterwards. The heights stay as
    // they were set.
    Serialized<Vector3> _limitMin{"_limitMin", Vector3{-75, 0, -75}},
        _limitMax{"_limitMax", Vector3{75, 0, 75}};

    DungeonMapType _dungeonMap;
    DiscovererMapType _discovererMap;
    Landmarks _landmarkList;
    // Empty until Initialize; MasterData looks up its row by it.
    std::string _worldMapAreaId;
    Ptr<SceneObject> _dungeonRoot;
    Ptr<IWorldMapPositionSearcher> _worldMapPositionSearcher;
    Ptr<ui::IWorldMapResourceSource> _worldMapResourceSource;
};

}  // namespace game::world
