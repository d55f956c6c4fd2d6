#include "screens/windows/CheckBoxWindow.h"

#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Toggle.h"
#include "screens/routing/IHomeWireFrame.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UICommonCheckBoxWindow> s_checkBoxWindow{
    "Prefabs/UI/Common/UI_Layout_CmnDialogCheckBox"};

Task<Ptr<UICommonCheckBoxWindow>> UICommonCheckBoxWindow::Create(Ptr<SceneObject> parent) {
    const auto window =
        co_await ui::CreateWidget<UICommonCheckBoxWindow>(s_checkBoxWindow.Address(), std::move(parent));
    if (window) window->Bind();
    co_return window;
}

void UICommonCheckBoxWindow::Bind() {
    _backButton->SetButtonEventWithCancel({this,
                                           [this] {
                                               if (OnBack) OnBack();
                                           }},
                                          "UICommonCheckBoxWindow::OnBack");
    _extraButton->SetButtonEvent({this, [this] {
                                      if (OnExtraButton) OnExtraButton();
                                  }});
    _checkBox->Changed().Subscribe(this, [this](bool isOn) {
        if (OnCheckBoxChanged) OnCheckBoxChanged(isOn);
    });
}

void UICommonCheckBoxWindow::Setup(const CheckBoxWindowModel& model, bool isChecked) {
    _messageText->SetText(model.Message);
    _backButton->SetText(model.BackButtonText);
    _extraButton->GetSceneObject()->SetActive(model.AddButton);
    _extraButton->SetText(model.AddButtonText);
    _checkBox->SetOnSilently(isChecked);
    _checkBoxText->SetText(model.CheckBoxText);
}

}  // namespace game::screens
