#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "data/definition/ObjectLabel.h"
#include "data/definition/ObjectStatus.h"
#include "data/definition/SkillDefinitions.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"

namespace game::data {
struct Skill;
struct SkillAdditionalVisualBehavior;
struct SkillBehaviorVisual;
struct SkillCharacterMoveBehavior;
struct SkillObjectActionBehavior;
struct SkillObjectActionEffect;
struct SkillObjectActionEffectFilter;
struct SkillSequence;
struct SkillSequenceGroup;
}  // namespace game::data
namespace game::world {
class IBuffModule;
}

// The words of the skill system. It knows the battle only through the interfaces here.
namespace game::battle {

struct SkillObjectActionHitCheckParam;
struct SkillObjectActionHitResult;
struct ISkillOwner;
struct ISkillOwnerGroup;
struct ISkillObjectActionExecutor;
struct ISkillCharacterMoveExecutor;
struct ISkillAdditionalVisualExecutor;

ENUM(SkillSequenceType, Skill, NormalAttack, SpecialSkill);
ENUM(SkillExecutionResultType, Completed, Canceled, Failed);
ENUM(SkillFlag, SuperArmor = 1);

struct SkillExecutionResult {
    Ptr<ISkillOwner> Owner;
    battle::SkillSequenceType SkillSequenceType = battle::SkillSequenceType::Skill;
    SkillExecutionResultType ResultType = SkillExecutionResultType::Completed;
};

// Whatever a skill can hit.
struct ISkillHitTarget {
    virtual ~ISkillHitTarget() = default;
};
struct SkillHitResult {
    std::vector<Ptr<ISkillHitTarget>> HitTargets;
    bool IsHit() const { return !HitTargets.empty(); }
};

// How a skill is aimed. Directions are turns about the vertical axis in degrees, 0 is the world's forward
// axis.
struct SkillRangeResult {
    data::SkillVariableRangeDefinition SkillVariableRange;
    float Timing = 0;  // of the release, 0 to 1: picks the range's length
    Vector3 TouchPosition;
    Vector3 BasePosition;  // the owner's
    Vector3 RangeEndPosition;
    float Direction = 0;
    bool IsJustTiming = false;
    float TimingValue = 0;  // the length that the timing picked
    Vector2 RectangleSize;  // width and length
    Vector2 FanSize;        // radius and angle

    SkillRangeResult() = default;
    SkillRangeResult(const data::Skill& skill, const Vector3& basePosition, const Vector3& touchPosition,
                     float timing);
    // At a point, without a range: a normal attack.
    SkillRangeResult(const Vector3& basePosition, const Vector3& touchPosition);
    float CircleRadius() const { return TimingValue; }
};

struct SkillOwnerLockParam {
    bool IsOwner = false;  // of the skill, not one who is moved along
    battle::SkillFlag SkillFlag{};
    std::optional<battle::SkillSequenceType> SkillSequenceType;
};

// What a registered sequence will do, for preloading and for decisions of the AI.
struct RegisteredSkillSequenceData {
    battle::SkillSequenceType SkillSequenceType = battle::SkillSequenceType::Skill;
    std::string SkillSequenceId;
    std::vector<std::string> BuffIds;  // each once, as the effects
    std::vector<std::string> EffectNames;
    std::vector<SkillObjectActionHitCheckParam> HitCheckParams;
    bool IsTargetMyTeam = false;
    bool IsTargetEnemies = false;
    bool IsIncludeWarp = false;
    bool IsIncludePartyMove = false;
    float EstimateSelfDamageHpRate = 0;
    std::map<std::string, int> PreloadCountDic;  // instances by effect

