#pragma once

#include <functional>
#include <string>

#include "framework/async/Cancellation.h"
#include "framework/settings/GameConstants.h"
#include "platform/template/Serialized.h"

namespace platform {
class Collider;
class NavMeshObstacle;
}  // namespace platform

namespace game::world {

enum class EnumCloudType { Normal = 0, Restrict = 1 };  // Restrict: it goes and comes with a season

// One cell of the clouds. While it is covered it blocks ships and rays; near the camera it also has a model,
// which it borrows.
class CloudController final : public CancellationComponent {
public:
    static constexpr const char* HideCloudEffectName = "WorldMap_Cloud_000";

    bool IsShow() const { return _isShow; }    // it has a model
    bool IsValid() const { return _isValid; }  // it is covered
    int W() const { return _w; }
    int H() const { return _h; }
    void SetIndex(int w, int h) { _w = w, _h = h; }
    EnumCloudType CloudType() const { return _cloudType; }
    void SetCloudType(EnumCloudType type) { _cloudType = type; }
    Ptr<platform::Collider> Collider() const { return _collider; }

    std::string RestrictCloudAreaId;  // empty for a normal one
    // Lend a model, and take it back.
    std::function<Ptr<SceneObject>(const Ptr<CloudController>&)> CreateModelEvent;
    std::function<void(const Ptr<SceneObject>&)> RemoveModelEvent;

    void Show();
    Task<> Hide(bool isAnim = false);  // a failure or a cancellation leaves the model there

    void Valid();    // covers the cell
    void Invalid();  // opens it; the model stays until it is hidden
    void ValidNavMesh();
    void InvalidNavMesh();  // the next navigation meshes are made without it
    // Only covered ones can be switched on.
    void SetEnabledCollider(bool isEnabled);

private:
    Task<> HideInternal(bool isAnim);
    Task<> LoadHideCloudEffect();
    Task<> PlayHideCloud();
    void SetBlocking(bool isBlocking);
    void ForgetMarker() const;

    Serialized<NavMeshObstacle> _obstacle{"_obstacle", Optional};
    Serialized<platform::Collider> _collider{"_collider"};
    EnumCloudType _cloudType = EnumCloudType::Normal;
    bool _isShow = false;
    bool _isValid = true;
    int _w = 0, _h = 0;
    Ptr<SceneObject> _model;
};

}  // namespace game::world
