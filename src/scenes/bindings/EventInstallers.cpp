#include "scenes/bindings/EventInstallers.h"

#include "screens/events/DuelBattlePortalViewController.h"
#include "screens/events/EventPortalTranslator.h"
#include "screens/events/EventPortalWireFrame.h"
#include "screens/events/EventRewardDialog.h"
#include "screens/events/EventSummaryCloseDialog.h"
#include "screens/events/HarvestFestivalBonusCharaWindow.h"
#include "screens/events/HarvestFestivalPortalViewController.h"
#include "screens/events/InformationEventListWindow.h"
#include "screens/events/RaidPortalViewController.h"
#include "screens/survey/LeagueRankTranslator.h"
#include "usecases/social/EventUseCases.h"

namespace game::scenes {

using namespace screens;

void EventPortalInstaller::InstallBindings() {
    BindFactory<RaidPortalViewController>();
    BindFactory<DuelBattlePortalViewController>();
    BindFactory<HarvestFestivalPortalViewController>();
    BindFactory<HarvestFestivalBonusCharaWindowViewController>();
    BindFactory<RankingViewController>();
    BindFactory<EventRewardListViewController>();
    BindWithInterfaces<EventPortalWireFrame, EventPortalTranslator, LeagueRankTranslator,
                       usecases::HarvestFestivalPortalUseCase>()
        .Cached()
        .IfNotBound();
}

void EventNoticeInstaller::InstallBindings() {
    Bind<usecases::EventRewardDialogUseCase>().Cached();
    BindFactory<EventRewardDialogViewController>();
    BindFactory<EventSummaryCloseDialogViewController>();
    BindFactory<InformationEventListWindowViewController>();
    Bind<InformationWindowWireFrame>().Cached();
}

}  // namespace game::scenes
