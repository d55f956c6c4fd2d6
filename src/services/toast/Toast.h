#pragma once

#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/math/Vector2.h"
#include "platform/object/Implements.h"
#include "platform/record/Enum.h"

// Short messages that appear near an edge of the screen and go by themselves.
namespace game::services {

class ToastContainer;

ENUM(Gravities, Bottom, Center, Left, Right, Top);

struct IToast {
    virtual ~IToast() = default;
    virtual bool IsShown() const = 0;
    virtual std::string ToastId() const = 0;
    virtual void SetGravity(Gravities gravity, Vector2 offset) = 0;  // ignored while it is shown
    virtual void Show() = 0;  // as soon as no other one is on the screen
    virtual void Cancel() = 0;
};

class Toast {
public:
    static constexpr float LengthShort = 1;  // seconds
    static constexpr float LengthLong = 3;

    // To be shown in the same frame, or it goes again.
    static Ptr<IToast> MakeText(std::string_view message, float duration = LengthShort);
    static void CancelAll();
};

}  // namespace game::services
