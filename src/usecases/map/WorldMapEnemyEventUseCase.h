#pragma once

#include "data/records/UserDungeon.h"
#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"

namespace game::data {
class UserDungeons;
}
namespace game::remote {
class DungeonRemoteLogic;
}
namespace game::world {
class QuestDiscovererController;
class WorldMapAreaList;
class WorldMapManager;
struct IDungeonControllerCreator;
}  // namespace game::world

namespace game::usecases {

// Enemies that pop up on the map and leave a quest there.
class WorldMapEnemyEventUseCase final : public Object {
public:
    // Tells the server where the quest was put; gives it as the server knows it then.
    Task<data::UserDungeon> PostSetPopQuestInfo(data::UserDungeon userDungeon, CancellationToken token);
    Task<> PostPopupQuestPosition(data::UserDungeon userDungeon, CancellationToken token);  // it opens
    // The quest gets a marker, which whoever announced the quest belongs to from now on.
    void GetOrCreateDungeonController(const data::UserDungeon& userDungeon,
                                      const Ptr<world::QuestDiscovererController>& questDiscovererController);

private:
    Inject<remote::DungeonRemoteLogic> _dungeonRemoteLogic;
    Inject<data::UserDungeons> _userDungeons;
    Inject<world::IDungeonControllerCreator> _dungeonControllerCreator;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::WorldMapAreaList> _worldMapAreaList;
};

}  // namespace game::usecases
