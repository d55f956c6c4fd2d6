/*
 * Opens the windows and pages that can be reached from the home screen and passes requests for the
 * map on to Home. A typical method has a factory create the screen, presents it over the parent
 * and ends when it is closed; the area list and the trade page end as soon as they are shown.
 * Handles for taps, input and menus are kept in coroutines, so their lifetime decides how long
 * something is blocked or hidden. Shop windows go through ShowShop, while the forms without a
 * parent leave the change to the global menu.
 */
#include "scenes/worldmap/HomeWireFrame.h"

#include "data/records/OtherShip.h"
#include "data/user/PlayerGetters.h"
#include "data/view/MarketplaceModels.h"
#include "framework/async/AsyncFlow.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Factory.h"
#include "scenes/transitions/SceneTransitions.h"
#include "scenes/worldmap/Home.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/account/InviteFriend.h"
#include "screens/duel/BattlePlanRoutes.h"
#include "screens/engagement/DigMileage.h"
#include "screens/events/EventRewardDialog.h"
#include "screens/friends/FriendRequestSuggest.h"
#include "screens/friends/HistoryFriendRecord.h"
#include "screens/friends/WorldMapFriendInfo.h"
#include "screens/friends/WorldMapPlayerInfo.h"
#include "screens/home/CloudGuide.h"
#include "screens/home/RaidDiscovery.h"
#include "screens/loginbonus/LoginBonus.h"
#include "screens/marketplace/MarketplaceListViewController.h"
#include "screens/presents/PresentViewController.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/Windows.h"
#include "screens/settings/OtherMenu.h"
#include "screens/survey/WorldMapSurveyPlanViewController.h"
#include "screens/windows/InformationWindow.h"
#include "screens/windows/StaminaRecoverWindow.h"
#include "screens/worldmap/AreaList.h"
#include "screens/worldmap/StoreReview.h"
#include "screens/worldmap/WorldMapDiscoveryPlayer.h"
#include "ui/common/UILayers.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/PageNavigationController.h"
#include "usecases/shop/Marketplace.h"
#include "world/manager/WorldMapInputController.h"

