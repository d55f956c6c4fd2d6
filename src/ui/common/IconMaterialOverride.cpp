/*
 * Replaces the material that a graphic would draw with by a copy of a chosen one; without a chosen
 * one the base passes through.
 */
#include "ui/common/IconMaterialOverride.h"

#include "platform/camera/Material.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<IconMaterialOverride> s_iconMaterialOverride;

void IconMaterialOverride::SetOverrideMaterial(const Ptr<Material>& material) {
    // This object owns the copy and destroys it when another takes its place; null ends the
    // override.
    const auto replaced = std::exchange(_cachedMaterial, material ? material->Copy() : nullptr);
    if (replaced) replaced->Destroy();
}

Ptr<Material> IconMaterialOverride::GetModifiedMaterial(Ptr<Material> base) {
    if (!_cachedMaterial) return base;
    if (base && base->Has("_Stencil")) {
        for (const auto* mask :
             {"_Stencil", "_StencilComp", "_StencilOp", "_StencilReadMask", "_StencilWriteMask"}) {
            // Taking the mask values from the base keeps the icon clipped by its masks.
            if (_cachedMaterial->Has(mask)) _cachedMaterial->SetFloat(mask, base->GetFloat(mask));
        }
    }
    return _cachedMaterial;
}

}  // namespace game::ui
