/*
 * Runs the title menu, the dialog for the terms of use and the notice of a newer version, and
 * wipes the downloaded data when the player asks for it. The controllers build their layouts in
 * ViewDidLoad and tie the buttons to a wire frame or to a handler of their own. Clearing the cache
 * and turning down the terms both end in a reboot. Agreeing to the terms closes the dialog while
 * the request to the server is still under way.
 */
#include "screens/account/TitleMenu.h"

#include "assets/catalog/AddressableAssetManager.h"
#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "net/storage/LocalFileManager.h"
#include "net/storage/MasterDataDownloadPathGetter.h"
#include "net/storage/UserDeleteUtility.h"
#include "platform/file/Directory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/title/Downloaders.h"
#include "screens/title/TitleContracts.h"
#include "services/IAppService.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/login/TitleUseCases.h"

namespace game::screens {

// The menu

struct UILayoutTitleMenuDialog final : CancellationComponent {
    Serialized<ui::UIButton> gameSettingsButton{"gameSettingsButton"}, contactButton{"contactButton"};
    Serialized<ui::UIButton> clearCacheButton{"clearCacheButton"}, linkDataButton{"linkDataButton"};
    Serialized<ui::UIButton> deleteDataButton{"deleteDataButton"}, closeButton{"closeButton"};
};
static const Template<UILayoutTitleMenuDialog> s_titleMenu{"Prefabs/UI/OutGame/Menu/UI_Layout_Title_Menu"};

Task<> TitleMenuViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutTitleMenuDialog>(s_titleMenu.Address(), View()->GetSceneObject());
    // The handlers below all need the layout, so a missing one ends the loading.
    if (!layout) co_return;
    layout->gameSettingsButton->SetButtonEvent(
        {this, Tapped([this] { return _titleWireFrame->OpenGameSettings(this); })});
    layout->contactButton->SetButtonEvent({this, Tapped([this] {
                                               return _commonWireFrame->ToCommonWebViewWindow(
                                                   this, Localization::Get("dlg_contact_title"),
                                                   net::WebPageAddress(Localization::Get("help_web_url")),
                                                   {.isSwitchWindow = true});
                                           })});
    layout->clearCacheButton->SetButtonEvent({this, Tapped([this] { return OnClearCache(); })});
    layout->linkDataButton->SetButtonEvent(
        {this, Tapped([this] { return _titleWireFrame->OpenDataLink(this); })});
    layout->deleteDataButton->SetButtonEvent({this, Tapped([this] { return OnDeleteData(); })});
    layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onTitleMenuClose");
}

// Nothing is deleted until the player says yes; any other answer leaves the menu as it was.
Task<> TitleMenuViewController::OnClearCache() {
    ui::ConfirmDialogOptions options{.isSwitchWindow = true,
                                     .flag = ui::CreateDialogFlag::Topmost | ui::CreateDialogFlag::DisableBG,
                                     .withoutBlurAndBg = true};
    const bool isAgreed = co_await _dialogs->PlayConfirmYesNoDialogAsync(
        this, Localization::Get("dlg_clear_cache_title"), Localization::Get("dlg_clear_cache_description"),
        Localization::Get("cmn_mes_yes"), options);
    if (!isAgreed) co_return;
    DeviceCache::Clear();
    // The restart follows the wipe directly, so that the running game does not carry on with files
    // that are gone.
    _appService->Reboot();
}

Task<> TitleMenuViewController::OnDeleteData() {
    // The deletion flow reads the host info to find the stored ID token. Without it, a player who
    // is not logged in would have his local data deleted with no request to the server, so the
    // environment is set up before that flow opens.
    if (!net::ExternalHostHolder::Initialized) co_await _connectionEnvRetrySetter->RetrySetConnectionEnv();
    co_await _titleWireFrame->OpenUserDelete(this);
}

// Deletes the local files, the temporary folder, the asset cache and finally the master data. The
// master data comes last because its path depends on the environment: when that is unknown, the
// method stops there with the other three already done.
void DeviceCache::Clear() {
    net::LocalFileManager::Delete();
    net::UserDeleteUtility::TryResetFolder(Folders::TemporaryCache());
    // This manager exists just for the clearing and is disposed of by hand right after it.
    const auto assets = New<assets::AddressableAssetManager>();
    assets->ClearCache();
    assets->Dispose();
    const auto hosts = net::ExternalHostHolder::ExternalHostInfo();
    if (!hosts) return;  // no environment, no tables
    const auto tables = New<net::MasterDataDownloadPathGetter>();
    // The environment has to be set before the path is asked for, so that the folder of the
    // current host is the one deleted.
    tables->SetEnv(hosts->Env);
    Directory::Delete(tables->GetMasterDataPath());
}

