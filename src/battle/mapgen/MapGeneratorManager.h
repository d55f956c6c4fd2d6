#pragma once

#include "battle/mapgen/FloorGenerator.h"
#include "framework/core/Singleton.h"

namespace game::battle {

// What a floor's scene objects are built from.
struct MapBuildParameter {
    std::shared_ptr<const battle::Installations> Installations;
    std::shared_ptr<const battle::Terrain> Terrain;
    std::shared_ptr<const data::MapResource> MapResource;
    battle::GenerateParam GenerateParam;
    mapgen::DecorateParam DecorateParam;
};

// Gives the floor's root, which is not active yet.
using MapBuildFunction =
    std::function<Task<Ptr<SceneObject>>(MapBuildParameter parameter, CancellationToken cancellationToken)>;

// Makes the floor of a battle over several frames. It lives on between battles, until the next reboot, and
// keeps the last floor.
class MapGeneratorManager final : public SingletonGO<MapGeneratorManager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    // Without a function of its own, the floor is built of its map resource's pieces.
    void SetInterface(std::shared_ptr<const IMapMaster> master, std::shared_ptr<IDynamicMaster> dynamicMaster,
                      MapBuildFunction buildMap = nullptr);

    void Initialize() { _floor.Initialize(); }
    bool SetupParam(GenerateParam param, std::optional<DecorateParam> decorateParam) {
        return _floor.SetupParam(std::move(param), std::move(decorateParam));
    }
    // None when nothing is set up. The floor before it is destroyed.
    Task<Ptr<SceneObject>> Generate(CancellationToken cancellationToken);

    const FloorGenerator& Floor() const { return _floor; }
    const Ptr<SceneObject>& MapObject() const { return _mapObject; }
    GeneratedDesignInfo DesignInfo() const { return _floor.DesignInfo(); }
    bool TryGetBossWallPositionAndSize(Vector3& outPosition, Vector3& outSize) const {
        return _floor.TryGetBossWallPositionAndSize(outPosition, outSize);
    }

private:
    void CreateDynamicMasterData();

    FloorGenerator _floor;
    std::shared_ptr<const IMapMaster> _master;
    std::shared_ptr<IDynamicMaster> _dynamicMaster;
    MapBuildFunction _buildMap;
    Ptr<SceneObject> _mapObject;
};

}  // namespace game::battle
