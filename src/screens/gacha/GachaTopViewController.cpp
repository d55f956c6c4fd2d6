/*
 * Builds the layout, hands the start and the appearance to the delegate, and refreshes the
 * vignette and the wallet in the header frame by frame.
 */
#include "screens/gacha/GachaTopViewController.h"

#include "assets/image/BannerManager.h"
#include "data/master/ConstAccessors.h"
#include "data/user/UserManager.h"
#include "screens/gacha/GachaTopViewModels.h"
#include "screens/gacha/GachaTopVignetteController.h"
#include "screens/gacha/IGachaTopViewDelegate.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

Task<> GachaTopViewController::ViewDidLoad() {
    // The layout has to exist before OnInitialize, because the presenter shows its first texts on
    // it.
    _layout = co_await UILayoutGachaTop::Create(View()->GetSceneObject(), _viewDelegate);
    if (!_layout) throw InvalidOperationException("The gachas have no layout");
    co_await _viewDelegate->OnInitialize();
}

Task<> GachaTopViewController::ViewDidAppear() {
    _viewDelegate->OnAppear();
    return {};
}

// The wallet changes with every draw.
void GachaTopViewController::UpdateByFrame() {
    RZUIViewController::UpdateByFrame();
    _vignette->UpdateByFrame();
    // Frames can come before the layout is created or the user's parameters are there.
    if (!_layout || !_userManager->Parameter) return;
    const auto& wallet = *_userManager->Parameter;
    _layout->UpdateHeader(wallet.PaidDiamond, wallet.FreeDiamond, wallet.Money,
                          _mstConst->GetValueLong("DISPLAY_LIMIT_COIN"),
                          _mstConst->GetValueLong("DISPLAY_LIMIT_DIAMOND"));
}

void GachaTopViewController::SetUpGachaBanner(const std::vector<GachaTopViewModel>& gachas) {
    _layout->SetUpBanners(gachas, _bannerSource);
}

Task<> GachaTopViewController::LoadGachaTopBg(std::string assetName) {
    const auto place = _scene->BackGroundRoot;
    // Lists the old backgrounds before the new one becomes a child of the same place, so the loop
    // below doesn't destroy it too. If nothing was instantiated, the old ones stay.
    const auto before = place->Children();
    if (!co_await ui::InstantiateWidget("Prefabs/Gacha/" + assetName, place, ViewToken())) co_return;
    for (const auto& background : before) Destroy(background);
}

}  // namespace game::screens
