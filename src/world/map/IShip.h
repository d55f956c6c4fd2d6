#pragma once

#include <string>
#include <vector>

#include "data/records/OtherShip.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Implements.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Task.h"

namespace game::ui {
enum class EnumRankIconType;
}

namespace game::world {

// What the balloon above another player's ship offers.
enum class FriendBalloonType { None = -1, ShareQuest = 0, Reaction = 1, Reward = 2, ShareRaidQuest = 3 };

// A ship on the map: the player's own, or another player's, which follows what that one has done lately.
struct IShip {
    virtual ~IShip() = default;
    virtual bool IsPlayer() const = 0;
    virtual const data::OtherShip* OtherShip() const = 0;  // none for the player's own
    virtual Ptr<SceneObject> Node() const = 0;
    virtual Ptr<SceneObject> CharacterModel() const = 0;  // the leader on board; may be none

    // As long as somebody holds such a handle, the ship goes nowhere, or can't be pushed from its place.
    [[nodiscard]] virtual AutoReleaseHandle StopBySequenceOperation() = 0;
    [[nodiscard]] virtual AutoReleaseHandle FixPosition() = 0;
    virtual Task<> SetNavMeshObstacle(bool isOn) = 0;  // others sail around it; only while it is stopped
    virtual void SetVisibleRecursiveUseRenderer(bool isVisible) = 0;
    virtual void Destroy() = 0;  // puts it away; the object stays

    // The rest is about other players' ships.
    virtual bool IsFriend() const = 0;
    virtual bool IsGeneralUser() const = 0;  // no friend
    virtual bool IsTutorial() const = 0;
    virtual bool IsNonPlayableUser() const = 0;
    virtual void UpdateInfo(std::optional<data::OtherShip> otherShip) = 0;  // none leaves it as it is
    virtual void SetForceHideBalloon(bool isHidden) = 0;

    virtual bool IsMoveToAutoMoveNextPos() const = 0;  // on the way to the next line of its log
    virtual bool IsPlayableActionLog() const = 0;
    virtual const data::UserActionLog* CurrentUserActionLog() const = 0;
    virtual void RemoveActionLog(const std::string& actionLogId, bool moveToNextActionPos = true) = 0;
    virtual void StartMoveToNextActionLog() = 0;
    virtual void StartMoveToCurrentActionLog() = 0;

    virtual bool IsPlayableRewardReaction() const = 0;
    virtual const data::UserRewardReaction* CurrentUserRewardReaction() const = 0;
    virtual void RemoveRewardReaction(const data::UserRewardReaction& userRewardReaction) = 0;

    virtual bool IsPlayableAutoShare() const = 0;
    virtual void StopAutoShare() = 0;
};

struct IShipDestroyListener {
    virtual ~IShipDestroyListener() = default;
    virtual void OnShipDestroy(IShip& ship) = 0;  // while it ends
};

// The panel above a ship.
struct IWorldMapArkInformationUIPresenter : Implements<IDisposable> {
    virtual void LateUpdateScene() = 0;  // follows the ship
    virtual void SetShipInfo(Ptr<SceneObject> ship) = 0;
    virtual Ptr<SceneObject> GetShipInfo() const = 0;
    virtual void ShowPlayerInfo() = 0;
    virtual void HidePlayerInfo() = 0;
    virtual void UpdateFriendBalloonInfo(FriendBalloonType friendBalloonType) = 0;
    virtual void ShowName(const std::string& name, ui::EnumRankIconType rankIconType, bool isFriend) = 0;
    virtual void HideName() = 0;
    virtual void SetVisible(bool isVisible) = 0;
    virtual void SetOnTouchShip(std::function<void()> onTouchShip) = 0;
};

}  // namespace game::world
