#pragma once

#include <span>

#include "battle/skills/Skill.h"
#include "data/rows/SkillBehaviorRows.h"
#include "platform/task/AsyncSequence.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "world/movement/Range.h"

namespace platform {
class Transform;
}

// An object action puts a hit shape into the field: it may travel, and reports at each physics step what it
// touches.
namespace game::battle {

class ISkillBehaviorPositionRootTracker;
class SkillHitTraceObject;
struct ISkillHitTraceObjectFactory;
struct SkillBehaviorVisualizerData;

using data::SkillObjectActionCollisionType;
using data::SkillObjectActionMoveType;
using data::SkillObjectActionShapeType;

enum class SkillObjectActionCollisionTargetType { Character, Object, Wall, MAX };

struct SkillObjectActionColliderShape {
    SkillObjectActionShapeType ShapeType = SkillObjectActionShapeType::Rectangle;
    Vector2 Pivot;  // across and along the facing, as a share of the size
    Vector2 Size;   // of a rectangle: width, length; of a circle the radius twice
    float Radius() const { return Size.x; }
};

// One effect of an action, with those whom it may reach.
struct SkillObjectActionHitCheckParam {
    SkillObjectActionHitCheckParam(const data::SkillObjectActionEffect& effect,
                                   std::vector<data::SkillObjectActionEffectFilter> filters)
        : Effect(effect), EffectFilters(std::move(filters)) {}

    data::SkillObjectActionEffect Effect;
    std::vector<data::SkillObjectActionEffectFilter> EffectFilters;

    const data::SkillObjectActionUniqueEffectDefinition& UniqueEffect() const { return Effect.UniqueEffect; }
    data::SkillObjectActionEffectTargetFlag TargetFlag() const { return Effect.TargetFlag; }
    const data::SkillObjectActionEffectDamageDefinition& Damage() const { return Effect.Damage; }
    const std::vector<std::string>& BuffIds() const { return Effect.Buff.BuffIds; }
    data::SkillObjectActionEffectBuffScopeType BuffScopeType() const { return Effect.Buff.BuffScopeType; }
    const data::SkillObjectActionEffectRemoveBuffDefinition& RemoveBuff() const { return Effect.RemoveBuff; }

    bool IsDamage() const { return !Damage().IsHeal && Damage().Power > 0; }
    bool IsHeal() const { return Damage().IsHeal && Damage().Power != 0; }
    bool IsSelfDamage() const;  // a heal below zero by the owner's greatest HP
    bool IsEmpty() const { return RemoveBuff().IsEmpty(); }
};

// What the collision side needs. The types stand in the order character, object, wall.
struct SkillObjectActionColliderData {
    Ptr<ISkillOwner> Owner;
    SkillObjectActionColliderShape Shape;
    std::vector<SkillObjectActionHitCheckParam> HitCheckParams;
    std::vector<SkillObjectActionCollisionType> CollisionTypes;
    float ExplicitDuration = 0;  // seconds of checking; 0 and less: no limit
    float IntervalTime = 0;      // until a continuous target is hit again
    float IntervalFluctuationRate = 0;

