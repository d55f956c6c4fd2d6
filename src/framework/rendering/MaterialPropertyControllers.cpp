/*
 * Carries animated values into materials that the components hold for themselves. The character
 * controller resends both its values after each animation, while the two title controllers compare
 * in the late update and send only what changed. The scroll controller has no update of its own
 * and fills its material when GetModifiedMaterial is called. The title and scroll controllers work
 * on a copy made by InstanceOf and destroy it when they end or are disabled.
 */
#include "framework/rendering/MaterialPropertyControllers.h"

#include "platform/camera/Renderer.h"
#include "platform/template/Template.h"

namespace game {

namespace {

const ComponentType<CharaMaterialPropertyController> s_charaMaterialType;
const ComponentType<TitleBGPropertyController> s_titleBackgroundType;
const ComponentType<TitleTransitionPropertyController> s_titleTransitionType;
const ComponentType<UIScrollPropertyController> s_uiScrollType;

Ref<Material> InstanceOf(const Ptr<Material>& material) {
    return material ? material->Copy() : New<Material>();
}
// Clearing the reference lets a second call do nothing and makes the scroll controller build a new
// copy after it was disabled.
void DestroyInstance(Ref<Material>& material) {
    if (material) material->Destroy();
    material = nullptr;
}

}  // namespace

void CharaMaterialPropertyController::OnCreated() {
    // The list is built only here, so renderers added below later keep their look.
    for (const auto& renderer : GetSceneObject()->GetComponentsInChildren<Renderer>()) {
        _materials.push_back(renderer->OwnMaterial());
    }
}
void CharaMaterialPropertyController::OnAnimated() {
    if (!IsActiveAndEnabled()) return;
    for (const auto& material : _materials) {
        if (!material) continue;
        _color.SendTo(*material);
        _damageWhite.SendTo(*material);
    }
}
void CharaMaterialPropertyController::OnDestroyed() {
    for (const auto& material : _materials) {
        if (material) material->Destroy();
    }
    _materials.clear();
}

// The values differ in type, so f is a generic lambda. A value left out here would be neither
// marked nor sent.
template <class F>
void TitleBGPropertyController::EachValue(F&& f) {
    f(_blurStrength), f(_forcusCenter), f(_forcusSize), f(_forcusSmooth), f(_shadowColor), f(_shadowSize),
        f(_shadowSmooth), f(_contrast), f(_saturation);
}
void TitleBGPropertyController::OnStarted() {
    EachValue([](auto& value) { value.MarkSent(); });  // the base material shows the start already
    _material = InstanceOf(_baseMaterial);
    for (const auto& graphic : _graphicArray) {
        if (graphic) graphic->SetMaterial(_material);
    }
}
void TitleBGPropertyController::OnLateUpdate() {
    // With blurStrength marked at 3, nothing is sent while it stays 3; a change to 2.5 is sent
    // once.
    EachValue([&](auto& value) { value.SendChangeTo(*_material); });
}
void TitleBGPropertyController::OnDestroyed() { DestroyInstance(_material); }

template <class F>
void TitleTransitionPropertyController::EachValue(F&& f) {
    f(_color), f(_rotation), f(_center), f(_size), f(_smooth);
}
void TitleTransitionPropertyController::OnStarted() {
    EachValue([](auto& value) { value.MarkSent(); });
    const auto graphic = GetComponent<Graphic>();
    // Without a graphic _material stays null, which OnLateUpdate checks before it sends.
    if (!graphic) return;
    _material = InstanceOf(graphic->GetMaterial());
    graphic->SetMaterial(_material);
}
void TitleTransitionPropertyController::OnLateUpdate() {
    if (_material) EachValue([&](auto& value) { value.SendChangeTo(*_material); });
}
void TitleTransitionPropertyController::OnDestroyed() { DestroyInstance(_material); }

Ptr<Material> UIScrollPropertyController::GetModifiedMaterial(Ptr<Material> base) {
    // While disabled the base passes through unchanged, so no new copy appears after OnDisabled.
    if (!IsActiveAndEnabled() || !GetComponent<Graphic>()) return base;
    if (!_uiScrollMaterial) _uiScrollMaterial = InstanceOf(base);
    // Taken over on each call, so that changes of the base come through; the component's own
    // values follow in order to win over it.
    if (base) _uiScrollMaterial->TakeValues(*base);
    for (const auto* value : {&_speedX, &_speedY, &_offsetX, &_offsetY, &_tilingX, &_tilingY, &_waveSize,
                              &_waveIntensity, &_waveSpeed, &_waveLine}) {
        value->SendTo(*_uiScrollMaterial);
    }
    return _uiScrollMaterial;
}
void UIScrollPropertyController::OnDisabled() { DestroyInstance(_uiScrollMaterial); }

}  // namespace game
