#pragma once

#include "battle/skills/ISkillContext.h"
#include "platform/math/Quaternion.h"

namespace platform {
class Transform;
}

namespace game::battle {

// Where a behaviour's root stands in the field, and how it is turned.
class ISkillBehaviorPositionRootTracker {
public:
    virtual ~ISkillBehaviorPositionRootTracker() = default;
    virtual float Direction() const = 0;  // degrees about the vertical axis
    virtual const Vector3& PositionOffset() const = 0;
    virtual void UpdateTransform(Transform& transform) = 0;
};

class SkillBehaviorPositionRootTrackerBuilder {
public:
    explicit SkillBehaviorPositionRootTrackerBuilder(data::SkillBehaviorPositionRootType rootType)
        : _rootType(rootType) {}

    SkillBehaviorPositionRootTrackerBuilder& SetPositionOffset(const Vector3& positionOffset) {
        _positionOffset = positionOffset;
        return *this;
    }
    SkillBehaviorPositionRootTrackerBuilder& SetDirectionOffset(float directionOffset) {
        _directionOffset = directionOffset;
        return *this;
    }
    SkillBehaviorPositionRootTrackerBuilder& SetTriggerBehaviorPlayerResult(
        SkillBehaviorPlayerResult result) {
        _result = std::move(result);
        return *this;
    }
    // Its place is found now; only a root that is attached to the owner follows him.
    Ref<ISkillBehaviorPositionRootTracker> Build(const Ptr<ISkillContext>& skillContext) const;

private:
    data::SkillBehaviorPositionRootType _rootType;
    Vector3 _positionOffset;
    float _directionOffset = 0;
    SkillBehaviorPlayerResult _result;
};

}  // namespace game::battle
