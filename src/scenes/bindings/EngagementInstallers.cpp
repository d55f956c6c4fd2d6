#include "scenes/bindings/EngagementInstallers.h"

#include "screens/engagement/DigMileageBeginning.h"
#include "screens/engagement/EngagementDailyReward.h"
#include "screens/engagement/EngagementRoulette.h"
#include "screens/engagement/FundOpener.h"
#include "screens/engagement/RouletteNotifier.h"
#include "screens/engagement/RouletteTotalRewardDetail.h"
#include "screens/windows/PurchaseDialogs.h"
#include "usecases/engagement/EngagementDailyRewardUseCase.h"
#include "usecases/engagement/EngagementRouletteUseCase.h"

namespace game::scenes {

using namespace screens;

void FundPassInstaller::InstallBindings() {
    BindWithInterfaces<usecases::FundPassRewards, PurchaseDialogs, FundOpener>().Cached().IfNotBound();
    BindFactory<DigMileageBeginningViewController>();
    BindFactory<PassConfirmDialogViewController>();
    BindFactory<DigMileageExpiredViewController>();
}

void EngagementInstaller::InstallBindings() {
    Install<FundPassInstaller>();
    BindWithInterfaces<usecases::EngagementDailyRewardUseCase, usecases::RouletteRewardDataUseCase,
                       usecases::RouletteTotalRewardDetailUseCase, usecases::EngagementRouletteUseCase,
                       usecases::RouletteSettingsStorage, EngagementDailyRewardViewModelCreator>()
        .Cached()
        .IfNotBound();
    BindWithInterfaces<EngagementViewOpener, EngagementDailyRewardViewOpener,
                       RouletteTotalRewardDetailViewOpener, UserRouletteUnreadRewardNotifier>()
        .Single();
    BindFactory<EngagementRouletteViewController>();
    BindFactory<EngagementDailyRewardViewController>();
    BindFactory<RouletteTotalRewardDetailViewController>();
}

}  // namespace game::scenes
