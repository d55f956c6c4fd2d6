#pragma once

#include "data/view/MarketplaceModels.h"
#include "screens/windows/CommonWindow.h"

namespace game::usecases {
class MarketplaceMenuUseCase;
}

namespace game::screens {

struct IMarketplaceWireFrame;

// The trades that are open, to choose from.
class MarketplaceMenuViewController final : public CommonWindow {
public:
    struct Args {
        std::string MarketplaceId;  // the one that the player is at
    };
    explicit MarketplaceMenuViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnSelect(data::MarketplaceModel menu);

    const Args _args;
    Inject<usecases::MarketplaceMenuUseCase> _useCase;
    Inject<IMarketplaceWireFrame> _marketplaceWireFrame;
};

}  // namespace game::screens
