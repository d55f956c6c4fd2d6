#pragma once

#include "framework/Platform.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Canvas.h"

namespace game::ui {

// Keeps all of the design in the view of the camera beside it, whatever the shape of the screen.
class StableAspect final : public Component {
public:
    void SetCanvasScaler(Ptr<CanvasScaler> canvasScaler) { _canvasScaler = std::move(canvasScaler); }

protected:
    void OnStarted() override { Adjust(); }
    void OnUpdate() override { Adjust(); }

private:
    void Adjust();

    Serialized<CanvasScaler> _canvasScaler{"canvasScaler", Optional};
    Serialized<float> _width{"width", 1080.0f}, _height{"height", 1920.0f};
    Serialized<float> _pixelPerUnit{"pixelPerUnit", 100.0f};
    Vector2 _lastResolution;
    std::optional<ScreenMatch> _matchWidthOrHeightOriginal;  // as designed
};

}  // namespace game::ui
