#pragma once

#include <map>

#include "platform/math/Stored.h"
#include "platform/object/Implements.h"
#include "platform/record/Fields.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "script/story/StoryPresenters.h"

namespace platform {
class Animator;
class CanvasGroup;
class RawImage;
class Rectangle;
}  // namespace platform
namespace game::script {
class StoryTime;
}
namespace game::world {
struct IWorldCameraPresenter;
}

namespace game::screens {

class AdvResourcesAssetSource;

// A place on the stage that stories know by name.
struct NameAndVector2 {
    std::string key;
    Vector2 value;
    FIELDS(NameAndVector2, key, value)
};

// As high as what is around it, and as wide, but never narrower or wider than its height allows.
class AspectRatioConstrantFitter final : public Component {
public:
    void Fit();

protected:
    void OnStarted() override { Fit(); }
    void OnResized() override { Fit(); }

private:
    Serialized<float> _minAspectRatio{"minAspectRatio", 0.0f}, _maxAspectRatio{"maxAspectRatio", 100.0f};
    bool _isApplying = false;
};

// The places of a story. While one hides the map, the camera's motions are those of the stage, and else those
// of the map's camera.
class ScenePresenter final : public Implements<Component, script::IScenePresenter> {
public:
    void Inject(Ptr<AdvResourcesAssetSource> assetSource, Ptr<script::StoryTime> time,
                Ptr<world::IWorldCameraPresenter> worldCamera);

    void RegisterNewBackground(const std::string& id, const std::string& src) override {
        _pictures[id] = src;
    }
    Task<> ShowBackground(std::string id, float duration) override;
    Task<> HideBackground(float duration) override;
    Vector2 GetCoordinateByName(const std::string& name) const override;
    Task<> PlayCameraAnimation(std::string animationName, bool oneshot) override;
    Task<> StopCameraAnimation() override;
    Task<> MoveCamera(Vector2 coord, float duration) override;  // in units of the screen; only on the stage

protected:
    void OnDestroyed() override;

private:
    Ptr<Animator> CameraRigAnimator();
    Task<> Leave(Ptr<RawImage> picture, float duration);
    Task<bool> Fade(Ptr<RawImage> picture, float alpha, float duration);
    Task<bool> FadeForeground(float alpha, float duration);

    Serialized<Rectangle> _cameraTransform{"cameraTransform"};
    Serialized<Animator> _cameraRigAnimator{"cameraRigAnimator"};
    Serialized<RawImage> _bgTemplate{"bgContainerTemplate"};
    Serialized<CanvasGroup> _foreground{
        "foreground"};  // what stands before the actors while there is a place
    Serialized<std::vector<NameAndVector2>> _coordinateAliases{"coordinateAliases"};
    Ptr<AdvResourcesAssetSource> _assetSource;
    Ptr<script::StoryTime> _time;
    Ptr<world::IWorldCameraPresenter> _worldCamera;
    Ptr<Animator> _movingWorldCamera;
    std::map<std::string, std::string> _pictures;  // the assets by id
    Ptr<RawImage> _activeBg;
};

}  // namespace game::screens
