#include "ui/layouts/UIDialogPartsCompletion.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UIDialogPartsCompletion> s_completion{"Prefabs/UI/Common/UI_Parts_Completion"};

Task<Ptr<UIDialogPartsCompletion>> UIDialogPartsCompletion::Create() {
    return CreateWidget<UIDialogPartsCompletion>(s_completion.Address(), nullptr);
}

void UIDialogPartsCompletion::Setup(std::string_view obtainCoin, std::string_view afterCoin) {
    data::UIUtility::SetText(_obtainCoinText, obtainCoin);
    data::UIUtility::SetText(_afterCoinText, afterCoin);
}

}  // namespace game::ui
