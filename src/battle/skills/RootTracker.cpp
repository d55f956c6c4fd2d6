/*
 * Finds the point and the rotation at which a behaviour's root stands. Build chooses by root type
 * between a tracker placed once, at a point of the range or the trigger, and one that reads the
 * owner's position and facing. Both store their result through Place, and UpdateTransform writes
 * it to a transform.
 */
#include "battle/skills/RootTracker.h"

#include "battle/skills/OwnerMediators.h"
#include "platform/scene/Transform.h"

namespace game::battle {

namespace {

using RootType = data::SkillBehaviorPositionRootType;

// Has no valid placement until Place was called, which Build does for the plain tracker and the
// constructor for the derived one.
class SkillBehaviorPositionRootTracker : public Object, public Implements<ISkillBehaviorPositionRootTracker> {
public:
    SkillBehaviorPositionRootTracker(const Vector3& positionOffset, float directionOffset)
        : _positionOffset(positionOffset), _directionOffset(directionOffset) {}

    float Direction() const override { return _direction; }
    const Vector3& PositionOffset() const override { return _positionOffset; }
    void UpdateTransform(Transform& transform) override {
        transform.SetPositionAndRotation(_transformPosition, _transformRotation);
    }

    // On the ground.
    void Place(const Vector3& rootPoint, float rootDirection) {
        _direction = rootDirection + _directionOffset;
        _transformRotation = Quaternion::Euler(0, _direction, 0);
        // The offset turns with the full direction: for a root at (2, 0, 3) facing 170 with a
        // direction offset of 10, an offset of (0, 0, 1) ends at (2, 0, 2).
        _transformPosition = rootPoint + _transformRotation * _positionOffset;
        _transformPosition.y = 0;
    }

private:
    Vector3 _positionOffset;
    float _directionOffset;
    float _direction = 0;
    Vector3 _transformPosition;
    Quaternion _transformRotation;
};

// Turns with the owner, and keeps the turn of a skill that has ended.
class SkillBehaviorPositionOwnerRootTracker final : public SkillBehaviorPositionRootTracker {
public:
    SkillBehaviorPositionOwnerRootTracker(const Vector3& positionOffset, float directionOffset,
                                          Ptr<ISkillContext> skillContext, bool isContinuous)
        : SkillBehaviorPositionRootTracker(positionOffset, directionOffset),
          _skillContext(std::move(skillContext)),
          _skillOwner(_skillContext->SkillOwner()),
          _isContinuous(isContinuous) {
        Update();
    }
    void UpdateTransform(Transform& transform) override {
        if (_isContinuous) Update();
        SkillBehaviorPositionRootTracker::UpdateTransform(transform);
    }

private:
    void Update() {
        // Without an owner the last placement stays in force.
        if (!_skillOwner) return;
        using Mediator = SkillOwnerRotationMediator;
        const auto mediator =
            _skillContext ? _skillContext->GetVariable<Mediator>(Mediator::Key) : Ptr<Mediator>();
        // The angle starts at 0 and keeps its last value whenever no mediator is found.
        if (mediator) _currentRotationAngle = mediator->GetCurrentAngle();
        Place(_skillOwner->GetPosition(), _skillOwner->GetDirection() + _currentRotationAngle);
    }

    // Has to stay declared before _skillOwner, which is initialised from this field because the
    // argument has been moved from by then.
    Ptr<ISkillContext> _skillContext;
    Ptr<ISkillOwner> _skillOwner;
    bool _isContinuous;
    float _currentRotationAngle = 0;
};

}  // namespace

Ref<ISkillBehaviorPositionRootTracker> SkillBehaviorPositionRootTrackerBuilder::Build(
    const Ptr<ISkillContext>& skillContext) const {
    const auto fixed = [&](const Vector3& rootPoint, float rootDirection) {
        auto tracker = New<SkillBehaviorPositionRootTracker>(_positionOffset, _directionOffset);
        tracker->Place(rootPoint, rootDirection);
        return tracker;
    };
    const auto atOwner = [&](const Vector3& offset, bool isContinuous = false) {
        return New<SkillBehaviorPositionOwnerRootTracker>(_positionOffset + offset, _directionOffset,
                                                          skillContext, isContinuous);
    };
    const auto& range = skillContext->SkillRangeResult();
    switch (_rootType) {
        case RootType::RootByRange:
            return fixed(range.TouchPosition, range.Direction);
        case RootType::RootByBase:
            return fixed(range.BasePosition, range.Direction);
        case RootType::RootByTrigger:
            // With a root direction of 0, only the direction offset turns this root, counted from
            // the world's forward.
            return fixed(_result.LastPoint, 0);
        case RootType::RootBySkillOwnerCenter:
            return atOwner({});
        case RootType::RootBySkillOwnerFront:
            // Half the owner's depth joins the offset before the turn: a depth of 1.2 and an
            // offset of 1 give 1.6 along the root's forward. PositionOffset() returns this sum
            // too.
            return atOwner({0, 0, skillContext->SkillOwner()->GetSize().z * 0.5f});
        case RootType::AttachToSkillOwner:
            return atOwner({}, true);
    }
    // Reached only by a value that has no case above.
    throw ArgumentOutOfRangeException("rootType");
}

}  // namespace game::battle
