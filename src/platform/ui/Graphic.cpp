#include "platform/ui/Graphic.h"

#include "platform/camera/Material.h"
#include "platform/ui/Layout.h"

namespace platform {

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

Ptr<Material> Graphic::DrawnMaterial() const {
    Ptr<Material> material = _material;
    for (const auto& modifier : GetSceneObject()->GetComponents<IMaterialModifier>()) {
        material = modifier->GetModifiedMaterial(std::move(material));
    }
    return material;
}

void Graphic::LayoutChanged() const {
    if (IsActiveAndEnabled()) Layout::MarkDirty(*GetRectangle());
}

void Graphic::CopyState(const Component& original) {
    const auto& graphic = static_cast<const Graphic&>(original);
    _material = graphic._material;
}

}  // namespace platform
