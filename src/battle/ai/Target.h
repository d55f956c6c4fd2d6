#pragma once

#include <vector>

#include "battle/ai/TargetHolder.h"
#include "framework/math/Flags.h"
#include "platform/record/Enum.h"
#include "world/movement/Range.h"

namespace game::world {
struct IEventListenerController;
struct IEventOwner;
}  // namespace game::world

// Whatever a battle unit can aim at, look for, attack, surround or avoid.
namespace game::battle {

class BaseBattleObjectController;
class BaseCharacterController;
class FieldObjectController;
class PseudoAvoidanceRoute;
class UserCharacterController;
struct IAIController;
struct IAttacker;
struct IAttackReceiver;
struct ITarget;
struct TargetSeachOwnInfo;

// Friend: a user's character that isn't the player's own, as in duels.
ENUM(TargetType, None, Player, Enemy, FieldObject, Friend);
constexpr bool IsUserCharacter(TargetType type) {
    return type == TargetType::Player || type == TargetType::Friend;
}
constexpr bool IsCharacter(TargetType type) { return IsUserCharacter(type) || type == TargetType::Enemy; }

// Several types together.
ENUM(TargetTypeFlag, Player = 1, Enemy = 2, FieldObject = 4, Friend = 8);
constexpr TargetTypeFlag FlagOf(TargetType type) {
    return static_cast<TargetTypeFlag>(type == TargetType::None ? 0 : 1 << (static_cast<int>(type) - 1));
}

// Whom a unit looks for, seen from its own side.
ENUM(RelativeTargetFlags, MySideCharacter = 1, OtherSideCharacter = 2, FieldObject = 4, PlayerForce = 8,
     EnemyForce = 16);

struct TargetState {
    bool IsDead = false;
    bool IsActive = false;
};

// Tells whom its owner means by friend and foe.
struct ITargetRelationChecker {
    virtual ~ITargetRelationChecker() = default;
    virtual bool IsMatch(const Ptr<ITarget>& target, RelativeTargetFlags flags) const = 0;
    virtual TargetTypeFlag ConvertFlagToTargetTypes(RelativeTargetFlags flags) const = 0;
};

// One for each mode of battle. A checker is shared: it depends on the own side alone.
struct ITargetRelationCheckerFactory {
    virtual ~ITargetRelationCheckerFactory() = default;
    virtual std::shared_ptr<const ITargetRelationChecker> Create(TargetType ownType) = 0;
};

// Who stands behind a target. Asked afresh each time and never kept: he may be gone with the next frame.
struct TargetOwnerInfo {
    battle::TargetType TargetType = battle::TargetType::None;
    std::shared_ptr<const ITargetRelationChecker> RelationChecker;
    Ptr<ITarget> CurrentTarget;
    Ptr<battle::BaseBattleObjectController> BattleObjectController;

    bool IsEnemy() const { return TargetType == battle::TargetType::Enemy; }
    bool IsPlayer() const { return TargetType == battle::TargetType::Player; }
    bool IsSameTargetType(battle::TargetType type) const { return type == TargetType; }
    bool IsSameTargetType(const Ptr<ITarget>& target) const;

    // None for owners of another kind.
    Ptr<BaseCharacterController> GetCharacterController() const;
    Ptr<UserCharacterController> GetUserCharacterController() const;
    Ptr<FieldObjectController> GetFieldObjectController() const;
};

struct ITargetPositionProvider {
    virtual ~ITargetPositionProvider() = default;
    virtual Vector3 TargetPosition() const = 0;
    virtual world::Range TargetRange() const = 0;
    virtual Ptr<PseudoAvoidanceRoute> AvoidanceRoute() const = 0;  // none without a way to step aside
    virtual Quaternion TargetRotation() const = 0;
};

struct ITarget {
    virtual ~ITarget() = default;
    virtual bool IsValidTarget() const = 0;
    virtual battle::TargetState TargetState() const = 0;
    virtual battle::TargetOwnerInfo TargetOwnerInfo() const = 0;
    virtual Vector3 TargetPosition() const = 0;
    virtual world::Range TargetRange() const = 0;
    virtual Ptr<ITargetPositionProvider> TargetPositionProvider() const = 0;
    virtual std::shared_ptr<const IAttacker> QueryAttacker() const = 0;
    virtual Ptr<IAttackReceiver> QueryAttackReceiver() const = 0;
    virtual Ptr<world::IEventListenerController> QueryEventListener() const = 0;
    virtual Ptr<IAIController> QueryAIController() const = 0;
    virtual Ptr<world::IEventOwner> QueryEventOwner() const = 0;
    virtual TargetSeachOwnInfo TargetSearchOwnInfo() const;  // how it looks around; from its own range
    virtual TargetHolderHandle OnEnterTarget(Ptr<ITargetHolder> holder) = 0;
    virtual void OnLeaveTarget(const Ptr<ITargetHolder>& holder) = 0;
};

inline bool IsNullOrInvalidTarget(const Ptr<ITarget>& target) { return !target || !target->IsValidTarget(); }
inline Ptr<ITarget> ValidTarget(const Ptr<ITarget>& target) {
    return IsNullOrInvalidTarget(target) ? nullptr : target;
}

// None for an invalid target and for one of another kind.
Ptr<BaseBattleObjectController> GetBattleObjectController(const Ptr<ITarget>& target);
Ptr<BaseCharacterController> GetCharacterController(const Ptr<ITarget>& target);
Ptr<UserCharacterController> GetPlayerController(const Ptr<ITarget>& target);
Ptr<FieldObjectController> GetFieldObjectController(const Ptr<ITarget>& target);

}  // namespace game::battle
