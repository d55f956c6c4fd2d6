#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {
class SceneObject;
}
namespace game::data {
class UserDungeons;
struct UserDungeon;
}  // namespace game::data
namespace game::usecases {
class HomeUseCase;
}
namespace game::world {
class CloudChecker;
class CloudGetter;
class CloudManager;
class FixQuestUpdateNotifier;
class FixedPositionQuestUpdateChecker;
class NotifyWorldMapInfo;
class WorldMapDungeonPositionAdjuster;
class WorldMapManager;
struct IWorldMapAreaRegister;
struct IWorldMapQuestGrid;
struct IWorldMapSelectObjectDelegate;
}  // namespace game::world

namespace game::screens {

class WorldMapSceneViewController;

// Brings the map up to date when the player comes to the home screen.
class HomeMapUpdates final : public Object {
public:
    // Areas that have opened or closed, and what hides in them. Asks the server only after a change.
    Task<> UpdateArea(CancellationToken token);
    // A balloon over each quest whose story the player hasn't read. They go with the token.
    Task<> UpdateFixedQuestBalloon(CancellationToken token);

private:
    bool IsUpdateFixQuest();  // each change counts once
    Task<> UpdateSecretAreas(CancellationToken token);
    static bool HasUnreadStory(const data::UserDungeon& dungeon);

    Inject<usecases::HomeUseCase> _homeUseCase;
    Inject<data::UserDungeons> _userDungeons;
    Inject<world::IWorldMapAreaRegister> _areas;
    Inject<world::IWorldMapQuestGrid> _questGrid;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::WorldMapDungeonPositionAdjuster> _positionAdjuster;
    Inject<world::CloudManager> _cloudManager;
    Inject<world::CloudChecker> _cloudChecker;
    Inject<world::CloudGetter> _cloudGetter;
    Inject<world::FixedPositionQuestUpdateChecker> _fixedQuestChecker;
    Inject<world::FixQuestUpdateNotifier> _fixedQuestNotifier;
    Inject<world::NotifyWorldMapInfo> _notices;
    Inject<world::IWorldMapSelectObjectDelegate> _selection;
    Inject<WorldMapSceneViewController> _worldMap;
    Inject<SceneObject> _worldCanvasContentParent{"WorldCanvasContentRoot"};
};

}  // namespace game::screens
