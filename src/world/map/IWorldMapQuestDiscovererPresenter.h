#pragma once

#include "data/records/UserDungeon.h"
#include "platform/scene/Transform.h"
#include "platform/task/Task.h"

namespace game::world {

class OrnamentAnimator;
struct IWorldMapDungeonPresenter;

using UserDungeonRef = std::shared_ptr<data::UserDungeon>;  // the player's own record

// Who tells of a quest on the map: a character that wanders about near it, or an ornament that stands there.
struct IWorldMapQuestDiscovererPresenter {
    virtual ~IWorldMapQuestDiscovererPresenter() = default;
    virtual const UserDungeonRef& UserDungeon() const = 0;
    // None before the quest has a marker.
    virtual Ptr<IWorldMapDungeonPresenter> DungeonPresenter() const = 0;
    virtual Ptr<world::OrnamentAnimator> OrnamentAnimator() const = 0;  // of an ornament
    virtual Ptr<platform::Transform> Transform() const = 0;
    virtual bool IsMoving() const = 0;
    virtual bool IsWonderingCharacter() const = 0;
    virtual void SetDungeonPresenter(Ptr<IWorldMapDungeonPresenter> dungeonPresenter) = 0;
    virtual void SetUserDungeon(UserDungeonRef userDungeon) = 0;
    virtual void UpdateProcess() = 0;  // once a frame
    virtual void SetVisible(bool isVisible) = 0;
    virtual void SetMoveCenterPosition(const Vector3& position) = 0;
    virtual void Warp(const Vector3& position) = 0;
    virtual void GoToDungeon() = 0;
    virtual void Stop() = 0;
    virtual Task<> PlayJumpMotion() = 0;
    virtual Task<> PlaySkillMotion(float timeoutLastTime) = 0;  // ends so many seconds before the motion
    virtual void OnChangeBaseDungeonPosition(const Vector3& nearPosition) = 0;  // its marker was moved
};

}  // namespace game::world
