#include "scenes/routing/CommonWireFrame.h"

#include "data/master/ConstAccessors.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "data/view/StatusDetailModels.h"
#include "data/view/UIUtility.h"
#include "framework/core/ScopeEnd.h"
#include "platform/container/Factory.h"
#include "platform/device/Application.h"
#include "platform/settings/Settings.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "screens/account/TitleMenu.h"
#include "screens/duel/LeagueRankUp.h"
#include "screens/marketplace/MarketplaceListViewController.h"
#include "screens/status/StatusDetailViewController.h"
#include "screens/windows/AdSkipGuide.h"
#include "screens/windows/CommonItemDetailWindow.h"
#include "screens/windows/CommonItemObtainWindow.h"
#include "screens/windows/CommonWebViewWindow.h"
#include "screens/windows/DiamondUseWindow.h"
#include "screens/windows/FriendshipRankUpWindow.h"
#include "screens/windows/RankStatusListWindow.h"
#include "screens/worldmap/InventoryLimitDialog.h"
#include "services/IAppService.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/layouts/UIDialogPartsCompletion.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "usecases/shop/Marketplace.h"

namespace game::scenes {

using screens::WindowPlace;
using ui::SystemSeCue;

// ---- details

auto CommonWireFrame::ToStatusDetail(Parent parent, DetailEntry entryModel, bool isDiscovery,
                                     bool isDisableFavorite) -> Task<StatusDetailResult> {
    return ToStatusDetail(std::move(parent), std::move(entryModel),
                          data::StatusDetailEffectOption{isDiscovery, isDisableFavorite});
}
auto CommonWireFrame::ToStatusDetail(Parent parent, DetailEntry entryModel,
                                     data::StatusDetailEffectOption effectOption)
    -> Task<StatusDetailResult> {
    return ShowStatusDetail(std::move(parent), std::make_shared<data::StatusDetailEntryModel>(
                                                   std::move(entryModel), effectOption));
}
auto CommonWireFrame::ToGachaPickUpStatusDetail(Parent parent, DetailEntry beginEntryModel,
                                                DetailEntry secondEntryModel) -> Task<StatusDetailResult> {
    return ShowStatusDetail(std::move(parent), std::make_shared<data::GachaPickUpStatusDetailEntryModel>(
                                                   std::move(beginEntryModel), std::move(secondEntryModel)));
}
Task<> CommonWireFrame::ShowWithSounds(Parent parent, screens::Screen screen, WindowPlace place) {
    co_await _windows.Show(parent, screen, place);
    _sePlayer->PlaySe(SystemSeCue::sys_pop_open).Forget();
    co_await screens::WaitForUnload(screen);
    _sePlayer->PlaySe(SystemSeCue::sys_pop_close).Forget();
}
auto CommonWireFrame::ShowStatusDetail(Parent parent,
                                       std::shared_ptr<data::StatusDetailEntryModel> entryModel)
    -> Task<StatusDetailResult> {
    const auto detail =
        _statusDetailFactory->Create(screens::StatusDetailViewController::Args{std::move(entryModel)});
    co_await ShowWithSounds(parent, detail, WindowPlace::SystemBare);
    if (_isDisposed) co_return std::nullopt;
    co_return usecases::StatusDetailSceneResultParam{detail->IsFavorite};
}

Task<> CommonWireFrame::ToRankList(Parent parent,
                                   std::shared_ptr<data::CharacterDetailEntryModel> character) {
    const auto list =
        _rankStatusListFactory->Create(screens::RankStatusListViewController::Args{std::move(character)});
    return ShowWithSounds(std::move(parent), list, WindowPlace::System);
}
Task<> CommonWireFrame::ToItemDetail(Parent parent, DetailEntry entryModel, bool isSwitchWindow) {
    auto item = std::dynamic_pointer_cast<data::ItemDetailEntryModel>(std::move(entryModel));
    if (!item) return {};
    return _windows.ShowAndWait(
        std::move(parent),
        _itemDetailFactory->Create(screens::CommonItemDetailWindowViewController::Args{std::move(item)}),
        WindowPlace::System, isSwitchWindow);
}

// ---- what the player got

Task<> CommonWireFrame::ToCommonItemObtain(Parent parent, std::vector<data::ObtainItemEntryModel> viewModels,
                                           ObtainOptions options) {
    if (!options.effectModel) options.effectModel = std::make_shared<data::ExplorerGetEffectModel>();
    screens::CommonItemObtainWindowViewController::Args args{
        std::move(viewModels), std::move(options.effectModel), options.isOverCapacity, options.isOutOfTime,
        std::move(options.titleName)};
    return _windows.ShowAndWait(std::move(parent), _itemObtainFactory->Create(std::move(args)),
                                WindowPlace::System, options.isSwitchWindow);
}
Task<> CommonWireFrame::ShowFriendshipRankUp(Parent parent, Ptr<ui::IUILayerRoot> uiLayerRoot,
                                             std::string userName, int beforeFriendshipRank,
                                             int afterFriendshipRank) {
    const auto window = _friendshipRankUpFactory->Create(screens::FriendshipRankUpViewController::Args{
        std::move(userName), beforeFriendshipRank, afterFriendshipRank});
    window->PresentationDelegate =
        New<ui::RZPostModalPresentationDelegateWithoutBg>(_windows.UIBlur, uiLayerRoot, false);
    return screens::PresentAndWait(std::move(parent), window);
}
Task<> CommonWireFrame::ShowLeagueRankUp(Parent parent, Ptr<ui::IUILayerRoot> uiLayerRoot,
                                         data::EnumEventSummaryType type, std::string beforeEventLeagueId,
                                         std::string afterEventLeagueId) {
    return _windows.ShowAndWait(
        std::move(parent),
        _leagueRankUpFactory->Create({std::move(beforeEventLeagueId), std::move(afterEventLeagueId)}),
        WindowPlace::System);
}

Task<> CommonWireFrame::ToCompletionWindow(Parent parent, int64_t resultObtainCoin, int64_t resultAfterCoin) {
    const auto parts = co_await ui::UIDialogPartsCompletion::Create();
    const int64_t limit = _mstConst->GetValueLong("DISPLAY_LIMIT_COIN", 0);
    if (parts) {
        parts->Setup(data::UIUtility::NumToString(resultObtainCoin, limit),
                     data::UIUtility::NumToString(resultAfterCoin, limit));
    }
    data::UIDialogModel model{
        data::DialogButtonType::CloseIcon, {}, {}, {Localization::Get("cmn_mes_close"), {}}};
    ui::ConfirmDialogOptions options;
    options.flag = ui::CreateDialogFlag::BackBlur;
    if (parts) options.attachParts = parts->GetTransform();
    co_await _dialogs->PlayConfirmDialogAsync(parent, std::move(model), std::move(options));
}

Task<> CommonWireFrame::ToPresentReceive(int receivedCount, Parent parent) {
    _sePlayer->PlaySe(SystemSeCue::sys_pop_open).Forget();
    ui::ConfirmDialogOptions options;
    options.flag = ui::CreateDialogFlag::Topmost;
    return _dialogs->PlayConfirmDialogAsync(
        std::move(parent), Localization::Get("cmn_dlg_present_send"),
        Localization::Get("cmn_dlg_present_send_description", receivedCount), std::move(options));
}

// ---- texts

Task<> CommonWireFrame::ToCommonWebViewWindow(Parent parent, std::string title, std::string url,
                                              WebViewOptions options) {
    screens::CommonWebViewViewController::Args args{std::move(title), std::move(url), options.isWarningOnBack,
                                                    std::move(options.warningMessage)};
    return _windows.ShowAndWait(std::move(parent), _webViewFactory->Create(std::move(args)),
                                WindowPlace::PostWithoutBg, options.isSwitchWindow);
}

Task<> CommonWireFrame::ToTutorialTipsLLSizeDialog(std::vector<data::TutorialTipsData> tutorialTipsList) {
    return ShowTips(std::move(tutorialTipsList), true);
}
Task<> CommonWireFrame::ToTutorialTipsLSizeDialog(std::vector<data::TutorialTipsData> tutorialTipsList) {
    return ShowTips(std::move(tutorialTipsList), false);
}
Task<> CommonWireFrame::ShowTips(std::vector<data::TutorialTipsData> tutorialTipsList, bool isLarge) {
    using ui::DialogBase;
    _sePlayer->PlaySe(SystemSeCue::sys_pop_open).Forget();
    const CompletionSource<> closed;
    const Ptr<ui::ISystemSePlayer> sounds = _sePlayer;
    const auto callback = [closed, sounds](DialogBase& dialog, DialogBase::CallbackType type,
                                           const ui::UIEventParams&) {
        if (type != DialogBase::CallbackType::Closed) return;
        dialog.Finish();
        if (sounds) sounds->PlaySe(SystemSeCue::sys_pop_close).Forget();
        closed.TrySetResult();
    };
    const data::UITutorialTipsDialogModel model{std::move(tutorialTipsList)};
    const auto manager = ui::GameUIManager::GetInstance();
    // Over everything: the screen that they explain may lie over others itself.
    constexpr auto flags = ui::CreateDialogFlag::Topmost | ui::CreateDialogFlag::BackBlur;
    const auto dialog = isLarge ? manager->CreateAndOpenTutorialTipsDialog(model, callback, flags)
                                : manager->CreateAndOpenTutorialTipsLSizeDialog(model, callback, flags);
    if (dialog) co_await closed.Task();
}

Task<> CommonWireFrame::ShowRules(Parent parent) {
    return _windows.ShowAndWait(std::move(parent), _rulesFactory->Create(), WindowPlace::Post);
}
Task<bool> CommonWireFrame::ToAdSkipGuide(Parent parent, CancellationToken token,
                                          Ref<ui::RZSystemModalPresentationDelegate> presentationDelegate) {
    const auto guide = _adSkipGuideFactory->Create();
    if (presentationDelegate) guide->PresentationDelegate = presentationDelegate;
    co_await wait::WithToken(screens::PresentAndWait(parent, guide), token);
    co_return guide->IsChecked;
}

// ---- shops

void CommonWireFrame::ToStore() {
    const auto page = Settings::Find("application.storePage");
    if (!page.empty()) Application::OpenUrl(page);
    _appService->Reboot();
}
Task<> CommonWireFrame::ToShop(Parent parent) {
    const ScopeEnd showMenu([] {
        const auto manager = ui::GameUIManager::GetInstance();  // may have gone with the game
        if (manager && manager->BtnMenuUIPresenter) manager->BtnMenuUIPresenter->Show(false);
    });
    co_await screens::PresentAndWait(parent, _marketplaceFactory->Create({.IsFromHome = true}));
}
Task<> CommonWireFrame::ToShopFocusInventoryExtension(Parent parent) {
    return screens::PresentAndWait(
        std::move(parent), _marketplaceFactory->Create({.MarketplaceModel = _marketplaceGetter->GetPackMenu(),
                                                        .IsFromHome = true,
                                                        .IsBuyInventoryExtension = true}));
}
Task<bool> CommonWireFrame::ToDiamondUseWindow(Parent parent, int64_t cost, std::string text) {
    const auto window =
        _diamondUseFactory->Create(screens::DiamondUseWindowViewController::Args{cost, std::move(text)});
    co_await _windows.ShowAndWait(parent, window, WindowPlace::Post);
    co_return window->IsUseDiamond;
}
Task<> CommonWireFrame::ToInventoryLimitDialog(Parent parent, std::function<void()> trainingCallback,
                                               std::function<void()> shopCallback, bool isSurveyPlan) {
    screens::InventoryLimitDialogViewController::Args args{std::move(trainingCallback),
                                                           std::move(shopCallback), isSurveyPlan};
    return _windows.ShowAndWait(std::move(parent), _inventoryLimitFactory->Create(std::move(args)));
}

}  // namespace game::scenes
