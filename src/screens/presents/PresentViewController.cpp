/*
 * Runs the present box: the window builds the layout and passes taps to the presenter, which loads
 * pages, collects presents and explains refusals. The use case holds the presents loaded so far,
 * and the buttons' states are worked out from them after every page. Collecting sends the ids,
 * asks for a fresh list, shows what was obtained and exchanges the rows shortly afterwards. A
 * refusal comes back as an exception pointer, which gives the buttons back and picks the
 * explanation.
 */
#include "screens/presents/PresentViewController.h"

#include <algorithm>

#include "framework/core/ScopeEnd.h"
#include "net/api/ServerErrors.h"
#include "platform/collection/Sort.h"
#include "screens/windows/NewGetDiscoveryPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "usecases/common/Items.h"
#include "usecases/home/PresentUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

// ---- the window

Task<> PresentViewController::ViewDidLoad() {
    // The window passes itself as the pager, so the list calls LoadNext and reads the lock on this
    // object.
    _ui = co_await UILayoutPresent::Create(this, View()->GetSceneObject());
    if (!_ui) throw InvalidOperationException("The present box has no layout");
    const Ptr<PresentPresenter> presenter = _presenter;
    _ui->OnClose = Tapped([this] { return Leave(); });
    _ui->OnCollect = [presenter](const auto& present) { presenter->OnCollect(present.Id); };
    _ui->OnCollectAll = [presenter](bool isWithoutStamina) { presenter->OnCollectAll(isWithoutStamina); };
    _ui->OnCellIconClick = [presenter](const auto& present) { presenter->OnCellIconClick(present); };
    // Started without being awaited, and only after the callbacks are set, so loading the first
    // page doesn't hold up ViewDidLoad.
    AsyncFlow::Run(presenter->OnInitialize());
}

Task<> PresentViewController::Leave() {
    // The back button's event has to go before the window does.
    _ui->Dispose();
    co_await Dismiss();
}
Task<> PresentViewController::LoadNext() { return _presenter->OnNext(); }

// ---- the list

CancellationToken PresentPresenter::ViewToken() const { return _viewController->ViewToken(); }
PresentPresenter::Handler PresentPresenter::RequestList() const {
    return remote::PresentListHandler::CreateAndStartPost({}, ViewToken());
}

Task<> PresentPresenter::OnInitialize() {
    const auto layout = _viewController->Layout();
    layout->ShowCollectAllButtons(false);
    // Runs however the coroutine ends, so the buttons come back after a failed request too. The
    // layout may be gone by then, hence the check.
    const ScopeEnd show([&] {
        if (layout) layout->ShowCollectAllButtons(true);
    });
    co_await OnUpdatePresentList(_args->PresentHandler);
}

Task<> PresentPresenter::OnUpdatePresentList(Handler presentHandler) {
    // Held to the end of the coroutine, so touches stay guarded until the rows and buttons match
    // the new list.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_await _useCase->RequestFirstPresentList(presentHandler, ViewToken());
    _viewController->Layout()->SetData(ModelsOf(_useCase->All()));
    AllowCollectAll();
    // Also true of an empty list, so the badge goes out when nothing or nothing but stamina is
    // left.
    if (HasOnlyStamina()) _badges->PresentBadge = false;
}

Task<> PresentPresenter::OnNext() {
    // Locked before the first wait, so that further scrolling doesn't ask for another page
    // meanwhile. The guard below unlocks it on failure as well, and keeps a checked pointer
    // because the window may close during the request.
    _viewController->SetAutoPagerLocked(true);
    const ScopeEnd unlock([window = Ptr<PresentViewController>(_viewController)] {
        if (window) window->SetAutoPagerLocked(false);
    });
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto page = co_await _useCase->RequestNextPresentList(ViewToken());
    _viewController->Layout()->AddData(ModelsOf(page));
    AllowCollectAll();
}

static bool IsStamina(const data::UserPresent& present) {
    // A present without a type compares unequal, so it counts as something other than stamina.
    return present.PresentType == data::EnumItemType::Stamina;
}
bool PresentPresenter::HasOnlyStamina() const { return std::ranges::all_of(_useCase->All(), IsStamina); }
// With no presents both buttons are off. With stamina alone the first is on and the second off,
// and one present of another kind turns both on. A later page can therefore enable the second
// button.
void PresentPresenter::AllowCollectAll() {
    const auto layout = _viewController->Layout();
    layout->SetEnableCollectAllButton(!_useCase->All().empty());
    layout->SetEnableCollectAllWithoutStamina(!HasOnlyStamina());
}

std::vector<UIPresentViewModel> PresentPresenter::ModelsOf(
    const std::vector<data::UserPresent>& presents) const {
    std::vector<UIPresentViewModel> models;
    for (const auto& present : presents) models.push_back(ModelOf(present));
    return models;
}
UIPresentViewModel PresentPresenter::ModelOf(const data::UserPresent& present) const {
    // A missing type is treated as free diamonds, for the name and the icon alike.
    const auto type = present.PresentType.value_or(data::EnumItemType::FreeDiamond);
    return {.Id = present.Id,
            .ItemName = _itemNames->GetItemLocalizeName(type, present.PresentId),
            .RemainTime = _describer.RemainTimeUntil(present.ExpireAtOffset()),
            .Description = present.Message,
            .RewardItemId = present.PresentId,
            .VignetteDeliveryParameterId = present.VignetteDeliveryParameterId,
            .PresentNum = present.PresentNum,
            .Icon = _describer.DescribeReward(type, present.PresentId, present.VignetteDeliveryParameterId)};
}

