#pragma once

#include "framework/async/Cancellation.h"
#include "platform/container/Inject.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
}
namespace game::ui {
class RZUIViewController;
struct ICommonConfirmDialogPlayer;
}  // namespace game::ui

namespace game::screens {

// The price on a button. Below 0 it is what the player lacks, in red.
class DiamondButtonText final : public CancellationComponent {
public:
    void UpdateText(int64_t diamond, int64_t limitDiamond);

private:
    Serialized<Label> _coninueButtonText{"coninueButtonText"};
};

// Tells the player that he has too few diamonds.
class DiamondDialog final : public Object {
public:
    // True when he wants to go to the shop.
    Task<bool> ShowNotEnoughDiamondDialog(Ptr<ui::RZUIViewController> parent, std::string message);

private:
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

}  // namespace game::screens