    RegisteredSkillSequenceData();
    ~RegisteredSkillSequenceData();
};

struct RegisteredSkillData {
    struct SequenceSet {
        std::shared_ptr<const RegisteredSkillSequenceData> SequenceData;      // none if it can't be played
        std::shared_ptr<const RegisteredSkillSequenceData> JustSequenceData;  // may be none
        bool IsIncludePartyMove() const {
            return (SequenceData && SequenceData->IsIncludePartyMove) ||
                   (JustSequenceData && JustSequenceData->IsIncludePartyMove);
        }
    };
    std::vector<SequenceSet> Sequences;
};

struct ISkillOwnerBuff {
    virtual ~ISkillOwnerBuff() = default;
    // How many of the owner's buffs pass the filters.
    virtual int CalculateBuffCount(std::span<const data::SkillObjectActionEffectFilter> filters) const = 0;
};

struct IReadOnlySkillOwner {
    virtual ~IReadOnlySkillOwner() = default;
    virtual Ptr<ISkillOwnerGroup> GetGroup() const = 0;
    virtual Vector3 GetPosition() const = 0;
    virtual float GetDirection() const = 0;
    virtual Vector3 GetSize() const = 0;
    virtual const data::IBaseObjectStatus& Status() const = 0;
    virtual bool IsInSkillExecuting() const = 0;  // its own skill runs
    virtual bool IsInSkillFollowing() const = 0;  // another's skill moves it
    virtual bool IsSkillMoveReady() const = 0;
    virtual bool IsDead() const = 0;
    virtual std::string DebugName() const = 0;
    virtual Ptr<ISkillOwnerBuff> SkillOwnerBuff() const = 0;
};
inline bool IsInSkillControl(const Ptr<IReadOnlySkillOwner>& owner) {
    return owner && (owner->IsInSkillExecuting() || owner->IsInSkillFollowing());
}

struct ISkillOwner : Implements<IReadOnlySkillOwner> {
    // Each ends with its handle.
    virtual AutoReleaseHandle LockOnExecuting(const SkillOwnerLockParam& param) = 0;
    virtual AutoReleaseHandle ApplyBuffEffect(const std::vector<std::string>& buffIds) = 0;
    virtual AutoReleaseHandle OnHitAction(const SkillObjectActionHitResult& hitResult) = 0;
};

struct ISkillOwnerGroup {
    virtual ~ISkillOwnerGroup() = default;
    virtual std::vector<Ptr<ISkillOwner>> Members() const = 0;
    virtual const data::ObjectLabel& GroupLabel() const = 0;
    virtual const data::IBaseObjectStatus* Status() const = 0;
    virtual bool IsGroupMovable() const = 0;
    virtual int MaxMemberCount() const = 0;
};

struct ISkillFilteringTarget {
    virtual ~ISkillFilteringTarget() = default;
    virtual Ptr<world::IBuffModule> BuffModule() const = 0;
    virtual int TribeId() const = 0;
    virtual bool IsEscape() const = 0;
};

// The rows that skills are made of. Each is none, or the empty row, when the id is unknown.
struct ISkillSequenceMasterManager {
    virtual ~ISkillSequenceMasterManager() = default;
    virtual const data::SkillSequence* GetSkillSequence(const std::string& skillSequenceId) = 0;
    virtual std::vector<const data::SkillSequenceGroup*> GetSkillSequenceGroups(
        const std::string& skillSequenceId) = 0;
};
struct ISkillBehaviorMasterManager {
    virtual ~ISkillBehaviorMasterManager() = default;
    virtual const data::SkillCharacterMoveBehavior* GetCharacterMoveBehavior(const std::string& id) = 0;
    virtual const data::SkillObjectActionBehavior* GetSkillObjectActionBehavior(const std::string& id) = 0;
    virtual const data::SkillObjectActionEffect* GetSkillObjectActionEffect(const std::string& id) = 0;
    virtual std::vector<data::SkillObjectActionEffectFilter> GetSkillObjectObjectActionEffectFilters(
        const std::string& filterId) = 0;
    virtual const data::SkillAdditionalVisualBehavior* GetSkillAdditionalVisualBehavior(
        const std::string& id) = 0;
    virtual const data::SkillBehaviorVisual* GetSkillBehaviorVisual(const std::string& id) = 0;
};

// Called just before a cancellation tears a skill down.
struct ISkillBehaviorExecutor {
    virtual ~ISkillBehaviorExecutor() = default;
    virtual void PreCancel(bool immediately) = 0;
};

// Gives behaviours those who carry them out in the battle; each is let go with the scope.
struct ISkillBehaviorExternalDependencyResolver {
    virtual ~ISkillBehaviorExternalDependencyResolver() = default;
    virtual AutoReleaseHandle GetSkillObjectActionExecutor(
        const Ptr<ISkillOwner>& owner, Ptr<ISkillObjectActionExecutor>& actionExecutor) = 0;
    virtual AutoReleaseHandle GetSkillCharacterMoveExecutor(
        const Ptr<ISkillOwnerGroup>& group, const std::vector<Ptr<ISkillOwner>>& members,
        Ptr<ISkillCharacterMoveExecutor>& characterMoveExecutor) = 0;
    virtual AutoReleaseHandle GetSkillCharacterMoveExecutor(
        const Ptr<ISkillOwner>& owner, Ptr<ISkillCharacterMoveExecutor>& characterMoveExecutor) = 0;
    virtual AutoReleaseHandle GetSkillAdditionalVisualExecutor(
        const Ptr<ISkillOwner>& owner, Ptr<ISkillAdditionalVisualExecutor>& additionalVisualExecutor) = 0;
};

struct ISkillRandomizer {
    virtual ~ISkillRandomizer() = default;
    virtual float GetRandom() = 0;  // 0 to 1
};

}  // namespace game::battle
