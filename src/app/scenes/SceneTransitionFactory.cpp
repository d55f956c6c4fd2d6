/*
 * Loads a transition's asset while input is off and hangs it under one shared canvas, which is
 * found or made on first need and kept until Dispose.
 */
#include "app/scenes/SceneTransitionFactory.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/core/ServiceLocator.h"
#include "platform/scene/EngineScene.h"
#include "platform/ui/Canvas.h"
#include "ui/common/UILayers.h"
#include "ui/input/IGameInputService.h"

namespace game::app {

Task<Ptr<ISceneTransition>> SceneTransitionFactory::CreateTransition(const Type& transitionType,
                                                                     Ptr<SceneBase>,
                                                                     std::string transitionName) {
    const std::string kind(transitionType.Name());
    // Kind "Fade" without a name loads "SceneTransition/Fade/Fade".
    if (transitionName.empty()) transitionName = kind;
    // Both handles live until the coroutine ends, so input stays off during the load and comes
    // back even if it fails.
    const auto noTouches = AutoReleaseDisableEventSystem();
    const auto input = ServiceLocator<ui::IGameInputService>::Instance();
    const auto noControl = input ? input->AutoReleaseDisableControll() : nullptr;
    const auto object =
        co_await assets::ResourceLoader::InstantiateAsset("SceneTransition/" + kind + "/" + transitionName);
    if (!object) co_return nullptr;
    // Only after a successful load, so a missing asset leaves no empty canvas behind.
    SetupParentCanvas();
    object->SetParent(_parentCanvas, false);
    co_return object->GetComponent<ISceneTransition>();
}

void SceneTransitionFactory::SetupParentCanvas() {
    if (_parentCanvas) return;
    // A canvas that is already in the scene is used as it stands, without the settings below.
    _parentCanvas = FindSceneObject("/SceneTransition");
    if (_parentCanvas) return;
    const auto canvas = Canvas::Create("SceneTransition");
    canvas->SetSortingOrder(static_cast<int>(ui::RZOverlayCanvasSortingOrder::LoadingTranstion));
    _parentCanvas = canvas->GetSceneObject();
    _canvasScaler = _parentCanvas->AddComponent<CanvasScaler>();
    _canvasScaler->SetReferenceResolution({1080, 1920});
    _canvasScaler->SetMatch(ScreenMatch::Shrink);
    // Without this the next scene load would take the canvas away in mid-transition.
    EngineScene::KeepAcrossLoads(*_parentCanvas);
}

void SceneTransitionFactory::Dispose() {
    // The member is emptied first, so a second call destroys nothing.
    if (const auto canvas = std::exchange(_parentCanvas, nullptr)) Destroy(canvas);
    _canvasScaler = nullptr;
}

}  // namespace game::app
