#include "screens/quickdig/QuickDig.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/settings/AgeUseCases.h"

namespace game::screens {
namespace {

using usecases::QuickDigStatusResult;

class QuickDigPlan : public usecases::UseCaseStage {
protected:
    QuickDigPlan() { Bind<QuickDigViewModelCreator, usecases::PaymentDisableChecker>(); }
    // What can be tapped and what is offered, in capitals where it isn't grey.
    std::string Shown(const QuickDigStatusResult& status) {
        const auto plan = Get<QuickDigViewModelCreator>()->CreateQuickDigViewModel(status);
        std::string text;
        if (plan.CanClickStaminaButton) text += plan.CanExecuteWithStamina ? "STAMINA " : "stamina ";
        if (plan.ShowAdControls) text += plan.CanExecuteWithAd ? "AD " : "ad ";
        if (plan.ShowMonthlyPassBanner) text += "pass ";
        EXPECT_NE(plan.ShowMonthlyPassBanner, plan.CenterIllustration);
        return text;
    }
};

TEST_F(QuickDigPlan, OffersWhatThePlayerCanPayWith) {
    const QuickDigStatusResult fresh{.RemainingFreeCount = 5,
                                     .RemainingAdCount = 3,
                                     .CanExecuteWithStamina = true,
                                     .CanExecuteWithAd = true};
    EXPECT_EQ(Shown(fresh), "STAMINA AD pass ");

    auto usedUp = fresh;
    usedUp.RemainingFreeCount = usedUp.RemainingAdCount = 0;
    usedUp.CanExecuteWithStamina = usedUp.CanExecuteWithAd = false;
    EXPECT_EQ(Shown(usedUp), "stamina pass ") << "a tap tells why";

    for (const auto pass :
         {&QuickDigStatusResult::IsMonthlyPassActive, &QuickDigStatusResult::IsOldMonthlyPassActive}) {
        auto owner = fresh;
        owner.*pass = true;
        EXPECT_EQ(Shown(owner), "STAMINA AD ");
    }
    data::Master<data::ConstMasterData>().SetAll(
        {{.Key = "PAYMENT_DISABLE_DATE", .Value = "2025-01-01T00:00:00Z"}});
    EXPECT_EQ(Shown(fresh), "STAMINA AD ") << "nothing is sold any more";
}

}  // namespace
}  // namespace game::screens
