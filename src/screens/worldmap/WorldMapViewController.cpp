/*
 * Runs the map screen's life cycle and places its effects: the blur, the tap pin and the line
 * around a landmark. Loading and each frame are passed on to the delegate, which in turn can call
 * the methods for pin and line. Both need the map's root object, which belongs to the map's own
 * scene.
 */
#include "screens/worldmap/WorldMapViewController.h"

#include "platform/camera/Camera.h"
#include "platform/template/Template.h"
#include "screens/worldmap/TapPinPlayer.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"
#include "world/manager/IWorldMapRoot.h"

namespace game::screens {

static const ComponentType<WorldMapView> s_worldMapView;

Task<> WorldMapViewController::ViewDidLoad() {
    // Must come first, since GetViewCancellationToken on the next line reads _view.
    _view = ActualView();
    _viewDelegate->OnInitialize(GetViewCancellationToken());
    _sceneViewController->SetupCapture();
    co_return;
}

void WorldMapViewController::UpdateByFrame() {
    _viewDelegate->OnUpdate();
    RZUIViewController::UpdateByFrame();
}

void WorldMapViewController::ViewDidUnload() {
    RZUIViewController::ViewDidUnload();
    StopDoF();
    _tapPinPlayer->Dispose();
    _viewDelegate->OnViewDidUnload();
}

void WorldMapViewController::SetEnableWorldMapCamera(bool enable) {
    _sceneViewController->GetWorldMapCamera()->SetEnabled(enable);
}

// The sea far away is blurred

Task<> WorldMapViewController::PlayDoF() {
    StopDoF();
    if (!_effectManager) co_return;
    _dofEffect = co_await _effectManager->Create(ui::EffectType::Game, "@DoF");
    if (_dofEffect) _dofEffect->Play();
}

void WorldMapViewController::StopDoF() {
    // The field is emptied before the effect stops, so a second call finds nothing to do.
    if (const auto effect = std::exchange(_dofEffect, nullptr)) effect->Stop();
}

// Marks

void WorldMapViewController::SetUpTapPin(CancellationToken) {
    if (const auto root = _worldMapRoot->WorldMapRoot())
        _tapPinPlayer->Initialize(root, *_worldMapResourceSource);
}

Task<> WorldMapViewController::PlayPutOnPin(Vector3 pos, EnumElementType type) {
    _tapPinPlayer->SetActive(true);
    ui::PlaySystemSe("sys_tap_01");
    co_await _tapPinPlayer->PlayAppear(pos, type);
}

Task<> WorldMapViewController::HidePutOnPin(bool withoutAnimation) {
    // Waits for the animation to end, as deactivating the pin earlier would cut it off.
    if (!withoutAnimation) co_await _tapPinPlayer->PlayDisappear();
    _tapPinPlayer->SetActive(false);
}

Task<AutoReleaseHandle> WorldMapViewController::CreateLandmarkEffectRange(
    Vector3 pos, assets::ResourceContentRef<SceneObject> areaLine, float scale) {
    co_await _view->GetAppTask().DelaySecond(1.0f / 6);
    const auto line = areaLine->Instantiate(_worldMapRoot->WorldMapRoot());
    // The landmark's height is dropped: (12, 3, 40) puts the line at (12, 0, 40).
    line->GetTransform()->SetPosition({pos.x, 0, pos.z});
    line->GetTransform()->SetLocalScale({scale, 1, scale});
    co_return OnRelease([line] {
        // The line may have gone already, for instance with the map's scene, before the handle
        // ends.
        if (line) Destroy(line);
    });
}

}  // namespace game::screens
