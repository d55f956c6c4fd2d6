/*
 * Binds the menus and dialogs around settings, friends, the title screen and the data link. Most
 * installers here register a factory for each window and bind the use cases beside them. The data
 * link alone is a page, with an inner installer that first runs the platform login's installer and
 * then adds its own steps. Services wanted by several installers are bound with IfNotBound, so
 * that these can be combined in one container.
 */
#include "scenes/bindings/SettingInstallers.h"

#include "remote/social/InviteRemoteLogic.h"
#include "scenes/bindings/TitleInstallers.h"
#include "scenes/routing/FriendRecordWireFrames.h"
#include "screens/account/DataLink.h"
#include "screens/account/FriendApply.h"
#include "screens/account/InviteFriend.h"
#include "screens/account/PlatformLogin.h"
#include "screens/account/TitleMenu.h"
#include "screens/account/UserDelete.h"
#include "screens/settings/AgeSetting.h"
#include "screens/settings/AgeSettingViewOpener.h"
#include "screens/settings/Diamonds.h"
#include "screens/settings/GameSetting.h"
#include "screens/settings/LanguageSetting.h"
#include "screens/settings/OtherMenu.h"
#include "screens/settings/OtherTopMenuWireFrame.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "usecases/login/InviteUseCases.h"
#include "usecases/login/LoginSequencer.h"
#include "usecases/login/TitleUseCases.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/social/FriendUseCases.h"

namespace game::scenes {

using namespace screens;

void OtherMenuInstaller::InstallBindings() {
    Bind<OtherTopMenuWireFrame>().Single();
    BindFactory<OtherMenuViewController>();
    BindFactory<OthersViewController>();
    BindFactory<GameSettingViewController>();
    BindFactory<LanguageSettingViewController>();
    BindFactory<LanguageConfirmViewController>();
    BindFactory<AgeDialogViewController>();
    BindFactory<PossessDiamondViewController>();
    BindFactory<PaidProductViewController>();
}

void CommonSettingInstaller::InstallBindings() {
    // The opener may already come from elsewhere and is then kept. The use cases here have no such
    // condition, so this installer should run once for a container.
    BindWithInterfaces<AgeSettingViewOpener>().Single().IfNotBound();
    Bind<usecases::AgeConfirmUseCase>().Single();
    BindFactory<AgeSettingViewController>();
    BindFactory<AgeConfirmViewController>();
    Bind<usecases::RulesUseCase>().Single();
    BindFactory<RulesViewController>();
}

void FriendWindowInstaller::InstallBindings() {
    Bind<usecases::InviteFriendUseCase>().Cached();
    Bind<usecases::FriendApplyUseCase>().Cached();
    Bind<remote::InviteFriendRemoteLogic>().Cached().IfNotBound();
    // Bound on condition, like the remote logic above it, while the two use cases belong to this
    // installer.
    BindWithInterfaces<HistoryFriendRecordWireFrame>().Single().IfNotBound();
    BindFactory<InviteFriendViewController>();
    BindFactory<FriendApplyViewController>();
}

void TitleMenuInstaller::InstallBindings() {
    // DataLinkPageInstaller binds the sequencer and the analyzer in the same way, so whichever
    // installer comes first in a container provides them.
    Bind<usecases::LoginSequencer>().Single().IfNotBound();
    BindWithInterfaces<services::MenuAnalyzer>().Cached().IfNotBound();
    BindFactory<TitleMenuViewController>();
    // OtherMenuInstaller registers this factory as well, so the settings can be opened from either
    // menu without installing the other.
    BindFactory<GameSettingViewController>();
    BindFactory<UserDeleteViewController>();
    BindFactory<UserDeleteConfirmViewController>();
}

void DataLinkInstaller::InstallBindings() {
    // The page itself is the empty top view controller; the visible steps are the windows whose
    // factories its installer registers.
    BindPageFactory<EmptyTopViewController, DataLinkPageInstaller>();
}

void DataLinkPageInstaller::InstallBindings() {
    using namespace usecases;
    // Goes first, so that the conditional bindings below see what it has bound. Run after them, it
    // could add a second sequencer or analyzer to theirs.
    Install<PlatformLoginSequenceInstaller>();
    Bind<LoginSequencer>().Single().IfNotBound();
    BindWithInterfaces<services::MenuAnalyzer>().Cached().IfNotBound();
    // One instance of each use case serves the whole page, so the windows for entering an id,
    // searching and confirming can work on the same state.
    BindWithInterfaces<PasswordSettingUseCase, IdInputUseCase, SearchResultUseCase,
                       DataReleaseConfirmUseCase>()
        .Single();
    // Code on this page asks for the interface, and this line settles which wire frame it gets.
    Bind<IPlatformLoginWireFrame, PlatformLoginWireFrame>().Single();
    BindWithInterfaces<EmptyTopViewController>().Single();
    BindFactory<AboutPlayDataLinkViewController>();
    BindFactory<DataLinkListViewController>();
    BindFactory<IdInputViewController>();
    BindFactory<PasswordSettingViewController>();
    BindFactory<PasswordSettingCompleteViewController>();
    BindFactory<SearchResultViewController>();
    BindFactory<DataReleaseConfirmViewController>();
    BindFactory<DataLinkFailedViewController>();
}

}  // namespace game::scenes