void PresentPresenter::OnCellIconClick(const UIPresentViewModel& present) {
    _viewController->Run(_rewardWindows.ShowDetail(
        _viewController, present.Icon.ItemType, present.RewardItemId, present.VignetteDeliveryParameterId));
}

// ---- taking

void PresentPresenter::OnCollect(const std::string& presentId) { _viewController->Run(Collect(presentId)); }
void PresentPresenter::OnCollectAll(bool isWithoutStamina) {
    _viewController->Run(CollectAll(isWithoutStamina));
}

// Takes the id by value, since a reference could dangle once the coroutine has been suspended.
Task<> PresentPresenter::Collect(std::string presentId) {
    ui::PlaySystemSe("sys_tap_01");
    const auto layout = _viewController->Layout();
    // Disabled before sending, so a second tap can't send the same id. It is given back only on a
    // refusal; after a success the reloaded list sets up its cells anew.
    layout->SetEnableCollectButton(presentId, false);
    const auto refusal = co_await wait::Outcome(Receive({presentId}));
    if (!refusal) co_return;
    layout->SetEnableCollectButton(presentId, true);
    co_await ExplainOne(refusal);
}

Task<> PresentPresenter::CollectAll(bool isWithoutStamina) {
    // Checked before anything is chosen or sent, so without room the player gets the offer and the
    // presents stay untouched.
    if (!_inventoryRoom.IsThere()) co_return co_await ExplainRoom();
    auto batch = _useCase->RequestReceivePresentAll();
    if (isWithoutStamina) std::erase_if(batch, IsStamina);
    if (batch.empty()) co_return;
    // Stable, so presents that expire together keep their order: expiries of 30, 10 and 10 become
    // 10, 10 and 30, with the two tens as they stood.
    StableSort(batch, [](const auto& a, const auto& b) { return a.ExpireAt < b.ExpireAt; });
    std::vector<std::string> presentIds;
    for (const auto& present : batch) presentIds.push_back(present.Id);

    ui::PlaySystemSe("sys_tap_01");
    const auto layout = _viewController->Layout();
    layout->SetEnableCollectAllButton(false);
    layout->SetEnableCollectAllWithoutStamina(false);
    const auto refusal = co_await wait::Outcome(Receive(std::move(presentIds)));
    if (!refusal) co_return;
    // Worked out from the list again, not simply switched on, because the second button may have
    // been off before.
    AllowCollectAll();
    co_await Explain(refusal);
}

Task<> PresentPresenter::Receive(std::vector<std::string> presentIds) {
    const auto token = ViewToken();
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto received = co_await _useCase->RequestReceivePresent(std::move(presentIds));
    // Requested only after the collecting has succeeded, so that the answer reflects it.
    const auto handler = RequestList();
    co_await handler->Wait(token);
    // Released early, or the guard would still block touches while the obtained items are shown.
    loading.reset();

    // Not awaited: the rows are exchanged while the window with the obtained items is open, using
    // the answer already waited for.
    AsyncFlow::Run(UpdateSoon(handler, token));
    co_await _rewardWindows.ShowObtained(_viewController, received.Response.DisplayObtainInfos,
                                         received.EffectModel);
}
Task<> PresentPresenter::UpdateSoon(Handler handler, CancellationToken token) {
    co_await wait::Seconds(0.5f, false, LoopTiming::Update, std::move(token));
    co_await OnUpdatePresentList(std::move(handler));
}

// ---- refusals

static bool IsExpired(const std::exception_ptr& refusal) {
    // Rethrowing is how the type behind the pointer is found out. The pointer must not be null,
    // which the callers ensure by explaining only after a refusal.
    try {
        std::rethrow_exception(refusal);
    } catch (const net::PresentReceiveOutOfTermException&) {
        return true;
    } catch (...) {
        return false;
    }
}

Task<> PresentPresenter::ExplainRoom() {
    ui::PlaySystemSe("sys_pop_open");
    co_await _inventoryRoom.Offer(_viewController, false);
}
// Not a coroutine itself, since co_await isn't allowed inside a catch block; it returns the chosen
// task instead. A full inventory leads to the offer of room, an expired present adds a sound, and
// other standard exceptions go on to Explain unchanged.
Task<> PresentPresenter::ExplainOne(std::exception_ptr refusal) {
    try {
        std::rethrow_exception(refusal);
    } catch (const net::ItemNotReceiveByOverLimitException&) {
        return ExplainRoom();
    } catch (const net::PresentReceiveOutOfTermException&) {
        ui::PlaySystemSe("sys_pop_open");
    } catch (const std::exception&) {
    }
    return Explain(refusal);
}
Task<> PresentPresenter::Explain(std::exception_ptr refusal) {
    co_await _warnings->Explain(refusal, _viewController);
    // The list on screen still holds the expired present, so it is fetched again once the warning
    // has been closed.
    if (IsExpired(refusal)) co_await OnUpdatePresentList(RequestList());
}

}  // namespace game::screens
