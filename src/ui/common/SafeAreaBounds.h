#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/ui/Rectangle.h"

namespace game::ui {

// Keeps the anchors of its rectangle within the part of the screen that nothing covers.
class SafeAreaBounds final : public Component {
protected:
    void OnStarted() override { Adjust(); }
    void OnUpdate() override { Adjust(); }

private:
    struct Anchors {
        Vector2 Min, Max;
    };
    void Adjust();

    Rect _lastSafeArea;
    Vector2 _lastScreen;
    std::optional<Anchors> _targetAnchors;  // as designed
};

}  // namespace game::ui
