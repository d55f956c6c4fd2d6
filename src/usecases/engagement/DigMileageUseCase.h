#pragma once

#include "data/rows/ProgressionRows.h"
#include "data/user/UserFundPasses.h"
#include "net/storage/LocalDataSaveAndLoader.h"
#include "usecases/engagement/FundPassRewards.h"

namespace game::data {
class MstConst;
}

namespace game::usecases {

// The pass of the month, for which surveys earn points.
class DigMileageUseCase final : public Object {
public:
    const data::FundPass* GetCurrentDigMileagePass() const;
    data::UserFundPasses::Shared GetCurrentUserDigMileagePass() const;
    bool IsNormalPassActive() const;
    bool IsExtraPassActive() const;
    int GetCurrentPoint() const;

    // The pass as it is then, for the caller to store; none when it can't be bought at the moment.
    Task<std::optional<data::UserFundPass>> Obtain(std::string fundPassId, std::string productId,
                                                   data::EnumFundPassRewardType rewardType,
                                                   CancellationToken token);
    Task<FundPassRewards::Collected> CollectAll(std::string fundPassId, std::vector<std::string> rewards,
                                                std::vector<services::RewardInfo> rewardInfos,
                                                CancellationToken token);

private:
    Inject<data::SeasonFundPassManager> _season;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<FundPassRewards> _fundPassRewards;
    Inject<services::IFundPassAnalyzer> _fundPassAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
};

// The last month whose beginning was announced.
struct DigMileageBeginningDate {
    int Year = DateTime::UtcNow().Year();
    int Month = DateTime::UtcNow().Month();
    FIELDS(DigMileageBeginningDate, Year, Month)
};
using DigMileageBeginningDateLocalStorage = net::LocalDataSaveAndLoader<DigMileageBeginningDate>;

class DigMileageDisableChecker final : public Object {
public:
    bool IsDigMileageDisabled() const;  // from a date on that the constants name

private:
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::usecases
