/*
 * Shows a dialog that names the area where a raid was found and, if the layout has a go button,
 * leads on to the raid on the map. The button dismisses the dialog and hands that task to
 * WayToRaid, which waits for it and then selects the raid's dungeon.
 */
#include "screens/home/RaidDiscovery.h"

#include "data/user/UserDungeons.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/home/HomeNotices.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace game::screens {

// The banner and the go button are marked Optional, so both are checked before use.
struct UILayoutRaidDiscoveryDialog final : CancellationComponent {
    Serialized<ui::CommonBannerLoader> bannerLoader{"bannerLoader", Optional};
    Serialized<ui::UIButton> closeButton{"closeButton"}, goButton{"goButton", Optional};
    Serialized<Label> text{"text"};
};
static const Template<UILayoutRaidDiscoveryDialog> s_raidDiscovery{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_OyabunDialog"};

bool WayToRaid::IsOpen() const { return _userDungeons->GetPlayableDiscoveryRaidDungeon() != nullptr; }

Task<> WayToRaid::Go(Task<> leaving) {
    co_await std::move(leaving);
    // Asked for after the wait and not before, since the raid may have stopped being playable
    // meanwhile. If there's no raid, or no presenter for it on the map, nothing is selected.
    const auto raid = _userDungeons->GetPlayableDiscoveryRaidDungeon();
    const auto marker = raid ? _worldMapManager->GetDungeonPresenter(*raid) : nullptr;
    if (marker) _selection->OnSelectDungeon(marker);
}

Task<> RaidDiscoveryViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutRaidDiscoveryDialog>(s_raidDiscovery.Address(),
                                                                               View()->GetSceneObject());
    if (!layout) co_return;
    layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }},
                                                  "UILayoutRaidDiscoveryDialog::onClose");
    if (layout->goButton)
        layout->goButton->SetButtonEvent({this, [this] { AsyncFlow::Run(_wayToRaid->Go(Dismiss())); }});
    data::UIUtility::SetText(
        layout->text, Localization::Get("dlg_raid_discovery_msg", _useCase->GetAreaName(_args.AreaId)));
    if (!layout->bannerLoader) co_return;
    // The loader gets its source before it's told to load. The banner comes last because the
    // dialog works without it.
    layout->bannerLoader->Inject(_bannerSource);
    layout->bannerLoader->LoadBannerFromServer("other/Event_0000001.png");
}

}  // namespace game::screens
