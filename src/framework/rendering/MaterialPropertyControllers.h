#pragma once

#include <vector>

#include "framework/rendering/MaterialValue.h"
#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/ui/Graphic.h"

// Components through which animations change how materials look.
namespace game {

// The colour of a character's model, and how white it flashes when it is hit.
class CharaMaterialPropertyController final : public Component {
protected:
    void OnCreated() override;
    void OnAnimated() override;
    void OnDestroyed() override;

private:
    MaterialValue<Color> _color{"color", "_Color", Color::White};
    MaterialValue<float> _damageWhite{"damageWhite", "_DamageWhite", 0};
    std::vector<Ptr<Material>> _materials;
};

// The title's background: sharp in an area, blurred and dark around it. All its graphics share one material.
class TitleBGPropertyController final : public Component {
public:
    void SetBaseMaterial(Ptr<Material> material) { _baseMaterial = std::move(material); }  // before the start
    Ptr<Material> GetMaterial() const { return _material; }

protected:
    void OnStarted() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    template <class F>
    void EachValue(F&& f);

    MaterialValue<float> _blurStrength{"blurStrength", "_BlurStrength", 3};
    MaterialValue<Vector2> _forcusCenter{"forcusCenter", "_ForcusCenter", {0.5f, 0.5f}};
    MaterialValue<float> _forcusSize{"forcusSize", "_ForcusSize", 0.7f};
    MaterialValue<float> _forcusSmooth{"forcusSmooth", "_ForcusSmooth", 0.3f};
    MaterialValue<Color> _shadowColor{"shadowColor", "_ShadowColor", {0.2f, 0.1f, 0.05f, 1}};
    MaterialValue<float> _shadowSize{"shadowSize", "_ShadowSize", 0.7f};
    MaterialValue<float> _shadowSmooth{"shadowSmooth", "_ShadowSmooth", 0.3f};
    MaterialValue<float> _contrast{"contrast", "_Contrast", 1};
    MaterialValue<float> _saturation{"saturation", "_Saturation", 1};
    Serialized<std::vector<Graphic>> _graphicArray{"graphicArray"};
    Ptr<Material> _baseMaterial;
    Ref<Material> _material;
};

// The wipe from the title to what follows.
class TitleTransitionPropertyController final : public Component {
protected:
    void OnStarted() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    template <class F>
    void EachValue(F&& f);

    MaterialValue<Color> _color{"wipeColor", "_Color", Color::White};
    MaterialValue<float> _rotation{"wipeRotation", "_Rotation", 0};
    MaterialValue<float> _center{"wipeCenter", "_Center", 0};
    MaterialValue<float> _size{"wipeSize", "_Size", 0};
    MaterialValue<float> _smooth{"wipeSmooth", "_Smooth", 0};
    Ref<Material> _material;
};

// Lets the picture of the graphic beside it scroll and wave.
class UIScrollPropertyController final : public Component, public Implements<IMaterialModifier> {
public:
    Ptr<Material> GetModifiedMaterial(Ptr<Material> base) override;

protected:
    void OnDisabled() override;

private:
    MaterialValue<float> _speedX{"speedX", "_SpeedX", 0.4f}, _speedY{"speedY", "_SpeedY", 0.1f};
    MaterialValue<float> _offsetX{"offsetX", "_OffsetX", 0}, _offsetY{"offsetY", "_OffsetY", 0};
    MaterialValue<float> _tilingX{"tilingX", "_TilingX", 1}, _tilingY{"tilingY", "_TilingY", 1};
    MaterialValue<float> _waveSize{"waveSize", "_WaveSize", 1};
    MaterialValue<float> _waveIntensity{"waveIntensity", "_WaveIntensity", 0.1f};
    MaterialValue<float> _waveSpeed{"waveSpeed", "_WaveSpeed", 1};
    MaterialValue<float> _waveLine{"waveLine", "_WaveLine", 0.5f};
    Ref<Material> _uiScrollMaterial;
};

}  // namespace game
