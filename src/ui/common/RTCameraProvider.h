#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/draw/Texture.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"

namespace platform {
class Camera;
class DirectionalLight;
}  // namespace platform

namespace game::ui {

// From where a model is seen.
struct CameraParam {
    float FOV = 0;
    Vector3 Position;
    Vector3 Rotaion;  // degrees

    static CameraParam Of(const Camera& camera);
    void ApplyTo(Camera& camera) const;
};

// Draws a model into a texture that the UI shows, while it is enabled.
struct IRTCameraProvider {
    virtual ~IRTCameraProvider() = default;
    // Into a texture of its own, and as its template stands, unless the caller says otherwise.
    virtual void EnableRenderTexture(bool enable, Ptr<RenderTexture> overwriteRT = nullptr,
                                     std::optional<CameraParam> cameraParam = {}) = 0;
};
class RTCameraProvider final : public Component, public Implements<IRTCameraProvider> {
public:
    void EnableRenderTexture(bool enable, Ptr<RenderTexture> overwriteRT = nullptr,
                             std::optional<CameraParam> cameraParam = {}) override;

protected:
    void OnCreated() override;

private:
    Serialized<Camera> _camera{"camera"};
    Serialized<DirectionalLight> _light{"light", Optional};
    Ref<RenderTexture> _renderTexture;
    CameraParam _RTCameraParam;
};

// One of several models that are shown at the same time: it sees one layer only, and owns the texture that it
// gets.
class RuntimeRTCameraProvider final : public Component {
public:
    void EnableRenderTexture(bool enable, Ref<RenderTexture> overwriteRT, int layer,
                             std::optional<CameraParam> cameraParam = {});
    Ptr<platform::RenderTexture> RenderTexture() const { return _renderTexture; }
    Ptr<Transform> ModelPlacement() const { return _modelPlacement; }  // in front of the camera

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    Serialized<Camera> _camera{"camera"};
    Serialized<Transform> _modelPlacement{"modelPlacement"};
    Ref<platform::RenderTexture> _renderTexture;
    CameraParam _RTCameraParam;
};

}  // namespace game::ui
