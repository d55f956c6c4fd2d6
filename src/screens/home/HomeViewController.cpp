/*
 * Builds the home screen over the world map and keeps it up to date. Loading creates the header
 * and the buttons side by side, subscribes to the player's data, works out the badges and, once
 * the view delegate's start is over, begins to listen to the map. From then on a data change leads
 * to UpdateBadges, which writes into the shared badge collection and then draws from it, while the
 * frame update drives map input, the delegate and the duel balloon. Header and footer are reached
 * through GameUIManager, and updates for them are dropped while they aren't there. Unloading takes
 * back what loading registered.
 */
#include "screens/home/HomeViewController.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/rows/EventRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "data/user/UserPictureBooks.h"
#include "data/user/UserRouletteList.h"
#include "framework/localization/Localization.h"
#include "platform/camera/Renderer.h"
#include "platform/text/Format.h"
#include "screens/home/UILayoutHomeContents.h"
#include "screens/training/TrainingExplorerBadgeService.h"
#include "ui/common/UILayers.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UILayoutCmnFooter.h"
#include "ui/widgets/UILayoutCmnHeader.h"
#include "usecases/engagement/EngagementBadgeUseCase.h"
#include "usecases/home/HomeUseCase.h"
#include "usecases/home/QuickDigUseCases.h"
#include "usecases/shop/Marketplace.h"
#include "world/manager/WorldMapInputController.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/RotationDuelBattleHeldInfo.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

using ui::GameUIManager;

// Coming and going

Task<> HomeViewController::ViewDidLoad() {
    // The light is injected and not created here, so it's just switched: on here and off again in
    // ViewDidUnload.
    if (_worldLight) _worldLight->GetSceneObject()->SetActive(true);
    // The two run together, so neither may count on what the other makes. Both must be done before
    // UpdateBadges, which would otherwise leave the buttons unmarked.
    co_await wait::All(CreateHeader(), CreateContents());
    // Subscribed before the wait for OnStart, so that data which changes during the start still
    // reaches the badges.
    SubscribeToDataChanges();
    UpdateBadges();
    co_await wait::Yield();
    co_await _viewDelegate->OnStart();
    // Comes last, so that taps on the map don't reach the delegates through this screen before
    // OnStart has finished.
    ListenToMap();
}

Task<> HomeViewController::CreateHeader() {
    const auto header = co_await ui::UILayoutCmnHeader::Create(
        data::UserManager::GetInstance()->Parameter->Money, _mstConst->GetValueLong("DISPLAY_LIMIT_COIN", 0),
        _uiLayerRoot->CanvasRoot());
    header->OnShop = [this] { _contentsDelegate->OnOpenShop(); };
    header->OnStaminaRecover = [this] { _contentsDelegate->OnOpenStaminaRecover(); };
    // The header is created on the UI layer's canvas and not on this view's object, so the view's
    // token has to take it along when the view ends. The check covers a header that went earlier.
    ViewToken().Register([header] {
        if (header) header->Dispose();
    });
    // Must be set before UpdateStamina below, which looks the header up here and would return
    // without showing anything.
    GameUIManager::GetInstance()->CmnHeaderUIPresenter = header;
    _lockRegister->RegisterHeader(header->WholeHeaderLockable(), header->HeaderPlusButtonLockable());
    UpdateStamina(_homeUseCase->GetStaminaInfo());
}

// The buttons wait until the notices at the start have been read.
Task<> HomeViewController::CreateContents() {
    _uiHomeContents =
        co_await UILayoutHomeContents::Create(View()->GetSceneObject(), _contentsDelegate,
                                              data::UserManager::GetInstance()->Parameter->DifficultyLevel);
    // ShipAutoShare finds the buttons through this pointer when it disables them while a quest is
    // being taken.
    GameUIManager::GetInstance()->BtnMenuUIPresenter = _uiHomeContents;
    _uiHomeContents->SetEnableHomeContentsButton(false);
    _lockRegister->RegisterContents(_uiHomeContents->HomeContentsLockableList());
    // Called after the buttons are stored, disabled and registered for locking, because the
    // delegate may ask for Contents() from this call on.
    _contentsDelegate->OnInitialize();
}

