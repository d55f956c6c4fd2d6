#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/math/Vector2.h"
#include "screens/book/PictureBookDioramaModule.h"
#include "usecases/book/PictureBookVignettes.h"

namespace platform {
class Camera;
class Rectangle;
class RenderTexture;
}  // namespace platform
namespace game::ui {
class EventSystemExecutor;
class RayCastExecutorOnRenderTexture;
}  // namespace game::ui

namespace game::screens {

class DioramaCameraController;

// Touches on the picture of a diorama: a tap meets who stands there, a drag turns the camera around them.
class PictureBookVignetteInputController final : public Object {
public:
    PictureBookVignetteInputController(Ptr<Rectangle> dioramaRect, const Ptr<Camera>& frontCamera);

    void UpdateByFrame();
    void ResetPosition() const;
    // Positive while the finger circles the middle against the clock.
    float CalcRotateVelocity(Vector2 previousPoint, Vector2 currentPoint) const;

private:
    void InputUITouch();
    void InputUIDrag();

    Ptr<DioramaCameraController> _cameraController;
    Ptr<Rectangle> _dioramaRect;
    Ref<ui::EventSystemExecutor> _eventSystemExecutor;
    Ref<ui::RayCastExecutorOnRenderTexture> _rayCast;
    Vector2 _previousTouchPosition;
    float _rotateVelocity = 0;
    bool _isRotateDraggable = false;  // the touch began on the picture
    Ptr<SceneObject> _tappedObject;
};

// The vignette that the screen shows, as a diorama.
class PictureBookVignetteController final : public Object, public Implements<IDisposable> {
public:
    PictureBookVignetteController(usecases::PictureBookVignettes vignettes, Ptr<RenderTexture> picture,
                                  Ptr<Rectangle> dioramaRect, Ptr<PictureBookDioramaModule> dioramaManager);
    ~PictureBookVignetteController() override { Dispose(); }
    void Dispose() override;

    Task<> Init();
    const std::string& VignetteId() const { return _vignette->VignetteId; }
    const std::shared_ptr<usecases::PictureBookVignette>& Vignette() const { return _vignette; }
    Task<> ChangeDiorama(std::string vignetteId);  // nothing while one is being built

    // Those who come into the book pop up one after the other.
    Task<> PlayFrameIn(float frameInDelay, CancellationToken token);
    Task<> PlayHappy(CancellationToken token);  // when all are there

    void EnableInputEvent(bool enable) { _enableInputEvent = enable; }
    void UpdateByFrame();

    std::function<void(const usecases::PictureBookVignetteHole& hole)> OnSelectedAnchor;  // a discovered one
    std::function<void(const std::string& vignetteId)> OnChangeDiorama;

private:
    Task<> Build();
    void ShowDiscovery();
    Task<> PlayFrameInWithDelay(PictureBookDioramaModule::Placement placement, float delayTime,
                                CancellationToken token);
    Task<> PlayHappyPlacement(PictureBookDioramaModule::Placement placement, CancellationToken token);
    void OnSelectedDioramaAnchor(int index);

    usecases::PictureBookVignettes _vignettes;
    std::shared_ptr<usecases::PictureBookVignette> _vignette;
    Ptr<RenderTexture> _picture;
    Ptr<Rectangle> _dioramaRect;
    Ptr<PictureBookDioramaModule> _dioramaManager;
    Ptr<Camera> _frontCamera;
    Ref<PictureBookVignetteInputController> _input;
    bool _enableInputEvent = false;
};

}  // namespace game::screens
