/*
 * Changes the language in two steps: the first window turns the index of a toggle into a language
 * and hands it on with its text, and the second restarts the app with the locale code. An index
 * and its EnumLanguage value are the same number, cast both ways.
 */
#include "screens/settings/LanguageSetting.h"

#include "platform/locale/Locales.h"
#include "screens/settings/OtherTopMenuWireFrame.h"
#include "services/IAppService.h"
#include "ui/layouts/LanguageDialogs.h"

namespace game::screens {

// English stands for languages that the list doesn't have.
static EnumLanguage CurrentLanguage() {
    const auto code = Localization::GetCurrentLocaleCode();
    const auto language = LocalizeUtility::LocaleCodeToLanguage(code);
    return LocalizeUtility::LanguageToLocaleCode(language) == code ? language : EnumLanguage::English;
}

Task<> LanguageSettingViewController::ViewDidLoad() {
    _layout = co_await ui::UILayoutLanguageSetting::Create(View()->GetSceneObject());
    if (!_layout) co_return;
    _layout->OnClose = [this] { Close(); };
    _layout->OnConfirm = Tapped([this] {
        return _wireFrame->ToLanguageConfirm(this, _language,
                                             _layout->GetLanguageText(static_cast<int>(_language)));
    });
    _layout->OnChangeLanguage = [this](int index) { OnChangeLanguageSetting(index); };
    const int current = static_cast<int>(CurrentLanguage());
    _layout->SetCurrentLanguageText(current);
    _layout->SetToggleOn(current);
    // Nothing has been chosen yet, so the button starts grey. This comes after SetToggleOn, so it
    // holds whatever that call sets off.
    _layout->SetConfirmButtonGrayOut(true);
}

void LanguageSettingViewController::OnChangeLanguageSetting(int index) {
    _language = static_cast<EnumLanguage>(index);
    // Choosing another language and then the current one again turns the button grey again.
    _layout->SetConfirmButtonGrayOut(LocalizeUtility::LanguageToLocaleCode(_language) ==
                                     Localization::GetCurrentLocaleCode());
}

Task<> LanguageConfirmViewController::ViewDidLoad() {
    const auto layout = co_await ui::UILayoutLanguageConfirm::Create(View()->GetSceneObject());
    if (!layout) co_return;
    layout->SetLanguage(_args.LanguageText);
    layout->OnClose = [this] { Close(); };
    layout->OnConfirm = [this] {
        const auto code = LocalizeUtility::LanguageToLocaleCode(_args.Language);
        // Only a code that Locales can find is passed on; otherwise Reboot gets an empty string.
        _appService->Reboot({}, Locales::Find(code) ? code : std::string());
    };
}

}  // namespace game::screens
