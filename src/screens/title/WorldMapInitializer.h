#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/worldmap/MapStart.h"

namespace game {
class CodeBlockObserver;
}
namespace game::data {
class UserDungeons;
}
namespace game::services {
struct IProcessMeasurementModule;
}
namespace game::usecases {
class WorldMapUseCase;
}
namespace game::world {
class CloudManager;
class FixedPositionQuestUpdateChecker;
class WorldMapManager;
struct IInitializeWaiter;
struct INavMeshSurfaces;
struct IPlacementCreator;
struct IWorldMapObjectCollection;
}  // namespace game::world

namespace game::screens {

struct IHomeWaiter;
struct IWorldMapWireFrame;
struct IWorldStoryPlayer;

// Brings the map from an empty scene to a sea that can be sailed, and waits on the way for the start of the
// game. People on the map tell their stories when they are touched.
class WorldMapInitializer final : public Object, public Implements<INpcTrigger> {
public:
    Task<> Initialize(CancellationToken token);  // once for each view of the map
    void OnTrigger(Ptr<INpc> npc) override;

private:
    Task<> LoadNavMeshSurfaces(CancellationToken token);
    Task<> WaitFor(bool world::IInitializeWaiter::*flag, CancellationToken token) const;
    Task<> OpenSea(CancellationToken token);  // the clouds as the player's progress wants them
    void AddPeople();

    Inject<world::CloudManager> _cloudManager;
    Inject<data::UserDungeons> _userDungeons;
    Inject<IWorldMapStartActors> _worldActors;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<IWorldMapStartView> _view;
    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<IWorldMapWireFrame> _wireFrame;
    Inject<world::IInitializeWaiter> _initializeWaiter;
    Inject<IHomeWaiter> _homeWaiter;
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<world::FixedPositionQuestUpdateChecker> _fixedPositionQuests;
    Inject<services::IProcessMeasurementModule> _battleHomeMeasurement{"Battle_Home"};
    Inject<world::IWorldMapObjectCollection> _mapObjects;
    Inject<world::INavMeshSurfaces> _navMeshSurfaces;
    Inject<world::IPlacementCreator> _placementCreator;
};

}  // namespace game::screens
