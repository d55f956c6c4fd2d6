#pragma once

#include "platform/container/Inject.h"
#include "remote/economy/GachaRemoteLogic.h"
#include "screens/gacha/GachaTopScene.h"
#include "screens/gacha/UILayoutGachaTop.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::data {
class MstConst;
class UserManager;
}  // namespace game::data

namespace game::screens {

class GachaTopVignetteController;

// The gachas that are open, one at a time.
class GachaTopViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        std::string InitGachaId;  // shown first; empty: the first one
        Ref<remote::IGachaListHandler> GachaListHandler;
    };

    Ptr<UILayoutGachaTop> Layout() const { return _layout; }
    void SetUpGachaBanner(const std::vector<GachaTopViewModel>& gachas);
    // The one before stays until the new one has come.
    Task<> LoadGachaTopBg(std::string assetName);

    void UpdateByFrame() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    Inject<IGachaTopViewDelegate> _viewDelegate;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<GachaTopVignetteController> _vignette;
    Inject<GachaScenaViewBinding> _scene;
    Inject<data::UserManager> _userManager;
    Inject<data::MstConst> _mstConst;
    Ptr<UILayoutGachaTop> _layout;
};

}  // namespace game::screens
