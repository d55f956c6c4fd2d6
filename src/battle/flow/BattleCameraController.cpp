#include "battle/flow/BattleCameraController.h"

#include <algorithm>

#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "platform/animation/Animator.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"
#include "ui/effects/EffectManager.h"
#include "ui/effects/StageEnvironment.h"

namespace game::battle {

static const ComponentType<BattleCameraFOVModifier> s_fovModifier;
static const Template<BattleCameraController> s_battleCamera{"Prefabs/Camera/BattleCamera"};

float BattleCameraFOVCalculator::CalculateFOV() { return CalculateFOV(Screen::Size()); }
float BattleCameraFOVCalculator::CalculateFOV(const Vector2& screenSize) {
    if (screenSize.x <= 0) return MaxFOV;
    const float ratio = screenSize.y / screenSize.x;
    return std::lerp(MinFOV, MaxFOV,
                     std::clamp((ratio - Min_H_W_Ratio) / (Max_H_W_Ratio - Min_H_W_Ratio), 0.0f, 1.0f));
}

void BattleCameraFOVModifier::OnUpdate() {
    if (const auto camera = _targetCamera.Get()) camera->SetFieldOfView(_targetFOV * _normalizedFOV);
}

namespace {

void Center(const Ptr<Transform>& transform) {
    if (!transform) return;
    transform->SetLocalPosition({});
    transform->SetLocalRotation(Quaternion::Identity);
}

}  // namespace

void BattleCameraController::OnCreated() {
    _battleCamera = GetSceneObject()->GetComponentInChildren<Camera>(true);
    if (const auto orbital = _orbitalTarget.Get())
        orbital->SetLocalPosition({0, 0, -_cameraParam.TargetRadius});
    _fromLookAt = {_cameraParam.TargetPosition, _cameraParam.TargetRotation};
    if (const auto lookAt = _lookAtTarget.Get()) {
        lookAt->SetLocalPosition(_fromLookAt.position);
        lookAt->SetRotation(_fromLookAt.rotation);
    }
    if (const auto animator = GetSceneObject()->GetComponent<Animator>()) animator->SetEnabled(false);
    _fovModifier->SetNormalizedFOV(1);
}

void BattleCameraController::SetInterface(std::optional<CameraAnimationGetter> cameraAnimationPresenterGetter,
                                          std::optional<MotionGetter> motionPresenterGetter) {
    _cameraAnimationPresenterGetter = std::move(cameraAnimationPresenterGetter);
    _motionPresenterGetter = std::move(motionPresenterGetter);
}

// The update gets the newest value, or none.
template <class T>
AutoReleaseHandle BattleCameraController::Push(Overrides<T>& provider, T value,
                                               std::function<void(const T*)> update) {
    if (!provider) {
        provider = std::make_shared<AutoReleaseStackProvider<T>>(
            AutoValidationAdapter(this), nullptr, nullptr,
            [update = std::move(update)](const T&, AutoReleaseStackProvider<T>& all) {
                T newest;
                update(all.TryGetFirstValue(newest) ? &newest : nullptr);
            });
    }
    return provider->CreateAutoRelease(std::move(value));
}

// ---- Whom it follows

void BattleCameraController::SetInitializeTarget(Ptr<Transform> target) {
    SetTarget(std::move(target));
    GetTransform()->SetPosition(_currentTarget->Position() + _activeTargetOffset);
}

AutoReleaseHandle BattleCameraController::AutoReleaseStop() {
    return TakeHandle(
        _stops, this, [this] { _isStop = true; }, [this] { _isStop = false; });
}

AutoReleaseHandle BattleCameraController::AutoReleaseOverrideTarget(Ptr<Transform> target) {
    return Push<Ptr<Transform>>(_overrideTargets, std::move(target), [this](const Ptr<Transform>* newest) {
        _overrideTarget = newest ? *newest : nullptr;
    });
}

AutoReleaseHandle BattleCameraController::AutoReleaseActiveTargetOffset(const Vector3& offset) {
    OffScrollLimit();
    return Push<Vector3>(_activeTargetOffsets, offset, [this](const Vector3* newest) {
        _activeTargetOffset = newest ? *newest : Vector3(0, 0, -6);
    });
}

BattleCameraController::CameraMoveManual BattleCameraController::AutoReleaseCameraMoveManual() {
    const auto enter = [this] {
        _cameraMoveMode = CameraMoveMode::Manual;
        _manualPosition = GetTransform()->Position();
        _manualRate = 0;
    };
    const auto exit = [this] {
        _cameraMoveMode = CameraMoveMode::Normal;
        _fromRootPosition = GetTransform()->Position();
        _cameraParam.TransitionTime = 0;
    };
    const auto handle = TakeHandle(_manualMoves, this, enter, exit);
    return {handle, [self = Ptr<BattleCameraController>(this), held = std::weak_ptr(handle)](float rate) {
                if (self && !held.expired()) self->_manualRate = rate;
            }};
}

// The floor ends at its last wall.
void BattleCameraController::SetMapObject(const Ptr<SceneObject>& mapObject) {
    Ptr<Transform> wall;
    const std::function<void(const Ptr<Transform>&, int)> search = [&](const Ptr<Transform>& parent,
                                                                       int depth) {
        for (size_t i = 0; i < parent->ChildCount(); ++i) {
            const auto child = parent->Child(i);
            const bool isWall = child->GetSceneObject()->Name().find("DownWall") != std::string::npos;
            if (isWall && (!wall || child->Position().z > wall->Position().z)) wall = child;
            if (depth > 1) search(child, depth - 1);
        }
    };
    search(mapObject->GetTransform(), 3);
    if (!wall) return;
    _mapLimitInnermost = wall->Parent()->Position().z - (wall->LocalPosition().z + 25);
    OnScrollLimit();
}

// ---- Settings

AutoReleaseHandle BattleCameraController::PushCameraParam(CameraParam param) {
    OffScrollLimit();
    param.TransitionTime = 0;
    return Push<CameraParam>(_cameraParams, std::move(param),
                             [this](const CameraParam*) { ChooseCameraParam(); });
}

void BattleCameraController::ChooseCameraParam() {
    std::optional<CameraParam> chosen;
    for (const auto& param : _cameraParams->CachedEnumerateValue()) {
        if (!chosen || param.Priority > chosen->Priority) chosen = param;
    }
    if (!chosen) {
        chosen.emplace();
        chosen->TransitionDuration = 0.5f;
    }
    _cameraParam = *std::move(chosen);
    const CameraParam idle;
    const auto lookAt = _lookAtTarget.Get();
    const auto orbital = _orbitalTarget.Get();
    _fromRootPosition = GetTransform()->Position();
    _fromFoV = _fovModifier->CurrentNormalizedFOV();
    _fromRadius = orbital ? -orbital->LocalPosition().z : idle.TargetRadius;
    _fromLookAt = lookAt ? Pose{lookAt->LocalPosition(), lookAt->LocalRotation()}
                         : Pose{idle.TargetPosition, Quaternion::Identity};
}

AutoReleaseHandle BattleCameraController::AutoReleaseCameraControl_SetForBossAppearance(
    std::optional<int> priority, CompleteAction completeAction) {
    auto param = _cameraParam;
    param.Priority = priority.value_or(2);
    param.IsMoveAxisX = true;
    param.CompleteAction = std::move(completeAction);
    return PushCameraParam(std::move(param));
}

AutoReleaseHandle BattleCameraController::PushBossDead(std::optional<int> priority, float fov,
                                                       CompleteAction completeAction) {
    auto param = _cameraParam;
    param.Priority = priority.value_or(2);
    param.IsMoveAxisX = true;
    param.TransitionDuration = 0.35f;
    param.TargetNormarizedFoV = fov;
    param.TargetPosition = {0, 1, 0};
    param.TargetRotation = CameraParam().TargetRotation;
    param.CompleteAction = std::move(completeAction);
    return PushCameraParam(std::move(param));
}
AutoReleaseHandle BattleCameraController::AutoReleaseCameraControl_SetForBossDead(
    std::optional<int> priority, CompleteAction completeAction) {
    return PushBossDead(priority, 0.375f, std::move(completeAction));
}
AutoReleaseHandle BattleCameraController::AutoReleaseCameraControl_SetForBossDeadZoomOut(
    std::optional<int> priority, CompleteAction completeAction) {
    return PushBossDead(priority, 0.75f, std::move(completeAction));
}

AutoReleaseHandle BattleCameraController::AutoReleaseCameraControl_SetForStory(
    float normalizedFov, float duration, CompleteAction completeAction) {
    auto param = _cameraParam;
    param.Priority = 2;
    param.IsMoveAxisX = true;
    param.TransitionDuration = std::max(duration, 0.001f);  // at once is in the next frame
    param.TargetNormarizedFoV = normalizedFov;
    param.TargetPosition = {};
    param.TargetRotation = CameraParam().TargetRotation;
    param.CompleteAction = std::move(completeAction);
    return PushCameraParam(std::move(param));
}

void BattleCameraController::Focus(const std::vector<Ptr<world::IWorldActor>>&, float fov, float time,
                                   const Vector3&, CompleteAction onComplete, EasingType) {
    _storyFocus = nullptr;
    _storyFocus = AutoReleaseCameraControl_SetForStory(BattleCameraFOVCalculator::CalculateNormalizedFOV(fov),
                                                       time, std::move(onComplete));
}
void BattleCameraController::FocusToDefault(CompleteAction onComplete, EasingType) {
    const bool wasFocused = _storyFocus != nullptr;
    _storyFocus = nullptr;
    if (wasFocused && _cameraParam.TransitionDuration > 0) {
        _cameraParam.CompleteAction = std::move(onComplete);
    } else if (onComplete) {
        onComplete();  // it goes nowhere
    }
}

Task<> BattleCameraController::ChangeFovAsync(float normalizedFov, float time) {
    const float start = _fovModifier->CurrentNormalizedFOV();
    const auto task = GetAppTask();
    for (float t = 0; time > 0 && t < 1;) {
        co_await task.Yield();
        t = std::min(t + TimeEx::GameDeltaTime() / time, 1.0f);
        _fovModifier->SetNormalizedFOV(
            MathUtility::Easing(start, normalizedFov, t, 1, EasingType::EaseInOutQuad));
    }
    _fovModifier->SetNormalizedFOV(normalizedFov);
}

// ---- A frame

std::optional<Vector3> BattleCameraController::FollowedPoint() const {
    Vector3 point = TrackPosition;
    if (!_cameraParam.IsTrackPositionMode) {
        const auto target = ActiveTarget();
        if (!target) return {};
        point = target->Position() + _activeTargetOffset;
    }
    point.x = _cameraParam.IsMoveAxisX ? std::clamp(point.x, -10.0f, 10.0f) : 0;
    point.z = std::min(point.z, _cameraLimitInnermost);
    return point;
}

void BattleCameraController::OnLateUpdate() {
    const auto animation =
        _cameraAnimationPresenterGetter ? _cameraAnimationPresenterGetter->AcquiredSafeObject() : nullptr;
    if ((animation && animation->IsPlayingAnimation()) || _isStop) return;
    const auto point = FollowedPoint();
    if (!point) return;

    const auto motion = MotionPresenter();
    const bool isInMotion = motion && motion->IsActive();
    if (_cameraParam.TransitionDuration > 0) {
        Transit(*point, isInMotion);
    } else {
        MoveStep(GetTransform()->Position(), *point,
                 _cameraParam.PositionTrackingSpeed * TimeEx::GameClampUnscaledDeltaTime());
    }
    Shake(isInMotion);
}

void BattleCameraController::Transit(const Vector3& point, bool isInMotion) {
    auto& param = _cameraParam;
    param.TransitionTime =
        std::min(param.TransitionTime + TimeEx::GameClampUnscaledDeltaTime(), param.TransitionDuration);
    const float rate = std::clamp(
        MathUtility::Easing(param.TransitionTime, param.TransitionDuration, EasingType::EaseInSine), 0.0f,
        1.0f);
    MoveStep(_fromRootPosition, point, rate);
    if (!isInMotion) {
        if (const auto lookAt = _lookAtTarget.Get()) {
            lookAt->SetLocalPosition(Vector3::Lerp(_fromLookAt.position, param.TargetPosition, rate));
            lookAt->SetLocalRotation(Quaternion::Lerp(_fromLookAt.rotation, param.TargetRotation, rate));
        }
        _fovModifier->SetNormalizedFOV(std::lerp(_fromFoV, param.TargetNormarizedFoV, rate));
        if (const auto orbital = _orbitalTarget.Get()) {
            auto position = orbital->LocalPosition();
            position.z = -std::lerp(_fromRadius, param.TargetRadius, rate);
            orbital->SetLocalPosition(position);
        }
    }
    if (param.TransitionTime < param.TransitionDuration) return;
    param.TransitionTime = param.TransitionDuration = 0;
    if (const auto complete = param.CompleteAction) complete();
}

void BattleCameraController::MoveStep(const Vector3& from, const Vector3& to, float rate) {
    const bool isManual = _cameraMoveMode == CameraMoveMode::Manual;
    GetTransform()->SetPosition(Vector3::Lerp(isManual ? _manualPosition : from, to,
                                              std::clamp(isManual ? _manualRate : rate, 0.0f, 1.0f)));
}

void BattleCameraController::Shake(bool isInMotion) {
    _shakeModule.Update();
    if (!isInMotion && _battleCamera)
        _battleCamera->GetTransform()->SetLocalPosition(_shakeModule.IsActive() ? _shakeModule.Offset()
                                                                                : Vector3());
}

AutoReleaseHandle BattleCameraController::AutoReleaseDisableShake() {
    return TakeHandle(
        _disabledShakes, this, [this] { _shakeModule.SetTempEnable(false); },
        [this] { _shakeModule.SetTempEnable(true); });
}

// ---- Ways and motions

void BattleCameraController::PlayAnimationCamera(const Ref<AnimationClip>& clip) {
    const auto clipTarget = _animeClipTarget.Get();
    if (_battleCamera && clipTarget) _battleCamera->GetTransform()->SetParent(clipTarget);
    if (const auto orbital = _orbitalTarget.Get(), root = _animeRootTarget.Get(); orbital && root)
        root->SetPositionAndRotation(orbital->Position(), orbital->Rotation());
    Center(clipTarget);
    if (_battleCamera) Center(_battleCamera->GetTransform());
    const auto presenter =
        _cameraAnimationPresenterGetter ? _cameraAnimationPresenterGetter->SafeGet() : nullptr;
    if (presenter) presenter->PlayAnimation(clip);
}

void BattleCameraController::PlayAnimationCamera(CameraAnimeType type) {
    const auto* info = _animationList ? _animationList->GetInfo(std::string(EnumText(type))) : nullptr;
    if (info) PlayAnimationCamera(info->Clip);
}

void BattleCameraController::StopAnimationCamera() {
    const auto presenter =
        _cameraAnimationPresenterGetter ? _cameraAnimationPresenterGetter->AcquiredSafeObject() : nullptr;
    if (presenter) presenter->StopAnimation();
    const auto animator = _storyCameraAnimator.Get();
    if (_battleCamera && animator) _battleCamera->GetTransform()->SetParent(animator->GetTransform());
    ClearAnimationCameraParam();
}

void BattleCameraController::ClearAnimationCameraParam() {
    if (_battleCamera) Center(_battleCamera->GetTransform());
    Center(_animeClipTarget.Get());
    Center(_animeRootTarget.Get());
}
void BattleCameraController::ClearMotionCameraParam() {
    Center(_battleCameraRoot.Get());
    ClearAnimationCameraParam();
}

bool BattleCameraController::IsUnfinishedPlayingAnimation() const {
    const auto presenter =
        _cameraAnimationPresenterGetter ? _cameraAnimationPresenterGetter->AcquiredSafeObject() : nullptr;
    return presenter && presenter->IsUnfinishedPlayingAnimation();
}

Ptr<world::IMotionPresenter> BattleCameraController::MotionPresenter() const {
    return _motionPresenterGetter ? _motionPresenterGetter->SafeGet() : nullptr;
}

AutoReleaseHandle BattleCameraController::AutoReleaseCameraAnime(CameraAnimeType type) {
    return Push<CameraAnimeType>(_animations, type, [this](const CameraAnimeType* newest) {
        if (newest) {
            PlayAnimationCamera(*newest);
        } else {
            StopAnimationCamera();
        }
    });
}

BattleCameraController::AutoMotionPresenter BattleCameraController::AutoReleaseMotionPresenter() {
    const auto poseOf = [](const Ptr<Transform>& transform) {
        return transform ? Pose{transform->LocalPosition(), transform->LocalRotation()} : Pose{};
    };
    const auto put = [](const Ptr<Transform>& transform, const Pose& pose) {
        if (!transform) return;
        transform->SetLocalPosition(pose.position);
        transform->SetLocalRotation(pose.rotation);
    };
    const auto activate = [this](bool isActive) {
        if (const auto motion = MotionPresenter()) motion->SetActive(isActive);
    };
    return {TakeHandle(
                _motions, this,
                [=, this] {
                    _lookAtBeforeMotion = poseOf(_lookAtTarget.Get());
                    _orbitalBeforeMotion = poseOf(_orbitalTarget.Get());
                    activate(true);
                },
                [=, this] {
                    ClearMotionCameraParam();
                    put(_lookAtTarget.Get(), _lookAtBeforeMotion);
                    put(_orbitalTarget.Get(), _orbitalBeforeMotion);
                    activate(false);
                }),
            MotionPresenter()};
}

// ---- The stage

void BattleCameraController::SetEnvironment(Ptr<SceneObject> environment) {
    _stageEnvironment = std::move(environment);
    if (!_stageEnvironment) return;
    _stageEnvironment->SetParent(GetSceneObject(), false);
    if (const auto param = _stageEnvironment->GetComponentInChildren<ui::EnvironmentParam>(true))
        ui::EffectManager::GetInstance()->EnvironmentParticleColor = param->EnvironmentParticleColor.Get();
}

void BattleCameraController::PlayStageEffect() {
    if (!_stageEffect || !_stageEffect->Main_IsValid()) return;
    _stageEffect->SetParent(GetSceneObject());
    _stageEffect->NodeAction([](SceneObject& node) { node.GetTransform()->SetLocalPosition({0, 75, -70}); });
    _stageEffect->Play();
}

bool BattleCameraController::IsViewportPointUnder(const Vector2& screenPoint) const {
    const auto point = _battleCamera->ScreenToViewportPoint({screenPoint.x, screenPoint.y, 0});
    return point.x >= 0 && point.x <= 1 && point.y >= 0 && point.y <= 1;
}

}  // namespace game::battle
