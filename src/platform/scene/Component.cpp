/*
 * Turns a component's switches and its scene object's activity into hook calls and places in
 * SceneLoop's lists. Refresh works out the state that should hold and acts only when it differs
 * from _running; End leaves the running state for good.
 */
#include "platform/scene/Component.h"

#include "platform/scene/Hook.h"
#include "platform/scene/Routine.h"
#include "platform/scene/SceneLoop.h"
#include "platform/scene/Transform.h"

namespace platform {

Ptr<Transform> Component::GetTransform() const { return _sceneObject->GetTransform(); }
const std::string& Component::Name() const { return _sceneObject->Name(); }

void Component::OnUpdate() {}
void Component::OnLateUpdate() {}

void Component::SetEnabled(bool enabled) {
    if (enabled == _enabled) return;
    _enabled = enabled;
    Refresh();
}

void Component::SetUpdating(bool updating) {
    _updating = updating;
    // Leaves first: Enter would overwrite the slot numbers, and the old list entries could no
    // longer be emptied.
    SceneLoop::Leave(*this);
    if (_running) SceneLoop::Enter(*this);
}

void Component::TellAnimated() {
    if (_created) RunHook([this] { OnAnimated(); });
}

void Component::EnsureCreated() {
    // Set before the hook runs, so a Refresh from inside it doesn't create twice.
    if (std::exchange(_created, true)) return;
    RunHook([this] { OnCreated(); });
}

void Component::Refresh() {
    const auto isActive = [this] {
        return IsAlive() && !_ending && _sceneObject && _sceneObject->IsActiveInHierarchy();
    };
    if (isActive()) EnsureCreated();
    const bool active = isActive();  // the creation hook may have deactivated or destroyed the object
    if (!active && _hasRoutines) Routine::StopAll(*this);
    // Disabled on an active object: created, routines go on, but OnEnabled waits for
    // SetEnabled(true).
    const bool running = active && _enabled;
    if (running == _running) return;
    // Set before the hooks: if OnEnabled disables the component, the nested Refresh sees it
    // running and calls OnDisabled.
    _running = running;
    if (running) {
        SceneLoop::Enter(*this);
        RunHook([this] { OnEnabled(); });
    } else {
        SceneLoop::Leave(*this);
        RunHook([this] { OnDisabled(); });
    }
}

void Component::End() {
    if (std::exchange(_ending, true)) return;  // one of its last hooks may end it once more
    if (_hasRoutines) Routine::StopAll(*this);
    if (std::exchange(_running, false)) {
        SceneLoop::Leave(*this);
        RunHook([this] { OnDisabled(); });
    }
    if (_created) RunHook([this] { OnDestroyed(); });
    MarkDestroyed();
}

}  // namespace platform
