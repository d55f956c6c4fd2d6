/*
 * Copies a number that animations change into the "_Value" property of the neighbouring graphic's
 * material on each update, and skips the update when there is no graphic or no material.
 */
#include "framework/rendering/EffectComponents.h"

#include "platform/camera/Material.h"
#include "platform/template/Template.h"
#include "platform/ui/Graphic.h"

namespace game {

namespace {
const ComponentType<ControlWipeValue> s_controlWipeValue;
const ComponentType<ParticleStopActionEvent> s_particleStopActionEvent;
}  // namespace

Ptr<Graphic> ControlWipeValue::GetGraphic() {
    if (!_graphic) _graphic = GetComponent<Graphic>();
    return _graphic;
}

void ControlWipeValue::OnUpdate() {
    // Looked up on the first update and shared by all instances from then on.
    static const int s_valuePropertyId = PropertyId("_Value");
    const auto graphic = GetGraphic();
    const auto material = graphic ? graphic->GetMaterial() : nullptr;
    if (material) material->SetFloat(s_valuePropertyId, _value);
}

}  // namespace game
