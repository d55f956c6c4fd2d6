#pragma once

#include <optional>

#include "platform/math/Color.h"
#include "platform/math/Vector2.h"

namespace platform {

class Material;

// How a material changes the pictures that are drawn with it.
// Places count from 0 to 1 from the picture's top left.
struct PictureEffect {
    static std::optional<PictureEffect> Of(const Material& material);  // none when it says nothing of it

    // "_SpeedX", "_SpeedY", "_OffsetX", "_OffsetY", "_TilingX", "_TilingY": it scrolls, laid side by side.
    Vector2 offset, tiling{1, 1};
    // "_WaveSize", "_WaveIntensity", "_WaveSpeed", "_WaveLine": its rows wave, more and more below the line.
    float waveSize = 1, waveIntensity = 0, wavePhase = 0, waveLine = 0;
    // "_Value": only this share is seen, from the left. "_Rotation", "_Center", "_Size", "_Smooth": only a
    // stripe is.
    Vector2 across{1, 0};
    float center = 0, reach = 10, fade = 0;
    // "_BlurStrength", "_ForcusCenter", "_ForcusSize", "_ForcusSmooth":
    // sharp round a place and soft elsewhere.
    float softness = 0;  // halvings of its size
    Vector2 focus{0.5f, 0.5f};
    float focusSize = 0, focusFade = 0;
    // "_ShadowColor", "_ShadowSize", "_ShadowSmooth": dark away from it. "_Contrast", "_Saturation".
    Color shadow = Color::White;
    float shadowSize = 10, shadowFade = 0, contrast = 1, saturation = 1;
};

}  // namespace platform