// The terms

struct UILayoutRulesDialog final : CancellationComponent {
    Serialized<Label> title{"title"};
    Serialized<ui::UIButton> rulesButton{"rulesButton"}, privacyPolicyButton{"privacyPolicyButton"};
    Serialized<ui::UIButton> approveButton{"approveButton"}, closeButton{"closeButton"};
};
static const Template<UILayoutRulesDialog> s_rules{"Prefabs/UI/OutGame/Title/UI_Layout_Rules_Dialog"};

Task<> RulesViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutRulesDialog>(s_rules.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->title->SetText(Localization::Get("dlg_rules_title"));
    layout->rulesButton->Set(Localization::Get("dlg_rules_btn_rules"),
                             {this, Tapped([this] {
                                  return ShowPage("dlg_rules_webview_rules_title", "term_use_web_url", false);
                              })});
    // Localization keys are looked up exactly as spelled, so renaming one here means renaming it
    // in the localization data as well.
    layout->privacyPolicyButton->Set(Localization::Get("dlg_rules_btn_privacy_poricy"),
                                     {this, Tapped([this] {
                                          return ShowPage("dlg_rules_webview_privacy_poricy_title",
                                                          "privacy_policy_web_url", true);
                                      })});
    layout->approveButton->Set(Localization::Get("dlg_rules_btn_approve"),
                               {this, Tapped([this] { return OnApprove(); })});
    // Cancel restarts the game instead of closing the dialog, so the player cannot get past the
    // terms without agreeing.
    layout->closeButton->SetWithCancel(Localization::Get("dlg_rules_btn_cancel"), "RulesCancel",
                                       {this, [this] { _appService->Reboot(); }});
}

// Both title and path are localization keys, not finished texts. For the terms, "term_use_web_url"
// is looked up first and its result goes through WebPageAddress, so the page can differ by
// language.
Task<> RulesViewController::ShowPage(const char* title, const char* path, bool isSwitchWindow) {
    return _commonWireFrame->ToCommonWebViewWindow(this, Localization::Get(title),
                                                   net::WebPageAddress(Localization::Get(path)),
                                                   {.isSwitchWindow = isSwitchWindow});
}

// The server hears of it while the game goes on.
Task<> RulesViewController::OnApprove() {
    // The request runs on the global token, not the view's, because the dialog is dismissed on the
    // next line and the request has to outlast it. It is not awaited, so a slow answer does not
    // hold the player up.
    AsyncFlow::Run(_useCase->RequestConfirmTerms(GlobalTask::GetCancellationToken()));
    return Dismiss();
}

// A newer version

Task<bool> VersionNoticeDialog::ShowVersionNoticeDialog(Ptr<ui::RZUIViewController> parent) {
    using ui::DialogBase;
    // The second button leads to the store.
    const auto tapped = std::make_shared<int>(0);
    // The answer sits in a shared int, owned by both the callback and this coroutine, so it stays
    // valid whichever of them ends first. It starts at 0, the index of the no button.
    ui::ConfirmDialogOptions options;
    options.callback = [tapped](DialogBase& dialog, DialogBase::CallbackType type,
                                const ui::UIEventParams& params) {
        // Other kinds of callback neither change the answer nor finish the dialog.
        if (type != DialogBase::CallbackType::Action) return;
        // The pointer form of any_cast gives null for a value of another type instead of throwing.
        // With no parameters or no int among them at the front, the answer keeps its earlier value
        // and the dialog still finishes.
        const int* index = params.empty() ? nullptr : std::any_cast<int>(&params[0]);
        if (index) *tapped = *index;
        dialog.Finish();
    };
    co_await _dialogs->PlayConfirmDialogAsync(
        std::move(parent),
        data::UIDialogModel{data::DialogButtonType::YesNo,
                            Localization::Get("dlg_update_version_title"),
                            Localization::Get("dlg_update_version_description"),
                            {Localization::Get("cmn_mes_no"), Localization::Get("cmn_mes_yes")}},
        options);
    // The buttons are listed as no, yes: a tap on no stores 0 and gives false, a tap on yes stores
    // 1 and gives true. Leaving without a choice keeps the 0 and counts as no, so reordering the
    // labels would turn the answer around.
    co_return *tapped == 1;
}

}  // namespace game::screens
