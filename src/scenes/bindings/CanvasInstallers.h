#pragma once

#include "platform/container/Installer.h"
#include "ui/common/UILayers.h"

namespace game::ui {
class RZUICanvas;
}

namespace game::scenes {

// The canvas over everything, which lasts as long as the program, and what shows blur behind windows.
class SystemCanvasInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// Answers for scenes without canvases of their own.
class SystemCanvasLayerRoot final
    : public Object,
      public Implements<ui::IUILayerRoot, ui::ICanvasProvider, ui::IUICameraProvider, ui::ITapGuard> {
public:
    Ptr<SceneObject> PostCanvasRoot() const override;
    ui::UIRootHolderRef RequestPostCanvasRoot() override { return RequestCanvasRoot(); }
    Ptr<SceneObject> CanvasRoot() const override { return PostCanvasRoot(); }
    ui::UIRootHolderRef RequestCanvasRoot() override;
    Ptr<Canvas> UI_Canvas() const override;
    Ptr<Canvas> Post_Canvas() const override { return UI_Canvas(); }
    Ptr<Camera> UICamera() const override;
    Ptr<Camera> PostCamera() const override { return UICamera(); }
    Ptr<CameraData> UICameraData() const override;
    Ptr<CameraData> PostCameraData() const override { return UICameraData(); }
    void OverlayOnCamera(Ptr<Camera>) override {}
    AutoReleaseHandle PostCanvasTapGuard() override { return nullptr; }
    AutoReleaseHandle CanvasTapGuard() override { return nullptr; }

private:
    Inject<ui::RZUICanvas> _uiCanvas{"SystemCanvas"};
};

// The game's one audio manager: "Installers/AudioInstaller".
class AudioInstaller final : public AssetInstaller {
public:
    void InstallBindings() override;
};
// The background behind windows: "Installers/TopBGInstaller".
class TopBGInstaller final : public AssetInstaller {
public:
    void InstallBindings() override;
};
// The canvases of a scene: "Installers/UI_CanvasInstaller".
class UI_CanvasInstaller final : public AssetInstaller {
public:
    void InstallBindings() override;
};

// A camera that draws models for screens: "Installers/UI_RT_Installer" of a scene, and
// "Installers/StatusDetailRT_Installer" of a single window.
class UI_RT_Installer final : public AssetInstaller {
public:
    Ptr<SceneObject> Parent;  // of the camera; none for the container's own place
    void InstallBindings() override;
};

}  // namespace game::scenes
