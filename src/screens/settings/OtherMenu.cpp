/*
 * Connects the buttons of two menu windows to the places they lead to, once, when each layout has
 * been created. Tables pair a button with a wire frame method or with the localization keys of a
 * title and an address, so another entry of the same kind takes one more row. Screens open through
 * OtherTopMenuWireFrame and web pages through the common wire frame, while the links to outside
 * services try the browser first. The locale decides which buttons are shown, and the stored age
 * decides where the age button leads.
 */
#include "screens/settings/OtherMenu.h"

#include "data/user/UserHolders.h"
#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "net/serialize/TimeProvider.h"
#include "platform/device/Application.h"
#include "platform/template/Template.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/settings/OtherTopMenuWireFrame.h"
#include "services/IAppService.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/settings/AgeUseCases.h"

namespace game::screens {

// The whole code must match: "ja" counts, a longer one such as "ja-JP" doesn't.
static bool IsJapanese() { return Localization::GetCurrentLocaleCode() == "ja"; }
static void SetShown(const Ptr<ui::UIButton>& button, bool isShown) {
    button->GetSceneObject()->SetActive(isShown);
}

// The menu

struct UILayoutOtherMenu final : CancellationComponent {
    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<ui::UIButton> gameSettingButton{"gameSettingButton"};
    Serialized<ui::UIButton> languageSettingButton{"languageSettingButton"};
    Serialized<ui::UIButton> helpButton{"helpButton"}, contactButton{"contactButton"};
    Serialized<ui::UIButton> otherMenuButton{"otherMenuButton"}, toTitleButton{"toTitleButton"};
    Serialized<ui::UIButton> toYoutubeButton{"toYoutubeButton"}, toSNSButton{"toSNSButton"};
    Serialized<ui::UIButton> toDiscordButton{"toDiscordButton"}, dataLinkButton{"dataLinkButton"};
    Serialized<ui::UIButton> possessDiamondButton{"possessDiamondButton"}, logbookButton{"logbookButton"};
};
static const Template<UILayoutOtherMenu> s_otherMenu{"Prefabs/UI/OutGame/Menu/UI_Layout_TopMenu"};

Task<> OtherMenuViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutOtherMenu>(s_otherMenu.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onCloseOtherMenu");

    using WireFrame = OtherTopMenuWireFrame;
    // A method gets a row only with exactly this signature. ToLanguageConfirm, for one, needs more
    // arguments and can't be listed.
    const std::pair<Ptr<ui::UIButton>, Task<> (WireFrame::*)(WireFrame::Parent)> ways[] = {
        {layout->gameSettingButton, &WireFrame::ToGameSetting},
        {layout->languageSettingButton, &WireFrame::ToLanguageSetting},
        {layout->otherMenuButton, &WireFrame::ToOtherMenu},
        {layout->dataLinkButton, &WireFrame::ToDataLink},
        {layout->possessDiamondButton, &WireFrame::ToPossessDiamond},
        {layout->logbookButton, &WireFrame::ToLogbook}};
    for (const auto& [button, way] : ways) {
        // The table is gone when ViewDidLoad ends, so the handler keeps its own copy of the method
        // pointer. It is called on the injected wire frame, with this window as the parent.
        button->SetButtonEvent({this, Tapped([this, way = way] { return (_wireFrame.Get()->*way)(this); })});
    }
    layout->helpButton->SetButtonEvent(
        {this, Tapped([this] { return ShowPage("dlg_contact_title", "help_web_url"); })});
    layout->contactButton->SetButtonEvent(
        {this, Tapped([this] { return ShowPage("other_menu_contact", "contact_web_url"); })});

    // Each row holds the button, the key of the title and the key of the address. The keys are
    // looked up at the tap, not here.
    const std::tuple<Ptr<ui::UIButton>, const char*, const char*> links[] = {
        {layout->toYoutubeButton, "other_menu_films", "youtube_web_url"},
        {layout->toSNSButton, "other_menu_posts", "x_web_url"},
        {layout->toDiscordButton, "other_menu_talk", "discord_web_url"}};
    for (const auto& [button, title, address] : links) {
        // The title is needed only if OpenUrl returns false and ShowPage takes over.
        button->SetButtonEvent(
            {this, [this, title = title, address = address] {
                 // Where there is no browser, the page is read here.
                 if (!Application::OpenUrl(net::WebPageAddress(Localization::Get(address))))
                     RunBlocking(ShowPage(title, address));
             }});
    }
    // Elsewhere the button keeps its handler but is hidden.
    SetShown(layout->toSNSButton, IsJapanese());
    // Restarts without naming a locale, unlike the restart that changes the language.
    layout->toTitleButton->SetButtonEvent({this, [this] { _appService->Reboot(); }});
}

// Both arguments are localization keys, not texts. The handlers keep the bare pointers until a
// tap, so they must point to something that lasts, as string literals do.
Task<> OtherMenuViewController::ShowPage(const char* title, const char* address) {
    return _commonWireFrame->ToCommonWebViewWindow(this, Localization::Get(title),
                                                   net::WebPageAddress(Localization::Get(address)),
                                                   {.isSwitchWindow = true});
}

// The small print

struct UILayoutOthers final : CancellationComponent {
    Serialized<ui::UIButton> backButton{"backButton"}, ageVarificationButton{"ageVarificationButton"};
    Serialized<ui::UIButton> termsOfServiceButton{"termsOfServiceButton"};
    Serialized<ui::UIButton> privacyPolicyButton{"privacyPolicyButton"}, paymentButton{"paymentButton"};
    Serialized<ui::UIButton> lawButton{"lawButton"}, licenseButton{"licenseButton"};
};
static const Template<UILayoutOthers> s_others{"Prefabs/UI/OutGame/Menu/UI_Layout_OtherMenu"};

Task<> OthersViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutOthers>(s_others.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onCloseOthers");
    layout->ageVarificationButton->SetButtonEvent({this, Tapped([this] { return OnAgeSetting(); })});

    const std::tuple<Ptr<ui::UIButton>, const char*, const char*> pages[] = {
        {layout->termsOfServiceButton, "dlg_rules_webview_rules_title", "term_use_web_url"},
        {layout->privacyPolicyButton, "dlg_rules_webview_privacy_poricy_title", "privacy_policy_web_url"},
        {layout->paymentButton, "gacha_web_title_fund_settlement_law", "settlement_web_url"},
        {layout->lawButton, "gacha_web_title_specific_trade", "transaction_web_url"},
        {layout->licenseButton, "dlg_rules_webview_license", "license_web_url"}};
    // These pages open in the app at once, with the options that ShowPage uses and no try at the
    // browser.
    for (const auto& [button, title, path] : pages) {
        button->SetButtonEvent({this, Tapped([this, title = title, path = path] {
                                    return _commonWireFrame->ToCommonWebViewWindow(
                                        this, Localization::Get(title),
                                        net::WebPageAddress(Localization::Get(path)),
                                        {.isSwitchWindow = true});
                                })});
    }
    // Needs both the locale and payment that isn't disabled. The checker is asked once, as the
    // window loads, so a later change shows only when the window is opened anew.
    SetShown(layout->ageVarificationButton, IsJapanese() && !_paymentDisableChecker->IsPaymentDisabled());
    // This button and the next follow the locale alone, so they stay when payment is disabled.
    SetShown(layout->paymentButton, IsJapanese());
    SetShown(layout->lawButton, IsJapanese());
}

bool OthersViewController::IsAgeSettingRequired(const std::optional<data::UserStoreInfo>& storeInfo,
                                                const DateTimeOffset& now) {
    // Must come first, as the lines below read from the store info. An age of 0 counts as not
    // stated, whatever the date says.
    if (!storeInfo || storeInfo->Age == 0) return true;
    const auto again = storeInfo->RenotifyAtOffset();
    // MinValue means that no date is set, so a stated age then holds for good. With a date of
    // 10:00 the answer is still false at 10:00 sharp and true from the first moment after it.
    return again != DateTimeOffset::MinValue && again < now;
}

// Leads to the question if the age has to be stated, otherwise to the dialog for the age on
// record.
Task<> OthersViewController::OnAgeSetting() {
    const auto& storeInfo = _userStoreInfo->Get();
    if (IsAgeSettingRequired(storeInfo, _timeProvider->TimeOffset())) return _wireFrame->ToAgeSetting(this);
    // Reached only with store info present and an age other than 0, since the check above is true
    // without them.
    return _wireFrame->ToAgeDialog(this, static_cast<data::EnumAgeLimitType>(storeInfo->Age));
}

}  // namespace game::screens
