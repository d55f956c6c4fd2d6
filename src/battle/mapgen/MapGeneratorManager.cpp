/*
 * Runs the floor generator one step per frame, writes the floor's dynamic master data and then has
 * a build function turn the result into scene objects. SetInterface has to come before Generate,
 * which uses the masters and the build function it stores.
 */
#include "battle/mapgen/MapGeneratorManager.h"

#include "battle/mapgen/DynamicMasterCreator.h"
#include "battle/mapgen/MapBuilder.h"

namespace game::battle {

void MapGeneratorManager::SetInterface(std::shared_ptr<const IMapMaster> master,
                                       std::shared_ptr<IDynamicMaster> dynamicMaster,
                                       MapBuildFunction buildMap) {
    // Copied here, before the next line moves the pointer away.
    _floor.SetMaster(master);
    _master = std::move(master);
    _dynamicMaster = std::move(dynamicMaster);
    _buildMap = buildMap ? std::move(buildMap) : &MapBuilder::Build;
}

Task<Ptr<SceneObject>> MapGeneratorManager::Generate(CancellationToken cancellationToken) {
    // The old floor goes before the early return, so MapObject stays empty until a new build has
    // finished.
    if (_mapObject) platform::Destroy(_mapObject);
    _mapObject = nullptr;
    _floor.Begin();
    if (!_floor.IsSetUp()) co_return nullptr;
    for (const auto step : _floor.Steps()) {
        _floor.Run(step);
        co_await wait::Yield(LoopTiming::Update, cancellationToken);
    }
    _floor.End();
    CreateDynamicMasterData();
    _mapObject = co_await _buildMap({_floor.Installations(), _floor.Terrain(), _floor.MapResource(),
                                     _floor.GenerateParam(), _floor.DecorateParam()},
                                    LinkedToken(cancellationToken));
    co_return _mapObject;
}

void MapGeneratorManager::CreateDynamicMasterData() {
    DynamicMasterCreator(*_floor.Terrain(), *_master, *_dynamicMaster)
        .CreateDynamicMasterData(_floor.Installations()->EnumerateGimmick());
}

}  // namespace game::battle
