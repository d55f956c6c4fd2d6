/*
 * Turns a hit shape into a box on the ground, places and scales the effect by it, and asks physics
 * what the shape touches on its way. CollisionChecker keeps the last two poses, and the tests for
 * movement and the line to the wall compare them, so UpdateTransform has to come before each round
 * of questions. Object hits come back as a view of one static array that the checkers share, wall
 * hits as a view of the checker's own two slots.
 */
#include "battle/skills/ExecutorUtility.h"

#include "platform/physics/Collider.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Waits.h"

namespace game::battle::SkillBehaviorExecutorUtility {

using data::SkillBehaviorVisualizerType;

// The shape is flat: its y becomes depth along z, and a rectangle takes its height from its width.
// Size (4, 10) with pivot (0, -0.5) gives the centre (0, 0, 5) and the size (4, 4, 10).
VisualBox GetVisualCenterAndSize(const SkillObjectActionColliderShape& shape) {
    const auto& size = shape.Size;
    const auto& pivot = shape.Pivot;
    switch (shape.ShapeType) {
        case SkillObjectActionShapeType::Rectangle:
            return {{-pivot.x * size.x, 0, -pivot.y * size.y}, {size.x, size.x, size.y}};
        case SkillObjectActionShapeType::Circle: {
            // Here Size holds the radius, not the diameter, because GetObjectCollisions hands
            // Size.x to the sphere query as it is.
            const float radius = shape.Radius();
            return {{-pivot.x * radius, 0, -pivot.y * radius}, {radius, radius, radius}};
        }
        case SkillObjectActionShapeType::FullScreen:
            throw NotSupportedException(EnumText(shape.ShapeType));
    }
    throw ArgumentOutOfRangeException("ShapeType");
}

namespace {

Vector3 PlaceOfAnchor(data::SkillBehaviorVisualEffectAnchorType anchorType, const VisualBox& box) {
    using Anchor = data::SkillBehaviorVisualEffectAnchorType;
    switch (anchorType) {
        case Anchor::Center:
            return box.Center;
        case Anchor::Front:
            return box.Center + Vector3(0, 0, box.Size.z / 2);
        case Anchor::Back:
            return box.Center - Vector3(0, 0, box.Size.z / 2);
        case Anchor::Down:
            return box.Center - Vector3(0, box.Size.y / 2, 0);
    }
    throw ArgumentOutOfRangeException("AnchorType");
}

}  // namespace

Ptr<SceneObject> CreateVisualRoot(const Ptr<SceneObject>& root,
                                  const SkillBehaviorVisualizerData& visualizerData, const VisualBox& box) {
    const auto& effect = visualizerData.Visual.Effect;
    const auto place = PlaceOfAnchor(effect.AnchorType, box);
    const auto visualRoot = SceneObject::Create(effect.EffectName, root);
    visualRoot->GetTransform()->SetLocalPosition(place);
    return visualRoot;
}

Vector3 GetEffectScale(const SkillBehaviorVisualizerData& visualizerData, const Vector3& collisionSize) {
    const auto& effect = visualizerData.Visual.Effect;
    // Zero counts as 1, as it would shrink the effect to nothing. A fixed effect then ignores the
    // collision size; for others a size of 3 at base 0.5 gives 1.5.
    const float baseScale = effect.BaseScale() == 0 ? 1 : effect.BaseScale();
    return effect.VisualizerType == SkillBehaviorVisualizerType::Fixed
               ? Vector3(baseScale, baseScale, baseScale)
               : collisionSize * baseScale;
}

Task<> StopEffectInfo(ui::EffectInfoRef info, bool immediately) {
    if (!info) co_return;
    info->Stop(immediately);
    while (!immediately && info->CheckPlayingDeep()) co_await wait::Yield();
}

// ---- CollisionChecker

std::array<Ptr<Collider>, CollisionChecker::ColliderMax> CollisionChecker::HitColliders;

CollisionChecker::CollisionChecker(const SkillObjectActionColliderShape& shape)
    : _shapeType(shape.ShapeType), _shape(GetVisualCenterAndSize(shape)) {}

void CollisionChecker::UpdateTransform(const Transform& transform) {
    _previousCenterPosition = _currentCenterPosition;
    _currentCenterPosition = transform.TransformPoint(_shape.Center);
    _previousRotation = _currentRotation;
    _currentRotation = transform.Rotation();
}

bool CollisionChecker::IsMoved() const {
    return (_currentCenterPosition - _previousCenterPosition).SqrMagnitude() >= 9.9999994e-11f;
}
bool CollisionChecker::IsRotated() const {
    // For unit quaternions the dot product is the cosine of half the angle between them, so turns
    // below about 0.16 degrees count as rest.
    return !(Quaternion::Dot(_currentRotation, _previousRotation) > 0.999999f);
}

std::span<const Ptr<Collider>> CollisionChecker::GetObjectCollisions(int countPerFrame) const {
    if (countPerFrame > 0 && !IsTransformed()) return {};
    constexpr auto ignore = QueryTriggerInteraction::Ignore;
    const int count = _shapeType == SkillObjectActionShapeType::Circle
                          ? Physics::OverlapSphere(_currentCenterPosition, _shape.Size.x, HitColliders,
                                                   ObjectTargetLayerMask, ignore)
                          : Physics::OverlapBox(_currentCenterPosition, _shape.Size * 0.5f, _currentRotation,
                                                HitColliders, ObjectTargetLayerMask, ignore);
    return std::span<const Ptr<Collider>>(HitColliders).first(count);
}

Vector3 CollisionChecker::GetContactPoint(const Collider& collider) const {
    return collider.ClosestPoint(_currentCenterPosition);
}

bool CollisionChecker::FindWallBelow(const Vector3& position, RaycastHit& hit) const {
    // Starts at height 20 whatever the position's own height and runs 20 down, so walls below
    // height 0 are not found.
    const Ray down{{position.x, RayCastMaxDistance, position.z}, -Vector3::Up};
    if (!Physics::RaycastNearest(down, RayCastMaxDistance, hit, WallTargetLayerMask,
                                 QueryTriggerInteraction::Ignore)) {
        return false;
    }
    // The caller gets the place it asked about instead of the point on the wall's surface.
    hit.point = position;
    return true;
}

std::span<const RaycastHit> CollisionChecker::GetWallCollisions() {
    // Set before the test for rest, so a first call at rest uses up the check of the starting
    // point too.
    const bool isFirst = !std::exchange(_isFirstWallChecked, true);
    size_t count = 0;
    if (!IsMoved()) {
        if (FindWallBelow(_currentCenterPosition, _walls[0])) ++count;
        return {_walls.data(), count};
    }
    if (isFirst && FindWallBelow(_previousCenterPosition, _walls[0])) ++count;
    // Goes into slot 1 only if the starting point took slot 0, so two slots are enough.
    if (Physics::Linecast(_previousCenterPosition, _currentCenterPosition, _walls[count], WallTargetLayerMask,
                          QueryTriggerInteraction::Ignore)) {
        ++count;
    }
    return {_walls.data(), count};
}

}  // namespace game::battle::SkillBehaviorExecutorUtility
