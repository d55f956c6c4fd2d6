#pragma once

namespace game::world {

// How far the start of the map has got.
struct IInitializeWaiter {
    virtual ~IInitializeWaiter() = default;
    virtual bool IsFinishWorldMap() const = 0;
    virtual void SetFinishWorldMap(bool isFinished) = 0;
    virtual bool IsWaitPostDungeonInfos() const = 0;  // the server isn't told of the dungeons yet
    virtual void SetWaitPostDungeonInfos(bool isWaiting) = 0;
};

}  // namespace game::world
