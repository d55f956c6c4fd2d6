/*
 * Fetches the player's data after the login, spreads it over the local stores and then settles
 * open purchases, ad rewards and last month's pass reward. RequestDataAll keeps its answer in
 * _userDataGetDefaultModel, and InitializeMarketplace waits for that before it passes the shops
 * on. While the marketplace is being set up, OnRestore updates the stores and collects purchases
 * in _restoreResult; their dialogs follow once the setup has ended. The reward paths meet in
 * ShowItemObtain, which opens the item screen first and the present notice second.
 */
#include "screens/title/UserDataLoadSequence.h"

#include "data/user/InGameNoticeDataCache.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserManager.h"
#include "data/user/UserQuickDigs.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "net/storage/UserDataRepository.h"
#include "platform/collection/Sort.h"
#include "platform/log/Log.h"
#include "remote/account/AccountManager.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "remote/social/FriendRemoteLogic.h"
#include "screens/routing/ICommonWireFrame.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "services/billing/Purchases.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/social/FriendModels.h"

namespace game::screens {

// The player's data

Task<> UserDataLoadSequence::RequestUserData(CodeBlockObserver& codeBlock, CancellationToken token) {
    using namespace data;
    const auto player = UserDataManager::GetInstance();
    player->SetInterface({New<net::UserDataRepository<UserCharacterData, UserCharacter>>(),
                          New<net::UserFormationRepository<UserFormationData, UserFormation>>(),
                          New<net::UserDataRepository<UserOrnamentData, UserOrnament>>()});
    // The friend list runs detached and under the global token, so neither its delay nor a cancel
    // of this method's token touches the other. The pause below puts 100 ms between this request
    // and the big one.
    AsyncFlow::Run(RequestFriendList(GlobalTask::GetCancellationToken()));
    co_await wait::Milliseconds(100, false, LoopTiming::Update, token);
    _dungeons->Load();
    co_await RequestDataAll(token);
    codeBlock.AddMarker("0-2-2(3)-1 user_data_load");

    player->Load();
    // The remembered index is applied only now because RequestDataAll has to fill the formations
    // first.
    _userFormations->SetCurrentParty(_formationLocalStorage->Load().CurrentIndex);
    // Nobody may be left in the team that this machine remembers.
    const auto team = _userFormations->GetCurrentFormation();
    // If the remembered index is 3 and that team is missing or has nobody in it, the ActiveIndex
    // of the formation data is used instead.
    if (!team || team->IsEmptyPlacement())
        _userFormations->SetCurrentParty(_userFormations->GetUserFormationData().ActiveIndex);
    const auto& account = remote::AccountManager::GetInstance()->UserAccount();
    // This comes after player->Load() so that loading can't overwrite the name. With an empty
    // UserId there is no account to take a name from, and the present one stays.
    if (!account.UserId.empty()) player->UserStatus.Name = account.UserName;
    codeBlock.AddMarker("0-2-2(3)-2 user_data_load");
}

Task<> UserDataLoadSequence::RequestDataAll(CancellationToken token) {
    const auto all = co_await _userRemoteLogic->UserDataAllGet(token);
    const auto& vignettes = all.UserGetVignetteItemsGetDefaultModel;
    _userCharacters->InitializeData(vignettes.UserCharacters, vignettes.AcquiredCharacterIds);
    _userOrnaments->InitializeData(vignettes.UserOrnaments, vignettes.AcquiredOrnamentIds);
    PutFormations(all.FormationGetDefaultModel.UserFormations);
    // Filling this optional is what releases the wait in InitializeMarketplace. A later call
    // replaces the content, so the next setup uses the newest shops and trades.
    _userDataGetDefaultModel = all.UserDataGetDefaultModel;

    const auto user = data::UserManager::GetInstance();
    user->SetInfo(
        {all.UserInfoGetDefaultModel.UserParameter, all.UserInfoGetDefaultModel.UserPictureBookProgress});
    _inGameNotices->Put(all.InGameNoticeListGetDefaultModel.InGameNotices);
    _userFundPasses->Set(all.UserDataGetDefaultModel.UserFundPass);
    // SetInfo has to run first, since it supplies the Parameter read here. Without a Parameter the
    // user properties are left alone.
    if (user->Parameter) _commonUserPropertiesSetter->UpdateAssetsInfo(*user->Parameter);
    _userPictureBookCharacters->Put(all.UserPictureBookCharacters);
    _userPictureBookOrnaments->Put(all.UserPictureBookOrnaments);
    _userPictureBooks->AddAndUpdate(all.UserPictureBooks);
}

void UserDataLoadSequence::PutFormations(std::vector<data::UserFormation> formations) {
    // Numbers 3, 1, 2 become 1, 2, 3, and entries with equal numbers keep the order in which they
    // came. The list is taken by value, so the answer it was copied from stays as it is.
    StableSort(formations, By(&data::UserFormation::FormationNo));
    _userFormations->InitializeData(std::move(formations));
}

Task<bool> UserDataLoadSequence::RequestUserFormationData(CancellationToken token) {
    PutFormations((co_await _formationRemoteLogic->FormationGetAllGet(token)).UserFormations);
    co_return true;
}

// Without an answer the numbers stay as they were.
Task<> UserDataLoadSequence::RequestFriendList(CancellationToken token) {
    // Only application errors from the server end here. A cancel or any other exception goes on to
    // whoever runs the task.
    try {
        const auto answer = co_await _friendRemoteLogic->FriendListGet(token);
        const auto list = usecases::HistoryFriendRecordModelTranslator::TranslateUserFriendListData(
            answer.UserFriends, answer.UserFriendRequests, answer.UserFriendPendings,
            answer.UserFriendParameter);
        _userFriendParameters->SetData(list.FriendAmount, list.FriendLimitAmount);
    } catch (const net::DefaultApplicationErrorException&) {
    }
}

// The shop

namespace {

struct ShopNotice {
    std::string title, message;
};
using MaybeNotice = std::optional<ShopNotice>;

// Takes the key of a text, not the text itself, and puts the shared confirm title over it.
ShopNotice Note(const char* message) {
    return {Localization::Get("dlg_title_confirm"), Localization::Get(message)};
}
ShopNotice PaymentFailed(int code) {
    return {Localization::Get("shop_payment_error_title"),
            Localization::Get("shop_payment_error_description", code)};
}

// What the player hears of it, if anything. The game goes on in any case: an open purchase would otherwise
// keep him out at each start. Passes on what isn't the shop's.
MaybeNotice NoticeOf(const std::exception_ptr& failure, bool isPurchaseDeferred) {
    using namespace services;
    // Rethrowing gives the stored exception its type back, so the clauses can sort it. They are
    // tried from top to bottom, and a derived type must therefore stand before its base.
    try {
        std::rethrow_exception(failure);
    } catch (const IAPStoreInitializeException& error) {
        // An empty result means silence: InitializeMarketplace then opens no dialog.
        if (error.Reason == IAPStoreInitializeExceptionReason::NoProductsAvailable) return {};
        return ShopNotice{Localization::Get("dlg_title_confirm"),
                          Localization::Get("shop_error_initialize", static_cast<int>(error.Reason))};
    } catch (const IAPStoreDeferredPurchaseException&) {
        return Note("shop_error_initialize_deferred");
    } catch (const net::ShopInvalidAllowanceException&) {
        // The player hears of this refusal only if a deferred purchase is known. Where no status
        // getter is bound, the caller passes false and nothing is shown.
        if (!isPurchaseDeferred) return {};
        return Note("shop_error_initialize_deferred_user_change");
    } catch (const IAPServerDuplicatePurchaseException&) {
        return Note("shop_error_initialize_duplicate_receipt_unique");
    } catch (const net::ShopInvalidReceiptException& error) {
        return PaymentFailed(error.ErrorCode());
    } catch (const IAPStorePurchaseException& error) {
        return PaymentFailed(static_cast<int>(error.Reason));
    } catch (const IAPRestoreException& error) {
        // The inner exception is told apart by its type name as text, so renaming that class would
        // still compile but lead to the general restore message. Here the notice doesn't depend on
        // a deferred purchase.
        if (TypeNameOf(error.Inner()) == "ShopInvalidAllowanceException")
            return Note("shop_error_initialize_deferred_user_change");
        return Note("shop_error_restore");
    }
}

// Searches shop by shop and takes the first product with the bought id. An empty string means that
// no shop lists it, and the caller then skips the dialog that names the purchase.
std::string NameOfBought(const remote::ShopPurchasePostDefaultModel& purchase) {
    for (const auto& shop : purchase.Shops) {
        const auto product =
            std::ranges::find(shop.ShopProducts, purchase.OprProductId, &data::ShopProduct::Id);
        if (product != shop.ShopProducts.end()) return Localization::Get(product->NameTextId);
    }
    return {};
}

}  // namespace

Task<> UserDataLoadSequence::InitializeMarketplace(
    Parent parent, Routes commonWireFrame, Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer,
    CancellationToken token) {
    if (!_marketplaceSetter) co_return;
    co_await wait::Until([this] { return _userDataGetDefaultModel.has_value(); }, LoopTiming::Update, token);
    // An earlier run that ended with an exception may have left purchases here, and they must not
    // be shown as results of this one.
    _restoreResult.clear();
    // The failure is kept as a value instead of being thrown, so that purchases restored before it
    // still get their dialogs below.
    const auto failure = co_await wait::Outcome(_marketplaceSetter->Initialize(
        _userDataGetDefaultModel->Shops, _userDataGetDefaultModel->Trades, this, token));
    if (failure) {
        const auto notice =
            NoticeOf(failure, _shopStatusGetter && _shopStatusGetter->HasPurchasedProductDeferred());
        if (notice)
            co_await commonConfirmDialogPlayer->PlayConfirmDialogAsync(parent, notice->title,
                                                                       notice->message);
    }
    const auto title = Localization::Get("dlg_common_item_obtain_title_purchase");
    // The exchange moves the list out and leaves the member empty. The loop suspends at each
    // dialog, and an OnRestore in between would otherwise grow the very vector being walked and
    // invalidate its iterators.
    for (const auto& result : std::exchange(_restoreResult, {})) {
        const auto name = NameOfBought(result);
        // With no items but a known name, the player gets a dialog with that name. ShowItemObtain
        // still follows: with an AddPresentNum of 2 it skips the item screen and announces the 2
        // presents.
        if (result.DisplayObtainInfos.empty() && !name.empty())  // a pass
            co_await commonConfirmDialogPlayer->PlayConfirmDialogAsync(
                parent, title, Localization::Get("shop_restored", name));
        co_await ShowItemObtain(
            parent, commonWireFrame,
            _displayObtainInfoTranslator->TranslateToObtainItemEntryModels(result.DisplayObtainInfos),
            result.AddPresentNum, title);
    }
}

void UserDataLoadSequence::OnRestore(const remote::ShopPurchasePostDefaultModel& result) {
    const auto& after = usecases::Needed(result.UserParameter);
    // Stores the new parameters and keeps the old ones in one step, as the change log below needs
    // both. If there were none before, there is nothing to compare and no log is sent.
    const auto before = std::exchange(data::UserManager::GetInstance()->Parameter, after);
    _userFundPasses->Update(result.UserFundPasses);
    _userQuickDigs->Update(result.UserQuickDig);
    _restoreResult.push_back(result);
    _commonUserPropertiesSetter->UpdateAssetsInfo(after);
    if (before) {
        _ecosystemAnalyzer->SendUserPropertyItemChangeLog(*before, after,
                                                          services::EcosystemChangeReason::Marketplace);
    }
}

// Rewards that are still due

Task<> UserDataLoadSequence::RestoreShopIAARewards(Parent parent, Routes commonWireFrame,
                                                   CancellationToken token) {
    // Not a coroutine: it only starts the restore and hands the task over. ShowAdRewards awaits it
    // inside its try block, so both kinds of restore share one treatment of errors.
    return ShowAdRewards(_iaaRestoreShopRewards->Restore(std::move(token)), std::move(parent),
                         std::move(commonWireFrame));
}
Task<> UserDataLoadSequence::RestoreOldShopIAARewards(Parent parent, Routes commonWireFrame,
                                                      CancellationToken token) {
    return ShowAdRewards(_iaaRestoreShopRewards->RestoreOldShopIAARewards(std::move(token)),
                         std::move(parent), std::move(commonWireFrame));
}

// What the server refuses is forgotten: it has been given, or has come too late, and each start would ask for
// it again. While nobody is served, it waits.
Task<> UserDataLoadSequence::ShowAdRewards(Task<Restored> restore, Parent parent, Routes commonWireFrame) {
    Restored restored;
    try {
        // The two maintenance errors are caught first and thrown on. If they reached the general
        // clause, Forget() would drop rewards that the player can still receive later.
        restored = co_await std::move(restore);
    } catch (const net::MaintenanceAllErrorException&) {
        throw;
    } catch (const net::MaintenancePartErrorException&) {
        throw;
    } catch (const net::DefaultApplicationErrorException& refusal) {
        Log::Warning("The reward of an ad is refused: " + std::to_string(refusal.ErrorCode()));
        // After a refusal restored has no entries, so the call below has no items to show.
        _iaaRestoreShopRewards->Forget();
    }
    co_await ShowItemObtain(parent, commonWireFrame, restored.Entries.value_or(Rewards()),
                            restored.AddPresentNum, Localization::Get("dlg_ad_item_obtain_title_purchase"));
}

Task<> UserDataLoadSequence::ReceiveLastMonthDigMileageRewards(Parent parent, Routes commonWireFrame,
                                                               CancellationToken token) {
    if (!_userFundPasses->IsLastMonthRewardReceivable()) co_return;
    const auto answer = co_await _shopRemoteLogic->ShopFundPassReceiveRewardPost(token);
    // The passes are stored before the notice opens, so the local state follows the server even if
    // the screen fails.
    _userFundPasses->Update(answer.UserFundPasses);
    // The empty list rules out the item screen, which leaves only the present notice and makes the
    // title needless.
    co_await ShowItemObtain(parent, commonWireFrame, {}, answer.AddPresentNum, {});
}

Task<> UserDataLoadSequence::ShowItemObtain(Parent parent, Routes commonWireFrame, Rewards rewards,
                                            int addPresentNum, std::string title) {
    // Empty entries are dropped. Rewards of A, nothing and B with an addPresentNum of 3 give one
    // screen with A and B, then a notice of 3 presents. With no items and a count of 0 there is
    // neither sound nor screen.
    std::vector<data::ObtainItemEntryModel> shown;
    for (auto& reward : rewards) {
        if (reward) shown.push_back(std::move(*reward));
    }
    if (!shown.empty()) {
        ui::PlaySystemSe(std::string(EnumText(ui::SystemSeCue::shop_kessai)));
        co_await commonWireFrame->ToCommonItemObtain(parent, std::move(shown), {.titleName = title});
    }
    if (addPresentNum > 0) co_await commonWireFrame->ToPresentReceive(addPresentNum, parent);
}

}  // namespace game::screens
