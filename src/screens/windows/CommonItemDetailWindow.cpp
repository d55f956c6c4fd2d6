#include "screens/windows/CommonItemDetailWindow.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserManager.h"
#include "data/view/UIUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsIcon.h"
#include "ui/widgets/Widget.h"
#include "usecases/common/Items.h"
#include "usecases/home/Stamina.h"

namespace game::screens {

struct UILayoutItemDetailedDialog final : CancellationComponent {
    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<ui::UIPartsIcon> itemImage{"itemImage"};
    Serialized<Label> itemName{"itemName"}, itemDescription{"itemDescription"}, itemCount{"itemCount"};
};
static const Template<UILayoutItemDetailedDialog> s_itemDetailedDialog{
    "Prefabs/UI/Common/UI_Layout_ItemDetailedDialog"};

Task<> CommonItemDetailWindowViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutItemDetailedDialog>(s_itemDetailedDialog.Address(),
                                                                              View()->GetSceneObject());
    if (!layout) co_return;
    layout->backButton->SetButtonEventWithCancel({this, [this] { AsyncFlow::Run(Back()); }},
                                                 "onItemDetailedDialogBack");
    const auto& item = *_args.Item;
    layout->itemImage->SetIcon(UIIconType::Item, item.IconName);
    layout->itemName->SetText(item.ItemName());
    layout->itemDescription->SetText(item.Description);
    layout->itemCount->SetText(
        data::UIUtility::NumToString(Count(), _itemLimitCountGetter->GetLimitCount(item.ItemType())));
    _sePlayer->PlaySe(ui::SystemSeCue::sys_pop_open).Forget();
}

// Stamina grows between two answers of the server.
int64_t CommonItemDetailWindowViewController::Count() const {
    const auto& item = *_args.Item;
    const auto& player = data::UserManager::GetInstance()->Parameter;
    if (item.ItemType() != data::EnumItemType::Stamina || !player)
        return item.ItemNum ? item.ItemNum->Num() : 0;
    return static_cast<int64_t>(usecases::StaminaCalculator::CalcNowStamina(
        player->Stamina, _mstConst->GetValue("STAMINA_MAX_VALUE"), _mstConst->GetValue("STAMINA_LIMIT_VALUE"),
        _mstConst->GetValue("STAMINA_RECOVER_INTERVAL_SECOND"), player->StaminaUpdatedAtOffset(),
        _timeProvider->TimeOffset()));
}

Task<> CommonItemDetailWindowViewController::Back() {
    const Ptr<ui::ISystemSePlayer> sounds = _sePlayer;
    co_await Dismiss();
    if (sounds) sounds->PlaySe(ui::SystemSeCue::sys_pop_close).Forget();
}

}  // namespace game::screens
