/*
 * Fits an orthographic camera and a canvas scaler to the screen by comparing the designed
 * height-to-width ratio with the shown one, again after each change of resolution.
 */
#include "ui/common/StableAspect.h"

#include "platform/camera/Camera.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"

namespace game::ui {

static const ComponentType<StableAspect> s_stableAspect;

void StableAspect::Adjust() {
    const Vector2 resolution = Screen::Size();
    if (std::exchange(_lastResolution, resolution) == resolution) return;
    const auto camera = GetComponent<Camera>();
    if (!camera) return;
    if (!_matchWidthOrHeightOriginal && _canvasScaler) _matchWidthOrHeightOriginal = _canvasScaler->Match();

    const float designed = _height / _width, shown = resolution.y / resolution.x;
    const bool isWider = designed > shown;
    // With the defaults the size is 9.6. A 1080 x 2400 screen raises it by 1.25 to 12, which keeps
    // the full width visible.
    camera->SetOrthographicSize(_height * 0.5f / _pixelPerUnit * (isWider ? 1 : shown / designed));
    camera->SetViewport({0, 0, 1, 1});
    if (_canvasScaler) _canvasScaler->SetMatch(isWider ? ScreenMatch::Height : *_matchWidthOrHeightOriginal);
}

}  // namespace game::ui
