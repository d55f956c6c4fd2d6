#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/object/Object.h"

namespace platform {
class Camera;
}

namespace game::ui {

enum class TouchPhase { None = 0, Began = 1, Moved = 2, Ended = 3 };

// A finger, or the mouse.
struct FingerIdInfo {
    enum class IdType { None = 0, Touch = 1, Mouse = 2 };

    IdType Type = IdType::None;
    int Id = 0;

    static const FingerIdInfo Empty;
    bool IsEmpty() const { return Type == IdType::None; }
    bool operator==(const FingerIdInfo&) const = default;
};
inline constexpr FingerIdInfo FingerIdInfo::Empty{};

struct WrappedTouchInfo {
    TouchPhase Phase = TouchPhase::None;
    FingerIdInfo FingerId;
    Vector2 Position;  // pixels from the bottom left
};

// Choices of the player about touches.
enum class LongTapLevel { Long = 0, Default = 1, Short = 2, _Max = 3 };
enum class FlickLevel { Slow = 0, Default = 1, Fast = 2, _Max = 3 };
enum class VPadSize { Small = 0, Default = 1, Large = 2, _Max = 3 };
enum class VPadPosition { Upper = 0, Default = 1, Lower = 2, _Max = 3 };

// The touches of this frame, or the mouse while nothing touches the screen. Of several fingers, the UI
// follows the one that came first until it is lifted.
class InputUtility {
public:
    static void GetTouchInfo(std::vector<WrappedTouchInfo>& list);  // replaces what the list holds

    static bool IsUITouch();
    static bool IsUISingleTouch();
    static int GetUITouchCount();  // fingers only

    static TouchPhase GetUITouch();
    static Vector2 GetUITouchPosition();  // zero without a touch
    static Vector3 GetUITouchWorldPosition(const Ptr<Camera>& camera);
};

}  // namespace game::ui

template <>
struct std::hash<game::ui::FingerIdInfo> {
    size_t operator()(const game::ui::FingerIdInfo& finger) const {
        return std::hash<int>()(static_cast<int>(finger.Type)) ^ std::hash<int>()(finger.Id);
    }
};
