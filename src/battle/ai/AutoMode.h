#pragma once

#include <optional>

#include "battle/ai/Target.h"

// In auto mode the player's party walks the floor by itself: what switches it, and what it asks.
namespace game::battle {

class BaseCharacterController;

ENUM(AutoModeFlag, Active = 1, BossMode = 2, StrongEnemyMode = 4);
ENUM(AutoModeOptionFlag, PickUpItems = 1, SmashBO = 2, TargetEnemy = 4, UseSkill = 8);

struct IAutoModeControl {
    virtual ~IAutoModeControl() = default;
    virtual bool IsActive() const = 0;
    virtual void SetActive(bool active) = 0;
    virtual bool IsFlag(AutoModeFlag flags) const = 0;  // any of them
    virtual void SetFlag(AutoModeFlag flags, bool val) = 0;
};
struct IAutoModeOptionControl {
    virtual ~IAutoModeOptionControl() = default;
    virtual bool IsOptionFlag(AutoModeOptionFlag flags) const = 0;
    virtual void SetOptionFlag(AutoModeOptionFlag flags, bool val) = 0;
};

// The party's auto mode, as its search state drives it.
struct IPartyAutoMode {
    virtual ~IPartyAutoMode() = default;
    virtual bool IsActive() const = 0;
    virtual void UpdateState() = 0;
    virtual std::optional<Vector3> TargetPosition() const = 0;
    virtual Ptr<ITarget> TargetEnemy() const = 0;
    virtual void ClearTargetInfo() = 0;
    virtual void PauseFromTime(float seconds) = 0;
    virtual void Resume() = 0;
};

// The party that auto mode leads.
struct IAutoModeParty {
    virtual ~IAutoModeParty() = default;
    virtual Vector3 GetBasePosition() const = 0;  // its pivot's
    virtual bool IsInBattle() const = 0;
    virtual std::vector<Ptr<BaseCharacterController>> GetMembers() const = 0;  // the leader first
};

struct IAutoModeTargetCollection {
    virtual ~IAutoModeTargetCollection() = default;
    // Appends what may be gone for.
    virtual void SearchAutoModeTargets(std::vector<Ptr<ITarget>>& targets, AutoModeFlag flags) = 0;
};

struct IAutoModeRouteNavigator {
    virtual ~IAutoModeRouteNavigator() = default;
    // The nearest is gone for first; absent: not at all. The flags say what kind of target it is.
    virtual std::optional<float> CalcTargetDistance(RelativeTargetFlags targetFlags,
                                                    const Vector3& currentPosition,
                                                    const Ptr<ITarget>& target,
                                                    AutoModeFlag autoModeFlag) = 0;
    // Where to go while there is no target: the point after the one that was reached, or the same still.
    virtual std::optional<Vector3> TryToGetNextTargetPoint(const Vector3& currentPosition) = 0;
    virtual std::optional<Vector3> TryToGetCurrentTargetPoint(const Vector3& currentPosition) = 0;
    virtual bool IsValidTargetPosition(const Vector3& position) const = 0;
    virtual void OnPreUpdateTarget(const Vector3& currentPosition) = 0;  // before each search
};

}  // namespace game::battle
