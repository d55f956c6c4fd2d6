#pragma once

#include "framework/Platform.h"
#include "platform/content/Asset.h"
#include "platform/record/Fields.h"
#include "platform/ui/Canvas.h"

namespace game::ui {

ENUM(CanvasScaleMode, ConstantPixelSize = 0, ScaleWithScreenSize = 1);

// How all canvases that share it fit the screen.
struct UICanvasProfile final : DataAsset {
    CanvasKind renderMode = CanvasKind::Overlay;
    CanvasScaleMode scaleMode = CanvasScaleMode::ScaleWithScreenSize;
    Vector2 referenceResolution{1080, 1920};
    ScreenMatch screenMatchMode = ScreenMatch::Width;
    FIELDS(UICanvasProfile, renderMode, scaleMode, referenceResolution, screenMatchMode)
};

// Gives the canvas beside it its profile when it is created; without one the canvas stays as it is.
class UICanvasProvisioner final : public Component {
public:
    void Provision(const UICanvasProfile& profile);

protected:
    void OnCreated() override;

private:
    Serialized<std::string> _uICanvasProfile{"uICanvasProfile"};  // its address
};

}  // namespace game::ui
