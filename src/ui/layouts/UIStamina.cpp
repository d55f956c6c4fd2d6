#include "ui/layouts/UIStamina.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "ui/widgets/ReadOuts.h"
#include "ui/widgets/UIButton.h"

namespace game::ui {

static const ComponentType<UIStamina> s_stamina;

void UIStamina::Init() {
    _button->SetButtonEvent({this, [this] {
                                 if (OnClick) OnClick();
                             }});
}
void UIStamina::SetTimerTxt(std::string_view txt) { data::UIUtility::SetText(_counter, txt); }
void UIStamina::SetCapacityTxt(std::string_view txt) { data::UIUtility::SetText(_stamina, txt); }
void UIStamina::SetGauge(float normalize) {
    _bar->SetRate(normalize);
    if (_counter) _counter->SetEnabled(normalize < 1);  // nothing more comes back
}
void UIStamina::SetInteractableWithGray(bool b) {
    _button->SetInteractable(b);
    _button->SetGrayOut(!b);
}

}  // namespace game::ui
