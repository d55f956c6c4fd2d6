/*
 * Holds the measures and options of a debug panel. SetMeasures replaces all measures together and
 * raises a flag, which TakeUpdateSkin hands out and lowers in one step; the public options are
 * plain fields and raise nothing.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/math/Rect.h"
#include "platform/scene/Component.h"

namespace game::ui {

class CameraRange final : public Component {};  // marks an object

enum class ButtonPositionType { LeftTop = 0, RightTop = 1, LeftBottom = 2, RightBottom = 3 };

// The measures of a panel for developers; whoever draws it makes its look anew
// after a change of the upper ones.
class DebugStyle {
public:
    static constexpr float DEFAULT_BASE_SCREEN_HEIGHT = 854;
    static constexpr float DEFAULT_BASE_FONT_SIZE = 13;

    struct Measures {
        float BaseScreenHeight = DEFAULT_BASE_SCREEN_HEIGHT;
        float BaseFontSize = DEFAULT_BASE_FONT_SIZE;
        bool FixedAspectRatio = false;
        Vector2 AspectRatio{9, 16};
        Vector2 VerticalPadding, HorizontalPadding;
    };
    const Measures& GetMeasures() const { return _measures; }
    void SetMeasures(const Measures& measures) {
        _measures = measures;
        _updateSkin = true;
    }
    // Asking uses the answer up: several changes before the call give one true, and the next call
    // gives false.
    bool TakeUpdateSkin() { return std::exchange(_updateSkin, false); }

    bool ShowOpenButton = true, ShowCloseButton = true;
    float TouchScrollMultiplier = 8;
    ui::ButtonPositionType ButtonPositionType = ButtonPositionType::RightBottom;

private:
    Measures _measures;
    // Starts raised, so the first call gives true even if no measures were ever set.
    bool _updateSkin = true;
};

class DebugGameScreen final : public Component {
public:
    DebugStyle& Style() { return _style; }

private:
    DebugStyle _style;
};

}  // namespace game::ui
