#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::usecases {
class StoreReviewUseCase;
}

namespace game::screens {

// Asks for a review of the game. The store's own dialog lies over it meanwhile.
class StoreReviewViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> Review();

    Inject<usecases::StoreReviewUseCase> _useCase;
};

}  // namespace game::screens
