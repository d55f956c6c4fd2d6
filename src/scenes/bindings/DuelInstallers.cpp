/*
 * Binds the windows for planning duels, friend battles and raids, and those that show how they
 * ended. Each installer pairs window factories with the services that the windows draw on. The
 * services are cached, so windows opened one after another from the same container work with the
 * same objects.
 */
#include "scenes/bindings/DuelInstallers.h"

#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "screens/diorama/HomeDioramaModule.h"
#include "screens/duel/BattlePlanRoutes.h"
#include "screens/duel/BattleResultScreens.h"
#include "screens/duel/DuelBattleRecoveryWindow.h"
#include "screens/duel/DuelBattleResult.h"
#include "screens/duel/FriendBattleResult.h"
#include "screens/duel/PvpResultDamageReport.h"
#include "screens/duel/RaidResult.h"
#include "screens/duel/WorldMapRaidResult.h"
#include "screens/survey/ClueIcons.h"
#include "screens/survey/HarvestFestivalItemTranslator.h"
#include "screens/worldmap/DungeonStaminaCost.h"
#include "usecases/battles/BattleEndUseCases.h"
#include "usecases/battles/DuelBattlePlanUseCase.h"
#include "usecases/social/EventUseCases.h"

namespace game::scenes {

using namespace screens;

void BattlePlanInstaller::InstallBindings() {
    BindFactory<DuelBattlePlanViewController>();
    BindFactory<DuelBattleRecoveryWindowViewController>();
    BindFactory<FriendBattlePlanViewController>();
    BindFactory<WorldMapRaidSurveyPlanViewController>();
    // This raid result is bound with the plans, together with its use case and remote logic below;
    // BattleResultInstaller binds a different one, RaidResultViewController.
    BindFactory<WorldMapRaidResultViewController>();
    // IfNotBound lets this run beside installers that bind some of the same services, such as
    // RankingUseCase.
    BindWithInterfaces<BattlePlanRoutes, usecases::DuelTicketRecovery, usecases::DuelBattlePlanUseCase,
                       usecases::FormationLocalStorage, usecases::WorldMapRaidSurveyPlanUseCase,
                       usecases::WorldMapRaidResultUseCase, remote::WorldMapRaidResultRemoteLogic,
                       usecases::RankingUseCase, LeagueRankTranslator, ClueIconViewModelCreator,
                       StaminaNotEnoughDialogPlayer>()
        .Cached()
        .IfNotBound();
    // Transient, unlike the services above: each request gets a diorama module of its own, so two
    // users don't share its state.
    BindWithInterfaces<HomeDioramaModule>().Transient();
}

void BattleResultInstaller::InstallBindings() {
    BindFactory<RaidResultViewController>();
    BindFactory<FriendBattleResultViewController>();
    BindFactory<DuelBattleResultViewController>();
    BindFactory<PvpResultDamageReportViewController>();
    // LeagueRankTranslator stands in both installers' lists. Thanks to IfNotBound both can run in
    // one container, in either order, and it is bound once.
    BindWithInterfaces<BattleResultScreens, usecases::PvPRewards, LeagueRankTranslator,
                       HarvestFestivalItemTranslator>()
        .Cached()
        .IfNotBound();
}

}  // namespace game::scenes
