#pragma once

#include "assets/loader/ResourceContent.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "framework/settings/GameEnums.h"
#include "platform/container/Inject.h"
#include "screens/worldmap/MapStart.h"
#include "ui/effects/EffectInfo.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {
class EffectManager;
struct IWorldMapResourceSource;
}  // namespace game::ui
namespace game::world {
struct IWorldMapRoot;
}

namespace game::screens {

class TapPinPlayer;
class WorldMapSceneViewController;

struct IWorldMapViewDelegate {
    virtual ~IWorldMapViewDelegate() = default;
    virtual void OnInitialize(CancellationToken token) = 0;  // only begins
    virtual void OnUpdate() = 0;                             // every frame
    virtual void OnViewDidUnload() = 0;
};

class WorldMapView final : public ui::RZUIView {};

// The screen of the map. What is seen on the map lies in a scene of its own; this one switches its camera and
// puts marks on it.
class WorldMapViewController final : public ui::RZUIViewControllerOf<WorldMapView>,
                                     public Implements<IWorldMapStartView> {
public:
    Ptr<WorldMapViewController> ViewController() override { return this; }
    CancellationToken GetViewCancellationToken() const override { return _view->GetCancellationToken(); }
    void SetEnableWorldMapCamera(bool enable) override;

    Task<> PlayDoF() override;  // in place of the one before
    void StopDoF();

    void SetUpTapPin(CancellationToken token) override;
    Task<> PlayPutOnPin(Vector3 pos, EnumElementType type);
    Task<> HidePutOnPin(bool withoutAnimation);

    // Lays the line around a landmark on the sea, until the handle ends.
    Task<AutoReleaseHandle> CreateLandmarkEffectRange(Vector3 pos,
                                                      assets::ResourceContentRef<SceneObject> areaLine,
                                                      float scale);

    void UpdateByFrame() override;
    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;

private:
    Ptr<WorldMapView> _view;
    ui::EffectInfoRef _dofEffect;

    Inject<IWorldMapViewDelegate> _viewDelegate;
    Inject<TapPinPlayer> _tapPinPlayer;
    Inject<ui::EffectManager> _effectManager{Optional};
    Inject<ui::IWorldMapResourceSource> _worldMapResourceSource;
    Inject<WorldMapSceneViewController> _sceneViewController;
    Inject<world::IWorldMapRoot> _worldMapRoot;
};

}  // namespace game::screens
