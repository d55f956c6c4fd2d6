/*
 * Carries out what a tap on a marketplace card asks for: buying, playing an ad, enlarging the
 * inventory or showing details. OnSelect resolves the tapped position to a product and starts one
 * task for it, which works on its own copy of that product. Products that cost something pass
 * through the confirmation window first, and its answer leads on to Buy or OnPlayAd. Server calls
 * run under a loading guard and their failures are shown after it has gone. A completed purchase
 * ends by starting Setup again, so that the list is refreshed.
 */
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "net/storage/LocalFileManager.h"
#include "platform/container/Factory.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/marketplace/MarketplaceInventoryObtainConfirm.h"
#include "screens/marketplace/MarketplaceListPresenter.h"
#include "screens/marketplace/MarketplaceObtainConfirm.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IGachaDetailWireFrame.h"
#include "screens/routing/Windows.h"
#include "screens/survey/ClueRedraw.h"
#include "screens/windows/PurchaseDialogs.h"
#include "services/ads/Verification.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/CommonPresentReceiver.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/ads/AdvertisingCore.h"
#include "usecases/login/LoginSequencer.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/shop/MarketplaceListUseCase.h"
#include "usecases/shop/ShopCoreModule.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/map/WorldMapBadgeCollection.h"

// What the presenter does with a tapped card.
namespace game::screens {

using namespace data;
using usecases::MarketplaceObtainOption;

// Checks section, row and index in turn, each against the list that the previous one has selected,
// so a position that no longer fits gives null instead of reading out of range. The pointer leads
// into _products and must not be kept once the list is rebuilt.
const MarketplaceListPresenter::Product* MarketplaceListPresenter::Find(
    const MarketplaceCellEvent& event) const {
    const auto isIn = [](int index, const auto& list) {
        return index >= 0 && index < static_cast<int>(list.size());
    };
    if (!isIn(event.Section, _products)) return nullptr;
    const auto& rows = _products[event.Section];
    if (!isIn(event.Row, rows) || !isIn(event.Index, rows[event.Row])) return nullptr;
    return &rows[event.Row][event.Index];
}

void MarketplaceListPresenter::OnSelect(MarketplaceCellEvent event) {
    using Event = EnumMarketplaceCellButtonEvent;
    // Goes first because its position refers to the icons within a banner, which OnCellIconClick
    // looks up in _viewModel. Find would read the same index as a product's.
    if (event.Event == Event::IconDetail) return Run(OnCellIconClick(event));
    const auto* product = Find(event);
    if (!product) return;
    switch (event.Event) {
        case Event::Obtain:
            return Run(OnBuyButton(*product));
        case Event::Ad:
            return Run(OnPlayAd(*product));
        case Event::Info:
            return Run(OnInfo(*product));
        case Event::Gacha:
            return Run(OnGachaInfo(*product));
        // Already handled above; it stands here so that the switch names this event too.
        case Event::IconDetail:
            break;
    }
}

// ---- a purchase

// Whoever pays, with whatever, sees first what he gets for it.
Task<> MarketplaceListPresenter::OnBuyButton(Product model) {
    const auto& item = model.MarketplaceItem;
    // Free products need no question, and an inventory extension has a confirmation of its own, so
    // both go straight to Buy.
    const bool isAsked = !item.IsInventoryExtension() && !item.IsFree();
    return isAsked ? OnInfo(std::move(model)) : Buy(std::move(model));
}

// Asks nothing about ordinary products, so whoever calls it must have settled that before.
// Extensions go another way because they use a different server call and another window.
Task<> MarketplaceListPresenter::Buy(Product model) {
    return model.IsInventoryExtension() ? OnInventoryExtension(std::move(model)) : OnObtain(std::move(model));
}

Task<> MarketplaceListPresenter::OnObtain(Product model) {
    // Disabled payment doesn't stop a current trade, for which the check is skipped.
    if (!IsCurrentTrade() && _paymentDisableChecker->IsPaymentDisabled())
        co_return co_await _paymentDisableDialogPlayer->PlayPaymentDisableDialogAsync(_viewController);
    // Tested before the server is asked. The server may still find the term over, and ShowFailure
    // then leads to the same dialog.
    if (IsOverDateTrade()) co_return co_await ShowTimeOverDialogAndToTitle();

    usecases::MarketplaceObtainResult result;
    // Kept for later because co_await is not allowed inside a catch handler, and because the
    // loading guard should end before a dialog wants taps.
    std::exception_ptr failure;
    {
        // The guard lasts until the end of this block, whether Obtain returns or throws.
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        try {
            result = co_await _useCase->Obtain(MarketplaceObtainOption::Create(model),
                                               _viewController->ViewToken());
        } catch (...) {
            failure = std::current_exception();
        }
    }
    if (failure) co_return co_await ShowFailure(failure);
    // This pass gives no list of items to show, so a text dialog with the purchase sound takes the
    // place of the obtain window.
    if (model.MarketplaceItem.IsValidAdSkipPass()) {
        _sePlayer->PlaySe(ui::SystemSeCue::shop_kessai).Forget();
        co_await _purchaseDialogs->Show(_viewController, Localization::Get("ad_skip_purchase_done_title"),
                                        Localization::Get("ad_skip_purchase_done_description_eternal"));
    } else {
        co_await ShowItemObtain(std::move(result), false);
    }
    // Started without waiting: the purchase is finished, and the reload runs on its own.
    AsyncFlow::Run(Setup());
}

// Rethrows the stored exception to sort it by type. It returns the dialog's task instead of
// awaiting it, since a handler may not contain co_await; the caller does the waiting. An expired
// term leads to the title, and whatever has no handler of its own goes to the general failure
// dialog.
Task<> MarketplaceListPresenter::ShowFailure(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::ShopProductOutOfTermException&) {
        return ShowTimeOverDialogAndToTitle();
    } catch (const net::ShotTutorialProductOutOfTermException&) {
        return ShowTimeOverDialogAndToTitle();
    } catch (const net::AdSkipPurchaseOutOfTermException& error) {
        return _purchaseDialogs->ToTitle(_viewController, error.ErrorCode());
    } catch (...) {
        return _purchaseDialogs->ShowFailure(_viewController, failure);
    }
}

