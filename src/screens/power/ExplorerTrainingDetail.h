#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::screens {

class ExplorerTrainingDetailViewModelCreator;

// What the explorer's power adds to the player's characters.
class ExplorerTrainingDetailViewController final : public CommonWindow {
public:
    struct Args {
        int64_t PrevReceiveExplorerPowerFundPassLevel = -1;  // whose gain is asked for; all of it without one
        int64_t ReceiveExplorerPowerFundPassLevel = 0;

        bool IsDiff() const { return PrevReceiveExplorerPowerFundPassLevel >= 0; }
    };
    explicit ExplorerTrainingDetailViewController(Args args) : _args(args) {}

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
    Inject<ExplorerTrainingDetailViewModelCreator> _viewModelCreator;
};

}  // namespace game::screens
