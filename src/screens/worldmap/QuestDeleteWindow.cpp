#include "screens/worldmap/QuestDeleteWindow.h"

#include "data/rows/OrnamentRows.h"
#include "framework/localization/Localization.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

struct UILayoutQuestDeleteWindow final : CancellationComponent {
    Serialized<Label> title{"titleText"}, description{"descriptionText"}, caution{"cautionText"};
    Serialized<ui::UIButton> confirmButton{"confirmButton"}, cancelButton{"cancelButton"};
};
static const Template<UILayoutQuestDeleteWindow> s_questDeleteWindow{
    "Prefabs/UI/Common/UI_Layout_QuestDeleteWindow"};

Task<> QuestDeleteWindowViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutQuestDeleteWindow>(s_questDeleteWindow.Address(),
                                                                             View()->GetSceneObject());
    if (!layout) co_return;
    layout->title->SetText(_texts.Title);
    layout->description->SetText(_texts.Description);
    layout->caution->SetText(_texts.CautionMessage);
    layout->confirmButton->Set(_texts.YesButtonText, Answer([this] { _isConfirmed = true; }));
    layout->cancelButton->SetWithCancel(_texts.NoButtonText, "onResourceConfirmWindow:Cancel", Answer());
}

Task<bool> RemoveDungeonYesNoDialogPlayer::PlayDialogAsync(Ptr<ui::RZUIViewController> parent,
                                                           std::string dungeonName, const data::Item* addItem,
                                                           int addItemNum, CancellationToken) {
    const auto description = addItem && addItemNum > 0
                                 ? Localization::Get("dlg_remove_dungeon_msg", dungeonName,
                                                     SpriteTagDef::GetSpriteIcon(addItem->IconId), addItemNum)
                                 : Localization::Get("dlg_remove_share_dungeon_msg", dungeonName);
    const auto window = _questDeleteWindowFactory->Create(
        {Localization::Get("dlg_remove_dungeon_title"), description,
         Localization::Get("dlg_remove_dungeon_caution_msg"), Localization::Get("dlg_remove_dungeon_yes_btn"),
         Localization::Get("dlg_remove_dungeon_no_btn")});
    co_await _windows.ShowAndWait(parent, window, WindowPlace::Post);
    co_return window->IsConfirmed();
}

}  // namespace game::screens
