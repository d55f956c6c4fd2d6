/*
 * Declares the window that lists the languages and the one that confirms a choice. The first holds
 * the choice as changing state, the second gets it through Args and can't alter it.
 */
#pragma once

#include "framework/localization/Localization.h"
#include "screens/windows/CommonWindow.h"

namespace game::services {
struct IAppService;
}
namespace game::ui {
class UILayoutLanguageSetting;
}

namespace game::screens {

class OtherTopMenuWireFrame;

// The languages of the game.
class LanguageSettingViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    void OnChangeLanguageSetting(int index);

    Inject<OtherTopMenuWireFrame> _wireFrame;
    // Null until ViewDidLoad has created it; the callbacks that use it are attached only after
    // that.
    Ptr<ui::UILayoutLanguageSetting> _layout;
    EnumLanguage _language{};
};

// Starts the game anew in the chosen one.
class LanguageConfirmViewController final : public CommonWindow {
public:
    struct Args {
        EnumLanguage Language{};
        std::string LanguageText;
    };
    explicit LanguageConfirmViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
    Inject<services::IAppService> _appService;
};

}  // namespace game::screens
