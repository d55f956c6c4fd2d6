#include "ui/layouts/LanguageDialogs.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Toggle.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UILayoutLanguageConfirm> s_languageConfirm{
    "Prefabs/UI/OutGame/Menu/UI_Layout_LanguageConfirmDialog"};
static const Template<UILayoutLanguageSetting> s_languageSetting{
    "Prefabs/UI/OutGame/Menu/UI_Layout_LanguageSettingDialog"};

Task<Ptr<UILayoutLanguageConfirm>> UILayoutLanguageConfirm::Create(Ptr<SceneObject> parent) {
    return CreateWidget<UILayoutLanguageConfirm>(s_languageConfirm.Address(), std::move(parent));
}

void UILayoutLanguageConfirm::Setup() {
    _backButton->SetButtonEventWithCancel({this,
                                           [this] {
                                               if (OnClose) OnClose();
                                           }},
                                          "onCloseLanguageConfirm");
    _confirmButton->SetButtonEvent({this, [this] {
                                        if (OnConfirm) OnConfirm();
                                    }});
}

void UILayoutLanguageConfirm::SetLanguage(std::string_view languageText) {
    data::UIUtility::SetText(_currentLanguageText, languageText);
}

Task<Ptr<UILayoutLanguageSetting>> UILayoutLanguageSetting::Create(Ptr<SceneObject> parent) {
    return CreateWidget<UILayoutLanguageSetting>(s_languageSetting.Address(), std::move(parent));
}

void UILayoutLanguageSetting::Setup() {
    _backButton->SetButtonEventWithCancel({this,
                                           [this] {
                                               if (OnClose) OnClose();
                                           }},
                                          "onCloseLanguageSetting");
    _confirmButton->SetButtonEvent({this, [this] {
                                        if (OnConfirm) OnConfirm();
                                    }});
    const auto group = GetSceneObject()->GetOrAddComponent<ToggleGroup>();
    for (int i = 0; i < static_cast<int>(_languageToggles.size()); ++i) {
        _languageToggles[i]->SetGroup(group);
        _languageToggles[i]->Changed().Subscribe(this, [this, i](bool isOn) {
            if (isOn && OnChangeLanguage) OnChangeLanguage(i);
        });
    }
}

void UILayoutLanguageSetting::SetConfirmButtonGrayOut(bool isGrayOut) {
    _confirmButton->SetGrayOut(isGrayOut);
    _confirmButton->SetInteractable(!isGrayOut);
}
std::string UILayoutLanguageSetting::GetLanguageText(int index) const {
    return _languageTexts.at(index)->Text();
}
void UILayoutLanguageSetting::SetCurrentLanguageText(int index) {
    _currentLanguageText->SetText(GetLanguageText(index));
}
void UILayoutLanguageSetting::SetToggleOn(int index) {
    if (index >= 0 && index < static_cast<int>(_languageToggles.size())) _languageToggles[index]->SetOn(true);
}

}  // namespace game::ui
