#pragma once

#include <map>
#include <vector>

#include "platform/event/PointerEvent.h"
#include "platform/scene/Layers.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Serialized.h"

namespace platform {

struct Touch;

// Brings what the player does to the objects under the fingers. While none is on, nothing on the screen can
// be touched.
class EventSystem final : public Component {
public:
    static Ptr<EventSystem> Current();  // the one that was switched on first; none when none is on

    // Everything at a point, the foremost first: graphics of canvases, then colliders seen by cameras that
    // cast rays.
    static std::vector<TouchHit> HitsAt(Vector2 screen);
    static void CollectHits(Vector2 screen, std::vector<TouchHit>& hits);  // adds them to a list

    Ptr<SceneObject> Selected() const { return _selected; }
    void SetSelected(Ptr<SceneObject> object);

    // Calls the handlers of the object, or of the nearest one above it that has some. Gives that object.
    template <class Handler, class Call>
    static Ptr<SceneObject> Execute(const Ptr<SceneObject>& object, Call call);
    template <class Handler>
    static Ptr<SceneObject> FindHandler(const Ptr<SceneObject>& object);
    // A click from code; false when nobody takes it.
    static bool Click(const Ptr<SceneObject>& object);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class PointerInput;

    void Process();
    void Move(PointerEvent& pointer, Vector2 position);
    void Enter(PointerEvent& pointer, const Ptr<SceneObject>& object);
    void Press(PointerEvent& pointer);
    void Drag(PointerEvent& pointer);
    void Release(PointerEvent& pointer, bool isCanceled);
    void ReleaseAll();

    Serialized<float> _dragThreshold{"dragThreshold", 10.0f};
    Ptr<SceneObject> _selected;
    std::map<int, Ref<PointerEvent>> _pointers;
    std::map<int, std::vector<Ptr<SceneObject>>> _entered;  // by pointer, the innermost first
};

// Feeds the event system on its object with the touches and the mouse. Switched off, it lets go of them.
class PointerInput final : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

// Switches the touches of a canvas; one without it can be touched.
class CanvasRaycaster final : public Component {};

// Lets a camera's colliders be touched.
class ColliderRaycaster final : public Component {
public:
    int LayerMask() const { return _layerMask; }

private:
    Serialized<int> _layerMask{"layerMask", Layers::All};
};

void RunPointerHandler(const Component& component, const std::function<void()>& call);

template <class Handler>
Ptr<SceneObject> EventSystem::FindHandler(const Ptr<SceneObject>& object) {
    for (auto at = object; at; at = at->Parent()) {
        for (const auto& component : at->Components()) {
            if (component && component->IsActiveAndEnabled() && dynamic_cast<Handler*>(component.Get()))
                return at;
        }
    }
    return nullptr;
}

template <class Handler, class Call>
Ptr<SceneObject> EventSystem::Execute(const Ptr<SceneObject>& object, Call call) {
    const auto found = FindHandler<Handler>(object);
    if (!found) return nullptr;
    const auto components = found->Components();
    for (const auto& component : components) {
        auto* handler =
            component && component->IsActiveAndEnabled() ? dynamic_cast<Handler*>(component.Get()) : nullptr;
        if (handler) RunPointerHandler(*component, [&] { call(*handler); });
    }
    return found;
}

}  // namespace platform
