#include "battle/field/HideObject.h"

#include "battle/units/Attack.h"
#include "framework/objects/ObjectUtility.h"
#include "ui/effects/EffectManager.h"
#include "world/events/EventTypes.h"

namespace game::battle {

AutoReleaseHandle HideDiscoveryTargetEffector::AutoReleaseShowFx() {
    return TakeHandle(
        _autoRelease_show_effect, this, [this] { Show(); }, [this] { DisposeAndNull(_effect); });
}

void HideDiscoveryTargetEffector::Show() {
    DisposeAndNull(_effect);
    _effect = SafeEffectDisposable::CreateSafeEffect(
        [position = GetTransform()->Position()](CancellationToken token) {
            return ui::EffectManager::GetInstance()->Play(ui::EffectType::Game, "HiddenOBJ_Benefit_000",
                                                          position, {}, {}, token);
        });
    _effect->IsImmediatelyStop = true;
}

void HideDiscoveryTargetEffector::OnDestroyed() {
    DisposeAndNull(_effect);
    CancellationComponent::OnDestroyed();
}

void HideObjectController::Setup(Ptr<IHideStatusUpdateDelegate> statusUpdateDelegate,
                                 Ptr<IHideStatusChecker> statusChecker, HideValueObject hideValueObject,
                                 Ptr<IHideDiscoveryTargetEffector> discoveryTargetEffector) {
    _statusUpdateDelegate = std::move(statusUpdateDelegate);
    _statusChecker = std::move(statusChecker);
    _hideValueObject = hideValueObject;
    if (_statusChecker && _statusUpdateDelegate) {
        _currentStatus = _statusChecker->CheckHideStatus(_hideValueObject);
        _statusUpdateDelegate->OnUpdateHideStatus(_currentStatus);
    }
    _discoveryTargetEffector = discoveryTargetEffector
                                   ? std::move(discoveryTargetEffector)
                                   : GetSceneObject()->GetOrAddComponent<HideDiscoveryTargetEffector>();
}

void HideObjectController::UpdateByFrame(bool force) {
    if (_isDiscover || !_statusUpdateDelegate || !_statusChecker) return;
    const auto status = _statusChecker->CheckHideStatus(_hideValueObject);
    if (status == _currentStatus && !force) return;
    _statusUpdateDelegate->OnUpdateHideStatus(status);
    _currentStatus = status;
    if (!IsDiscoverableStatus(status)) {
        DisposeAndNull(_autoRelease_showHideFx);
    } else if (!_autoRelease_showHideFx && _discoveryTargetEffector) {
        _autoRelease_showHideFx = _discoveryTargetEffector->AutoReleaseShowFx();
    }
}

world::Range HideObjectController::HidePos() const {
    return world::RangeSphere(_discoveryTargetEffector->EffectRadius(),
                              _discoveryTargetEffector->EffectTransform());
}
bool HideObjectController::IsDiscoverableHideTarget() const {
    return !_isDiscover && _statusChecker &&
           IsDiscoverableStatus(_statusChecker->CheckHideStatus(_hideValueObject));
}
void HideObjectController::Discover() {
    if (!IsDiscoverableHideTarget()) return;
    DisposeAndNull(_autoRelease_showHideFx);
    if (_statusUpdateDelegate) _statusUpdateDelegate->OnDiscover();
    _isDiscover = true;
}

TargetState HideObjectController::TargetState() const {
    const bool isThere = IsDiscoverableHideTarget();
    return {!isThere, isThere};
}
Vector3 HideObjectController::TargetPosition() const {
    return _discoveryTargetEffector->EffectTransform()->Position();
}
Ptr<IAttackReceiver> HideObjectController::QueryAttackReceiver() const { return nullptr; }
Ptr<world::IEventListenerController> HideObjectController::QueryEventListener() const { return nullptr; }
Ptr<world::IEventOwner> HideObjectController::QueryEventOwner() const { return nullptr; }

void HideObjectController::OnDestroyed() {
    DisposeAndNull(_autoRelease_showHideFx);
    CancellationComponent::OnDestroyed();
}

}  // namespace game::battle
