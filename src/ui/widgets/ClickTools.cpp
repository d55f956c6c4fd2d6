#include "ui/widgets/ClickTools.h"

#include "platform/camera/Camera.h"
#include "platform/event/EventSystem.h"
#include "platform/physics/Physics.h"
#include "platform/template/Template.h"
#include "ui/input/InputUtility.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

static const ComponentType<ParticleCollideNotifier> s_collideNotifier;

void EventSystemExecutor::ExecuteEventToObject(const Ptr<SceneObject>& target) { EventSystem::Click(target); }

Ptr<SceneObject> RayCastExecutorOnRenderTexture::GetRaycastHitObjectOnRenderTexture() const {
    const auto manager = GameUIManager::GetInstance(false);
    if (!_renderTexture || !_renderCamera || !manager) return nullptr;
    const auto point =
        _renderTexture->ScreenToLocalPoint(InputUtility::GetUITouchPosition(), manager->UICamera());
    if (!point) return nullptr;
    const Rect& area = _renderTexture->Area();
    const Vector2 viewport = (*point - area.Min()) / area.Size();
    RaycastHit hit;
    const bool isHit = Physics::RaycastNearest(_renderCamera->ViewportPointToRay(viewport), Maths::Infinity,
                                               hit, Layers::MaskOf(Layers::Front3D));
    return isHit ? hit.GetSceneObject() : nullptr;
}

}  // namespace game::ui
