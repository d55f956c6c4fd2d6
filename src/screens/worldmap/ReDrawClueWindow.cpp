#include "screens/worldmap/ReDrawClueWindow.h"

#include "framework/localization/Localization.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "platform/widget/Toggle.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

RECORDS(ReDrawWindowData)

struct UILayoutReDrawClueWindow final : CancellationComponent {
    Serialized<ui::UIButton> yesButton{"yesButton"}, noButton{"noButton"};
    Serialized<Toggle> checkBox{"checkBox"};
    Serialized<Label> checkBoxText{"checkBoxText"};
};
static const Template<UILayoutReDrawClueWindow> s_reDrawClueWindow{
    "Prefabs/UI/OutGame/Result/UI_Layout_IAAClueChangeDialog"};

Task<> ReDrawClueWindowViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutReDrawClueWindow>(s_reDrawClueWindow.Address(),
                                                                            View()->GetSceneObject());
    if (!layout) co_return;
    layout->checkBoxText->SetText(Localization::Get("dlg_cloud_guide_check_box"));
    layout->checkBox->SetOnSilently(_args.DefaultCheckBox);
    layout->checkBox->Changed().Subscribe(this, [this](bool isOn) { IsShowAgain = !isOn; });
    layout->yesButton->SetButtonEvent(Answer([this] { IsSelect = true; }));
    if (_args.NeedCancelTopPriority) {
        _backKey = ui::GameUIManager::GetInstance()->SetButtonEventWithCancelTopPriority(
            layout->noButton->Button(), Answer(), "UILayoutReDrawClueWindow::OnBack_TopPriority");
    } else {
        layout->noButton->SetButtonEventWithCancel(Answer(), "UILayoutReDrawClueWindow::OnBack");
    }
}

}  // namespace game::screens
