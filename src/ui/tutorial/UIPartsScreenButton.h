#pragma once

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/widget/Button.h"

namespace game::ui {

// Lies over the whole screen and waits for a touch anywhere. Hidden, it forgets all who listen.
class UIPartsScreenButton final : public Button {
public:
    // From any thread.
    void Show(std::function<void()> onTouch = nullptr);
    void Hide();
    void AddTouchListener(std::function<void()> onTouch);

    // Shown from the first handle on until the last one ends.
    [[nodiscard]] AutoReleaseHandle AutoReleaseShow(std::function<void()> onTouch = nullptr);

private:
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider;
};

}  // namespace game::ui
