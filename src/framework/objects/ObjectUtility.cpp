/*
 * Destroys scene objects under special conditions: only on the main thread, after activation, or
 * as duplicates.
 */
#include "framework/objects/ObjectUtility.h"

#include "platform/scene/EngineScene.h"
#include "platform/thread/MainThread.h"

namespace game {

void SafeDestroySceneObject(const SceneTarget& target) {
    if (IsMainThread() && target) Destroy(target.Get());
}

void ActivateDestroySceneObject(const SceneTarget& target) {
    if (!target) return;
    // Must come before SetActive: under an inactive parent the object would stay inactive in the
    // hierarchy despite its own flag.
    target->SetParent(nullptr);
    target->SetActive(true);
    Destroy(target.Get());
}

void DestroyDuplicatedBehaviour(const Type& type, const Ptr<Component>& exclusiveBehaviour) {
    for (const auto& component : FindAll<Component>()) {
        if (component != exclusiveBehaviour && type.IsInstance(*component))
            Destroy(component->GetSceneObject());
    }
}

}  // namespace game
