/*
 * Builds the player's own card and brings it up to date once newer data has come. ViewDidLoad
 * creates the layout and runs OpenPlayerInfo, which fills the card from the user data at hand,
 * then awaits the diorama and GetInfo and sets the parts that may have changed. Both passes read
 * the shared UserManager through the same small helpers. On leaving, the layout is hidden first,
 * and the diorama and its photo go when the view unloads.
 */
#include "screens/friends/WorldMapPlayerInfo.h"

#include "data/master/EventAccessors.h"
#include "data/rows/EventRows.h"
#include "data/user/PlayerGetters.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserFormations.h"
#include "data/user/UserManager.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/task/CompletionSource.h"
#include "screens/diorama/IHomeDioramaController.h"
#include "screens/routing/PlayerWireFrames.h"
#include "screens/survey/LeagueProgress.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "world/manager/WorldMapManager.h"

namespace game::screens {

// Falls back to a default value when no parameter is held, so callers need no test. The result is
// a copy: one taken before GetInfo doesn't show what GetInfo brings.
static data::UserParameter Parameter() {
    return data::UserManager::GetInstance()->Parameter.value_or(data::UserParameter());
}
static data::UserPictureBookProgress Progress() {
    return data::UserManager::GetInstance()->UserPictureBookProgress.value_or(
        data::UserPictureBookProgress());
}

int WorldMapPlayerInfoViewController::RankIconType() const {
    const auto leagueId = Parameter().RotationPvpRankingIconLeagueId;
    // Without a league the icon type is 0, and the league table isn't asked for an empty id.
    if (leagueId.empty()) return 0;
    return static_cast<int>(
        RankProgressViewModelCreator::ConvertRankIconType(_mstEventLeague->Get(leagueId)));
}
data::IUserStatusUIPresenter::Model WorldMapPlayerInfoViewController::CreateModel() const {
    const auto parameter = Parameter();
    return UILayoutUserStatus::CreatePlayerModel(data::UserDataManager::GetInstance()->UserStatus.Name,
                                                 parameter.ExplorerPower, Progress().CharacterCount,
                                                 Progress().OrnamentCount, parameter.LastDungeonScreenshot,
                                                 parameter.DifficultyLevel, RankIconType());
}
void WorldMapPlayerInfoViewController::UpdatePvPIcon() { _userStatusUI->SetPvpRankingIcon(RankIconType()); }

Task<> WorldMapPlayerInfoViewController::ViewDidLoad() {
    // Comes before OpenPlayerInfo, which asks the manager for a diorama and for its lot position.
    _dioramaManager->Setup();
    _userStatusUI =
        co_await UILayoutUserStatus::Create(View()->GetSceneObject(), _bannerSource, true, ViewToken());
    // Later methods use the layout without a test, so a failed creation has to stop here.
    if (!_userStatusUI) throw InvalidOperationException("The player's card has no layout");
    // Stays off until OpenPlayerInfo has waited for the diorama and the user data, then is turned
    // on just before the photo is shown.
    _userStatusUI->SetDioramaPhotoActive(false);
    RunBlocking(OpenPlayerInfo());
}

Task<> WorldMapPlayerInfoViewController::OpenPlayerInfo() {
    // Kept in a local, so it lives across both awaits and is let go on the early return as well as
    // at the end.
    const auto taps = _tapInterrupter->Interrupt();
    const auto model = CreateModel();
    _userStatusUI->SetPreData(model);
    _userStatusUI->SetBanner(model.LastDungeonScreenshot, world::WorldMapManager::TempShareCapture);
    _userStatusUI->Show(false, {});
    _userStatusUI->SetUserDifficultyLevel(model.DifficultyLevel);
    _userStatusUI->SetOnBack([self = Ptr<WorldMapPlayerInfoViewController>(this)] {
        if (self) AsyncFlow::Run(self->Dismiss());
    });
    _userStatusUI->SetOnChangeFavorite(
        Tapped([this] { return _playerInfoWireFrame->ToFormationTeamList(); }));
    _userStatusUI->SetOnHistory(Tapped(
        [this] { return _playerInfoWireFrame->ToUserLogAdventure(this, _accountGetter->GetUserAccount()); }));
    _userStatusUI->SetChangeFavoriteButtonInteractable(_tutorialFreeTrigger->IsCompleteFreeFormationEnd());

    // Taken before the first await and checked after the last one, so a card that was left
    // meanwhile isn't updated.
    const auto token = ViewToken();
    // Without a favorite formation there is no diorama to wait for: the pointer stays null, the
    // layer step is skipped and the rest runs as usual.
    const auto favorite = _userFormations->GetUserFormationData().FavoriteFormation();
    const auto diorama =
        favorite ? co_await _dioramaManager->CreateDiorama(*favorite) : Ptr<SceneObject>(nullptr);
    if (diorama) SetLayerRecursively(diorama, 10);
    co_await data::UserManager::GetInstance()->GetInfo();
    if (token.IsCancellationRequested()) co_return;
    // Read anew after GetInfo. Only the icon and the two counts are set again; the name, explorer
    // power and difficulty level stay as the first model gave them.
    UpdatePvPIcon();
    _commonUserPropertiesSetter->UpdateAssetsInfo(Parameter());
    _userStatusUI->SetPictureProgressData(Progress().CharacterCount, Progress().OrnamentCount);
    _userStatusUI->SetDioramaPhotoActive(true);
    _photo.Show(_userStatusUI->RenderTexture(), _dioramaManager->GetLotPosition());
    if (_gameUIManager->GlobalMenuUIPresenter) _gameUIManager->GlobalMenuUIPresenter->ToLastSibling();
}

Task<> WorldMapPlayerInfoViewController::ViewWillDisappear(bool animated) {
    CompletionSource<> hidden;
    // Turns the layout's callback into something to await, so the base class goes on only after
    // the layout reports that it is hidden. The lambda holds a copy of the source, and completing
    // that copy has to complete the task awaited below.
    _userStatusUI->Hide(false, [hidden]() mutable { hidden.TrySetResult(); });
    co_await hidden.Task();
    co_await CommonWindow::ViewWillDisappear(animated);
}
void WorldMapPlayerInfoViewController::ViewDidUnload() {
    _dioramaManager->DeleteDiorama();
    _photo.Hide();
    CommonWindow::ViewDidUnload();
}

}  // namespace game::screens
