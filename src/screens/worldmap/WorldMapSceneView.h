#pragma once

#include <vector>

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "world/map/WorldMapScreenContracts.h"

namespace platform {
class Animator;
class Camera;
class Collider;
class NavMeshAgent;
class Renderer;
}  // namespace platform
namespace game::usecases {
struct WorldMapSceneModel;
}
namespace game::world {
class LandmarkController;
class WorldMapCameraController;
struct ICloudValidator;
}  // namespace game::world

// The whole map as one view that other scenes show, stop and take pictures of.
namespace game::screens {

class WorldMapCaptureController;

// Lies on the root of the map's engine scene. What was off when it collected is left alone. While the map is
// off, whatever has come to it since, like an island just discovered, isn't drawn either.
class WorldMapRootView final : public Component, public Implements<world::IWorldMapObjectCollection> {
public:
    void CollectionWorldMapObjects() override;
    void SetEnableChildComponent(bool isEnabled) override;

protected:
    void OnLateUpdate() override;

private:
    void Collect(const SceneObject& parent);
    void HideNewcomers();

    bool _isHidden = false;

    std::vector<Ptr<Renderer>> _renderers;
    std::vector<Ptr<Collider>> _colliders;
    std::vector<Ptr<NavMeshAgent>> _navMeshControllers;
    std::vector<Ptr<Animator>> _animators;
};

struct IWorldMapValidChecker {
    virtual ~IWorldMapValidChecker() = default;
    virtual bool IsEnableWorldMap() const = 0;
};

class WorldMapSceneViewController final : public Object, public Implements<IWorldMapValidChecker> {
public:
    void SetupCapture();  // from now on, pictures show this map

    // Off, nothing of the map is drawn or moves, and physics stands still everywhere.
    void SetEnableWorldMap(bool isEnabled);
    bool IsEnableWorldMap() const override;
    // Draws the map on what this camera shows.
    void SetBaseCamera(const Ptr<Camera>& baseCamera);
    Ptr<Camera> GetWorldMapCamera() const;
    Ptr<world::WorldMapCameraController> GetWorldMapCameraController() const;  // none without a camera
    void SetFreeCamera();
    void SetLockCamera();

    // Zero for what isn't there.
    Vector3 GetLighthousePosition() const;
    Vector3 GetStrandedShipPosition() const;
    Vector3 GetTutorialSmokePosition() const;
    // None when clouds hide all of them.
    Ptr<world::LandmarkController> GetTutorialNearFreeClueLandmark(const Vector3& basePos) const;

private:
    Inject<usecases::WorldMapSceneModel> _model;
    Inject<world::IWorldMapObjectCollection> _worldMapObjectCollection;
    Inject<WorldMapCaptureController> _captureController;
    Inject<world::ICloudValidator> _cloudValidator;
};

// Outlives the maps, and keeps the pictures until a battle's result has been seen.
class WorldMapCaptureController final : public Object, public Implements<world::IWorldMapCaptureController> {
public:
    void SetupWorldMapSceneViewController(Ptr<WorldMapSceneViewController> viewController) {
        _viewController = std::move(viewController);
    }
    Ref<Texture> GetCaptureTexture2D(const Vector3& target, world::CaptureType captureType) override;
    void AddWorldMapCaptureTexture(Ref<Texture> texture) override { _textures.push_back(std::move(texture)); }
    void DisposeWorldMapCaptureTexture() override { _textures.clear(); }

private:
    Ptr<WorldMapSceneViewController> _viewController;
    std::vector<Ref<Texture>> _textures;
};

}  // namespace game::screens
