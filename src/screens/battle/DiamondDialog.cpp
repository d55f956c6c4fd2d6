/*
 * Puts diamond amounts and the question about a shortage into words. The sign of the amount
 * carries the meaning: from 0 up it is a price, below 0 a shortage. The dialog supplies title and
 * button texts, while the caller supplies the message.
 */
#include "screens/battle/DiamondDialog.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/common/ElementColors.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::screens {

static const ComponentType<DiamondButtonText> s_diamondButtonText;

void DiamondButtonText::UpdateText(int64_t diamond, int64_t limitDiamond) {
    using data::UIUtility, ui::UIColorExtension;
    _coninueButtonText->SetText(Localization::Get(
        "ui_continue_diacost",
        diamond < 0 ? UIColorExtension::ToColorRed(UIUtility::NumToString(-diamond))
                    : UIColorExtension::ToColorWhite(UIUtility::NumToString(diamond, limitDiamond))));
}

Task<bool> DiamondDialog::ShowNotEnoughDiamondDialog(Ptr<ui::RZUIViewController> parent,
                                                     std::string message) {
    return _dialogs->PlayConfirmYesNoDialogAsync(
        std::move(parent), Localization::Get("ui_continue_diamond"), std::move(message),
        Localization::Get("ui_continue_diamond_yes"), Localization::Get("ui_continue_diamond_no"));
}

}  // namespace game::screens