// One window tells of everything, also of what waits in the present box.
Task<> MarketplaceListPresenter::ShowItemObtain(usecases::MarketplaceObtainResult result, bool isAd) {
    // Taken before the first wait, so that the check at the end concerns the view as it was when
    // the purchase was shown.
    const auto token = _viewController->ViewToken();
    Entries rewards;
    for (auto& entry :
         _displayObtainInfoTranslator->TranslateToObtainItemEntryModels(result.DisplayObtainInfos)) {
        // Entries that could not be translated are null and are left out. If none remains, the
        // purchase is treated as one without items to show.
        if (entry) rewards.push_back(std::move(*entry));
    }
    const bool hasPresents = result.AddPresentNum > 0;
    if (rewards.empty()) {
        // With no items to list, only the number of presents is passed on, even when it is 0.
        co_await _commonPresentReceiver->Receive(result.AddPresentNum, _viewController);
    } else {
        _sePlayer->PlaySe(ui::SystemSeCue::shop_kessai).Forget();
        // With 2 items and 1 present, the window lists the 2 items, isOverCapacity is true and the
        // badge is lit. With 0 presents the badge keeps its state.
        if (hasPresents) _worldMapBadges->PresentBadge = true;
        co_await _commonWireFrame->ToCommonItemObtain(
            _viewController, std::move(rewards),
            {.isOverCapacity = hasPresents,
             .titleName = Localization::Get(isAd ? "dlg_ad_item_obtain_title_purchase"
                                                 : "dlg_common_item_obtain_title_purchase")});
    }
    // Throwing here also stops the callers, which would otherwise go on to refresh the list of a
    // view that has ended.
    token.ThrowIfCancellationRequested();  // the game may have ended over the window
}

// ---- for an ad