namespace game::scenes {

// ---- dungeons and players on the map

Task<> HomeWireFrame::ToSurveyPlan(Parent parent, Dungeon dungeonPresenter, Action onBack,
                                   Action onBattleStart) {
    const auto plan = _surveyPlanFactory->Create(
        {{std::move(dungeonPresenter), _worldMapWireFrame, std::move(onBack), std::move(onBattleStart)}});
    {
        // The inner block ends the guard when the plan has been presented. Without it the guard
        // would last through the wait below, for as long as the plan is open.
        const auto taps = _tapGuard->CanvasTapGuard();
        co_await parent->PresentModally(plan, true);
    }
    co_await screens::WaitForUnload(plan);
}
Task<> HomeWireFrame::ToRaidSurveyPlan(Parent parent, Dungeon dungeonPresenter, Action onBack,
                                       Action onBattleStart) {
    // Takes the same four values as the plan above, but the battle plans create and show the
    // screen.
    return _battlePlans->ToRaidSurveyPlan(std::move(parent), {std::move(dungeonPresenter), _worldMapWireFrame,
                                                              std::move(onBack), std::move(onBattleStart)});
}
Task<> HomeWireFrame::ToPlayerInfo(Parent parent) {
    return _windows.ShowAndWait(std::move(parent), _playerInfoFactory->Create());
}
Task<> HomeWireFrame::ToFriendInfo(Parent parent, data::OtherShip otherShip, Action onBack) {
    return _windows.ShowAndWait(std::move(parent),
                                _friendInfoFactory->Create(screens::WorldMapFriendInfoViewController::Args{
                                    std::move(otherShip), {std::move(onBack)}}));
}
Task<> HomeWireFrame::ToWorldMapAreaList(Parent parent) {
    const auto list = _areaListFactory->Create();
    const auto taps = _tapGuard->CanvasTapGuard();
    co_await _windows.Show(parent, list);
    // Not awaited: the caller goes on when the list is there, while the map beneath stays without
    // input until the list is unloaded.
    AsyncFlow::Run(HoldMapUnder(list));
}
// The window is taken by value because this coroutine outlives the method that starts it; a
// reference could point to something already gone.
Task<> HomeWireFrame::HoldMapUnder(screens::Screen window) {
    const auto input = _inputController->DisableInput();
    co_await screens::WaitForUnload(std::move(window));
}
Task<> HomeWireFrame::ToWarpPoint(std::function<Task<>()> warpAction) {
    const auto page = co_await _home->CreateTransition(DescribedType<MovePageMaskTransition>());
    co_await page->OnTransition_Begin(_home);
    // The failure is caught rather than thrown at once, as the mask is already up. It is taken
    // down in either case, and only then is the failure passed to the caller.
    const auto failure = co_await wait::Outcome(warpAction());
    // After a failed warp the camera's opening movement is left out.
    if (!failure) _home->InitialWipe();
    co_await page->OnTransition_End(_home);
    page->OnTransition_Destroy(*_home);
    if (failure) std::rethrow_exception(failure);
}
Task<> HomeWireFrame::ToRaidDiscoveryDialog(Parent parent, std::string areaId) {
    return _windows.ShowAndWait(std::move(parent), _raidDiscoveryFactory->Create({std::move(areaId)}));
}
Task<> HomeWireFrame::ToRaidResult(Parent parent) { return _battlePlans->ToRaidResult(std::move(parent)); }
Task<screens::CloudGuideParam> HomeWireFrame::ToCloudGuide(Parent parent, screens::CheckBoxWindowModel model,
                                                           CancellationToken token) {
    const auto guide = _cloudGuideFactory->Create({std::move(model)});
    co_await wait::WithToken(screens::PresentAndWait(parent, guide), token);
    // The guide is held here beyond its closing, since the player's choice is read from it
    // afterwards.
    co_return guide->Param;
}
Task<> HomeWireFrame::ToPlayDiscovery(std::shared_ptr<data::UserDungeon> userDungeon,
                                      Action onCompletePreLoad) {
    // The map takes no input from the start of loading to the end of the playing. The handle
    // returns it also when one of the two throws.
    const auto input = _inputController->DisableInput();
    const auto player = _discoveryPlayerFactory->Create();
    co_await player->PreDoLoad(std::move(userDungeon), _home->GetCancellationToken());
    // Called between loading and playing, so the caller can clear the screen when the discovery is
    // ready. It may be empty.
    if (onCompletePreLoad) onCompletePreLoad();
    co_await player->PlayDiscovery();
}

// ---- friends

Task<> HomeWireFrame::ToFriendRecord(Parent parent, bool isOpenInvite) {
    return screens::PresentAndWait(
        parent, _friendRecordFactory->Create({_accountGetter->GetUserAccount().PlayerCode, isOpenInvite}));
}
Task<> HomeWireFrame::ToInviteFriend(Parent parent) {
    return screens::PresentAndWait(parent, _inviteFriendFactory->Create({.IsFromHistoryRecord = false}));
}
Task<> HomeWireFrame::ToFriendRequestSuggest(Parent parent, std::string userId, std::string userName) {
    // Held until the window has closed, so the map beneath doesn't react in the meantime.
    const auto input = _inputController->DisableInput();
    co_await screens::PresentAndWait(
        parent, _friendRequestSuggestFactory->Create({std::move(userId), std::move(userName)}));
}

// ---- menus

Task<> HomeWireFrame::ToInformation(Parent parent) {
    const auto taps = _tapGuard->CanvasTapGuard();
    co_await screens::PresentAndWait(parent, _informationFactory->Create());
}
Task<> HomeWireFrame::ToPresent(Parent parent) {
    // The request is sent before the screen is created, so the first page can load while the
    // window is still opening. It hangs on the parent's token, not on that of the new window.
    auto firstPage = remote::PresentListHandler::CreateAndStartPost({}, parent->ViewToken());
    return screens::PresentAndWait(parent, _presentFactory->Create({std::move(firstPage)}));
}
Task<> HomeWireFrame::ToSetting(Parent parent) {
    return screens::PresentAndWait(parent, _otherMenuFactory->Create());
}
Task<> HomeWireFrame::ToDigMileage(Parent parent) {
    return screens::PresentAndWait(parent, _digMileageFactory->Create());
}
Task<> HomeWireFrame::ToEventRewardDialog(Parent parent) {
    return screens::PresentAndWait(parent, _eventRewardFactory->Create());
}
Task<> HomeWireFrame::ToLoginBonus(Parent parent, std::function<void(int)> onClose) {
    return screens::PresentAndWait(parent, _loginBonusFactory->Create({std::move(onClose)}));
}
Task<> HomeWireFrame::ToStaminaRecover(Parent parent, CancellationToken token, bool isLackOfStamina) {
    return screens::PresentAndWait(parent, _staminaRecoverFactory->Create({isLackOfStamina}));
}
Task<> HomeWireFrame::ToStoreReview(Parent parent, CancellationToken token) {
    return screens::PresentAndWait(parent, _storeReviewFactory->Create());
}
Task<> HomeWireFrame::ToPictureBookCharacterList(Parent parent) {
    return _globalMenuWireFrame->ToPictureBook();
}

// ---- the shop

Task<> HomeWireFrame::ToShop(std::optional<data::MarketplaceModel> marketplace) {
    // The guard lasts until the global menu's task has ended, which keeps a second tap from asking
    // for the shop again.
    const auto taps = _tapGuard->CanvasTapGuard();
    co_await _globalMenuWireFrame->ToShop(std::move(marketplace));
}
// Shows the shop as a window over the home screen, opened for this item; the form above goes
// through the global menu instead.
Task<> HomeWireFrame::ToShop(Parent parent, data::UserMarketplaceItemModel item, bool isSwitchWindow) {
    return ShowShop(
        std::move(parent),
        _marketplaceFactory->Create({.UserMarketplaceItemModel = std::move(item), .IsFromHome = true}),
        isSwitchWindow);
}
Task<> HomeWireFrame::ToLimitedShop() {
    const auto taps = _tapGuard->CanvasTapGuard();
    co_await _globalMenuWireFrame->ToLimitedShop();
}
// The same window as for an item, but directed to the event's part of the shop.
Task<> HomeWireFrame::ToLimitedShop(Parent parent, bool isSwitchWindow) {
    return ShowShop(std::move(parent), _marketplaceFactory->Create({.IsFromHome = true, .IsToEvent = true}),
                    isSwitchWindow);
}
// The handle is a parameter and so lives in this coroutine. Letting go of it brings the menus
// back, which must not happen before the screen is unloaded.
static Task<> HoldUntilUnload(AutoReleaseHandle handle, screens::Screen screen) {
    co_await screens::WaitForUnload(screen);
    handle.reset();
}
// It ends when the page is there: from then on the footer leads away.
Task<> HomeWireFrame::ToTrade(CancellationToken token) {
    // Not const, as it is moved into HoldUntilUnload below. If the push throws before that, the
    // handle ends here and the menus come back.
    auto menus = HideMenus();
    const auto trade = _marketplaceFactory->Create(
        {.MarketplaceModel = _marketplaceGetter->GetTradeMenu(), .IsFromHome = true});
    // A page in Home's own navigation, not a window over a parent, which is why no parent is
    // needed.
    co_await _home->PageNavigationController()->Push(trade, true);
    AsyncFlow::Run(HoldUntilUnload(std::move(menus), trade));
}
Task<> HomeWireFrame::ToTrade(Parent parent, std::string tradeId, bool isSwitchWindow) {
    return ShowShop(std::move(parent),
                    _marketplaceFactory->Create(
                        {.MarketplaceModel = _marketplaceGetter->GetTradeMenu(tradeId), .IsFromHome = true}),
                    isSwitchWindow);
}

Task<> HomeWireFrame::ShowShop(Parent parent, screens::Screen shop, bool isSwitchWindow) {
    // Held by name until the wait is over. As an unnamed temporary it would end with this line,
    // and the menus would return while the shop is open.
    const auto menus = HideMenus();
    co_await _windows.ShowAndWait(parent, shop, screens::WindowPlace::Post, isSwitchWindow);
}
// The shop has a header of its own, but keeps the footer. All are there again with the handle's end.
AutoReleaseHandle HomeWireFrame::HideMenus() {
    const auto ui = ui::GameUIManager::GetInstance();
    if (ui->CmnHeaderUIPresenter) AsyncFlow::Run(ui->CmnHeaderUIPresenter->Hide(false));
    if (ui->BtnMenuUIPresenter) ui->BtnMenuUIPresenter->Hide(false);
    // The footer is moved to the end of its siblings, so that it isn't covered and can still be
    // used.
    if (ui->GlobalMenuUIPresenter) ui->GlobalMenuUIPresenter->ToLastSibling();
    // Runs when the handle ends, perhaps long afterwards, so the manager and its presenters are
    // tested afresh. A scene may have taken its presenter back by then, as GlobalMenu does with
    // the footer. The footer wasn't hidden and needs nothing here.
    return OnRelease([ui] {
        if (!ui) return;
        if (ui->CmnHeaderUIPresenter) ui->CmnHeaderUIPresenter->Show();
        if (ui->BtnMenuUIPresenter) ui->BtnMenuUIPresenter->Show(false);
    });
}

// ---- the map itself

Task<> HomeWireFrame::GetAndUpdateWorldView() { return _home->GetAndUpdateWorldView(); }
Task<> HomeWireFrame::GetAndUpdateOtherShips() { return _home->GetAndUpdateOtherShips(); }
// Like its neighbours it just passes the call on: the map's state belongs to Home, and this class
// keeps none of it.
void HomeWireFrame::SetUpWorldMapIndicatorUI() { _home->SetUpWorldMapIndicatorUI(); }
Task<> HomeWireFrame::PlayDiscoveryIfInGameResultExists(Parent parent) {
    return _home->PlayDiscoveryIfInGameResultExists(std::move(parent));
}
// Closes the windows over Home's page; the page itself isn't dismissed by this call.
void HomeWireFrame::CloseAllModal() { _home->PageNavigationController()->DismissModalAll(); }
// Sends a notice to the root scene and returns an empty task. Awaiting it doesn't mean that the
// title has been reached.
Task<> HomeWireFrame::ToTitle() {
    ui::GameUIManager::Base()->ClearCancel();
    GameSceneManager::NotifyRootScene(SceneNotificationType::Custom, {SceneCustom_ToTitle{}});
    return {};
}
// Takes the running transition away from Home, so that the caller can decide when it ends.
// EndCurrentTransition is the way to give it back.
Ptr<ISceneTransition> HomeWireFrame::AbandonCurrentTransition() { return _home->AbandonCurrentTransition(); }
Task<> HomeWireFrame::EndCurrentTransition(Ptr<ISceneTransition> transition) {
    // Home ends the transition it holds, so the one handed in has to be set first.
    _home->SetCurrentTransition(std::move(transition));
    co_await _home->EndCurrentTransition();
}

}  // namespace game::scenes
