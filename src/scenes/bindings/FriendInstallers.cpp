#include "scenes/bindings/FriendInstallers.h"

#include "remote/social/FriendRemoteLogic.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "scenes/routing/FriendRecordWireFrames.h"
#include "scenes/routing/PlayerWireFrames.h"
#include "screens/friends/HistoryFriendRecord.h"
#include "screens/friends/LogAdventureButtons.h"
#include "screens/friends/WorldMapFriendInfo.h"
#include "screens/friends/WorldMapPlayerInfo.h"
#include "usecases/social/FriendUseCases.h"

namespace game::scenes {

using namespace screens;

void LogAdventureInstaller::InstallBindings() {
    BindInstance(_args->FriendInfo());
    BindWithInterfaces<LogAdventureViewController, LogAdventurePresenter, ActionLogLoadingControl,
                       LogAdventureViewModelCreator, AlreadyDiscoveryChecker, LogAdventureUpdateDialogCreator,
                       LogAdventureShareButtonPresenter, LogAdventureRememberButtonPresenter,
                       usecases::LogAdventureUseCase>()
        .Single();
    BindWithInterfaces<remote::ActionLogRemoteLogic, remote::ManualShareRemoteLogic>().Single().IfNotBound();
}

void PlayerInfoInstaller::InstallBindings() {
    BindPageFactory<LogAdventureViewController, LogAdventureInstaller>();
    BindFactory<WorldMapFriendInfoViewController>();
    BindFactory<WorldMapPlayerInfoViewController>();
    BindWithInterfaces<FriendInfoWireFrame, PlayerInfoWireFrame, WorldMapFriendInfoFriendshipPlayer,
                       usecases::WorldMapFriendInfoUseCase, HistoryFriendRecordWireFrame,
                       remote::FriendRemoteLogic>()
        .Cached()
        .IfNotBound();
}

void FriendRecordInstaller::InstallBindings() {
    BindWithInterfaces<usecases::HistoryFriendRecordUseCase, HistoryFriendRecordFriendshipPlayer,
                       HistoryFriendRecordWireFrame, remote::FriendRemoteLogic>()
        .Cached()
        .IfNotBound();
    BindFactory<HistoryFriendRecordViewController>();
}

}  // namespace game::scenes
