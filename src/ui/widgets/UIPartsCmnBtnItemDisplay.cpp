#include "ui/widgets/UIPartsCmnBtnItemDisplay.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"

namespace game::ui {

static const Template<UIPartsCmnBtnItemDisplay> s_btnItemDisplay{
    "Prefabs/UI/Common/UI_Parts_CmnBtnItemDisplay"};

void UIPartsCmnBtnItemDisplay::Change(DisplayMode mode) {
    const bool isValid = mode != DisplayMode::Invalid;
    if (_subTextValid) _subTextValid->SetActive(isValid);
    if (_subTextInvalid) _subTextInvalid->SetActive(!isValid);
}
void UIPartsCmnBtnItemDisplay::SetLeftText(std::string_view text) {
    data::UIUtility::SetText(_leftText, text);
}
void UIPartsCmnBtnItemDisplay::SetRightText(std::string_view text) {
    data::UIUtility::SetText(_rihgtText, text);
}

}  // namespace game::ui
