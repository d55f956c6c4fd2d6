#pragma once

#include "screens/engagement/DigMileageReward.h"
#include "screens/missions/RewardWindows.h"
#include "screens/windows/CommonWindow.h"

namespace game::screens {

// Announces the new month's pass with the best of what it gives.
class DigMileageBeginningViewController final : public CommonWindow {
public:
    struct Args {
        int Month = 0;
        std::vector<UIDigMileageRewardViewModel> RecommendRewardList;
    };
    explicit DigMileageBeginningViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> ShowDetail(size_t index);

    const Args _args;
    RewardWindows _rewardWindows;
};

}  // namespace game::screens
