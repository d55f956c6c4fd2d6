/*
 * Keeps the point that the map's camera looks at and moves it by finger, by timed moves, by a
 * followed object and for stories. The ways meet in _diffPosition: the finger feeds the
 * velocities, the coroutines write the offset directly, and UpdateScene adds what the velocities
 * yield, clamps the sum and only then puts the camera there. Setup must come after OnCreated,
 * which finds the camera, and before the first press or frame, which need the velocities and the
 * restriction. Lock and story control both shut out the finger, but only the lock halts
 * UpdateScene.
 */
#include "world/map/WorldMapCameraController.h"

#include <algorithm>

#include "framework/core/TimeEx.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/math/Stored.h"
#include "platform/physics/Physics.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"
#include "ui/input/IGameInputService.h"
#include "world/common/GameUtility.h"
#include "world/map/WorldMapLightController.h"

namespace game::world {

RECORDS(MoveConfigParam, FoVConfigParam, CaptureSet)
static const ComponentType<WorldMapCameraController> s_worldMapCameraControllerType;

void WorldMapCameraController::OnCreated() {
    _camera = GetSceneObject()->GetComponentInChildren<Camera>(true);
    // GetCaptureTexture2D looks its target up with at(), which throws for a type that is not in
    // this list.
    for (const auto type : {CaptureType::Normal, CaptureType::Share, CaptureType::Raid}) {
        const auto& set = CaptureSetOf(type);
        _renderTextureCacheDic[type] = New<RenderTexture>(set.Width, set.Height);
    }
}
void WorldMapCameraController::OnDestroyed() {
    _renderTextureCacheDic.clear();
    _moveCancellation.Cancel();
    CancellationComponent::OnDestroyed();
}

void WorldMapCameraController::Setup(const Vector3& startPosition,
                                     Ptr<IWorldMapCameraMoveRestriction> cameraMoveRestriction) {
    _basePosition = GetTransform()->Position();
    // Taken before a handle can change _moveConfig, since this copy comes back when the last
    // handle is gone.
    _defaultMoveConfig = _moveConfig;
    _defaultFoVConfig = {_camera->FieldOfView(), _fovConfig->Time};
    // Solves AtPos() for the start: with a start at z 50, no offset and the default distance of z
    // -100, the camera goes to z -50 and AtPos() gives 50 again. The base position cancels out.
    _diffPosition = startPosition + _startPosOffset.Get() - _basePosition + _toTargetDistance.Get();
    _cameraMoveRestriction = std::move(cameraMoveRestriction);
    const auto transform = GetTransform();
    // Comes before GetCloudRepulsionVelocity() below, because WorldMapCameraMoveRestriction
    // creates the repulsion in here.
    _cameraMoveRestriction->SetupWorldCamera(
        startPosition, [transform] { return transform->Position(); },
        [transform] { return transform->Forward(); });

    // The flick asks for the attenuation through a function and so follows a handle from
    // autoReleaseMove; the drag gets the value of this moment.
    _flickMoveVelocity = New<WorldMapCameraFlickMoveVelocity>([this] { return _moveConfig->Attenuation; });
    _dragSyncVelocity =
        New<WorldMapCameraDragSyncVelocity>(_defaultMoveConfig.StoppingVelocity, _moveConfig->Attenuation);
    _cloudRepulsionVelocity = _cameraMoveRestriction->GetCloudRepulsionVelocity();
    _cloudRepulsionVelocity->Setup(_defaultMoveConfig.StoppingVelocity);
    _velocities.Add(_flickMoveVelocity);
    _velocities.Add(_dragSyncVelocity);
    _velocities.Add(Cast<IWorldMapCameraVelocity>(_cloudRepulsionVelocity));
}

// ---- Each frame

void WorldMapCameraController::UpdateScene(bool isFinishWorldMap) {
    // A running MoveSmoothly goes on changing _diffPosition during the lock, so the camera appears
    // at the new place in the first frame after FreeCamera.
    if (_isLockCameraMove) return;
    if (_target) _diffPosition += DeltaTo(_target->GetTransform()->Position());
    ApplyMoveDelta(_velocities.UpdateVelocity());
    PlaceCamera();
    // Below this speed a glide counts as over. The drag is spared, because a finger that holds
    // still may be just as slow and would lose its hold; the scroll stops only when no finger
    // drags.
    if (_moveConfig->StoppingVelocity >= _velocities.RemainVelocitySize()) {
        const IWorldMapCameraVelocity* drag = _dragSyncVelocity.Get();
        _velocities.ClearVelocity([drag](const auto& velocity) { return &velocity != drag; });
        if (!_dragSyncVelocity->IsMoving()) StopMoving();
    }
    if (isFinishWorldMap) UpdateLight(AtPos(), false);
}

void WorldMapCameraController::PlaceCamera() {
    // The height stays that of the base: _diffPosition may pick up a height from DeltaTo(), which
    // is left out here.
    GetTransform()->SetPosition(
        {_basePosition.x + _diffPosition.x, _basePosition.y, _basePosition.z + _diffPosition.z});
}

void WorldMapCameraController::ApplyMoveDelta(Vector2 delta) {
    // Only the velocities are checked against the clouds. The clamp below runs with a zero delta
    // too, because MoveSmoothly, moveToTargetLerp and the followed object change _diffPosition
    // directly.
    if (!(delta == Vector2())) {
        using Type = WorldMapCameraMoveRestrictionType;
        const bool isDragged = _dragSyncVelocity->IsMoving();
        const auto adjusted = _cameraMoveRestriction->AdjustMoveDelta(
            delta, isDragged ? Type::AllowTemporaryMovableArea : Type::RestrictMovableArea);
        delta = adjusted.Restricted;
        const auto repulsion = Cast<IWorldMapCameraVelocity>(_cloudRepulsionVelocity);
        // A flick ends at the edge, and also while the view springs back, or the two would pull
        // against each other.
        if (adjusted.IsRestricted || repulsion->IsMoving()) _flickMoveVelocity->Reset();
        if (isDragged) _dragSyncVelocity->SetRestriction(adjusted);
    }
    _diffPosition += Vector3{delta.x, 0, delta.y};
    // The range limits the camera's way from its base, not the point looked at. With the defaults
    // z runs from -300 to 300, so AtPos() runs from 200 below the base's z to 400 above it.
    _diffPosition.x = std::clamp(_diffPosition.x, -_moveRange->x, _moveRange->x);
    _diffPosition.z = std::clamp(_diffPosition.z, -_moveRange->y, _moveRange->y);
}

float WorldMapCameraController::ScrollSpeedRate() const {
    return Maths::Clamp01(_velocities.CurrentVelocity() / GameConfigParam::WorldMapCameraVelocityLimit);
}

Ptr<Animator> WorldMapCameraController::GetCameraAnimator() const {
    return _cameraRoot ? _cameraRoot->GetComponent<Animator>() : nullptr;
}

void WorldMapCameraController::StopMoving() {
    _velocities.ClearVelocity();
    SetScrollState(CameraScrollStateType::Stop);
}

void WorldMapCameraController::SetScrollState(CameraScrollStateType state) {
    // std::exchange stores the new state before the event is raised and hands back the old one, so
    // listeners hear of real changes only, though onPress reports Start again and again.
    if (state != std::exchange(_cameraScrollStateType, state)) _onCameraScrollStateChanged.Raise(state);
}

void WorldMapCameraController::UpdateLight(const Vector3& point, bool isAtOnce) {
    if (!_worldMapLightController) return;
    if (!_worldMapLightController->IsInitialized()) {
        _worldMapLightController->Init(_directionalLight, point);
    } else if (isAtOnce) {
        _worldMapLightController->ChangeWorldMapLightImmediately(point);
    } else {
        _worldMapLightController->CheckAndSetLightController(point);
    }
}

// ---- The finger

// A page that opened under the finger has taken it away before it was lifted. What it held then is no longer
// under the next one.
void WorldMapCameraController::ForgetLostFinger() {
    // Last seen in frame 100, a finger in frame 101 goes on with its drag; one in frame 102 has
    // missed a frame and starts afresh.
    if (Time::FrameCount() > _fingerFrame + 1) _dragSyncVelocity->Reset();
    _fingerFrame = Time::FrameCount();
}

void WorldMapCameraController::onPress(const ui::IGameInputService& input) {
    if (!Interactable()) return;
    ForgetLostFinger();
    const IWorldMapCameraVelocity* drag = _dragSyncVelocity.Get();
    _velocities.ClearVelocity([drag](const auto& velocity) { return &velocity != drag; });
    const Vector2 place = input.CurrentTouchPos();
    // The clock starts again when the finger has gone more than one unit since its last press, or
    // when no drag has begun. After more than 0.1 seconds without that it counts as resting, and
    // onRelease will not flick.
    if (!_dragSyncVelocity->IsMoving() || (place - _fingerPlace).SqrMagnitude() > 1)
        _fingerMoved = Time::SinceStart();
    _fingerPlace = place;
    constexpr double c_rest = 0.1;
    _hasFingerRest = Time::SinceStart() - _fingerMoved > c_rest;
    std::array<RaycastHit, 6> hits;
    const int count = Physics::Raycast(_camera->ScreenPointToRay(input.CurrentTouchPos()), Maths::Infinity,
                                       hits, Layers::MaskOf(Layers::Navigation));
    const auto found = std::find_if(hits.begin(), hits.begin() + count, [](const RaycastHit& hit) {
        return hit.GetSceneObject()->Name() == "ground";
    });
    if (found != hits.begin() + count) {
        // The first press on the ground sets the target position of a new drag; the later ones
        // only pass on where the finger is now.
        if (_dragSyncVelocity->IsMoving()) {
            _dragSyncVelocity->SetTouchPosition(found->point);
        } else {
            _cameraMoveRestriction->Reset();
            _dragSyncVelocity->SetTargetPosition(found->point);
        }
    }
    SetScrollState(CameraScrollStateType::Start);
}

void WorldMapCameraController::onRelease(const ui::IGameInputService& input) {
    if (!Interactable()) return;
    ForgetLostFinger();
    // A finger that has come down on a page above the map flicks nothing.
    const bool isDragged = _dragSyncVelocity->IsMoving();
    // StartRepulsion stands first so that it is tried whether or not a flick could follow; if the
    // view springs back, no flick is added.
    if (!_cloudRepulsionVelocity->StartRepulsion() && isDragged && !_hasFingerRest) {
        // Negative because the view goes against the finger, so that the map goes with it. With
        // the default rate of 3 and limit of 150, a finger speed of 60 gives 180, which is scaled
        // by 150 / 180 and keeps its direction.
        const Vector2 velocity = input.InputVelocity() * -_moveConfig->VelocityRate;
        const float speed = velocity.Magnitude(), limit = _moveConfig->VelocityLimit;
        _flickMoveVelocity->SetVelocity(speed > limit ? velocity * (limit / speed) : velocity);
    }
    _dragSyncVelocity->Reset();
}

// ---- Moves to places

void WorldMapCameraController::MoveToTarget(const Vector3& point, std::function<void()> onMoveEnd,
                                            std::function<void()> onFinally, std::optional<EasingType> easing,
                                            float duration) {
    StopMoving();
    const Vector3 delta = DeltaTo(point);
    // Already there: a move under way is cancelled, as it would carry the view off again, and both
    // callbacks run before this method returns.
    if (delta.Magnitude() == 0) {
        _moveCancellation.Cancel();
        if (onMoveEnd) onMoveEnd();
        if (onFinally) onFinally();
        return;
    }
    const float seconds = duration > 0 ? duration : _moveConfig->MoveToTargetTime;
    const Ptr<WorldMapCameraController> self = this;
    AsyncFlow::CancellableTaskRun(
        _moveCancellation,
        [=](CancellationToken token) {
            return self->MoveSmoothly(delta, onMoveEnd, onFinally, easing.value_or(EasingType::EaseInOutQuad),
                                      seconds, token);
        },
        GetCancellationToken());
}

Task<> WorldMapCameraController::MoveSmoothly(Vector3 delta, std::function<void()> onMoveEnd,
                                              std::function<void()> onFinally, EasingType easing,
                                              float duration, CancellationToken token) {
    // The destructor runs at the end of the move and also when the token cancels it at the await,
    // so onFinally comes in both cases, but onMoveEnd only after a full move.
    struct Finally {
        std::function<void()>& call;
        ~Finally() {
            if (call) RunHook(call);
        }
    } const finally{onFinally};
    const Vector3 start = _diffPosition;
    for (float t = 0; t < 1;) {
        co_await wait::Yield(LoopTiming::Update, token);
        // With 0.5 seconds and frames of 0.125, t goes through 0.25, 0.5, 0.75 and 1. A duration
        // of 0 arrives in one frame.
        t = duration > 0 ? std::min(t + TimeEx::GameDeltaTime() / duration, 1.0f) : 1;
        // Counted from the start each time, so rounding errors do not add up, and at the end the
        // factor is exactly 1 whatever the easing returns.
        _diffPosition = start + delta * (t < 1 ? MathUtility::Easing(t, 1, easing) : 1);
    }
    if (onMoveEnd) onMoveEnd();
}

Task<> WorldMapCameraController::MoveToTarget(Ptr<SceneObject> target) {
    const auto token = GetCancellationToken();
    for (float t = 0; t < 1 && target;) {
        t += Time::Delta();
        // Takes the share t of what is left, measured to where the target is now: 100 units with
        // frames of 0.25 seconds leave 75, 37.5, 9.375 and 0. Each step also cancels a timed move,
        // so none can run beside this one.
        moveToTargetLerp(target->GetTransform()->Position(), t);
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

void WorldMapCameraController::moveToTargetLerp(const Vector3& point, float t) {
    StopMoving();
    _moveCancellation.Cancel();
    _diffPosition += DeltaTo(point) * Maths::Clamp01(t);
}

void WorldMapCameraController::MoveToTargetImmediate(const Vector3& point) {
    if (_worldMapLightController) _worldMapLightController->ChangeWorldMapLightImmediately(point);
    moveToTargetLerp(point, 1);
}

Task<> WorldMapCameraController::changeFoVAsync(FoVConfigParam param, EasingType easing) {
    _velocities.ClearVelocity();
    const auto token = GetCancellationToken();
    const float start = _camera->FieldOfView(), change = param.Value - start;
    // A time of 0 skips the loop, and the value is set at once.
    for (float t = 0; t < 1 && param.Time > 0;) {
        co_await wait::Yield(LoopTiming::Update, token);
        t = std::min(t + TimeEx::GameDeltaTime() / param.Time, 1.0f);
        _camera->SetFieldOfView(start + change * MathUtility::Easing(t, 1, easing));
    }
    _camera->SetFieldOfView(param.Value);
}

// ---- Stories

void WorldMapCameraController::Focus(const std::vector<Ptr<IWorldActor>>& actors, float fov, float time,
                                     const Vector3& offset, std::function<void()> onCompleted,
                                     EasingType easing) {
    std::vector<Vector3> places;
    for (const auto& actor : actors) {
        if (actor) places.push_back(actor->Position());
    }
    // With no actor left there is nothing to centre on; the callback still comes, so that its
    // caller does not wait for ever.
    if (places.empty()) {
        if (onCompleted) onCompleted();
        return;
    }
    FocusOn(GameUtility::CalcCenterPos(places) + offset, {fov, time}, easing, std::move(onCompleted))
        .Forget();
}

namespace {
// The flag falls when the guard's scope is left, by cancellation too, so the player gets the map
// back in each case.
struct StoryControl {
    bool& isOn;
    explicit StoryControl(bool& isOn) : isOn(isOn) { isOn = true; }
    ~StoryControl() { isOn = false; }
};
}  // namespace

Task<> WorldMapCameraController::FocusOn(Vector3 point, FoVConfigParam fov, EasingType easing,
                                         std::function<void()> onCompleted) {
    {
        // The block ends before onCompleted is called, so a callback that starts the next focus
        // does not have its flag cleared by this guard.
        const StoryControl control(_isStoryControl);
        co_await MoveAndZoom(point, fov, easing, fov.Time);
    }
    if (onCompleted) onCompleted();
}

// Ends also when another move has taken the place of this one.
Task<> WorldMapCameraController::MoveAndZoom(Vector3 point, FoVConfigParam fov, EasingType easing,
                                             float duration) {
    CompletionSource<> moved;
    // Starts the move and returns, so that it runs beside the zoom. The source hangs on onFinally
    // and not on onMoveEnd, or the last await would never end after a cancelled move.
    MoveToTarget(
        point, nullptr, [moved] { moved.TrySetResult(); }, easing, duration);
    co_await changeFoVAsync(fov, easing);
    co_await moved.Task();
}

void WorldMapCameraController::FocusToDefault(std::function<void()> onCompleted, EasingType easing) {
    AsyncFlow::Run(ThenCall(FocusToDefaultAsync(easing), std::move(onCompleted)));
}
Task<> WorldMapCameraController::ThenCall(Task<> task, std::function<void()> onCompleted) {
    co_await std::move(task);
    if (onCompleted) onCompleted();
}
Task<> WorldMapCameraController::FocusToDefaultAsync(EasingType easing) {
    const StoryControl control(_isStoryControl);
    // Only the field of view goes back; the view stays over the place it has reached.
    co_await changeFoVAsync(_defaultFoVConfig, easing);
}
Task<> WorldMapCameraController::FocusAsync(float fov, float time, Vector3 point) {
    // No guard here, so the player keeps control. The time is for the zoom alone: the 0 gives the
    // move its configured time.
    co_await MoveAndZoom(point, {fov, time}, EasingType::EaseInOutQuad, 0);
}

// ---- Settings for a time

AutoReleaseHandle WorldMapCameraController::autoReleaseMove(const MoveConfigParam& param) {
    if (!_autoReleaseProvider_Move) {
        _autoReleaseProvider_Move = std::make_shared<AutoReleaseStackProvider<MoveConfigParam>>(
            AutoValidationAdapter(this), nullptr, nullptr, [this](const auto&, auto& provider) {
                _moveConfig = provider.FirstNode() ? provider.FirstNode()->Value : _defaultMoveConfig;
            });
    }
    return _autoReleaseProvider_Move->CreateAutoRelease(param);
}
AutoReleaseHandle WorldMapCameraController::autoReleaseMove(float moveToTargetTime) {
    // Starts from the default and not from what is in force: if another handle has set
    // VelocityLimit to 80, the default limit is back while this one counts.
    auto param = _defaultMoveConfig;
    param.MoveToTargetTime = moveToTargetTime;
    return autoReleaseMove(param);
}
AutoReleaseHandle WorldMapCameraController::AutoReleaseFoV(float fov, std::optional<float> time) {
    if (!_autoReleaseProvider_FoV) {
        _autoReleaseProvider_FoV = std::make_shared<AutoReleaseStackProvider<FoVConfigParam>>(
            AutoValidationAdapter(this), nullptr, nullptr, [this](const auto&, auto& provider) {
                changeFoV(provider.FirstNode() ? provider.FirstNode()->Value : _defaultFoVConfig);
            });
    }
    return _autoReleaseProvider_FoV->CreateAutoRelease({fov, time.value_or(_defaultFoVConfig.Time)});
}
AutoReleaseHandle WorldMapCameraController::AutoReleaseSetTarget(Ptr<SceneObject> target) {
    if (!_autoReleaseProvider_SetTarget) {
        _autoReleaseProvider_SetTarget = std::make_shared<AutoReleaseProvider<Ptr<SceneObject>>>(
            AutoValidationAdapter(this), [this](const auto& followed) { _target = followed; },
            [this](const auto&) { _target = nullptr; });
    }
    return _autoReleaseProvider_SetTarget->CreateAutoRelease(std::move(target));
}

// ---- Pictures

const CaptureSet& WorldMapCameraController::CaptureSetOf(CaptureType type) const {
    return type == CaptureType::Raid    ? _raidDungeonCaptureSet
           : type == CaptureType::Share ? _shareCaptureSet
                                        : _dungeonCaptureSet;
}

Ref<Texture> WorldMapCameraController::GetCaptureTexture2D(const Vector3& point,
                                                           IWorldMapCaptureController& captureController,
                                                           CaptureType captureType) {
    UpdateLight(point, true);
    const auto& set = CaptureSetOf(captureType);
    const auto& target = _renderTextureCacheDic.at(captureType);
    const Ptr<Camera> camera = _screenShotCamera ? Ptr<Camera>(_screenShotCamera) : _camera;
    const auto transform = camera->GetTransform();
    const Vector3 place = transform->Position();
    const Quaternion rotation = transform->Rotation();
    const float fov = camera->FieldOfView();

    camera->SetFieldOfView(set.FOV);
    // With the default set, a picture of x 50, y 0, z 20 is taken from x 50, y 100, z -80: as far
    // up as back, which fits the pitch of 45 degrees.
    transform->SetPosition(point + set.OffsetPosition);
    transform->SetEulerAngles(set.Rotaion);
    camera->SetTargetTexture(target);
    camera->Render();
    camera->SetTargetTexture(nullptr);
    // The camera of the map may serve for this too, and goes on with its work.
    transform->SetPositionAndRotation(place, rotation);
    camera->SetFieldOfView(fov);
    if (camera != _camera) camera->GetSceneObject()->SetActive(false);

    auto picture = New<Texture>(target->Picture(), "WorldMapCreateTexture2D");
    captureController.AddWorldMapCaptureTexture(picture);
    return picture;
}

}  // namespace game::world
