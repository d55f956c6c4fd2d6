#pragma once

#include <map>
#include <span>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/math/MathUtility.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "platform/draw/Texture.h"
#include "platform/math/Vector2Int.h"
#include "platform/object/Event.h"
#include "platform/record/Fields.h"
#include "platform/template/Serialized.h"
#include "world/map/WorldMapCameraMoveRestriction.h"
#include "world/map/WorldMapScreenContracts.h"
#include "world/models/ModelObjectComponent.h"
#include "world/story/StoryScene.h"

namespace platform {
class Animator;
class Camera;
class DirectionalLight;
}  // namespace platform
namespace game::ui {
struct IGameInputService;
}

namespace game::world {

class WorldMapLightController;

enum class CameraScrollStateType { Stop = 0, Start = 1 };

struct MoveConfigParam {
    float Attenuation = 0.9f;       // the share of a glide that is lost in a second
    float StoppingVelocity = 0.1f;  // slower is still
    float VelocityLimit = 150;      // units a second
    float VelocityRate = 3;         // from the finger's speed to the glide's
    float MoveToTargetTime = 0.5f;  // seconds
    FIELDS(MoveConfigParam, Attenuation, StoppingVelocity, VelocityLimit, VelocityRate, MoveToTargetTime)
};
struct FoVConfigParam {
    float Value = 30;  // degrees
    float Time = 0.5f;
    FIELDS(FoVConfigParam, Value, Time)
};
// How a picture of the map is taken.
struct CaptureSet {
    int Width = 512, Height = 512;
    float FOV = 7;
    Vector3 OffsetPosition{0, 100, -100};
    Vector3 Rotaion{45, 0, 0};
    FIELDS(CaptureSet, Width, Height, FOV, OffsetPosition, Rotaion)
};

// Looks down at the sea, always from the same height. The player drags the map and flicks it; others move the
// view to a place, let it follow somebody, or take pictures.
class WorldMapCameraController final : public CancellationComponent,
                                       public Implements<IWorldCameraPresenter> {
public:
    void Setup(const Vector3& startPosition, Ptr<IWorldMapCameraMoveRestriction> cameraMoveRestriction);
    void UpdateScene(bool isFinishWorldMap);  // once a frame

    Vector3 AtPos() const {
        return _basePosition + _diffPosition - _toTargetDistance.Get();
    }  // what it looks at
    bool IsMoving() const { return _velocities.IsMoving() || !(_diffPosition == Vector3::Zero); }
    float ScrollSpeedRate() const;  // 0 to 1
    bool Interactable() const { return !_isLockCameraMove && !_isStoryControl; }
    Bounds FocusedOpenedCloudArea() const { return _cameraMoveRestriction->FocusedOpenedCloudArea(); }
    Ptr<Camera> WorldCamera() const { return _camera; }
    Ptr<Camera> ScreenShotCamera() const { return _screenShotCamera; }
    Ptr<SceneObject> CameraRoot() const { return _cameraRoot; }
    Ptr<Animator> GetCameraAnimator() const;
    Event<CameraScrollStateType>& OnCameraScrollStateChanged() { return _onCameraScrollStateChanged; }

    // The player's finger, in each frame.
    void onPress(const ui::IGameInputService& input);
    void onRelease(const ui::IGameInputService& input);
    void LockCamera() { _isLockCameraMove = true; }  // for everything
    void FreeCamera() { _isLockCameraMove = false; }

    // A later move takes the place of one that runs: then only "finally" is called.
    void MoveToTarget(const Vector3& point, std::function<void()> onMoveEnd = nullptr,
                      std::function<void()> onFinally = nullptr, std::optional<EasingType> easing = {},
                      float duration = 0);
    Task<> MoveToTarget(Ptr<SceneObject> target);  // catches up with it in a second
    void moveToTargetLerp(const Vector3& point, float t);
    void MoveToTargetImmediate(const Vector3& point);

    Task<> changeFoVAsync(FoVConfigParam param, EasingType easing = EasingType::EaseInOutQuad);
    void changeFoV(const FoVConfigParam& param) { changeFoVAsync(param).Forget(); }

    // For stories; the player's hands are off until the end.
    void Focus(const std::vector<Ptr<IWorldActor>>& actors, float fov, float time, const Vector3& offset,
               std::function<void()> onCompleted, EasingType easing = EasingType::EaseInOutQuad) override;
    void FocusToDefault(std::function<void()> onCompleted,
                        EasingType easing = EasingType::EaseInOutQuad) override;
    Ptr<Animator> GetCameraMotionController() override { return GetCameraAnimator(); }
    Task<> FocusToDefaultAsync(EasingType easing = EasingType::EaseInOutQuad);
    Task<> FocusAsync(float fov, float time, Vector3 point);

    // Settings that hold as long as their handle; the newest one counts.
    [[nodiscard]] AutoReleaseHandle AutoReleaseFoV(float fov, std::optional<float> time = {});
    [[nodiscard]] AutoReleaseHandle autoReleaseMove(const MoveConfigParam& param);
    [[nodiscard]] AutoReleaseHandle autoReleaseMove(float moveToTargetTime);
    [[nodiscard]] AutoReleaseHandle AutoReleaseSetTarget(Ptr<SceneObject> target);  // of these the first one

    // A new picture, which the capture controller takes over.
    Ref<Texture> GetCaptureTexture2D(const Vector3& point, IWorldMapCaptureController& captureController,
                                     CaptureType captureType = CaptureType::Normal);

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void StopMoving();
    void SetScrollState(CameraScrollStateType state);
    Vector3 DeltaTo(const Vector3& point) const { return point - AtPos(); }
    void ApplyMoveDelta(Vector2 delta);
    void PlaceCamera();
    void UpdateLight(const Vector3& point, bool isAtOnce);
    const CaptureSet& CaptureSetOf(CaptureType type) const;
    Task<> MoveSmoothly(Vector3 delta, std::function<void()> onMoveEnd, std::function<void()> onFinally,
                        EasingType easing, float duration, CancellationToken token);
    Task<> MoveAndZoom(Vector3 point, FoVConfigParam fov, EasingType easing, float duration);
    static Task<> ThenCall(Task<> task, std::function<void()> onCompleted);
    Task<> FocusOn(Vector3 point, FoVConfigParam fov, EasingType easing, std::function<void()> onCompleted);
    void ForgetLostFinger();

    Serialized<Vector3> _toTargetDistance{"ToTargetDistance", Vector3{0, 0, -100}};
    Serialized<Vector2> _moveRange{"MoveRange", Vector2{300, 300}};
    Serialized<Vector3> _startPosOffset{"StartPosOffset"};
    Serialized<MoveConfigParam> _moveConfig{"_moveConfig"};
    Serialized<FoVConfigParam> _fovConfig{"_fovConfig"};
    Serialized<CaptureSet> _dungeonCaptureSet{"_dungeonCaptureSet"},
        _raidDungeonCaptureSet{"_raidDungeonCaptureSet"}, _shareCaptureSet{"_shareCaptureSet"};
    Serialized<Camera> _screenShotCamera{"_screenShotCamera", Optional};
    Serialized<SceneObject> _cameraRoot{"_cameraRoot", Optional};
    Serialized<DirectionalLight> _directionalLight{"directionalLight", Optional};
    Serialized<WorldMapLightController> _worldMapLightController{"worldMapLightController", Optional};

    MoveConfigParam _defaultMoveConfig;
    FoVConfigParam _defaultFoVConfig;
    std::shared_ptr<AutoReleaseStackProvider<MoveConfigParam>> _autoReleaseProvider_Move;
    std::shared_ptr<AutoReleaseStackProvider<FoVConfigParam>> _autoReleaseProvider_FoV;
    std::shared_ptr<AutoReleaseProvider<Ptr<SceneObject>>> _autoReleaseProvider_SetTarget;

    Vector3 _basePosition, _diffPosition;  // where it began, and how far it went
    Ref<WorldMapCameraFlickMoveVelocity> _flickMoveVelocity;
    Ref<WorldMapCameraDragSyncVelocity> _dragSyncVelocity;
    Ptr<IWorldMapCameraCloudRepulsionVelocity> _cloudRepulsionVelocity;
    WorldMapCameraVelocityCollection _velocities;
    AsyncFlow::CancellableTaskTokenSource _moveCancellation;
    CameraScrollStateType _cameraScrollStateType = CameraScrollStateType::Stop;
    Event<CameraScrollStateType> _onCameraScrollStateChanged;
    Ptr<Camera> _camera;
    Ptr<SceneObject> _target;
    Vector2 _fingerPlace;
    int64_t _fingerFrame = 0;     // in which it was on the map last
    double _fingerMoved = 0;      // when; seconds since the start
    bool _hasFingerRest = false;  // then it lets go of the map where it is
    bool _isLockCameraMove = false;
    bool _isStoryControl = false;
    std::map<CaptureType, Ref<RenderTexture>> _renderTextureCacheDic;
    Ptr<IWorldMapCameraMoveRestriction> _cameraMoveRestriction;
};

struct IFrustumCullingMediator {
    virtual ~IFrustumCullingMediator() = default;
    virtual FrustumCullingInfo GetFrustumCullingInfo(bool force) = 0;
};
struct IWorldMapCameraMediator : Implements<IFrustumCullingMediator> {
    virtual Ptr<world::WorldMapCameraController> WorldMapCameraController() const = 0;
};

}  // namespace game::world
