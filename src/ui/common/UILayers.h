#pragma once

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Object.h"

namespace platform {
class Camera;
class CameraData;
class Canvas;
class SceneObject;
}  // namespace platform

namespace game::ui {

// The orders that the templates of overlay canvases have, the last one in front.
enum class RZOverlayCanvasSortingOrder {
    Camera = 0,
    BlurScreen = 100,
    Modal = 300,
    LoadingTranstion = 400,
    SystemCanvas = 999,
    SystemCanvasModal = 1000,
    GeneralMaskTransition = 1100,
    RebootMask = 2000,
};

// A place for layouts, held while they lie there.
class IUIRootHolder : public IAutoReleaseObject {
public:
    virtual Ptr<SceneObject> Root() const = 0;
};
using UIRootHolderRef = std::shared_ptr<IUIRootHolder>;

// The same place with and without the margins that the device needs free.
class IUISafeRootHolder : public IUIRootHolder {
public:
    Ptr<SceneObject> SafeRoot() const { return Root(); }
    virtual Ptr<SceneObject> UnsafeRoot() const = 0;  // all of the screen
};
using UISafeRootHolderRef = std::shared_ptr<IUISafeRootHolder>;

// Where the layouts of all screens go: the UI canvas, and the post canvas over it.
struct IUILayerRoot {
    virtual ~IUILayerRoot() = default;
    virtual Ptr<SceneObject> PostCanvasRoot() const = 0;
    [[nodiscard]] virtual UIRootHolderRef RequestPostCanvasRoot() = 0;
    virtual Ptr<Canvas> UI_Canvas() const = 0;
    virtual Ptr<SceneObject> CanvasRoot() const = 0;
    [[nodiscard]] virtual UIRootHolderRef RequestCanvasRoot() = 0;
};

struct IUILayerSafeAreaRoot {
    virtual ~IUILayerSafeAreaRoot() = default;
    [[nodiscard]] virtual UISafeRootHolderRef RequestPostCanvasSafeRoot() = 0;
    [[nodiscard]] virtual UISafeRootHolderRef RequestCanvasSafeRoot() = 0;
};

struct ICanvasProvider {
    virtual ~ICanvasProvider() = default;
    virtual Ptr<Canvas> UI_Canvas() const = 0;
    virtual Ptr<Canvas> Post_Canvas() const = 0;
};

// Keep touches from one of the canvases while they are held.
struct ITapGuard {
    virtual ~ITapGuard() = default;
    [[nodiscard]] virtual AutoReleaseHandle PostCanvasTapGuard() = 0;
    [[nodiscard]] virtual AutoReleaseHandle CanvasTapGuard() = 0;
};

struct IUICameraProvider {
    virtual ~IUICameraProvider() = default;
    virtual Ptr<Camera> UICamera() const = 0;
    virtual Ptr<Camera> PostCamera() const = 0;
    virtual Ptr<CameraData> UICameraData() const = 0;
    virtual Ptr<CameraData> PostCameraData() const = 0;
    virtual void OverlayOnCamera(Ptr<Camera> camera) = 0;  // shows both canvases over that camera's picture
};

}  // namespace game::ui
