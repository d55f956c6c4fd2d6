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

void EngagementInstaller::InstallBindings() {
    BindWithInterfaces<usecases::EngagementDailyRewardUseCase, usecases::FundPassRewards,
                       usecases::RouletteRewardDataUseCase, usecases::RouletteTotalRewardDetailUseCase,
                       usecases::EngagementRouletteUseCase, usecases::RouletteSettingsStorage,
                       EngagementDailyRewardViewModelCreator, PurchaseDialogs, FundOpener>()
        .Cached()
        .IfNotBound();
    BindWithInterfaces<EngagementViewOpener, EngagementDailyRewardViewOpener,
                       RouletteTotalRewardDetailViewOpener, UserRouletteUnreadRewardNotifier>()
        .Single();
    BindFactory<EngagementRouletteViewController>();
    BindFactory<EngagementDailyRewardViewController>();
    BindFactory<DigMileageBeginningViewController>();
    BindFactory<PassConfirmDialogViewController>();
    BindFactory<DigMileageExpiredViewController>();
    BindFactory<RouletteTotalRewardDetailViewController>();
}

}  // namespace game::scenes
