#pragma once

#include "data/requests/DungeonRequests.h"
#include "data/requests/UserRequests.h"
#include "data/requests/WorldRequests.h"
#include "server/game/Visit.h"

// The map as far as the player knows it, and his ways into dungeons and out of them.
namespace server {

// Where he was when the game ended, and the clues that he was looking at.
void TellOfExpedition(const Visit& visit, game::data::UserLoginPostDefaultResponse& login);

game::data::WorldInfoPostDefaultResponse GetWorld(Visit& visit,
                                                  const game::data::WorldInfoPostRequest& request);
game::data::WorldUpdateQuestInfoGetDefaultResponse GetQuestNews(
    Visit& visit, const game::data::WorldUpdateQuestInfoGetRequest& request);
game::data::WorldSecretAreaInfoPostDefaultResponse GetDungeonNews(
    Visit& visit, const game::data::WorldSecretAreaInfoPostRequest& request);
game::data::WorldSetShipPostDefaultResponse SetShip(Visit& visit,
                                                    const game::data::WorldSetShipPostRequest& request);

// The map says where it has put what it was told of. Request is the one for islands or the one for quests.
template <class Request>
game::data::DungeonSetDungeonInfosPostDefaultResponse Place(Visit& visit, const Request& request);
template <class Request>
game::data::DungeonSetDungeonInfoPostDefaultResponse PlaceOne(Visit& visit, const Request& request);
game::data::DungeonSetDungeonPositionPostDefaultResponse MoveQuests(
    Visit& visit, const game::data::DungeonSetDungeonPositionPostRequest& request);

game::data::DungeonSelectCluePostDefaultResponse SelectClue(
    Visit& visit, const game::data::DungeonSelectCluePostRequest& request);
game::data::DungeonClueReDrawAdPostDefaultResponse DrawCluesAgain(
    Visit& visit, const game::data::DungeonClueReDrawAdPostRequest& request);
game::data::DungeonRemovePostDefaultResponse RemoveQuest(Visit& visit,
                                                         const game::data::DungeonRemovePostRequest& request);

game::data::DungeonStartPostDefaultResponse Start(Visit& visit,
                                                  const game::data::DungeonStartPostRequest& request);
game::data::DungeonFreeStartPostDefaultResponse StartFreeQuest(
    Visit& visit, const game::data::DungeonFreeStartPostRequest& request);
game::data::DungeonResumePostDefaultResponse Resume(Visit& visit,
                                                    const game::data::DungeonResumePostRequest& request);
// Request is the one for main dungeons or the one for quests.
template <class Request>
game::data::DungeonContinuePostDefaultResponse Continue(Visit& visit, const Request& request);
template <class Request>
game::data::DungeonSetDungeonInfoPostDefaultResponse Retire(Visit& visit, const Request& request);
template <class Request>
game::data::DungeonMainEndPostDefaultResponse End(Visit& visit, const Request& request);
game::data::DungeonRaidEndPostDefaultResponse EndRaid(Visit& visit,
                                                      const game::data::DungeonRaidEndPostRequest& request);

}  // namespace server
