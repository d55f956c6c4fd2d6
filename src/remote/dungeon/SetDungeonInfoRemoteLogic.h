#pragma once

#include "remote/dungeon/DungeonModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

// Tells the server where the client has placed dungeons on the world map.
class SetDungeonInfoRemoteLogic : public Object {
public:
    virtual Task<DungeonSetDungeonInfoPostDefaultModel> DungeonSetMainDungeonInfoPost(
        data::UserDungeon userDungeon, std::vector<data::UserCloud> userClouds, CancellationToken token = {});
    virtual Task<DungeonSetDungeonInfoPostDefaultModel> DungeonSetQuestDungeonInfoPost(
        data::UserDungeon userDungeon, std::vector<data::UserCloud> userClouds, CancellationToken token = {});
    virtual Task<DungeonSetDungeonPositionPostDefaultModel> DungeonSetDungeonPositionPost(
        std::vector<data::DungeonPosition> dungeonPositions, CancellationToken token = {});
    virtual Task<DungeonSetDungeonInfosPostDefaultModel> DungeonSetMainDungeonInfosPost(
        std::vector<data::UserDungeon> userDungeons, std::vector<data::UserCloud> userClouds,
        CancellationToken token = {});
    virtual Task<DungeonSetDungeonInfosPostDefaultModel> DungeonSetQuestDungeonInfosPost(
        std::vector<data::UserDungeon> userDungeons, std::vector<data::UserCloud> userClouds,
        CancellationToken token = {});
    // Both kinds, one request after the other, each for at most so many dungeons: main dungeons first.
    virtual Task<DungeonSetDungeonInfosPostDefaultModel> DungeonSetDungeonInfosPostSubdivision(
        std::vector<data::UserDungeon> userDungeons, std::vector<data::UserCloud> userClouds,
        int sendDungeonCount, CancellationToken token = {});
};

}  // namespace game::remote
