#pragma once

#include <limits>

#include "framework/async/Cancellation.h"
#include "framework/collections/LazyGetter.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "platform/camera/Camera.h"
#include "platform/template/Serialized.h"
#include "ui/effects/CameraAnimationInfoList.h"
#include "ui/effects/CameraShakeModule.h"
#include "ui/effects/EffectInfo.h"
#include "world/models/ICameraAnimationPresenter.h"
#include "world/models/IMotionPresenter.h"
#include "world/story/StoryScene.h"

namespace platform {
class Animator;
}

namespace game::battle {

// How wide the camera sees. Tall screens show more.
struct BattleCameraFOVCalculator {
    static constexpr float MaxFOV = 40, MinFOV = 25;  // degrees
    static constexpr float Min_H_W_Ratio = 4.0f / 3, Max_H_W_Ratio = 22.0f / 9;

    static float CalculateFOV();  // for this screen
    static float CalculateFOV(const Vector2& screenSize);
    static float CalculateNormalizedFOV(float fov) { return fov / MaxFOV; }
};

// Keeps a camera at its share of the screen's field of view.
class BattleCameraFOVModifier final : public Component {
public:
    float CurrentNormalizedFOV() const { return _normalizedFOV; }
    void SetNormalizedFOV(float fov) { _normalizedFOV = fov; }

protected:
    void OnCreated() override { _targetFOV = BattleCameraFOVCalculator::CalculateFOV(); }
    void OnUpdate() override;

private:
    Serialized<Camera> _targetCamera{"targetCamera"};
    float _normalizedFOV = 1;
    float _targetFOV = 37;
};

ENUM(CameraAnimeType, InGameStartWait, InGameStart, _Max);
ENUM(CameraMoveMode, Normal, Manual);

// The battle's camera. It follows the party, or whom a staging puts before it, within the limits of the
// floor. Settings of stagings have priorities, and each begins with a transition from where the camera is.
// What is changed by a handle ends with it.
class BattleCameraController final : public CancellationComponent,
                                     public Implements<world::IWorldCameraPresenter> {
public:
    using CompleteAction = std::function<void()>;
    using CameraAnimationGetter = LazyGetter<Ptr<world::ICameraAnimationPresenter>>;
    using MotionGetter = LazyGetter<Ptr<world::IMotionPresenter>>;

    // A setting of the camera. Its transition lasts so many seconds; 0: it only follows.
    struct CameraParam {
        int Priority = 0;
        bool IsMoveAxisX = false;  // otherwise it stays in the middle of the floor
        bool IsTrackPositionMode = false;
        float TransitionTime = 0;
        float TransitionDuration = 0;
        float TargetNormarizedFoV = 1;
        float TargetRadius = 95;
        Vector3 TargetPosition{0, 10, 0};  // at which it looks, from the followed point
        Quaternion TargetRotation = Quaternion::Euler({53, 0, 0});
        float PositionTrackingSpeed = 3;  // the part of the way that is made in a second
        BattleCameraController::CompleteAction CompleteAction;
    };

    // Holds the rig's motions while it lives.
    struct AutoMotionPresenter {
        AutoReleaseHandle Handle;
        Ptr<world::IMotionPresenter> MotionPresenter;
    };
    // Leads the rig by hand: 0 is where it stood, 1 the followed point.
    struct CameraMoveManual {
        AutoReleaseHandle Handle;
        std::function<void(float rate)> SetMoveRate;
    };

    // Both may be none.
    void SetInterface(std::optional<CameraAnimationGetter> cameraAnimationPresenterGetter,
                      std::optional<MotionGetter> motionPresenterGetter);

    // Whom it follows
    void SetTarget(Ptr<Transform> target) { _currentTarget = std::move(target); }
    void SetInitializeTarget(Ptr<Transform> target);  // and is there at once
    Ptr<Transform> ActiveTarget() const { return _overrideTarget ? _overrideTarget : _currentTarget; }
    Vector3 TrackPosition;  // followed instead, while the setting in force says so
    bool IsTrackPositionMode() const { return _cameraParam.IsTrackPositionMode; }
    void SetStop() { _isStop = true; }  // until the next stop handle ends
    [[nodiscard]] AutoReleaseHandle AutoReleaseStop();
    [[nodiscard]] AutoReleaseHandle AutoReleaseOverrideTarget(Ptr<Transform> target);
    [[nodiscard]] AutoReleaseHandle AutoReleaseActiveTargetOffset(const Vector3& offset);
    [[nodiscard]] CameraMoveManual AutoReleaseCameraMoveManual();
    CameraMoveMode CurrentCameraMoveMode() const { return _cameraMoveMode; }

    // The end of the floor, which stagings may look beyond.
    void SetMapObject(const Ptr<SceneObject>& mapObject);
    void OnScrollLimit() { _cameraLimitInnermost = _mapLimitInnermost; }
    void OffScrollLimit() { _cameraLimitInnermost = std::numeric_limits<float>::infinity(); }

    // Settings of stagings
    [[nodiscard]] AutoReleaseHandle AutoReleaseCameraControl_SetForBossAppearance(
        std::optional<int> priority = {}, CompleteAction completeAction = nullptr);
    [[nodiscard]] AutoReleaseHandle AutoReleaseCameraControl_SetForBossDead(
        std::optional<int> priority = {}, CompleteAction completeAction = nullptr);
    [[nodiscard]] AutoReleaseHandle AutoReleaseCameraControl_SetForBossDeadZoomOut(
        std::optional<int> priority = {}, CompleteAction completeAction = nullptr);
    [[nodiscard]] AutoReleaseHandle AutoReleaseCameraControl_SetForStory(float normalizedFov, float duration,
                                                                         CompleteAction completeAction);
    Task<> ChangeFovAsync(float normalizedFov, float time);

    // Of stories. It goes on following whom it followed; the field of view is in degrees.
    void Focus(const std::vector<Ptr<world::IWorldActor>>& target, float fov, float time,
               const Vector3& offset, CompleteAction onComplete, EasingType easingType) override;
    void FocusToDefault(CompleteAction onComplete, EasingType easingType) override;
    Ptr<Animator> GetCameraMotionController() override { return _storyCameraAnimator.Get(); }

    // Ways and motions of the camera
    void SetAnimationInfoList(Ref<ui::CameraAnimationInfoList> list) { _animationList = std::move(list); }
    void PlayAnimationCamera(const Ref<AnimationClip>& clip);
    void PlayAnimationCamera(CameraAnimeType type);
    void StopAnimationCamera();
    void ClearAnimationCameraParam();
    void ClearMotionCameraParam();
    bool IsUnfinishedPlayingAnimation() const;
    Ptr<world::IMotionPresenter> MotionPresenter() const;
    [[nodiscard]] AutoReleaseHandle AutoReleaseCameraAnime(CameraAnimeType type);
    [[nodiscard]] AutoMotionPresenter AutoReleaseMotionPresenter();

    bool SetShake(const CameraShakeParam& shakeParam, bool force = false) {
        return _shakeModule.SetShake(shakeParam, force);
    }
    bool IsShakeSettingEnable() const { return _shakeModule.IsSettingEnable(); }
    void SetShakeSettingEnable(bool enable) { _shakeModule.SetSettingEnable(enable); }
    [[nodiscard]] AutoReleaseHandle AutoReleaseDisableShake();

    // What the stage brings along
    void SetStageEffect(ui::EffectInfoRef stageEffect) { _stageEffect = std::move(stageEffect); }
    void SetEnvironment(Ptr<SceneObject> environment);
    void PlayStageEffect();

    const Ptr<Camera>& BattleCamera() const { return _battleCamera; }
    bool IsViewportPointUnder(const Vector2& screenPoint) const;  // whether it is in the picture

protected:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    using CounterProvider = std::shared_ptr<AutoReleaseProvider<>>;
    template <class T>
    using Overrides = std::shared_ptr<AutoReleaseStackProvider<T>>;
    struct Pose {
        Vector3 position;
        Quaternion rotation;
    };

    template <class T>
    AutoReleaseHandle Push(Overrides<T>& provider, T value, std::function<void(const T*)> update);
    AutoReleaseHandle PushCameraParam(CameraParam param);
    AutoReleaseHandle PushBossDead(std::optional<int> priority, float fov, CompleteAction completeAction);
    void ChooseCameraParam();
    std::optional<Vector3> FollowedPoint() const;
    void Transit(const Vector3& point, bool isInMotion);
    void MoveStep(const Vector3& from, const Vector3& to, float rate);
    void Shake(bool isInMotion);

    Serialized<Transform> _battleCameraRoot{"battleCameraRoot", Optional};
    Serialized<Transform> _lookAtTarget{"lookAtTarget", Optional};
    Serialized<Transform> _orbitalTarget{"orbitalTarget", Optional};
    Serialized<Transform> _animeRootTarget{"animeRootTarget", Optional};
    Serialized<Transform> _animeClipTarget{"animeClipTarget", Optional};
    Serialized<Animator> _storyCameraAnimator{"storyCameraAnimator", Optional};
    Serialized<BattleCameraFOVModifier> _fovModifier{"fovModifier"};

    Ptr<Camera> _battleCamera;
    Ptr<Transform> _overrideTarget, _currentTarget;
    Vector3 _activeTargetOffset{0, 0, -6};
    float _cameraLimitInnermost = std::numeric_limits<float>::infinity();
    float _mapLimitInnermost = std::numeric_limits<float>::infinity();
    bool _isStop = false;

    CameraParam _cameraParam;   // in force
    Vector3 _fromRootPosition;  // where the running transition began
    Pose _fromLookAt;
    float _fromFoV = 1;
    float _fromRadius = 95;
    CameraMoveMode _cameraMoveMode = CameraMoveMode::Normal;
    Vector3 _manualPosition;
    float _manualRate = 0;

    mutable std::optional<CameraAnimationGetter> _cameraAnimationPresenterGetter;
    mutable std::optional<MotionGetter> _motionPresenterGetter;
    Ref<ui::CameraAnimationInfoList> _animationList;
    Pose _lookAtBeforeMotion, _orbitalBeforeMotion;
    ui::CameraShakeModule _shakeModule;
    ui::EffectInfoRef _stageEffect;
    Ptr<SceneObject> _stageEnvironment;

    CounterProvider _stops, _motions, _manualMoves, _disabledShakes;
    Overrides<Ptr<Transform>> _overrideTargets;
    Overrides<Vector3> _activeTargetOffsets;
    Overrides<CameraAnimeType> _animations;
    Overrides<CameraParam> _cameraParams;
    AutoReleaseHandle _storyFocus;
};

}  // namespace game::battle