// Who has the pass for it gets the reward without one.
Task<> MarketplaceListPresenter::OnPlayAd(Product model) {
    const auto token = _viewController->ViewToken();
    const auto& id = model.MarketplaceItem.MarketplaceItemId;
    // Decided once for the whole run, so a pass that expires on the way doesn't change the branch,
    // the request or the guide at the end.
    const bool isAdSkip = _userManager->Parameter.value().IsEnableAdSkip(_timeProvider->TimeOffset());
    _commonUserPropertiesSetter->SetIsAdsBlocker(isAdSkip);
    usecases::MarketplaceObtainResult result;
    std::exception_ptr failure;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        co_await _advertisingCore->ReadStart(token);
        std::optional<services::SSVVerificationData> verification;
        if (isAdSkip) {
            _iaaAnalyzer->SendAdFullScreenContentOpened(_advertisingCore->GetAdUnit(), id, "Reward",
                                                        std::nullopt, "ad_skip");
            // An empty verification counts as present, so the check below lets it through. The
            // request is told by isAdSkip that no ad was played.
            verification.emplace();
        } else {
            verification = co_await PlayAd(model);
        }
        // PlayAd has already started its own dialog if the ad failed. Nothing is requested, and
        // the list stays as it is.
        if (!verification) co_return;
        try {
            result = co_await _useCase->Obtain(
                MarketplaceObtainOption::CreateWithAd(model, id, verification->VerificationId,
                                                      verification->VerificationDigest, isAdSkip),
                token);
            // The note of an unreceived shop reward is cleared only once Obtain has returned. If
            // that call throws, these lines are skipped and the note remains.
            auto unreceived = _localFiles->Get<usecases::IAAUnreceivedRewardsDataList>();
            auto list = unreceived.Load();
            list.Clear(usecases::EnumAdRewardType::Shop);
            unreceived.Save(list);
        } catch (...) {
            failure = std::current_exception();
        }
    }
    if (failure) co_return co_await ShowAdFailure(failure);
    co_await ShowItemObtain(std::move(result), true);
    // Offering the pass makes no sense to a player who already has it.
    if (!isAdSkip) co_await _adSkipGuide.ShowIfNecessary(_viewController);
    _homeContentMissionDataCache->UpdateIfMissionTriggerIsIaa();
    AsyncFlow::Run(Setup());
}

// Plays the ad and gives the data with which the reward is claimed, or nullopt if playing failed.
// The kind has to match the one that OnPlayAd clears afterwards, and the product's id goes along
// under ShopProductId.
Task<std::optional<services::SSVVerificationData>> MarketplaceListPresenter::PlayAd(Product model) {
    constexpr auto kind = usecases::EnumAdRewardType::Shop;
    const auto id = model.MarketplaceItem.MarketplaceItemId;
    try {
        co_return co_await _advertisingCore->ShowRewardAd(
            {std::string(EnumText(kind)), id}, _accountGetter->GetUserAccount().UserId, id, kind,
            {{usecases::IAAUnreceivedRewardsData::ShopProductId, id}}, _viewController->ViewToken());
    } catch (...) {
        // Not awaited, as this is a catch handler. PlayAd can thus return at once, and OnPlayAd
        // drops its touch guard while the dialog opens.
        AsyncFlow::Run(
            _iaaPlayFailedDialogPlayer->PlayDialogAsync(_viewController, std::current_exception()));
        co_return std::nullopt;
    }
}

Task<> MarketplaceListPresenter::ShowAdFailure(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::IAAOutOfTermException&) {
        return ShowTimeOverDialogAndToTitle();
    } catch (const net::AdSkipOutOfTermException& error) {
        // The error code is read here, while the exception is being handled, and becomes part of
        // the description.
        return _purchaseDialogs->ToTitle(
            _viewController, Localization::Get("ad_skip_error_to_title_title"),
            Localization::Get("ad_skip_error_to_title_description", error.ErrorCode()));
    }
}

// ---- more room

