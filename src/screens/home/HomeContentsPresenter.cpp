#include "screens/home/HomeContentsPresenter.h"

#include "data/master/GameDay.h"
#include "data/records/UserDungeon.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserFundPasses.h"
#include "data/view/MarketplaceModels.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "remote/social/EventRemoteLogic.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/GuideMissionActions.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/UILayoutHomeContents.h"
#include "screens/routing/IHomeViewWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/CommonUIProvider.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/engagement/DigMileageUseCase.h"
#include "usecases/home/HomeUseCase.h"
#include "usecases/shop/Marketplace.h"
#include "usecases/social/EventUseCases.h"

namespace game::screens {

CancellationToken HomeContentsPresenter::ViewToken() const { return _viewController->ViewToken(); }

void HomeContentsPresenter::Run(Task<> task) {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
// Where the server isn't asked, a game that stays open would show what the player was told yesterday.
void HomeContentsPresenter::RunToday(std::function<Task<>()> open) {
    Run(_day->IsOver() ? TellOfNewDay() : open());
}
Task<> HomeContentsPresenter::TellOfNewDay() {
    ui::PlaySystemSe("sys_pop_open");
    co_await _dialogs->PlayConfirmDialogAsync(_viewController, Localization::Get("dlg_change_date"));
    AsyncFlow::Run(_homeWireFrame->ToTitle());
}
Task<> HomeContentsPresenter::AndUpdateBadges(Task<> opened) {
    const auto token = ViewToken();
    co_await std::move(opened);
    token.ThrowIfCancellationRequested();
    _viewController->UpdateHomeContentsBadge();
}

void HomeContentsPresenter::OnInitialize() {
    AsyncFlow::Run(SetupDuelBattleButton());
    AsyncFlow::Run(SetupDigMileageVisibility());
}

// Menus

void HomeContentsPresenter::OnOpenInformation() { Run(ReadInformation()); }
Task<> HomeContentsPresenter::ReadInformation() {
    co_await _homeWireFrame->ToInformation(_viewController);
    _homeUseCase->UpdateInformationBadge();
    _viewController->UpdateHomeContentsBadge();
}
void HomeContentsPresenter::OnOpenPresent() { Run(_homeWireFrame->ToPresent(_viewController)); }
void HomeContentsPresenter::OnOpenFriend() { Run(_homeWireFrame->ToFriendRecord(_viewController, false)); }
void HomeContentsPresenter::OnInviteFriend() { Run(_homeWireFrame->ToInviteFriend(_viewController)); }
void HomeContentsPresenter::OnOpenTrade() { Run(_homeWireFrame->ToTrade(ViewToken())); }
void HomeContentsPresenter::OnOpenSetting() { Run(_homeWireFrame->ToSetting(_viewController)); }
void HomeContentsPresenter::OnOpenStaminaRecover() {
    Run(_homeWireFrame->ToStaminaRecover(_viewController, ViewToken(), false));
}
void HomeContentsPresenter::OnOpenWorldMapAreaList() {
    Run(_homeWireFrame->ToWorldMapAreaList(_viewController));
}
void HomeContentsPresenter::OnOpenPictureBookCharacterList() {
    Run(_homeWireFrame->ToPictureBookCharacterList(_viewController));
}
void HomeContentsPresenter::OnOpenQuickDig() { Run(_homeViewWireFrame->ToQuickDigRoot(_viewController)); }

void HomeContentsPresenter::OnOpenRaidDiscovery() {
    const auto raid = _userDungeons->GetPlayableDiscoveryRaidDungeon();
    if (raid && !raid->WorldMapAreaId.empty())
        Run(_homeWireFrame->ToRaidDiscoveryDialog(_viewController, raid->WorldMapAreaId));
}

// While the map moves to an island, or something else opens, the key leads nowhere, as touches do.
void HomeContentsPresenter::OnBackKey() {
    if (!_canvases->IsCanvasGuarded()) AsyncFlow::Run(AskToLeave());
}
Task<> HomeContentsPresenter::AskToLeave() {
    const auto input = _inputBlocker->Block();  // the map would take touches beside the question
    const bool isAgreed = co_await _dialogs->PlayConfirmYesNoDialogAsync(
        _viewController, {}, Localization::Get("dlg_ask_return_to_title"), Localization::Get("cmn_mes_yes"));
    if (isAgreed) AsyncFlow::Run(_homeWireFrame->ToTitle());
}

// The shop

void HomeContentsPresenter::OnOpenShop() { Run(AndUpdateBadges(_homeWireFrame->ToShop(std::nullopt))); }
void HomeContentsPresenter::OnLimitedItem(const std::string& productId) {
    Run(AndUpdateBadges(_homeWireFrame->ToShop(_marketplaceGetter->GetMenuMatchToItem(productId))));
}

// Missions

void HomeContentsPresenter::OnOpenMission() {
    RunToday([this] { return SeeMissions(); });
}
Task<> HomeContentsPresenter::SeeMissions() {
    const auto token = ViewToken();
    co_await _homeViewWireFrame->ToMission(_viewController, EnumMissionTabType::Normal);
    co_await _missions->HandleMissionDisplay(token);
}
void HomeContentsPresenter::OnOpenSevenDayMission() {
    Run(_homeViewWireFrame->ToSevenDayMission(_viewController, ViewToken()));
}
void HomeContentsPresenter::OnCollectMissionReward() { Run(_guideMission->Collect()); }
void HomeContentsPresenter::OnChallengeMission() { Run(_guideMission->Challenge()); }
void HomeContentsPresenter::OnCellIconClick() { Run(_guideMission->ShowReward()); }

// The dig mileage

Task<> HomeContentsPresenter::SetupDigMileageVisibility() {
    co_await wait::Yield();
    if (const auto menu = ui::GameUIManager::GetInstance()->BtnMenuUIPresenter)
        menu->SetDigMileageVisible(!_digMileageDisableChecker->IsDigMileageDisabled());
}

bool HomeContentsPresenter::CanOpenDigMileage() const {
    return !_digMileageDisableChecker->IsDigMileageDisabled() &&
           _seasonFundPass->GetCurrentSeasonFundPass() && _seasonFundPass->GetCurrentSeasonUserFundPass();
}
void HomeContentsPresenter::OnOpenDigMileage() { Run(OpenDigMileage()); }
Task<> HomeContentsPresenter::OpenDigMileage() {
    if (CanOpenDigMileage()) co_return co_await _homeWireFrame->ToDigMileage(_viewController);
    co_await TellOfNewDay();  // the month has changed meanwhile
}

// Events

void HomeContentsPresenter::OnOpenDuelBattle() {
    Run(_homeViewWireFrame->ToDuelBattlePortal(_viewController));
}
void HomeContentsPresenter::OnOpenEngagement() {
    RunToday([this] { return AndUpdateBadges(_homeViewWireFrame->ToEngagement()); });
}

Task<> HomeContentsPresenter::SetupDuelBattleButton() {
    const auto contents = _viewController->Contents();
    contents->SetAreaButtonImageActive(false);
    contents->SetupDuelBattleButton(EnumElementType::Unknown);  // until the season's is known
    const auto portal = _duelBattleHandlers->DuelBattlePortalHandler();
    if (!portal) co_return;
    const auto duel = co_await portal->Get(ViewToken());
    _viewController->SetupDuelBattleButton(duel.ElementType.value_or(EnumElementType::Unknown));
}

}  // namespace game::screens
