/*
 * Reports quests that pop up to the server and gives them their markers on the map. Both posts
 * store the dungeon from the answer in the local records. The marker is then built from the stored
 * record where there is one, so a quest that was posted before shows the server's values and not
 * those of the caller.
 */
#include "usecases/map/WorldMapEnemyEventUseCase.h"

#include "data/user/UserDungeons.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "usecases/common/Grants.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/WorldMapAreaController.h"

namespace game::usecases {

Task<data::UserDungeon> WorldMapEnemyEventUseCase::PostSetPopQuestInfo(data::UserDungeon userDungeon,
                                                                       CancellationToken token) {
    const auto answer =
        co_await _dungeonRemoteLogic->DungeonSetPopQuestInfoPost(std::move(userDungeon), std::move(token));
    _userDungeons->UpdateUserDungeon(Needed(answer.UserDungeon));
    co_return *answer.UserDungeon;
}

Task<> WorldMapEnemyEventUseCase::PostPopupQuestPosition(data::UserDungeon userDungeon,
                                                         CancellationToken token) {
    const auto answer = co_await _dungeonRemoteLogic->DungeonOpenPopupQuestPost(
        userDungeon.UserDungeonId, userDungeon.Position, std::move(token));
    _userDungeons->UpdateUserDungeon(Needed(answer.UserDungeon));
}

void WorldMapEnemyEventUseCase::GetOrCreateDungeonController(
    const data::UserDungeon& userDungeon,
    const Ptr<world::QuestDiscovererController>& questDiscovererController) {
    const auto area = _worldMapAreaList->WorldMapAreaControllerMap.GetOr(userDungeon.WorldMapAreaId);
    // With no controller for the quest's area there is nowhere to put a marker, and nothing
    // changes.
    if (!area) return;
    auto record = _userDungeons->GetDungeonByUserDungeonId(userDungeon.UserDungeonId);
    // An unknown id yields an empty record, not a null one, which is why it is read without a
    // check. The caller's dungeon then takes its place, as a copy for the marker only; it isn't
    // added to the records.
    if (record->IsEmpty()) record = std::make_shared<data::UserDungeon>(userDungeon);
    const auto marker = _dungeonControllerCreator->GetOrCreateDungeonController(
        record, area, _worldMapManager->QueryDungeonInitializer());
    if (!marker) return;
    // Marker and discoverer are linked both ways before the area's entry for the waiting
    // discoverer goes. If no marker came about, the return above leaves that entry in place.
    marker->SetQuestDiscovererPresenter(questDiscovererController);
    questDiscovererController->SetDungeonPresenter(marker);
    area->DependentPopupQuestDiscovererMap().Remove(world::AssetKey(userDungeon.ID()));
}

}  // namespace game::usecases