Task<> MarketplaceListPresenter::OnInventoryExtension(Product model) {
    // The type must be set; Buy sends only extension products here.
    const auto type = model.MarketplaceItem.PurchaseInventoryType.value();
    const auto confirm = _inventoryConfirmFactory->Create({type, model});
    co_await PresentAndWait(_viewController, confirm);
    // The pointer keeps the window's object alive after it has closed, so its answer can still be
    // read. A refusal leaves the list untouched.
    if (!confirm->IsOk) co_return;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        co_await _useCase->ExtendInventory(type, _viewController->ViewToken());
    }
    // One word serves both the title and the description. Any type other than Character is called
    // an item.
    const auto what = Localization::Get(type == EnumPurchaseInventoryType::Character ? "cmn_mes_character"
                                                                                     : "cmn_mes_item");
    _sePlayer->PlaySe(ui::SystemSeCue::shop_kessai).Forget();
    co_await _purchaseDialogs->Show(
        _viewController, Localization::Get("dlg_title_inventory_extension_done", what),
        Localization::Get("dlg_description_inventory_extension_done", what,
                          usecases::MarketplaceInventoryObtainConfirmUseCase::ExtensionCount));
    AsyncFlow::Run(Setup());
}

// ---- what it is

Task<bool> MarketplaceListPresenter::ToConfirm(Product model) {
    // There may be no current menu, in which case the window is told Shop.
    const auto menu = _useCase->CurrentMarketplaceIgnoreEndAtModel();
    const auto confirm =
        _confirmFactory->Create({std::move(model), menu ? menu->Type : MarketplaceType::Shop});
    co_await PresentAndWait(_viewController, confirm);
    co_return confirm->IsOk;
}

// Whoever has read enough buys there and then.
Task<> MarketplaceListPresenter::OnInfo(Product model) {
    // Passes a copy, since the product is needed again once the window has closed.
    if (!co_await ToConfirm(model)) co_return;
    // Goes to Buy and not back to OnBuyButton, which would open this window again for a paid
    // product. An extension reached this way still gets its own confirmation.
    co_await (model.MarketplaceItem.IsAdProduct() ? OnPlayAd(model) : Buy(model));
}

Task<> MarketplaceListPresenter::OnGachaInfo(Product model) {
    const auto& item = model.MarketplaceItem;
    // Finds the first reward whose gacha is the one on the product's icon. A product may hold
    // several rewards, and without a match nothing opens.
    const auto ticket = std::ranges::find(item.Rewards, item.IconGachaId,
                                          [](const auto& reward) { return reward.GachaModel.GachaId; });
    if (ticket == item.Rewards.end()) co_return;
    const auto gacha = ticket->GachaModel;
    co_await _gachaDetailWireFrame->ToGachaDetail(_viewController, gacha.GachaId, gacha.GachaTitle,
                                                  gacha.GachaInfoUrl);
}

Task<> MarketplaceListPresenter::OnCellIconClick(MarketplaceCellEvent event) {
    const auto isIn = [](int index, const auto& list) {
        return index >= 0 && index < static_cast<int>(list.size());
    };
    // Each index is checked before it is used, as in Find, but against the view model, whose rows
    // can be of three kinds. Only a detailed banner with items has icons that can be opened this
    // way.
    const auto& sections = _viewModel.ContentsBySection;
    if (!isIn(event.Section, sections) || !isIn(event.Row, sections[event.Section])) co_return;
    const auto* banner = std::get_if<MarketplaceDetailedBannerViewModel>(&sections[event.Section][event.Row]);
    if (!banner || !banner->Items || !isIn(event.Index, banner->Items->Items)) co_return;
    // A copy, so the icon stays valid if the view model is replaced while the detail window is
    // open.
    const auto icon = banner->Items->Items[event.Index];
    if (!icon.EntryModel) co_return;
    // Items have a detail window of their own; icons of other types open the status window.
    if (icon.Icon.UIIconType == UIIconType::Item) {
        co_await _commonWireFrame->ToItemDetail(_viewController, icon.EntryModel, false);
    } else {
        co_await _commonWireFrame->ToStatusDetail(_viewController, icon.EntryModel, false, true);
    }
}

// The empty first text leaves only the message to be given. Both the check before a purchase and
// the server's refusal end here.
Task<> MarketplaceListPresenter::ShowTimeOverDialogAndToTitle() {
    return _purchaseDialogs->ToTitle(_viewController, {}, Localization::Get("dlg_msg_trade_expired"));
}

}  // namespace game::screens
