#pragma once

#include "framework/async/Cancellation.h"
#include "platform/animation/Animator.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Serialized.h"
#include "world/map/WorldMapCameraController.h"

namespace platform {
class Rectangle;
}
namespace game::ui {
class UIButton;
}

namespace game::screens {

// Lies over a point of the map, as the map's camera sees it. Its owner, or what it belongs to, disposes it.
class MapLabel : public CancellationComponent {
public:
    // A copy of the template on the canvas; none without one, or when it has no T.
    template <class T>
    static Ptr<T> CreateFrom(const Ptr<SceneObject>& original, const Ptr<SceneObject>& contentRoot) {
        const auto object = Copy(original, contentRoot);
        const auto label = object ? object->template GetComponentInChildren<T>(true) : nullptr;
        if (object && !label) Destroy(object);
        return label;
    }
    void SetOnTouch(std::function<void()> onTouch);  // of a label that can be touched

protected:
    // Raised ones lie higher on the screen, the higher their point is.
    void PlaceAt(const Camera& camera, const Vector3& point, bool isRaised);
    static Ptr<Camera> CameraOf(const Ptr<world::IWorldMapCameraMediator>& mediator) {
        return mediator->WorldMapCameraController()->WorldCamera();
    }
    void SetOpaque(bool isSeen);  // hidden otherwise, and without touches
    // The same for each frame. It fades where a button of the map lies over it, or when it is in the way.
    void ShowBesideMenus(bool isSeen, bool isInTheWay = false);
    bool LiesOverShip(const Camera& camera) const;
    void Remove() {
        if (IsAlive()) Destroy(GetSceneObject());
    }

private:
    static Ptr<SceneObject> Copy(const Ptr<SceneObject>& original, const Ptr<SceneObject>& contentRoot);
    const Rectangle* Plate() const;  // what is seen of it; may be none

    Serialized<ui::UIButton> _touchArea{"touchArea", Optional};
    float _alpha = 1;
};

}  // namespace game::screens
