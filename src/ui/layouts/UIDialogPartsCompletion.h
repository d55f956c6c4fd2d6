#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
}

namespace game::ui {

// In the dialog at the end of an exchange: the coins that came, and all there are now.
class UIDialogPartsCompletion final : public CancellationComponent {
public:
    static Task<Ptr<UIDialogPartsCompletion>> Create();  // lies nowhere yet
    void Setup(std::string_view obtainCoin, std::string_view afterCoin);

private:
    Serialized<Label> _obtainCoinText{"ObtainCoinText"};
    Serialized<Label> _afterCoinText{"AfterCoinText"};
};

}  // namespace game::ui