void HomeViewController::ListenToMap() {
    _selections->RegisterListener(Ptr<world::IWorldMapSelectListener>(this));
    // Dungeons arrive through this callback and not through OnSelectDungeon, which is empty in
    // this class. Both callbacks hold a bare this, so ViewDidUnload has to clear them before the
    // screen goes.
    _worldMapManager->SetDungeonSelected([this](const auto& dungeon, const auto& onBack) {
        _viewDelegate->OnSelectDungeon(dungeon, onBack, [] {});
    });
    _worldMapManager->EventPortalSelected = [this](std::string id) {
        return _viewDelegate->OnSelectEventPortal(std::move(id));
    };
}

Task<> HomeViewController::ViewDidAppear() {
    // Taken once and kept while the screen disappears and comes back. ViewDidDisappear doesn't
    // release it, ViewDidUnload does.
    if (!_input) _input = _inputController->EnableInput();
    return {};
}
Task<> HomeViewController::ViewDidDisappear() {
    _inputController->AllRestFlagger();
    return {};
}

void HomeViewController::UpdateByFrame() {
    RZUIViewController::UpdateByFrame();
    _inputController->UpdateByFrame();
    // Map input above runs even while the buttons are still loading. The delegate's update and the
    // duel balloon wait for them.
    if (!_uiHomeContents) return;
    _viewDelegate->OnUpdate();
    UpdateDuelBalloon();
}

void HomeViewController::ViewDidUnload() {
    _input = nullptr;
    // The member is emptied before the first Dispose, so a second unload finds nothing left to
    // dispose.
    for (auto& change : std::exchange(_dataChanges, {})) change.Dispose();
    // At the program's end they may have gone first.
    if (_worldLight) _worldLight->GetSceneObject()->SetActive(false);
    if (_selections) _selections->RemoveListener(Ptr<world::IWorldMapSelectListener>(this));
    if (_worldMapManager) {
        _worldMapManager->SetDungeonSelected({});
        _worldMapManager->EventPortalSelected = nullptr;
    }
    RZUIViewController::ViewDidUnload();
    if (const auto ui = GameUIManager::GetInstance(false)) {
        // With the header pointer empty, late calls of UpdateCoin, UpdateDia and UpdateStamina do
        // nothing.
        ui->CmnHeaderUIPresenter = nullptr;
        ui->BtnMenuUIPresenter = nullptr;
    }
    // The delegate hears of it last, when subscriptions, map callbacks and the shared pointers are
    // already gone.
    if (_viewDelegate) _viewDelegate->OnUnLoad();
}

// Badges

void HomeViewController::SubscribeToDataChanges() {
    // The check lets a notification that arrives after the screen has gone pass without effect.
    const auto update = [self = Ptr<HomeViewController>(this)] {
        if (self) self->UpdateBadges();
    };
    // The six sources share one callback, so a change in one of them works out the whole set of
    // badges again.
    _dataChanges = {
        _userCharacters->Subscribe(update), _userOrnaments->Subscribe(update),
        _userItems->Subscribe(update),      _userRouletteList->Subscribe(update),
        _userFundPasses->Subscribe(update), _marketplaceNotifier->NotificationSender().Subscribe(update)};
}

// Sets the badges that can be told from data at hand. Those for information, presents, missions,
// friends, trade, dig mileage, the seven day missions and gacha stay as they are in the
// collection, and the closing call draws them along with the rest.
void HomeViewController::UpdateBadges() {
    _badges->ShopBadge = _marketplaceGetter->ExistsFreeMarketplace();
    _badges->PictureBookBadge = _userPictureBooks->HasBadge();
    const auto training = _trainingExplorerBadgeService->GetTrainingBadgeType();
    // The menu is given the kind of training badge, while the collection keeps just whether there
    // is one. The new kind is in place before UpdateAllBadges refreshes the menu.
    ui::GlobalMenuBadgeManager::ReplaceBadgeObject(ui::GlobalUICategory::Training, training);
    _badges->TrainingBadge = training != ui::TrainingBadgeType::None;
    _badges->ExplorerTrainingBadge = _trainingExplorerBadgeService->CanReceiveExplorerTraining();
    const auto* duel = _mstEventSummaries->GetRotationDuelBattle();
    // Needs both a running duel event and its cost item in the player's hands. Without an event
    // the pointer is null and the test stops before reading it.
    _badges->ArenaBadge = duel && _userItems->HasItem(duel->CostSymbolItemId);
    _badges->EngagementBadge = _engagementBadgeUseCase->ShouldShowEngagementBadge();
    _badges->QuickDigBadge = _quickDigBadgeUseCase->ShouldShowQuickDigBadge();
    UpdateHomeContentsBadge();
}

