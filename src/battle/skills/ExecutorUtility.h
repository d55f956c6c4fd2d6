#pragma once

#include <array>
#include <span>

#include "battle/skills/ObjectAction.h"
#include "platform/physics/Physics.h"
#include "ui/effects/EffectInfo.h"

// What those who carry out a skill's behaviours in the field have in common.
namespace game::battle {

// What a ray has hit.
ENUM(SkillRaycastTargetFlag, Wall = 1, Object = 2, Character = 4, _All = 7);

// How a behaviour looks, with the places that the skill was aimed at.
struct SkillBehaviorVisualizerData {
    data::SkillBehaviorVisualDefinition Visual;
    Vector3 OwnerPosition;
    Vector3 TouchPosition;
    Vector3 RangeEndPosition;
    float Direction = 0;  // degrees

    SkillBehaviorVisualizerData() = default;
    SkillBehaviorVisualizerData(data::SkillBehaviorVisualDefinition visual, const SkillRangeResult& range)
        : Visual(std::move(visual)),
          OwnerPosition(range.BasePosition),
          TouchPosition(range.TouchPosition),
          RangeEndPosition(range.RangeEndPosition),
          Direction(range.Direction) {}
};

namespace SkillBehaviorExecutorUtility {

// Lying on the ground, in the space of what carries it.
struct VisualBox {
    Vector3 Center;
    Vector3 Size;
};
VisualBox GetVisualCenterAndSize(const SkillObjectActionColliderShape& shape);

// Below the root, where the effect's anchor wants it.
Ptr<SceneObject> CreateVisualRoot(const Ptr<SceneObject>& root,
                                  const SkillBehaviorVisualizerData& visualizerData, const VisualBox& box);
Vector3 GetEffectScale(const SkillBehaviorVisualizerData& visualizerData, const Vector3& collisionSize);
// Until it has faded out, unless at once. The effect may be none.
Task<> StopEffectInfo(ui::EffectInfoRef info, bool immediately);

// Runs its action at the end of the scope, unless that was left in good order.
class ScopeChecker {
public:
    explicit ScopeChecker(std::function<void()> action) : _action(std::move(action)) {}
    ScopeChecker(const ScopeChecker&) = delete;
    ~ScopeChecker() {
        RunHook([this] { Dispose(); });
    }
    void Dispose() {
        if (std::exchange(IsInScope, false) && _action) _action();
    }

    bool IsInScope = true;

private:
    std::function<void()> _action;
};

// Finds what a hit shape touches on its way. What it found is good until any checker's next question.
class CollisionChecker {
public:
    static constexpr int ColliderMax = 256;
    static constexpr float RayCastMaxDistance = 20;
    static constexpr int ObjectTargetLayerMask =
        Layers::MaskOf(Layers::Character) | Layers::MaskOf(Layers::Navigation);
    static constexpr int WallTargetLayerMask =
        Layers::MaskOf(Layers::Navigation) | Layers::MaskOf(Layers::NavigationLink);

    explicit CollisionChecker(const SkillObjectActionColliderShape& shape);

    void UpdateTransform(const Transform& transform);
    bool IsTransformed() const { return IsMoved() || IsRotated(); }

    // The count says how many steps of the frame came before: in later ones a shape at rest finds nothing.
    std::span<const Ptr<Collider>> GetObjectCollisions(int countPerFrame) const;
    Vector3 GetContactPoint(const Collider& collider) const;
    // At rest the wall below; on the way the one that it crosses, and at first the one that it began on.
    std::span<const RaycastHit> GetWallCollisions();

private:
    bool IsMoved() const;
    bool IsRotated() const;
    bool FindWallBelow(const Vector3& position, RaycastHit& hit) const;

    static std::array<Ptr<Collider>, ColliderMax> HitColliders;

    SkillObjectActionShapeType _shapeType;
    VisualBox _shape;
    Vector3 _currentCenterPosition, _previousCenterPosition;
    Quaternion _currentRotation, _previousRotation;
    bool _isFirstWallChecked = false;
    std::array<RaycastHit, 2> _walls;
};

}  // namespace SkillBehaviorExecutorUtility
}  // namespace game::battle
