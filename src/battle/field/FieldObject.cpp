/*
 * Runs a field object from its set-up to its removal. Initialize keeps the parameters that Type,
 * ObjectId and the others read later, so these answer with defaults until it has run. DeleteObject
 * lets OnDelete set off the gimmicks, waits until none is still about to begin, and then destroys
 * the object. The obstacle methods remember the first state they find and go back to it. Changes
 * to the walkable mesh are sent out as events, which the object's manager listens to.
 */
#include "battle/field/FieldObject.h"

#include "framework/objects/ObjectUtility.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/Collider.h"
#include "world/movement/DynamicNavMeshMarker.h"

namespace game::battle {

void FieldObjectController::SetInterface(ObjectRendererPresenterGetterType objectRendererPresenterGetter,
                                         std::optional<MotionPresenterGetterType> motionPresenterGetter,
                                         std::optional<EventMediatorGetterType> eventMediatorGetter,
                                         Ptr<ITargetRelationCheckerFactory> targetRelationCheckerFactory,
                                         Ptr<ui::ISystemSePlayer> systemSePlayer) {
    BaseBattleObjectController::SetInterface(std::move(objectRendererPresenterGetter),
                                             std::move(motionPresenterGetter), std::move(eventMediatorGetter),
                                             std::move(targetRelationCheckerFactory));
    SystemSePlayer = std::move(systemSePlayer);
}

Task<> FieldObjectController::Initialize(FieldObjectInitializeParam param) {
    // OwnRange is copied before the move, because param must not be relied on afterwards.
    OwnRange = param.OwnRange;
    _initializeParam = std::move(param);
    co_return;
}

Task<> FieldObjectController::DeleteObject(Ptr<ITarget> target) {
    // A second call returns at once and doesn't wait for the first one to finish, so its end
    // doesn't mean that the object is gone.
    if (std::exchange(_isDeleting, true)) co_return;
    // The guard stands before the first wait, so the object is destroyed when this coroutine ends,
    // even if OnDelete or the wait throws.
    const auto destroy = OnRelease([this] { SafeDestroySceneObject(this); });
    co_await OnDelete(target);
    co_await WaitForGimmickActivation();
}

Task<> FieldObjectController::OnDelete(Ptr<ITarget> target) {
    EnterGimmickTrigger(target);
    co_return;
}

// ---- Gimmicks

const std::vector<Ptr<IFieldObjectGimmick>>& FieldObjectController::Gimmicks() {
    // The children are searched once, inactive ones included. A gimmick added later isn't found,
    // and one destroyed since stays in the list as null, hence the checks in the callers.
    if (!_gimmicks) _gimmicks = GetSceneObject()->GetComponentsInChildren<IFieldObjectGimmick>(true);
    return *_gimmicks;
}

void FieldObjectController::EnterGimmickTrigger(const Ptr<ITarget>& target) {
    for (const auto& gimmick : Gimmicks()) {
        if (gimmick && gimmick->IsFieldObjectTrigger()) gimmick->BootTrigger_FieldObject(this, target);
    }
}

Task<> FieldObjectController::WaitForGimmickActivation() {
    // This waits for gimmicks to begin, not to finish. Without one that is set off and pending,
    // there is nothing to wait for.
    co_await GetAppTask().FastWaitWhile([this] {
        return std::ranges::any_of(
            Gimmicks(), [](const auto& gimmick) { return gimmick && gimmick->IsValidBootingTrigger(); });
    });
}

// ---- In everybody's way

Ptr<NavMeshObstacle> FieldObjectController::NavMeshObstacle() { return _navMeshObstacle.GetComponent(this); }
Ptr<Collider> FieldObjectController::Collider() { return _collider.GetComponent(this); }
Ptr<world::DynamicNavMeshMarker> FieldObjectController::DynamicNavMeshMarker() {
    return _dynamicNavMeshMarker.GetAddComponent(this);
}

void FieldObjectController::DisableObstacle() {
    const auto obstacle = NavMeshObstacle();
    if (!obstacle) return;
    // Only the first call remembers the state. If an enabled obstacle is disabled twice, true is
    // kept; storing again would keep false, and the restore would leave it off.
    if (!_originalObstacleEnabled) _originalObstacleEnabled = obstacle->IsEnabled();
    obstacle->SetEnabled(false);
}
void FieldObjectController::RestoreDisableObstacle() {
    const auto obstacle = NavMeshObstacle();
    // Without an earlier disable there is no remembered value and nothing happens. A derived class
    // can also hold the obstacle back through CheckRestoreDisableObstacle.
    if (obstacle && _originalObstacleEnabled && CheckRestoreDisableObstacle())
        obstacle->SetEnabled(*_originalObstacleEnabled);
}
void FieldObjectController::DisableObstacleCarving() {
    const auto obstacle = NavMeshObstacle();
    if (!obstacle) return;
    if (!_originalObstacleCarving) _originalObstacleCarving = obstacle->IsCarving();
    obstacle->SetCarving(false);
}
void FieldObjectController::RestoreDisableObstacleCarving() {
    const auto obstacle = NavMeshObstacle();
    if (obstacle && _originalObstacleCarving) obstacle->SetCarving(*_originalObstacleCarving);
}

bool FieldObjectController::HasRealTimeNavMeshObject() {
    return Type() == FieldObjectType::Breakable && Collider();
}
void FieldObjectController::TellNavMeshChange() {
    CallEventListener({world::EventSubscribeType::FieldObject_UpdateDynamicNavMesh, {}}, *this);
}
void FieldObjectController::DisableRealTimeNavMesh() {
    if (!HasRealTimeNavMeshObject()) return;
    // The check above has made sure that there is a collider. The event goes last, so that
    // listeners find the collider and the marker already changed.
    Collider()->SetEnabled(false);
    DynamicNavMeshMarker()->Invalidate();
    TellNavMeshChange();
}
AutoReleaseHandle FieldObjectController::AutoReleaseInactiveDynamicNavMeshMarker() {
    const auto set = [this](bool isInactive) {
        DynamicNavMeshMarker()->IsInactive = isInactive;
        TellNavMeshChange();
    };
    // Both callbacks copy set, since the local lambda is gone by the time the handle is released.
    return TakeHandle(
        _autoReleaseProvider_InactiveDynamicNavMeshMarker, this, [set] { set(true); }, [set] { set(false); });
}

// ---- As a target

TargetOwnerInfo FieldObjectController::TargetOwnerInfo() const {
    battle::TargetOwnerInfo info;
    info.TargetType = TargetType::FieldObject;
    if (TargetRelationCheckerFactory)
        info.RelationChecker = TargetRelationCheckerFactory->Create(TargetType::FieldObject);
    info.BattleObjectController = const_cast<FieldObjectController*>(this);
    return info;
}

bool FieldObjectController::OnSkillApplicableCheck(const Ptr<IReadOnlySkillOwner>& skillOwner,
                                                   const SkillObjectActionHitCheckParam& checkParam) const {
    // Only an action that deals damage and is aimed at objects can hit, and only while the thing
    // is neither broken nor hidden.
    return !IsBreaked && HasAny(checkParam.TargetFlag(), data::SkillObjectActionEffectTargetFlag::Object) &&
           checkParam.IsDamage() && !IsHidden();
}

}  // namespace game::battle
