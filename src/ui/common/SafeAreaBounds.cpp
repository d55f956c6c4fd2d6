/*
 * Clamps a rectangle's anchors to the safe area, expressed as fractions of the screen. The check
 * runs at every update, but goes on only after the screen or the safe area has changed.
 */
#include "ui/common/SafeAreaBounds.h"

#include "framework/device/PluginInterface.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"

namespace game::ui {

static const ComponentType<SafeAreaBounds> s_safeAreaBounds;

void SafeAreaBounds::Adjust() {
    const Rect safe = PluginInterface::GetSafeArea(SafeAreaFlag::IgnoreOverwrite);
    const Vector2 screen = Screen::Size();
    if (screen == _lastScreen && safe == _lastSafeArea) return;
    _lastScreen = screen;
    _lastSafeArea = safe;

    const auto rectangle = GetComponent<Rectangle>();
    if (!rectangle) return;
    // Clamping starts from the anchors found the first time, not from the current ones, so they
    // move back out when the safe area grows.
    if (!_targetAnchors) _targetAnchors = {rectangle->AnchorMin(), rectangle->AnchorMax()};
    const Vector2 min{safe.x / screen.x, safe.y / screen.y};
    const Vector2 max{safe.Max().x / screen.x, safe.Max().y / screen.y};
    const auto inside = [&](Vector2 anchor) {
        return Vector2{Maths::Clamp(anchor.x, min.x, max.x), Maths::Clamp(anchor.y, min.y, max.y)};
    };
    rectangle->SetAnchors(inside(_targetAnchors->Min), inside(_targetAnchors->Max));
}

}  // namespace game::ui
