#pragma once

namespace game::world {

// How the start of the game and the start of the map wait for each other.
struct IInitializeWaiter {
    virtual ~IInitializeWaiter() = default;
    virtual bool FromTitle() const = 0;  // the game has just begun

    bool IsFinishLogin = false;
    bool IsFinishAssetLoad = false;
    bool IsFinishMasterDataLoad = false;
    bool IsFinishWorldInfo = false;
    bool IsFinishTutorialCheck = false;
    bool IsFinishBattleResume = false;  // nobody goes back into an interrupted battle
    // Of the map itself.
    bool IsFinishWorldMapNavMeshBuild = false;
    bool IsFinishWorldMap = false;
    bool IsWaitPostDungeonInfos = false;  // the server isn't told of the dungeons yet
};

}  // namespace game::world
