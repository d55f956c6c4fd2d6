#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/ui/Image.h"

namespace game::ui {

// Shows a picture that is stored in two: its colours, and how opaque they are. Whole textures come as sprites
// too.
class UIImageSplitAlpha final : public Component {
public:
    void SetBase(Ref<Sprite> base);
    void SetAlpha(Ref<Sprite> alpha);  // as bright as the picture is opaque
    void SetColor(const Color& color);
    void Refresh();

protected:
    void OnCreated() override { Refresh(); }

private:
    Serialized<std::string> _baseAddress{"base"}, _alphaAddress{"alpha"};
    Serialized<Color> _color{"color", Color::White};
    Ref<Sprite> _base, _alpha;
};
using UIImageSplitRawAlpha = UIImageSplitAlpha;
using UIRawImageSplitAlpha = UIImageSplitAlpha;
using UIRawImageSplitRawAlpha = UIImageSplitAlpha;

}  // namespace game::ui
