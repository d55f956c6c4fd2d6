#pragma once

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Implements.h"
#include "platform/object/Object.h"

namespace game::ui {

// Blurs what lies behind for as long as the returned handle is held.
struct IUIBlur {
    virtual ~IUIBlur() = default;
    [[nodiscard]] virtual AutoReleaseHandle PlayWorldBlur(bool immediate = false) = 0;
    // The world and the UI canvas.
    [[nodiscard]] virtual AutoReleaseHandle PlayUIBlur(bool immediate = false) = 0;
    // The post canvas as well.
    [[nodiscard]] virtual AutoReleaseHandle PlayUIPostBlur(bool immediate = false) = 0;
    [[nodiscard]] virtual AutoReleaseHandle PlayRadialUIBlur(bool immediate = false) = 0;
};

// For windows without a blur.
class NullUIBlur final : public Object, public Implements<IUIBlur> {
public:
    AutoReleaseHandle PlayWorldBlur(bool) override { return nullptr; }
    AutoReleaseHandle PlayUIBlur(bool) override { return nullptr; }
    AutoReleaseHandle PlayUIPostBlur(bool) override { return nullptr; }
    AutoReleaseHandle PlayRadialUIBlur(bool) override { return nullptr; }
};

}  // namespace game::ui
