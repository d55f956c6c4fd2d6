#include "screens/engagement/FundOpener.h"

#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/Windows.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

struct UILayoutDigMileageExpired final : CancellationComponent {
    Serialized<Label> description{"description"}, remainingTime{"remainingTime"};
    Serialized<ui::UIButton> okButton{"okButton"};
};
static const Template<UILayoutDigMileageExpired> s_expired{"Prefabs/UI/Common/UI_Layout_CmnCountDialog"};

Task<> DigMileageExpiredViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutDigMileageExpired>(s_expired.Address(), View()->GetSceneObject());
    layout->description->SetText(_args.Description);
    layout->remainingTime->SetText(_args.RemainingTime);
    layout->okButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "OnOKDigMileageExpired");
}

Task<bool> FundOpener::ToPassConfirm(Parent parent, PassConfirmDialogViewController::Args args) {
    const auto window = _passConfirmFactory->Create(std::move(args));
    co_await PresentAndWait(std::move(parent), window);
    co_return window->IsOk;
}
Task<> FundOpener::ToExpired(Parent parent, std::string description, std::string remainingTime) {
    return PresentAndWait(std::move(parent), _expiredFactory->Create(DigMileageExpiredViewController::Args{
                                                 std::move(description), std::move(remainingTime)}));
}

}  // namespace game::screens
