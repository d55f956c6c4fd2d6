#include "scenes/routing/CommonWireFrame.h"

#include "data/master/ConstAccessors.h"
#include "data/view/StatusDetailModels.h"
#include "data/view/UIUtility.h"
#include "platform/device/Application.h"
#include "platform/settings/Settings.h"
#include "platform/task/CompletionSource.h"
#include "screens/routing/Windows.h"
#include "services/IAppService.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/layouts/UIDialogPartsCompletion.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/ModalPresentationDelegates.h"

namespace game::scenes {

using screens::NotThereYet;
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
    co_await NotThereYet("The detail of a character");
    co_return std::nullopt;
}
auto CommonWireFrame::ToGachaPickUpStatusDetail(Parent parent, DetailEntry beginEntryModel,
                                                DetailEntry secondEntryModel) -> Task<StatusDetailResult> {
    co_await NotThereYet("The detail of a character");
    co_return std::nullopt;
}
Task<> CommonWireFrame::ToRankList(Parent parent,
                                   std::shared_ptr<data::CharacterDetailEntryModel> character) {
    return NotThereYet("The ranks of a character");
}
Task<> CommonWireFrame::ToItemDetail(Parent parent, DetailEntry entryModel, bool isSwitchWindow) {
    return NotThereYet("The detail of an item");
}

// ---- what the player got

Task<> CommonWireFrame::ToCommonItemObtain(Parent parent, std::vector<data::ObtainItemEntryModel> viewModels,
                                           ObtainOptions options) {
    return NotThereYet("The list of what was obtained");
}
Task<> CommonWireFrame::ShowFriendshipRankUp(Parent parent, Ptr<ui::IUILayerRoot> uiLayerRoot,
                                             std::string userName, int beforeFriendshipRank,
                                             int afterFriendshipRank) {
    return NotThereYet("A friendship's rise");
}
Task<> CommonWireFrame::ShowLeagueRankUp(Parent parent, Ptr<ui::IUILayerRoot> uiLayerRoot,
                                         data::EnumEventSummaryType type, std::string beforeEventLeagueId,
                                         std::string afterEventLeagueId) {
    return NotThereYet("A rise in the league");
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
    return NotThereYet("The page " + url);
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
    const auto dialog =
        isLarge
            ? manager->CreateAndOpenTutorialTipsDialog(model, callback, ui::CreateDialogFlag::BackBlur)
            : manager->CreateAndOpenTutorialTipsLSizeDialog(model, callback, ui::CreateDialogFlag::BackBlur);
    if (dialog) co_await closed.Task();
}

Task<> CommonWireFrame::ShowRules(Parent parent) { return NotThereYet("The rules"); }
Task<bool> CommonWireFrame::ToAdSkipGuide(Parent parent, CancellationToken token,
                                          Ref<ui::RZSystemModalPresentationDelegate> presentationDelegate) {
    co_await NotThereYet("The guide to advertisements");
    co_return false;
}

// ---- shops

void CommonWireFrame::ToStore() {
    const auto page = Settings::Find("application.storePage");
    if (!page.empty()) Application::OpenUrl(page);
    _appService->Reboot();
}
Task<> CommonWireFrame::ToShop(Parent parent) { return NotThereYet("The shop"); }
Task<> CommonWireFrame::ToShopFocusInventoryExtension(Parent parent) { return NotThereYet("The shop"); }
Task<bool> CommonWireFrame::ToDiamondUseWindow(Parent parent, int64_t cost, std::string text) {
    co_await NotThereYet("Paying with diamonds");
    co_return false;
}
Task<> CommonWireFrame::ToInventoryLimitDialog(Parent parent, std::function<void()> trainingCallback,
                                               std::function<void()> shopCallback, bool isSurveyPlan) {
    return NotThereYet("The notice of a full inventory");
}

}  // namespace game::scenes
