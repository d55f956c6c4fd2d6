#include "screens/home/RaidDiscovery.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/home/HomeNotices.h"

namespace game::screens {

struct UILayoutRaidDiscoveryDialog final : CancellationComponent {
    Serialized<ui::CommonBannerLoader> bannerLoader{"bannerLoader", Optional};
    Serialized<ui::UIButton> closeButton{"closeButton"};
    Serialized<Label> text{"text"};
};
static const Template<UILayoutRaidDiscoveryDialog> s_raidDiscovery{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_OyabunDialog"};

Task<> RaidDiscoveryViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutRaidDiscoveryDialog>(s_raidDiscovery.Address(),
                                                                               View()->GetSceneObject());
    if (!layout) co_return;
    layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }},
                                                  "UILayoutRaidDiscoveryDialog::onClose");
    data::UIUtility::SetText(
        layout->text, Localization::Get("dlg_raid_discovery_msg", _useCase->GetAreaName(_args.AreaId)));
    if (!layout->bannerLoader) co_return;
    layout->bannerLoader->Inject(_bannerSource);
    layout->bannerLoader->LoadBannerFromServer("other/Event_0000001.png");
}

}  // namespace game::screens
