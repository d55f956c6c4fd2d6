/*
 * Shows the one-page explanation of the explorer's power and remembers in local storage that it
 * was seen. The automatic way checks and sets the stored flag, while Explain shows a given message
 * without touching it.
 */
#include "screens/power/ExplorerTutorialPlayer.h"

#include "data/master/ConstAccessors.h"
#include "data/view/DialogModels.h"
#include "framework/localization/Localization.h"
#include "platform/record/Records.h"
#include "screens/routing/ICommonWireFrame.h"

namespace game::screens {

RECORDS(ExplorerTrainingTutorialData)

Task<> ExplorerTutorialPlayer::PlayExplorerTutorialAsync() {
    if (_storage->Load().IsRead) co_return;
    co_await Explain("dlg_tutorial_tips_msg_explorer_power_1");
    // Saved after the wait, so a dialog that ends with an exception leaves the flag unset and is
    // shown again next time.
    _storage->Save({.IsRead = true});
}

Task<> ExplorerTutorialPlayer::Explain(std::string messageKey) {
    return _commonWireFrame->ToTutorialTipsLLSizeDialog(
        {{.TitleText = Localization::Get("dlg_tutorial_tips_title_explorer_power_1"),
          .PageNo = 1,
          .ImagePath = _mstConst->GetValueString("TUTORIAL_EXPLORER_POWER_DIALOG_BANNER_PATH",
                                                 "tutorial/UI_Tutorial-000006.png"),
          .MessageText = Localization::Get(messageKey)}});
}

}  // namespace game::screens
