/*
 * Generates a floor from a sample dungeon, builds its objects and hands them to MapManager. Build
 * has to run before BuildNavMesh, and the path queries need both. The nav mesh is a step of its
 * own, so tests that need no paths can leave it out.
 */
#pragma once

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/mapgen/MapBuilder.h"
#include "battle/mapgen/MapManager.h"
#include "tests/battle/mapgen/SampleFloors.h"
#include "tests/ui/ContentStage.h"
#include "world/movement/NavMeshManager.h"

namespace game::battle {

// Generated floors of the game's own pieces, as a battle gets them.
class BuiltFloor : public ui::ContentStage {
protected:
    BuiltFloor() : ContentStage("content") {}
    ~BuiltFloor() override {
        MapManager::Destroy();
        world::NavMeshManager::Destroy();
    }

    void Build(test::SampleDungeon dungeon, uint32_t seed) {
        // Allows a second Build in one test: the old map goes first, along with the root that
        // hangs below it.
        if (map) DestroyNow(map);
        dungeon.OverrideMapResourceUniqueIds.clear();  // their pieces are only names
        floor.SetupParam(dungeon.Request(test::SeedText(seed)));
        floor.Generate();
        root = test::Await(MapBuilder::Build({floor.Installations(), floor.Terrain(), floor.MapResource(),
                                              floor.GenerateParam(), floor.DecorateParam()},
                                             {}));
        map = SceneObject::Create("Map");
        root->SetParent(map, false);
        root->SetActive(true);
        test::Await(manager->Initialize(nullptr, {map->GetTransform(), root, floor.DesignInfo()}));
    }
    void BuildNavMesh() { test::Await(manager->InitializeAfterFixedMap()); }

    NavMeshPath PathTo(const Vector3& target, const InGameNavMeshPathSamplingParam& who) const {
        const auto start = manager->PlayerRoot()->Position();
        // If there is no path, a default one is returned, so callers read its status and need no
        // extra check.
        return who.CalculatePath(start, target).value_or(NavMeshPath());
    }
    NavMeshPathStatus WayToEnd(const InGameNavMeshPathSamplingParam& who) const {
        return PathTo(floor.DesignInfo().EndPosition, who).status;
    }

    FloorGenerator floor{std::make_shared<test::SampleMaster>()};
    Ptr<SceneObject> map, root;
    Ptr<MapManager> manager = MapManager::GetInstance();
};

}  // namespace game::battle
