#pragma once

#include "data/view/MarketplaceModels.h"
#include "screens/windows/CommonWindow.h"

namespace game::usecases {
class MarketplaceInventoryObtainConfirmUseCase;
}

namespace game::screens {

struct ICommonWireFrame;

// Whether the player wants to pay for more room.
class MarketplaceInventoryObtainConfirmViewController final : public CommonWindow {
public:
    struct Args {
        data::EnumPurchaseInventoryType PurchaseInventoryType{};
        data::UserMarketplaceItemModel MarketplaceItemModel;
    };
    explicit MarketplaceInventoryObtainConfirmViewController(Args args) : _args(std::move(args)) {}

    bool IsOk = false;

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnTapPurchase();
    Task<> ShowLaw();

    const Args _args;
    Inject<usecases::MarketplaceInventoryObtainConfirmUseCase> _useCase;
    Inject<ICommonWireFrame> _commonWireFrame;
};

}  // namespace game::screens
