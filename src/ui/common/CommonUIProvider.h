#pragma once

#include "platform/camera/Camera.h"
#include "platform/object/Implements.h"
#include "platform/ui/Canvas.h"
#include "ui/common/UILayers.h"

namespace game::ui {

// The two canvases of a scene with their cameras: the UI canvas, and the post canvas over it, whose camera
// runs only while somebody holds a place there. Every rig stands at a place of its own in the world.
class CommonUIProvider final
    : public Component,
      public Implements<ITapGuard, IUILayerRoot, IUILayerSafeAreaRoot, ICanvasProvider, IUICameraProvider> {
public:
    // Touches stop, and come back, with the next frame.
    AutoReleaseHandle PostCanvasTapGuard() override { return Hold(&CommonUIProvider::_topGuardCount); }
    AutoReleaseHandle CanvasTapGuard() override { return Hold(&CommonUIProvider::_uiGuardCount); }
    bool IsCanvasGuarded() const { return _uiGuardCount + _topGuardCount > 0; }  // by either

    UISafeRootHolderRef RequestPostCanvasSafeRoot() override;
    UISafeRootHolderRef RequestCanvasSafeRoot() override;
    UIRootHolderRef RequestPostCanvasRoot() override { return RequestPostCanvasSafeRoot(); }
    UIRootHolderRef RequestCanvasRoot() override { return RequestCanvasSafeRoot(); }
    Ptr<SceneObject> PostCanvasRoot() const override { return _topRoot->GetSceneObject(); }
    Ptr<SceneObject> CanvasRoot() const override { return _uiRoot->GetSceneObject(); }
    Ptr<Rectangle> CanvasRectTransform() const { return _uiRoot; }

    Ptr<Canvas> UI_Canvas() const override { return _uiCanvas; }
    Ptr<Canvas> Post_Canvas() const override { return _topCanvas; }
    Ptr<Camera> UICamera() const override { return _uiCamera; }
    Ptr<Camera> PostCamera() const override { return _topCamera; }
    Ptr<CameraData> UICameraData() const override { return CameraData::Of(_uiCamera); }
    Ptr<CameraData> PostCameraData() const override { return CameraData::Of(_topCamera); }
    void OverlayOnCamera(Ptr<Camera> camera) override;

protected:
    void OnCreated() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    class UIRootHolder;

    AutoReleaseHandle Hold(int CommonUIProvider::*count);
    void ShowHeld();  // guards and the post camera, as they are held now

    Serialized<Camera> _uiCamera{"uiCamera"}, _topCamera{"topCamera"};
    Serialized<Canvas> _uiCanvas{"uiCanvas"}, _topCanvas{"topCanvas"};
    Serialized<Rectangle> _uiRoot{"uiRoot"}, _topRoot{"topRoot"};
    Serialized<Rectangle> _uiUnsafeRoot{"uiUnsafeRoot"}, _topUnsafeRoot{"topUnsafeRoot"};
    Serialized<SceneObject> _uiGuardObject{"uiGuardObject"}, _topGuardObject{"topGuardObject"};

    int _uiGuardCount = 0, _topGuardCount = 0;
    int _canvasRootCount = 0, _postCanvasRootCount = 0;
    int _lot = 0;
};

}  // namespace game::ui
