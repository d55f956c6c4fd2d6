#include "screens/engagement/PassConfirmDialog.h"

#include "framework/core/ScopeEnd.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/windows/SellerPageTabs.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

struct UILayoutPassConfirm final : CancellationComponent {
    Serialized<ui::UICmnItemIconList> itemList{"itemList"};
    Serialized<Label> title{"title"}, itemPrice{"itemPrice"};
    Serialized<std::vector<Label>> descriptions{"descriptions"}, endDate{"endDate"};
    Serialized<std::vector<SceneObject>> ornaments{"ornaments"};  // by type
    Serialized<SceneObject> paymentWarningRoot{"paymentWarningRoot"}, atOnce{"atOnce"};
    Serialized<ui::UIButton> okButton{"okButton"}, cancelButton{"cancelButton"};
};
static const Template<UILayoutPassConfirm> s_passConfirm{
    "Prefabs/UI/OutGame/Cmn/UI_Layout_PassConfirmDialog"};

Task<> PassConfirmDialogViewController::ViewDidLoad() {
    _ui = co_await ui::CreateWidget<UILayoutPassConfirm>(s_passConfirm.Address(), View()->GetSceneObject());
    _ui->cancelButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onPassConfirmCancel");
    _ui->okButton->SetButtonEvent({this, Tapped([this] { return Buy(); })});
    _ui->itemList->Setup();
    _ui->itemList->OnSelected = [this](int index) { RunBlocking(ShowDetail(index)); };
    _ui->GetComponent<SellerPageTabs>()->Setup(_args.DetailInfoURL);
    Show();
}
Task<> PassConfirmDialogViewController::ViewDidAppear() {
    _ui->GetComponent<SellerPageTabs>()->ShowPages();
    return {};
}

void PassConfirmDialogViewController::Show() {
    _ui->title->SetText(_args.ItemName);
    _ui->itemPrice->SetText(_args.Price);
    for (const auto& label : _ui->endDate) {
        label->SetText(_args.EndDate);
        label->GetSceneObject()->SetActive(!_args.EndDate.empty());
    }
    for (const auto& label : _ui->descriptions) label->SetText(_args.Description);
    for (size_t i = 0; i < _ui->ornaments.size(); ++i)
        _ui->ornaments[i]->SetActive(i == static_cast<size_t>(_args.Type));
    _ui->paymentWarningRoot->SetActive(_args.IsPaymentWarningEnable);
    _ui->atOnce->SetActive(!_args.ItemList.empty());
    _ui->itemList->SetData(_args.ItemList);
}

Task<> PassConfirmDialogViewController::Buy() {
    if (_paymentDisableChecker->IsPaymentDisabled())
        co_return co_await _paymentDisableDialogPlayer->PlayPaymentDisableDialogAsync(this);
    IsOk = true;
    co_await Dismiss();
}

Task<> PassConfirmDialogViewController::ShowDetail(int index) {
    const auto& details = _args.ItemDetailList;
    if (_isItemDetailOpening || index < 0 || index >= static_cast<int>(details.size()) || !details[index])
        co_return;
    _isItemDetailOpening = true;
    const ScopeEnd end([this] { _isItemDetailOpening = false; });
    if (_args.ItemList[index].UIIconType == UIIconType::Item) {
        co_await _commonWireFrame->ToItemDetail(this, details[index], true);
    } else {
        co_await _commonWireFrame->ToStatusDetail(this, details[index], false, true);
    }
}

}  // namespace game::screens
