#include "screens/windows/AdSkipGuide.h"

#include "data/master/ConstAccessors.h"
#include "framework/localization/Localization.h"
#include "net/storage/LocalFileManager.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Toggle.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/settings/AgeUseCases.h"

namespace game::screens {

RECORDS(AdSkipGuideData)

struct UILayoutAdSkipGuide final : CancellationComponent {
    Serialized<Label> titleText{"titleText"}, messageText{"messageText"}, checkBoxText{"checkBoxText"};
    Serialized<ui::UIPartsCommonBanner> image{"image"};
    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<Toggle> checkBox{"checkBox"};
};
static const Template<UILayoutAdSkipGuide> s_adSkipGuide{"Prefabs/UI/Common/UI_Layout_CmSkipPassDialog"};

Task<> AdSkipGuideViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutAdSkipGuide>(s_adSkipGuide.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->titleText->SetText(Localization::Get("dlg_ad_skip_guide_title_eternal"));
    layout->messageText->SetText(Localization::Get("dlg_ad_skip_guide_description_eternal"));
    layout->checkBoxText->SetText(Localization::Get("dlg_ad_skip_guide_check_box"));
    layout->checkBox->SetOnSilently(false);
    layout->checkBox->Changed().Subscribe(this, [this](bool isOn) { IsChecked = isOn; });
    layout->image->Init(_bannerSource);
    layout->image->Setup(_mstConst->GetValueString("AD_SKIP_GUIDE_BANNER"));
    layout->backButton->SetText(Localization::Get("cmn_mes_close"));
    layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "UILayoutAdSkipGuide::OnBack");
}

Task<> AdSkipGuide::ShowIfNecessary(Ptr<ui::RZUIViewController> parent) const {
    auto storage = _localFileManager->Get<AdSkipGuideData>();
    const auto before = storage.Load();
    const auto now = _timeProvider->TimeOffset();
    if (_paymentDisableChecker->IsPaymentDisabled() || before.IsRead) co_return;
    if (now >= before.ShownAt && (now - before.ShownAt).TotalHours() < 24) co_return;
    const bool isRead = co_await _commonWireFrame->ToAdSkipGuide(parent, parent->ViewToken());
    storage.Save({.IsRead = isRead, .ShownAt = now});
}

}  // namespace game::screens
