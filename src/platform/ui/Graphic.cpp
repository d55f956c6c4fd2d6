#include "platform/ui/Graphic.h"

#include <algorithm>
#include <typeinfo>
#include <unordered_map>

#include "platform/camera/Material.h"
#include "platform/effect/PictureEffect.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Layout.h"
#include "platform/ui/MeshGraphic.h"

namespace platform {

static const ComponentType<Graphic> s_graphicType;
static const ComponentType<MeshGraphic> s_meshGraphicType;

struct Graphic::TintFade {
    Ptr<Graphic> graphic;
    Color from, to;
    float seconds;
    float passed = 0;
};

std::vector<Graphic::TintFade>& Graphic::TintFades() {
    static auto* fades = new std::vector<TintFade>;  // graphics may outlive static objects
    return *fades;
}

void Graphic::FadeStateTint(const Color& tint, float seconds) {
    std::erase_if(TintFades(), [&](const TintFade& fade) { return fade.graphic == this; });
    if (seconds <= 0 || tint == _stateTint) {
        _stateTint = tint;
        return;
    }
    static const int step = FrameLoop::AddStep(LoopTiming::Update, 0, &Graphic::AdvanceTintFades);
    (void)step;
    TintFades().push_back({this, _stateTint, tint, seconds});
}

void Graphic::AdvanceTintFades() {
    std::erase_if(TintFades(), [](TintFade& fade) {
        if (!fade.graphic) return true;
        fade.passed += Time::UnscaledDelta();
        fade.graphic->_stateTint = Color::Lerp(fade.from, fade.to, fade.passed / fade.seconds);
        return fade.passed >= fade.seconds;
    });
}

Ptr<Rectangle> Graphic::GetRectangle() const { return RectangleOf(*this); }

void Graphic::OnCreated() { RectangleOf(*this); }
void Graphic::OnEnabled() {
    GetRectangle()->parts.graphic = this;
    LayoutChanged();
}
void Graphic::OnDisabled() {
    const auto rectangle = GetRectangle();
    if (rectangle->parts.graphic == this) rectangle->parts.graphic = nullptr;
    LayoutChanged();
}

// Each picture asks in each frame, so what a type is gets looked up once.
static bool IsModifier(const Component& component) {
    static std::unordered_map<const std::type_info*, bool> s_types;
    const auto [known, isNew] = s_types.try_emplace(&typeid(component));
    if (isNew) known->second = dynamic_cast<const IMaterialModifier*>(&component) != nullptr;
    return known->second;
}

bool Graphic::HasModifier() const {
    if (IMaterialModifier::s_count == 0) return false;
    return std::ranges::any_of(GetSceneObject()->Components(), [](const Ref<Component>& component) {
        return component && IsModifier(*component);
    });
}

Ptr<Material> Graphic::DrawnMaterial() const {
    Ptr<Material> material = _material;
    if (!HasModifier()) return material;
    for (const auto& component : GetSceneObject()->Components()) {
        if (auto* modifier = dynamic_cast<IMaterialModifier*>(component.Get()))
            material = modifier->GetModifiedMaterial(std::move(material));
    }
    return material;
}

std::optional<PictureEffect> Graphic::DrawnEffect() const {
    const auto material = DrawnMaterial();
    return material ? PictureEffect::Of(*material) : std::nullopt;
}

Color Graphic::DrawnColor() const {
    static const int tint = PropertyId("_Color");
    const Color color = _color.Get() * _stateTint;
    return _material && _material->Has(tint) ? color * _material->GetColor(tint) : color;
}

void Graphic::LayoutChanged() const {
    if (IsActiveAndEnabled()) Layout::MarkDirty(*GetRectangle());
}

void Graphic::CopyState(const Component& original) {
    const auto& graphic = static_cast<const Graphic&>(original);
    _material = graphic._material;
}

}  // namespace platform
