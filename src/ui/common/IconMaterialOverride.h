#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/ui/Graphic.h"

namespace game::ui {

// Draws the icon beside it with a material of its own, which still obeys the masks around the icon.
class IconMaterialOverride final : public Component, public Implements<IMaterialModifier> {
public:
    // Keeps a copy; none goes back to the plain look.
    void SetOverrideMaterial(const Ptr<Material>& material);
    Ptr<Material> ChashedMaterial() const { return _cachedMaterial; }

    Ptr<Material> GetModifiedMaterial(Ptr<Material> base) override;

protected:
    void OnDestroyed() override { SetOverrideMaterial(nullptr); }

private:
    Ref<Material> _cachedMaterial;
};

}  // namespace game::ui
