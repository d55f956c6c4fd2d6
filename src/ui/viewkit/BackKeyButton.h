#pragma once

#include "framework/Platform.h"
#include "platform/widget/Button.h"

namespace game::ui {

// Beside a button: while the button is seen, the back key taps it, even when others keep the key off. For
// what opens in the middle of a story, which lets nobody go back.
class BackKeyButton final : public Component {
public:
    static void AddTo(const Ptr<Button>& button);
    static bool Tap();  // the one that was seen last; false without any

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace game::ui
