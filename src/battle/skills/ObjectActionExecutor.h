#pragma once

#include <deque>

#include "battle/skills/Visualizer.h"
#include "framework/async/Cancellation.h"

namespace game::battle {

// Carries a hit shape through the field, on an object of its own that ends with the run. Each physics step
// moves it and finds whom it touches.
class SkillObjectActionExecutor final : public CancellationComponent,
                                        public Implements<ISkillObjectActionExecutor> {
public:
    void Setup(Ptr<BaseCharacterController> characterController) {
        _characterController = std::move(characterController);
    }

    Task<> Prepare(SkillObjectActionColliderData colliderData, SkillObjectActionTractorData tractorData,
                   std::shared_ptr<const SkillBehaviorVisualizerData> visualizerData,
                   CancellationToken token) override;
    AsyncSequence<SkillObjectActionHitPositionList> GrabHitPositionAsync(CancellationToken token) override;
    AsyncSequence<Vector3> GrabMovePositionAsync(CancellationToken token) override;
    Task<> PlayVisualizerAsync(std::shared_ptr<const SkillBehaviorVisualizerData> visualizerData,
                               CancellationToken token) override;
    Ptr<Transform> GetTransform() const override { return Component::GetTransform(); }
    void PreCancel(bool immediately) override;
    void Dispose() override;

private:
    // Who may not be hit until then; 0: not again.
    struct TargetIntervalChecker {
        Ptr<ISkillObjectActionHitReceiver> Receiver;
        float Time = 0;  // of gameplay
    };
    struct KnownCollider {
        Ptr<Collider> Collider;
        Ptr<ISkillObjectActionHitReceiver> Receiver;  // may be none
    };
    using Touches = std::vector<SkillObjectActionHitPosition>;

    bool IsValidAsyncContext() const { return !_isCanceled && IsValidAppTask(); }

    Task<> RunSteps(CancellationToken token);
    bool UpdatePosition(float deltaTime);  // false when it has arrived
    bool MoveStraight(float deltaTime);
    bool MoveOrbit(float deltaTime);

    bool UpdateHit(int countPerFrame);  // false when it may hit nobody more
    Touches CollectTouches(int countPerFrame);
    const Ptr<ISkillObjectActionHitReceiver>& ReceiverOf(const Ptr<Collider>& collider);
    bool IsSpared(const Ptr<ISkillObjectActionHitReceiver>& receiver) const;
    void SpareTouched(const Touches& touches, float now);

    Ptr<BaseCharacterController> _characterController;
    SkillObjectActionColliderData _colliderData;
    SkillObjectActionTractorData _tractorData;
    std::optional<ui::EffectTarget> _effectTarget;
    Ref<ISkillBehaviorVisualizer> _visualizer;
    std::optional<SkillBehaviorExecutorUtility::CollisionChecker> _collisionChecker;

    Vector3 _basePosition;
    Vector3 _baseForward;
    float _orbitElapsedTime = 0;
    bool _isMoving = false;
    std::vector<KnownCollider> _knownColliders;  // to look for a receiver takes longer than to find it
    std::vector<TargetIntervalChecker> _intervalCheckers;
    std::deque<SkillObjectActionHitPositionList> _hitPositionQueue;  // until the next frame
    int _lastHitFrame = -1;

    bool _isCanceled = false;
    bool _ignoreAnimation = false;
    bool _isDisposed = false;
};

}  // namespace game::battle
