/*
 * Renders one vignette at a time as a diorama into a texture and turns touches on that picture
 * into taps and camera turns. Init connects the front camera and builds the first diorama;
 * ChangeDiorama replaces it by another of the same list. Building takes several frames, so after a
 * wait the code checks that the diorama manager is still there, which Dispose takes away, and that
 * the same vignette is still chosen. Touches count only while input is enabled, which it isn't at
 * first.
 */
#include "screens/book/PictureBookVignetteController.h"

#include <algorithm>

#include "framework/async/AsyncFlow.h"
#include "framework/core/TimeEx.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/camera/Camera.h"
#include "platform/scene/Layers.h"
#include "platform/task/Waits.h"
#include "platform/ui/Rectangle.h"
#include "screens/diorama/DioramaCameraController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/input/InputUtility.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ClickTools.h"

namespace game::screens {

using ui::InputUtility, ui::TouchPhase;
using usecases::PictureBookVignette, usecases::PictureBookVignetteHole;

static void PlayDioramaSound(ui::SystemSeCue cue) { ui::PlaySystemSe(std::string(EnumText(cue))); }

// ---- touches

PictureBookVignetteInputController::PictureBookVignetteInputController(Ptr<Rectangle> dioramaRect,
                                                                       const Ptr<Camera>& frontCamera)
    : _cameraController(frontCamera->GetSceneObject()->GetOrAddComponent<DioramaCameraController>()),
      _dioramaRect(dioramaRect),
      _eventSystemExecutor(New<ui::EventSystemExecutor>()),
      _rayCast(New<ui::RayCastExecutorOnRenderTexture>(dioramaRect, frontCamera)) {}

// The rotation and the position are both put back, so that the next diorama is seen from the
// start.
void PictureBookVignetteInputController::ResetPosition() const {
    if (!_cameraController) return;
    _cameraController->ResetRotate();
    _cameraController->ResetPosition();
}

void PictureBookVignetteInputController::UpdateByFrame() {
    if (InputUtility::GetUITouch() == TouchPhase::None) return;
    InputUITouch();
    InputUIDrag();
}

// A tap begins and ends on the same object.
void PictureBookVignetteInputController::InputUITouch() {
    const auto phase = InputUtility::GetUITouch();
    // A touch that begins on nothing stores null here, which also forgets the object of the touch
    // before.
    if (phase == TouchPhase::Began) _tappedObject = _rayCast->GetRaycastHitObjectOnRenderTexture();
    if (phase != TouchPhase::Ended || !_tappedObject) return;
    if (_rayCast->GetRaycastHitObjectOnRenderTexture() == _tappedObject)
        _eventSystemExecutor->ExecuteEventToObject(_tappedObject);
}

void PictureBookVignetteInputController::InputUIDrag() {
    const auto phase = InputUtility::GetUITouch();
    const Vector2 point = InputUtility::GetUITouchPosition();
    // Where the touch begins decides for the whole touch: a drag that leaves the picture goes on
    // turning, one that enters it from outside never starts.
    if (phase == TouchPhase::Began)
        _isRotateDraggable =
            _dioramaRect->ContainsScreenPoint(point, ui::GameUIManager::GetInstance()->UICamera());
    if (!_isRotateDraggable) return;
    if (phase == TouchPhase::Began) {
        _rotateVelocity = 0;
    } else if (phase == TouchPhase::Ended) {
        // The finger has left, so the camera runs out with the velocity of the last move; the end
        // point itself isn't measured.
        _cameraController->RotateToDecelerate(_rotateVelocity);
    } else {
        _rotateVelocity = CalcRotateVelocity(_previousTouchPosition, point);
        _cameraController->Rotate(_rotateVelocity * TimeEx::GameDeltaTime());
    }
    _previousTouchPosition = point;
}

// Sideways movement counts as it is below the middle and reversed above it; upward movement counts
// as it is on the right and reversed on the left. With the middle at (100, 100), a move from (150,
// 60) to (154, 63) gives 4 + 3 = 7. The same step at the upper left, from (50, 140) to (54, 143),
// gives -4 - 3 = -7.
float PictureBookVignetteInputController::CalcRotateVelocity(Vector2 previousPoint,
                                                             Vector2 currentPoint) const {
    const auto corners = _dioramaRect->WorldCorners();
    // Corners 0 and 2 lie opposite each other, so half their sum is the middle.
    const Vector3 middle = (corners[0] + corners[2]) * 0.5f;
    const auto camera = ui::GameUIManager::GetInstance()->UICamera();
    const Vector2 center = (camera ? camera->WorldToScreenPoint(middle) : middle).XY();
    const Vector2 way = currentPoint - previousPoint;
    return (center.y >= currentPoint.y ? way.x : -way.x) + (center.x <= currentPoint.x ? way.y : -way.y);
}

// ---- the vignette

PictureBookVignetteController::PictureBookVignetteController(usecases::PictureBookVignettes vignettes,
                                                             Ptr<RenderTexture> picture,
                                                             Ptr<Rectangle> dioramaRect,
                                                             Ptr<PictureBookDioramaModule> dioramaManager)
    : _vignettes(std::move(vignettes)),
      _picture(std::move(picture)),
      _dioramaRect(std::move(dioramaRect)),
      _dioramaManager(std::move(dioramaManager)) {
    // Begins with the first vignette that isn't completed, or with the first of all when every one
    // is. The list must not be empty, as front() has nothing to give then; the page checks this
    // before it creates the controller.
    const auto open =
        std::ranges::find_if(_vignettes, [](const auto& vignette) { return !vignette->IsCompleted(); });
    _vignette = open == _vignettes.end() ? _vignettes.front() : *open;
}

// Can run more than once, since the destructor calls it too: each member is emptied as it is
// taken. The camera belongs to the scene and stays there, so it has to let go of the texture and
// get its position back.
void PictureBookVignetteController::Dispose() {
    if (const auto camera = std::exchange(_frontCamera, nullptr)) {
        camera->SetTargetTexture(nullptr);
        camera->SetEnabled(false);
        if (_input) _input->ResetPosition();
    }
    if (const auto manager = std::exchange(_dioramaManager, nullptr)) manager->Dispose();
}

Task<> PictureBookVignetteController::Init() {
    _dioramaManager->OnSelectedDioramaAnchor = [self = Ptr<PictureBookVignetteController>(this)](int index) {
        if (self) self->OnSelectedDioramaAnchor(index);
    };
    // Without this camera there is neither a picture nor input, but the diorama is built all the
    // same.
    const auto front = FindSceneObject("FrontCamera");
    _frontCamera = front ? front->GetComponent<Camera>() : nullptr;
    if (_frontCamera) {
        _frontCamera->SetTargetTexture(_picture);
        _frontCamera->SetEnabled(true);
        _input = New<PictureBookVignetteInputController>(_dioramaRect, _frontCamera);
    }
    co_await Build();
}

Task<> PictureBookVignetteController::ChangeDiorama(std::string vignetteId) {
    if (vignetteId == VignetteId() || !_dioramaManager || _dioramaManager->IsBusy()) co_return;
    const auto next =
        std::ranges::find(_vignettes, vignetteId, [](const auto& vignette) { return vignette->VignetteId; });
    if (next == _vignettes.end()) co_return;
    // Set before the callback, so that a listener asking for Vignette() already gets the new one.
    _vignette = *next;
    if (OnChangeDiorama) OnChangeDiorama(vignetteId);
    _dioramaManager->DeleteDiorama();
    co_await Build();
    if (_input) _input->ResetPosition();
}

Task<> PictureBookVignetteController::Build() {
    // Remembered to notice after the waits whether another vignette has been chosen meanwhile.
    const auto vignette = _vignette;
    const auto diorama = co_await _dioramaManager->CreatePictureBookDiorama(vignette);
    if (!diorama || !_dioramaManager) co_return;
    SetLayerRecursively(diorama, Layers::Front3D);
    ShowDiscovery();
    co_await wait::Frames(1);  // figures that have just come take no colour yet
    if (!_dioramaManager || vignette != _vignette) co_return;
    ShowDiscovery();
    co_await _dioramaManager->PlayColorEffect(vignette);
}

// Whoever isn't there yet is only seen as a shape. Those who are about to come leave that to their shadows.
void PictureBookVignetteController::ShowDiscovery() {
    const bool isToCome = _vignette->IsRegistrationRequired();
    if (isToCome) _dioramaManager->SetShadowModel();
    for (const auto& hole : _vignette->DioramaHoles) {
        // A figure that is discovered but not yet registered is left alone while the vignette has
        // someone to come, and gets the undiscovered colour otherwise. An undiscovered one gets it
        // in both cases.
        if (isToCome ? hole.IsDiscovered : hole.IsRegistered && hole.IsDiscovered) continue;
        if (const auto placement = _dioramaManager->GetPlacement(hole.DioramaHoleId))
            placement->ChangeUndiscoveredColor();
    }
}

Task<> PictureBookVignetteController::PlayFrameIn(float frameInDelay, CancellationToken token) {
    std::vector<Task<>> steps;
    for (const auto& hole : _vignette->DioramaHoles) {
        const auto placement =
            hole.IsRegistrationRequired() ? _dioramaManager->GetPlacement(hole.DioramaHoleId) : nullptr;
        if (token.IsCancellationRequested()) break;
        if (placement)
            steps.push_back(
                PlayFrameInWithDelay(placement, frameInDelay * static_cast<float>(steps.size()), token));
    }
    return wait::All(std::move(steps));
}
Task<> PictureBookVignetteController::PlayFrameInWithDelay(PictureBookDioramaModule::Placement placement,
                                                           float delayTime, CancellationToken token) {
    co_await wait::Seconds(delayTime, false, LoopTiming::Update, token);
    PlayDioramaSound(ui::SystemSeCue::put_chara);
    // The effect runs beside the popup, which doesn't wait for it. Build could set the layer only
    // for what stood there at that time, so a figure that comes in later is moved to it here.
    const auto onFrameIn = [placement, token] {
        const auto toFront = [placement]() -> Task<> {
            if (placement) SetLayerRecursively(placement->PlacementObject(), Layers::Front3D);
            return {};
        };
        AsyncFlow::Run(placement->PlayEffect(placement->DioramaElement(), toFront, token));
    };
    co_await _dioramaManager->PlayPopup(placement->DioramaOrder(), onFrameIn, token);
}

Task<> PictureBookVignetteController::PlayHappy(CancellationToken token) {
    std::vector<Task<>> motions;
    // An uncompleted vignette leaves the list empty, so there is nothing to wait for.
    if (_vignette->IsCompleted()) {
        for (const auto& hole : _vignette->CharacterHoles()) {
            if (const auto placement = _dioramaManager->GetPlacement(hole.DioramaHoleId))
                motions.push_back(PlayHappyPlacement(placement, token));
        }
    }
    return wait::All(std::move(motions));
}
Task<> PictureBookVignetteController::PlayHappyPlacement(PictureBookDioramaModule::Placement placement,
                                                         CancellationToken token) {
    co_await placement->Motion_Happy(1, token);
    // The figure may have been removed during its motion, for instance by a change of diorama.
    if (placement) placement->Motion_Idle();
}

void PictureBookVignetteController::OnSelectedDioramaAnchor(int index) {
    const auto& holes = _vignette->DioramaHoles;
    // Ids are compared as plain decimal text: index 3 finds "3" but not "03". An undiscovered
    // figure gives neither a sound nor a callback.
    const auto hole =
        std::ranges::find(holes, std::to_string(index), &PictureBookVignetteHole::DioramaHoleId);
    if (hole == holes.end() || !hole->IsDiscovered) return;
    PlayDioramaSound(ui::SystemSeCue::sys_tap_01);
    if (OnSelectedAnchor) OnSelectedAnchor(*hole);
}

void PictureBookVignetteController::UpdateByFrame() {
    if (_enableInputEvent && _input) _input->UpdateByFrame();
}

}  // namespace game::screens
