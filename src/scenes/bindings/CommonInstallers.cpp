/*
 * Gathers the windows and services used all over the game into one installer, so that a container
 * gets them with a single Install. Windows are bound as factories and made when someone opens
 * them, while the services behind them are singles, shared by whoever asks. Settings, gacha
 * details and the marketplace list come from installers of their own, which are run from here.
 */
#include "scenes/bindings/CommonInstallers.h"

#include "net/storage/LocalDataSaveAndLoader.h"
#include "scenes/bindings/GachaInstallers.h"
#include "scenes/bindings/MarketplaceInstallers.h"
#include "scenes/bindings/SettingInstallers.h"
#include "scenes/routing/CommonWireFrame.h"
#include "scenes/routing/StatusDetailPlayer.h"
#include "screens/battle/DiamondDialog.h"
#include "screens/duel/LeagueRankUp.h"
#include "screens/status/StatusDetailViewController.h"
#include "screens/windows/AdSkipGuide.h"
#include "screens/windows/CommonItemDetailWindow.h"
#include "screens/windows/CommonItemObtainWindow.h"
#include "screens/windows/CommonWebViewWindow.h"
#include "screens/windows/DiamondUseWindow.h"
#include "screens/windows/FriendshipRankUpWindow.h"
#include "screens/windows/NewGetDiscoveryPlayer.h"
#include "screens/windows/RankStatusListWindow.h"
#include "screens/worldmap/InventoryLimitDialog.h"
#include "ui/common/CommonPresentReceiver.h"
#include "ui/layouts/StarStampProviders.h"
#include "usecases/common/BatchSelection.h"
#include "usecases/common/Grants.h"
#include "usecases/home/StatusDetailUseCase.h"

namespace game::scenes {

void CommonInstaller::InstallBindings() {
    BindWithInterfaces<CommonWireFrame>().Single();
    InstallWindows();
    Install<CommonSettingInstaller>();
    Install<GachaDetailInstaller>();
    // A container that has already bound its own player or receiver keeps it; to replace one, bind
    // it before this installer runs.
    BindWithInterfaces<StatusDetailPlayer, ui::CommonPresentReceiver>().Single().IfNotBound();
    // Unlike the group above, these are bound without a check, so running this installer twice in
    // one container would bind them twice.
    BindWithInterfaces<usecases::BatchSelectionLocal,
                       net::LocalDataSaveAndLoader<usecases::BatchSelectionModelData>,
                       usecases::ExplorerGetEffectModelCreator, ui::GetStarStampEffectProvider,
                       ui::GetStartStampIconEffectProvider, ui::GetStartStampCharacterEffectProvider>()
        .Single();
}

void CommonInstaller::InstallWindows() {
    using namespace screens;
    // Dialogs and players that other installers may bring too: DiamondDialog, for one, is also
    // bound by the pages after a defeat. IfNotBound makes the first binding count.
    BindWithInterfaces<DiamondDialog, NewGetDiscoveryPlayer, PresentDrawWarningDialogPlayer,
                       usecases::StatusDetailUseCase>()
        .Single()
        .IfNotBound();
    // A new window that should open from anywhere needs its factory in this list.
    BindFactory<StatusDetailViewController>();
    BindFactory<RankStatusListViewController>();
    BindFactory<CommonItemDetailWindowViewController>();
    BindFactory<CommonItemObtainWindowViewController>();
    BindFactory<FriendshipRankUpViewController>();
    BindFactory<LeagueRankUpViewController>();
    BindFactory<CommonWebViewViewController>();
    BindFactory<DiamondUseWindowViewController>();
    BindFactory<InventoryLimitDialogViewController>();
    BindFactory<AdSkipGuideViewController>();
    Install<MarketplaceListPageFactoryInstaller>();
}

}  // namespace game::scenes
