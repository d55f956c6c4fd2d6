#pragma once

#include "framework/Platform.h"
#include "platform/record/Fields.h"
#include "platform/ui/Canvas.h"

namespace game::ui {

// How all canvases of the game fit the screen.
struct UICanvasProfile {
    CanvasKind renderMode = CanvasKind::Overlay;
    Vector2 referenceResolution{1080, 1920};
    ScreenMatch screenMatchMode = ScreenMatch::Width;
    FIELDS(UICanvasProfile, renderMode, referenceResolution, screenMatchMode)
};

// Gives the canvas beside it its profile when it is created.
class UICanvasProvisioner final : public Component {
protected:
    void OnCreated() override;

private:
    Serialized<UICanvasProfile> _uICanvasProfile{"uICanvasProfile"};
};

}  // namespace game::ui
