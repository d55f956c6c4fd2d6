#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/ui/Image.h"

namespace game::ui {

// Shows a picture that is stored in two: its colours, and how opaque they are.
// Whole textures come as sprites too.
class UIImageSplitAlpha final : public Component {
public:
    void SetBase(Ref<Sprite> base);
    void SetAlpha(Ref<Sprite> alpha);  // as bright as the picture is opaque
    // True looks up the opacity where the colours lie on their texture, false in the sprite's own part.
    void SetUseBaseUV(bool use) { Change(_useBaseUV, use); }

    // The look of this picture alone; without one of its own the three below are kept, but not seen.
    void SetInstantiateMaterial(bool instantiate) { Change(_instantiateMaterial, instantiate); }
    void SetColor(const Color& color) { Change(_color, color); }
    void SetColorRate(float rate) { Change(_colorRate, rate); }  // how strong the colours are
    void SetPowerRate(float rate) { Change(_powerRate, rate); }  // how much light is added to them

    void Refresh();

protected:
    void OnCreated() override { Refresh(); }

private:
    template <class T>
    void Change(Serialized<T>& field, T value) {
        if (field.Get() == value) return;
        field = value;
        Refresh();
    }
    Bitmap Opacity() const;
    Color Tinted(const Color& color) const;
    Ref<Sprite> Joined() const;

    Serialized<std::string> _baseAddress{"base"}, _alphaAddress{"alpha"};
    Serialized<bool> _useBaseUV{"useBaseUV", true}, _instantiateMaterial{"instantiateMaterial"};
    Serialized<Color> _color{"color", Color::White};
    Serialized<float> _colorRate{"colorRate", 1.0f}, _powerRate{"powerRate"};
    Ref<Sprite> _base, _alpha;
};
using UIImageSplitRawAlpha = UIImageSplitAlpha;
using UIRawImageSplitAlpha = UIImageSplitAlpha;
using UIRawImageSplitRawAlpha = UIImageSplitAlpha;

}  // namespace game::ui