    // Default where the list is too short.
    SkillObjectActionCollisionType GetCollisionType(SkillObjectActionCollisionTargetType targetType) const;
    bool IsDisposeOnHit(SkillObjectActionCollisionTargetType targetType) const;
    bool HasContinuousType() const;  // touched targets must be remembered
    bool HasDisposeOnHitType() const;
    bool SkipWallDetection() const;
};

// How the object travels. Each type of move reads its own numbers: lengths in units, angles in degrees.
struct SkillObjectActionTractorData {
    SkillObjectActionMoveType MoveType = SkillObjectActionMoveType::Fixed;
    Ptr<ISkillBehaviorPositionRootTracker> RootTracker;
    float MoveVelocity = 0;
    float MaxLength = 0;
    float TurnVelocity = 0;
    float Radius = 0;
    float StartAngle = 0;
    float RotateTime = 0;
    float EndAngle = 0;
    float EntryTime = 0;
    float MaxLengthIncreaseValue = 0;
};

// What a field thing shows to object actions.
struct ISkillObjectActionHitReceiver : Implements<ISkillHitTarget> {
    virtual Ptr<ISkillOwnerBuff> SkillOwnerBuff() const = 0;
    virtual SkillObjectActionCollisionTargetType SkillCollisionTargetType() const = 0;
    virtual bool IsApplicable(const Ptr<IReadOnlySkillOwner>& skillOwner,
                              const SkillObjectActionHitCheckParam& checkParam) const = 0;
};

struct SkillObjectActionHitPosition {
    Vector3 Position;
    Ptr<ISkillObjectActionHitReceiver> Target;  // none for a wall
    SkillObjectActionCollisionTargetType TargetType = SkillObjectActionCollisionTargetType::Character;
    std::vector<SkillObjectActionHitCheckParam> HitCheckParams;  // those that apply to the target
    bool HasTarget() const { return Target && !HitCheckParams.empty(); }
};

// The touches of one physics step.
struct SkillObjectActionHitPositionList {
    std::vector<SkillObjectActionHitPosition> HitPositions;
    Vector3 RootPosition;  // the object's
};

// Handles that end together, in the order in which they came. One that comes after the end ends at once.
class SkillDisposableCollection : public IAutoReleaseObject {
public:
    ~SkillDisposableCollection() override {
        RunHook([this] { Dispose(); });
    }
    void Add(AutoReleaseHandle handle);
    void AddRange(std::span<const AutoReleaseHandle> handles) {
        for (const auto& handle : handles) Add(handle);
    }
    void Dispose() override;

private:
    std::vector<AutoReleaseHandle> _handles;
    bool _isDisposed = false;
};
// Buffs that last as long as one run of an object action.
class SkillObjectActionBuffScope final : public SkillDisposableCollection {};

// What a skill's owner is told when its object touched something.
struct SkillObjectActionHitResult {
    int64_t UUID = 0;  // of the skill's run
    Ptr<IReadOnlySkillOwner> SkillOwner;
    battle::SkillSequenceType SkillSequenceType = battle::SkillSequenceType::Skill;
    std::string SkillSequenceId;
    SkillObjectActionHitPositionList PositionList;  // only touches that have a target
    bool IsHitEffectToCharacter = false;
    std::string HitEffectSmallPath;
    std::string HitEffectBigPath;
    std::string CriticalEffectSmallPath;
    std::string CriticalEffectBigPath;
    game::CameraShakeCreateType CameraShakeCreateType = game::CameraShakeCreateType::Explosion;
    battle::SkillRangeResult SkillRangeResult;
    std::shared_ptr<SkillObjectActionBuffScope> BuffScope;
    world::Range SkillRange;
    Ptr<ISkillHitTraceObjectFactory> SkillHitTraceObjectFactory;  // may be none, as the range
    Ptr<ISkillBehaviorMasterManager> SkillBehaviorMasterManager;
};

// A thing in the scene that carries the shape through the field.
struct ISkillObjectActionExecutor : Implements<ISkillBehaviorExecutor, IDisposable> {
    virtual Task<> Prepare(SkillObjectActionColliderData colliderData,
                           SkillObjectActionTractorData tractorData,
                           std::shared_ptr<const SkillBehaviorVisualizerData> visualizerData,
                           CancellationToken token) = 0;
    // One item for each step with touches. Both end quietly with the token.
    virtual AsyncSequence<SkillObjectActionHitPositionList> GrabHitPositionAsync(CancellationToken token) = 0;
    virtual AsyncSequence<Vector3> GrabMovePositionAsync(CancellationToken token) = 0;
    virtual Task<> PlayVisualizerAsync(std::shared_ptr<const SkillBehaviorVisualizerData> visualizerData,
                                       CancellationToken token) = 0;
    virtual Ptr<Transform> GetTransform() const = 0;
};

}  // namespace game::battle
