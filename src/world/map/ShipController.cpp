#include "world/map/ShipController.h"

#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/GameConstants.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Renderer.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "ui/common/ModelSetting.h"
#include "ui/effects/EffectManager.h"
#include "world/map/IWorldMapCloudMediator.h"
#include "world/map/ToggleRenderersAndObjects.h"
#include "world/map/WorldMapCameraController.h"
#include "world/movement/NavMeshController.h"

namespace game::world {

static const ComponentType<ShipController> s_shipControllerType;
static const ComponentType<ToggleRenderersAndObjects> s_toggleRenderersType;

void ShipController::Setup(int index, std::optional<data::OtherShip> otherShip) {
    constexpr float c_speed = 5, c_angularSpeed = 120, c_rotationThreshold = 0.3f;
    constexpr int c_priority = 50;
    _offScreenTimer = 0;
    const auto settings = NavMesh::SettingsByIndex(index);
    WorldMapCharacterController::Setup(
        index, GetTransform()->Position(), settings.agentRadius * GameConfigParam::RaycastTouchRate,
        NavMeshAgentInfo::Create_ID(settings.agentTypeId, c_speed, settings.agentRadius, settings.agentHeight,
                                    c_angularSpeed, c_priority, true, std::nullopt, c_rotationThreshold));
    _otherShip = std::move(otherShip);
    if (const auto collider = GetComponent<Collider>()) collider->SetTrigger(true);
    if (IsPlayer()) {
        OriginalMoveSpeedRate = GameConfigParam::WorldMapPlayerShipSpeedRange.Min;
    } else {
        _avoidancePriority = _navMeshController->AutoReleaseAvoidancePriority(OtherShipAvoidancePriority);
        _navMeshController->AccelerationParam = GameConfigParam::NavMesh_AccelerationParam_OtherShip;
        OriginalMoveSpeedRate = 1.5f;
    }
    ShowFriendBalloon(FriendBalloonType::None);
}

void ShipController::SetInterface(MotionPresenterGetterType motionPresenterGetter,
                                  Ptr<IFrustumCullingMediator> frustumCullingMediator,
                                  Ptr<IWorldMapCloudMediator> worldMapCloudMediator) {
    _motionPresenterGetter = std::move(motionPresenterGetter);
    _frustumCullingMediator = std::move(frustumCullingMediator);
    _worldMapCloudMediator = std::move(worldMapCloudMediator);
}

void ShipController::SetArkInformationPresenter(Ptr<IWorldMapArkInformationUIPresenter> presenter) {
    _informationPresenter = std::move(presenter);
    if (_informationPresenter) _informationPresenter->SetShipInfo(GetSceneObject());
}

void ShipController::SetCharacterModel(Ptr<SceneObject> characterModel) {
    _characterModel = std::move(characterModel);
    _modelEffectTopLocator = nullptr;
}
Ptr<Transform> ShipController::ModelEffectTopLocator() {
    if (!_modelEffectTopLocator && _characterModel) {
        const auto model = _characterModel->GetOrAddComponent<ui::ModelSetting>();
        model->SetupBoneMap();
        _modelEffectTopLocator = model->GetBone("loc_effect_top");
    }
    return _modelEffectTopLocator;
}

void ShipController::OnDestroyed() {
    WorldMapCharacterController::OnDestroyed();
    _avoidancePriority = _berth = nullptr;
    for (const auto& listener : std::exchange(_destroyListeners, {})) {
        if (listener) listener->OnShipDestroy(*this);
    }
    if (_currentEffect) _currentEffect->Stop(true);
    _nearWarp.Cancel();
    if (const auto presenter = std::exchange(_informationPresenter, nullptr)) presenter->Dispose();
}

void ShipController::Destroy() {
    GetSceneObject()->SetActive(false);
    if (_informationPresenter) _informationPresenter->SetVisible(false);
}

// ---- Each frame

void ShipController::UpdateProcess() {
    if (IsPlayer()) {
        CheckOffScreen();
    } else if (IsMoving() != bool(_berth)) {
        KeepDistance(IsMoving());
    }
    WorldMapCharacterController::UpdateProcess();
}

// Hull and sails are longer than what fits between two isles. At rest nobody is pushed aside for them.
void ShipController::KeepDistance(bool isUnderWay) {
    constexpr float c_berth = 3;
    _berth = isUnderWay ? _navMeshController->AutoReleaseAgentRadius(c_berth) : nullptr;
}

void ShipController::CheckOffScreen() {
    _offScreenTimer += Time::UnscaledDelta();
    if (_offScreenTimer < 1) return;
    _offScreenTimer = 0;
    if (!IsTestPlanesAABB(GetTransform()->Position()) && PlayerOffScreenAction) PlayerOffScreenAction();
}

void ShipController::LateUpdateScene() {
    if (_informationPresenter) _informationPresenter->LateUpdateScene();
    if (_fixedPosition) GetTransform()->SetPosition(*_fixedPosition);
}

void ShipController::UpdateMoveMotion(const std::string& groundTag) {
    const int state = !_navMeshController->IsAgentMoving() ? AnimationParam::AnimatorHash_ShipIdle
                      : groundTag == TagName::SEA          ? AnimationParam::AnimatorHash_ShipMoveSea
                                                           : AnimationParam::AnimatorHash_ShipMoveLand;
    if (state == _currentMotionState) return;
    _currentMotionState = state;
    if (const auto animator = Animation()) animator->Play(state);
}

void ShipController::UpdateMoveEffect(const std::string& groundTag) {
    const bool isOnSea = groundTag == TagName::SEA;
    const auto remaining = _navMeshController->RemainingDistance().Value();
    const bool isUnderWay = _navMeshController->IsAgentMoving() &&
                            (!remaining || *remaining > GameConfigParam::MoveBrakingParam_Ship.Distance);
    Wake wake;
    if (isUnderWay) {
        wake = {EffectNames::WorldMap_Ship_Move_000, isOnSea ? "BLU" : "CMN", false, isOnSea};
    } else if (isOnSea) {
        wake = {EffectNames::WorldMap_Ship_Idle_000, "BLU", true, isOnSea};
    }
    if (wake.name == _wake.name && wake.parameter == _wake.parameter) return;
    _wake = wake;
    PlayWake(wake, ++_wakeNumber).Forget();
}

// Lasts until another wake takes its place. One that the ship leaves behind on the sea fades by itself.
Task<> ShipController::PlayWake(Wake wake, int number) {
    const auto effects = wake.name.empty() ? nullptr : ui::EffectManager::GetInstance();
    if (!effects) co_return;
    const auto effect = co_await effects->PlayAttach(
        ui::EffectType::Game, std::string(wake.name), ui::EffectTarget(GetSceneObject()),
        ui::EffectSetupParam::Create_PathFormat({std::string(wake.parameter)}), GetCancellationToken());
    if (!effect) co_return;
    if (const auto controller = effect->Main_Controller())
        controller->SetLayer(Layers::ExcludeRenderTextureTarget);
    if (!IsAlive()) co_return effect->Stop(true);

    if (number == _wakeNumber) _currentEffect = effect;
    while (number == _wakeNumber) {
        if (wake.isOnSea) {
            effect->NodeAction([](SceneObject& node) {
                constexpr float c_waterHeight = 0.01f;
                const auto place = node.GetTransform()->Position();
                node.GetTransform()->SetPosition({place.x, c_waterHeight, place.z});
            });
        }
        co_await GetAppTask().Yield(LoopTiming::PostLateUpdate);
    }
    effect->Stop(wake.isStopImmediate || !_wake.isStopImmediate);
}

void ShipController::UpdateCharaAnim(const std::string& groundTag) {
    if (_navMeshController->IsAgentMoving() || groundTag == TagName::SEA) {
        _charaAnimTimer = 0;
        return;
    }
    _charaAnimTimer += TimeEx::GameUnscaledDeltaTime();
    if (_charaAnimTimer < CharaAnimInterval) return;
    _charaAnimTimer -= CharaAnimInterval;
    const auto motions = _motionPresenterGetter ? _motionPresenterGetter->SafeGet() : nullptr;
    if (motions) motions->SetMotionTrigger(AnimationParam::TriggerHash_Kyorokyoro);
}

void ShipController::UpdateMoveSpeed() {
    const float stopDistance = _navMeshController->StopDistance;
    auto braking = GameConfigParam::MoveBrakingParam_Ship;
    braking.StopDistance = stopDistance;
    const float rate =
        braking.CalcSpeedRate(_navMeshController->RemainingDistance(), stopDistance + _radius, 1);
    _navMeshController->SetSpeedRate(rate * OriginalMoveSpeedRate);
}

void ShipController::OnMoveStopFunc() {
    FinishActionLogMove();
    WorldMapCharacterController::OnMoveStopFunc();
}

// ---- The player's moves

void ShipController::SetPosition(const Vector3& position) {
    GetTransform()->SetPosition(position);
    Warp(position);
}

bool ShipController::IsTestPlanesAABB(const Vector3& position) const {
    if (!_worldMapCloudMediator) return false;
    const auto area = _worldMapCloudMediator->GetShowArea();
    const auto min = area.Min(), max = area.Max();
    return min.x <= position.x && position.x <= max.x && min.z <= position.z && position.z <= max.z;
}

void ShipController::GoToTargetPositionAndNearWarp(const Vector3& target, float thresholdDistance) {
    constexpr float c_defaultStopDistance = 0.5f;
    const float stopDistance = thresholdDistance > 0 ? thresholdDistance : c_defaultStopDistance;
    AsyncFlow::CancellableTaskRun(
        _nearWarp,
        [this, target, stopDistance](CancellationToken token) {
            return NearWarp(target, stopDistance, std::move(token));
        },
        GetCancellationToken());
}

Task<> ShipController::NearWarp(Vector3 target, float stopDistance, CancellationToken token) {
    const auto point = co_await GetNearPoint(target, token);
    token.ThrowIfCancellationRequested();
    if (point) Warp(*point);
    _navMeshController->StopDistance = stopDistance;
    GoToTargetPosition(target);
}

// Three times the size of the box in which the ship counts as seen.
float ShipController::WarpMargin() const {
    constexpr float c_size = 3;
    constexpr auto& c_culling = GameConfigParam::FrustumCullingConfigParam_Default;
    const Vector3 half = Vector3::One * (c_size / 2);
    return 3 * (half * 2 + half * c_culling.ExpandBoundsRate + c_culling.ExpandBounds).Magnitude();
}

Task<std::optional<Vector3>> ShipController::GetNearPoint(Vector3 target, CancellationToken token) {
    if (!_navMeshController->SetDestination(target)) co_return std::nullopt;
    while (_navMeshController->IsPathPending()) co_await GetAppTask().Yield(token);

    std::optional<Vector3> outside;  // the last corner before the way comes into view
    for (const auto& corner : _navMeshController->Path().corners) {
        if (!IsTestPlanesAABB(corner)) {
            outside = corner;
            continue;
        }
        if (outside) outside = corner + Vector3::ClampMagnitude(*outside - corner, WarpMargin());
        break;
    }
    co_return outside;
}

// ---- What sequences do with a ship

AutoReleaseHandle ShipController::StopBySequenceOperation() {
    return TakeHandle(
        _stopProvider, this, [this] { EnterStopBySequence(); }, [this] { ExitStopBySequence(); });
}
void ShipController::EnterStopBySequence() {
    _moveModule->IsIgnoreRotation = true;
    _navMeshController->StopAndDisable();
    _navMeshController->SetEnabled(false);
    _isStopBySequence = true;
}
void ShipController::ExitStopBySequence() {
    _moveModule->IsIgnoreRotation = false;
    _navMeshController->SetEnabled(true);
    _navMeshController->StopAgent();
    _isStopBySequence = false;
}

AutoReleaseHandle ShipController::FixPosition() {
    return TakeHandle(
        _fixPositionProvider, this, [this] { _fixedPosition = GetTransform()->Position(); },
        [this] { _fixedPosition.reset(); });
}

Task<> ShipController::SetNavMeshObstacle(bool isOn) {
    if (isOn) {
        if (_navMeshObstacle || _navMeshController->Component::IsEnabled()) co_return;
        _navMeshObstacle = GetSceneObject()->AddComponent<NavMeshObstacle>();
        _navMeshObstacle->SetShape(NavMeshObstacleShape::Capsule);
        _navMeshObstacle->SetRadius(_radius);
        _navMeshObstacle->SetCarving(true);
        _navMeshObstacle->SetCarvingWhileMoving(true);
    } else if (const auto obstacle = std::exchange(_navMeshObstacle, nullptr)) {
        DestroyNow(obstacle);
        co_await GetAppTask().Yield();  // the mesh is whole again
    }
}

void ShipController::SetVisibleRecursiveUseRenderer(bool isVisible) {
    const auto ship = GetSceneObject();
    if (isVisible) {
        for (const auto& toggle : ship->GetComponents<ToggleRenderersAndObjects>()) DestroyNow(toggle);
    }
    for (const auto& renderer : ship->GetComponentsInChildren<Renderer>(true))
        renderer->SetEnabled(isVisible);
    if (!isVisible) ship->GetOrAddComponent<ToggleRenderersAndObjects>();
    if (_informationPresenter) _informationPresenter->SetVisible(isVisible);
}

}  // namespace game::world
