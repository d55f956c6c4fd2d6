#pragma once

#include <string>

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
class Toggle;
}  // namespace platform

namespace game::ui {

class UIButton;

// Asks whether the game shall speak another language from now on. The back key closes it.
class UILayoutLanguageConfirm final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutLanguageConfirm>> Create(Ptr<SceneObject> parent);
    void Setup();
    void SetLanguage(std::string_view languageText);

    std::function<void()> OnClose, OnConfirm;

private:
    Serialized<UIButton> _backButton{"backButton"};
    Serialized<UIButton> _confirmButton{"confirmButton"};
    Serialized<Label> _currentLanguageText{"currentLanguageText"};
};

// The languages to choose from, by their place in the list. The back key closes it.
class UILayoutLanguageSetting final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutLanguageSetting>> Create(Ptr<SceneObject> parent);
    void Setup();
    void SetConfirmButtonGrayOut(bool isGrayOut);
    std::string GetLanguageText(int index) const;  // throws when there is no such language
    void SetCurrentLanguageText(int index);
    void SetToggleOn(int index);  // nothing for an unknown one

    std::function<void()> OnClose, OnConfirm;
    std::function<void(int index)> OnChangeLanguage;

private:
    Serialized<UIButton> _backButton{"backButton"};
    Serialized<UIButton> _confirmButton{"confirmButton"};
    Serialized<Label> _currentLanguageText{"currentLanguageText"};
    Serialized<std::vector<Toggle>> _languageToggles{"languageToggles"};
    Serialized<std::vector<Label>> _languageTexts{"languageTexts"};  // of the same languages
};

}  // namespace game::ui
