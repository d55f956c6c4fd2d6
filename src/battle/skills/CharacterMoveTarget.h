/*
 * Lets the code that runs a move ask one interface for position, facing, radius, walls and targets
 * in range, whoever moves. The single version puts these questions to its character. The party
 * version passes most of them to ISkillMovableParty and uses its members for the looks, the facing
 * and a fallback radius. Both take hold of the movers when constructed, Start can add to that, and
 * Dispose releases it; Cancel leaves the collection as it is.
 */
#pragma once

#include "battle/skills/Visualizer.h"
#include "battle/units/Character.h"

namespace platform {
// A declaration is enough, as this header only passes hits by reference; code that reads one needs
// the full type.
struct NavMeshHit;
}

// Whom a skill's move takes along: one character, or a party as one.
namespace game::battle {

// What a skill that moves a whole party asks of it.
struct ISkillMovableParty {
    virtual ~ISkillMovableParty() = default;
    // Gives the party its position and, without an executor, its facing. It is used unchecked, so
    // it must not be null.
    virtual Ptr<Transform> PivotTransform() const = 0;
    virtual world::Range PartyRange() const = 0;
    virtual Ptr<IAIStrategyController> AIStrategyController() const = 0;
    virtual bool Raycast(const Vector3& targetPosition, NavMeshHit& hit) const = 0;
    virtual Vector3 CalcWarpPoint(const Vector3& targetPosition) const = 0;
    virtual bool CheckTargetIsInRange(RelativeTargetFlags flags, float radius,
                                      std::vector<Ptr<ITarget>>& targets) const = 0;
    virtual void RequestRotation(const Vector3& forward) = 0;
    // Control is tied to the handle, so the result must be kept. The filter answers true for the
    // characters that take part in the move.
    [[nodiscard]] virtual AutoReleaseHandle AutoReleasePartyControlFromSkill(
        const std::function<bool(const BaseCharacterController&)>& filter) = 0;
    virtual void OnCancelPartyMoveSkill(bool forceStop) = 0;
};

// The look of a move at the place of one of those who move.
class MoveVisualizer final : public Object {
public:
    MoveVisualizer(Ptr<BaseCharacterController> controller, const Vector3& formationOffset)
        : _controller(std::move(controller)), _formationOffset(formationOffset) {}

    // endPosition is the common goal of the move; the mover's own offset is added inside.
    Task<> Initialize(SkillVisualizerDataRef moveVisualizerData, Vector3 endPosition,
                      CancellationToken token);
    Task<> Play(CancellationToken token);
    void PreCancel(bool immediately);
    void Dispose();

private:
    Ptr<BaseCharacterController> _controller;
    Vector3 _formationOffset;
    SkillVisualizerDataRef _visualizerData;
    Ptr<SceneObject> _visualRoot;
    // Empty until Initialize has finished, and until then Play does nothing.
    Ref<ISkillBehaviorVisualizer> _visualizer;
    bool _ignoreAnimation = false;
    // Makes a second Dispose do nothing and keeps a late Initialize from storing its visualizer.
    bool _isDisposed = false;
};

// Until its disposal the movers have only the move in mind.
struct ISkillCharacterMoveTarget {
    virtual ~ISkillCharacterMoveTarget() = default;
    // forward goes into the formation offsets of a party; a single character has none and ignores
    // it.
    virtual std::vector<Ref<MoveVisualizer>> CreateVisualizers(const Vector3& forward) const = 0;
    virtual Vector3 TargetPosition() const = 0;
    virtual Vector3 Forward() const = 0;
    virtual Ptr<Transform> GetTransform() const = 0;
    virtual float CollisionRadius() const = 0;
    // Where the way there is blocked.
    virtual std::optional<Vector3> RaycastWallHit(const Vector3& targetPosition) const = 0;
    virtual Vector3 CalcWarpPoint(const Vector3& targetPosition) const = 0;
    virtual bool CheckTargetIsInRange(RelativeTargetFlags flags, float radius,
                                      std::vector<Ptr<ITarget>>& targets) const = 0;
    virtual Ptr<IAIStrategyController> AIStrategyController() const = 0;
    // Does nothing for a single character, whose handles are complete after construction; a party
    // turns and takes over its members here.
    virtual void Start(const Vector3& skillForward) {}
    virtual void Cancel(bool forceStop) = 0;
    void Dispose() { _skillDisposableCollection.Dispose(); }

protected:
    // Holds the handles from the constructors and from Start, so one Dispose covers both.
    SkillDisposableCollection _skillDisposableCollection;
};

// The controller must be set, since the constructor and the queries use it unchecked; Cancel does
// check it.
class SkillCharacterMoveTarget final : public ISkillCharacterMoveTarget {
public:
    explicit SkillCharacterMoveTarget(Ptr<BaseCharacterController> controller);

    std::vector<Ref<MoveVisualizer>> CreateVisualizers(const Vector3& forward) const override;
    Vector3 TargetPosition() const override { return _controller->TargetPosition(); }
    Vector3 Forward() const override { return GetTransform()->Forward(); }
    Ptr<Transform> GetTransform() const override { return _controller->GetTransform(); }
    float CollisionRadius() const override { return _controller->TargetRange().GetSafeRadius(); }
    std::optional<Vector3> RaycastWallHit(const Vector3& targetPosition) const override;
    Vector3 CalcWarpPoint(const Vector3& targetPosition) const override { return targetPosition; }
    bool CheckTargetIsInRange(RelativeTargetFlags flags, float radius,
                              std::vector<Ptr<ITarget>>& targets) const override {
        return _controller->CheckTargetIsInRange(flags, radius, targets);
    }
    Ptr<IAIStrategyController> AIStrategyController() const override;
    void Cancel(bool forceStop) override;

private:
    Ptr<BaseCharacterController> _controller;
};

class SkillPartyMoveTarget final : public ISkillCharacterMoveTarget {
public:
    SkillPartyMoveTarget(Ptr<ISkillMovableParty> party, const std::vector<Ptr<ISkillOwner>>& members);

    std::vector<Ref<MoveVisualizer>> CreateVisualizers(const Vector3& forward) const override;
    Vector3 TargetPosition() const override { return GetTransform()->Position(); }
    Vector3 Forward() const override;
    Ptr<Transform> GetTransform() const override { return _party->PivotTransform(); }
    float CollisionRadius() const override;
    std::optional<Vector3> RaycastWallHit(const Vector3& targetPosition) const override;
    Vector3 CalcWarpPoint(const Vector3& targetPosition) const override {
        return _party->CalcWarpPoint(targetPosition);
    }
    bool CheckTargetIsInRange(RelativeTargetFlags flags, float radius,
                              std::vector<Ptr<ITarget>>& targets) const override {
        return _party->CheckTargetIsInRange(flags, radius, targets);
    }
    Ptr<IAIStrategyController> AIStrategyController() const override {
        return _party->AIStrategyController();
    }
    void Start(const Vector3& skillForward) override;
    void Cancel(bool forceStop) override;

private:
    Ptr<ISkillMovableParty> _party;
    // Holds just the members that are characters; the constructor skips null entries and other
    // owners.
    std::vector<Ptr<BaseCharacterController>> _controllers;
    // Chosen once, in the constructor; a skill that starts later doesn't change it.
    Ptr<BaseCharacterController> _skillExecutor;  // whose skill it is; may be none
};

}  // namespace game::battle
