#pragma once

#include "data/records/User.h"
#include "data/user/DataChangeNotifier.h"
#include "platform/container/Inject.h"

namespace game::net {
struct ITimeProvider;
}

// Passes: rewards by level for a period, more of them for those who pay.
namespace game::data {

class MstFundPasses;
class MstFundPassLevels;
class SeasonFundPassManager;
struct FundPass;

// What the player has of each pass. Observers are told at once, and once for all changes during a pause.
class UserFundPasses final : public Object, public PausableDataChangeNotifier {
public:
    using Shared = std::shared_ptr<const UserFundPass>;

    // An empty list stands for none and changes nothing.
    void Set(std::vector<UserFundPass> fundPasses);            // in place of all
    void Update(const std::vector<UserFundPass>& fundPasses);  // of passes that the player has
    void Update(const UserFundPass& fundPass);
    void SetLastMonthRewardReceivable(bool isReceivable) { _isLastMonthRewardReceivable = isReceivable; }

    Shared GetCurrentFundPass(const std::string& passId) const;  // also one that stands in for that pass
    const std::vector<Shared>& GetAll() const { return _userFundPasses; }
    bool IsLastMonthRewardReceivable() const { return _isLastMonthRewardReceivable; }

    bool IsSubscribedDigMileage() const;
    bool IsSubscribedRankUpPass() const;
    bool IsFirstPurchase() const { return GetPassPaymentNum() == 0; }
    int GetPassPaymentNum() const;                               // of all passes, both prices
    std::vector<std::string> GetDigMileageActiveGrades() const;  // "gold" before "silver"
    int GetCurrentDigMileageLevel() const;                       // 0 before the first level
    const FundPass* GetCurrentMstRankUpFundPass() const;

private:
    bool Replace(const UserFundPass& fundPass);

    std::vector<Shared> _userFundPasses;
    bool _isLastMonthRewardReceivable = false;
    Inject<MstFundPasses> _mstFundPasses;
    Inject<MstFundPassLevels> _mstFundPassLevels;
    Inject<SeasonFundPassManager> _season;
};

// Which passes run at the moment. The season's is the dig mileage of the month.
class SeasonFundPassManager final : public Object {
public:
    const FundPass* GetCurrentSeasonFundPass() const;
    UserFundPasses::Shared GetCurrentSeasonUserFundPass() const;
    std::optional<DateTimeOffset> GetCurrentSeasonUserFundPassCalculatedStartAt() const;

    // A pass ends when the player's own record says so, or else the table.
    bool IsCurrentFundPassActive(const FundPass* fundPass) const;
    bool IsCurrentFundPassActive(const FundPass* fundPass, const DateTimeOffset& targetTime) const;

private:
    DateTimeOffset EndOf(const FundPass& fundPass) const;

    Inject<net::ITimeProvider> _timeProvider;
    Inject<UserFundPasses> _userFundPasses;
    Inject<MstFundPasses> _mstFundPasses;
};

}  // namespace game::data