void HomeViewController::UpdateHomeContentsBadge() {
    // Before CreateContents has stored the buttons, just the global menu is updated, so an early
    // call does no harm.
    if (_uiHomeContents) {
        using Badge = UILayoutHomeContents::Badge;
        _uiHomeContents->SetBadgeActive(Badge::Information, _badges->InformationBadge);
        _uiHomeContents->SetBadgeActive(Badge::Present, _badges->PresentBadge);
        _uiHomeContents->SetBadgeActive(Badge::Mission, _badges->MissionBadge);
        _uiHomeContents->SetBadgeActive(Badge::Friend, _badges->FriendBadge);
        _uiHomeContents->SetBadgeActive(Badge::Trade, _badges->TradeBadge);
        _uiHomeContents->SetDigMileageBalloonActive(_badges->DigMileageBadge);
        _uiHomeContents->SetBadgeActive(Badge::PictureBookCharacterList, _badges->PictureBookBadge);
        _uiHomeContents->SetBadgeActive(Badge::SevenDayMission, _badges->SevenDaysMissionBadge);
        _uiHomeContents->SetArenaButtonBadgeActive(_badges->ArenaBadge);
        _uiHomeContents->SetBadgeActive(Badge::Engagement, _badges->EngagementBadge);
        _uiHomeContents->SetBadgeActive(Badge::QuickDig, _badges->QuickDigBadge);
    }
    ui::GlobalMenuBadgeManager::UpdateAllBadges(_badges->ExplorerTrainingBadge, _badges->GachaBadge,
                                                _badges->ShopBadge, _badges->TrainingBadge);
}

// Header and footer

void HomeViewController::UpdateStamina(const usecases::StaminaModel& stamina) {
    const auto header = GameUIManager::GetInstance()->CmnHeaderUIPresenter;
    if (!header) return;
    // The timer shows hours, minutes and seconds with two digits each: 65 minutes and 9 seconds
    // become 01:05:09.
    header->UpdateStamina(
        {stamina.Normalize,
         Localization::Get("cmn_header_stamina_timer", Format("{0:hh\\:mm\\:ss}", stamina.NextRecoverySpan)),
         Localization::Get("cmn_header_stamina_capacity", stamina.Current, stamina.Max)});
}
void HomeViewController::UpdateCoin(int64_t coin, int64_t limit) {
    if (const auto header = GameUIManager::GetInstance()->CmnHeaderUIPresenter)
        header->UpdateCoin(coin, limit);
}
void HomeViewController::UpdateDia(int64_t paid, int64_t free, int64_t limit) {
    if (const auto header = GameUIManager::GetInstance()->CmnHeaderUIPresenter)
        header->UpdateDia(paid, free, limit);
}
void HomeViewController::UpdateShopRemainingTime() {
    // When there is no pack time the footer gets an empty text, so that an old time doesn't stay
    // on show.
    if (const auto footer = GameUIManager::GetInstance()->GlobalMenuUIPresenter)
        footer->SetShopRemainingTime(_homeUseCase->GetShopPackTime().value_or(std::string()));
}

// Duels

void HomeViewController::SetupDuelBattleButton(EnumElementType element) {
    // The buttons are used unchecked, so this may be called from OnInitialize on and not earlier.
    // The flag then lets the frame update set the balloon.
    _uiHomeContents->SetupDuelBattleButton(element);
    _isDuelBattleButtonSetUp = true;
}
void HomeViewController::UpdateDuelBalloon() {
    using Status = UIPartsDuelBattleButton::TimeLimitStatus;
    if (!_isDuelBattleButtonSetUp) return;
    // Totalling comes before the last day: if both hold, Totalling is shown. The state is read
    // again on each frame, so it follows the event without a subscription.
    _uiHomeContents->SetDuelButtonBalloonState(_duelStatus->IsAggregate() ? Status::Totalling
                                               : _duelStatus->IsLastDay() ? Status::LastDay
                                                                          : Status::Open);
}

}  // namespace game::screens
