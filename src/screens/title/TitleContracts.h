#pragma once

#include <functional>

#include "usecases/login/PlatformLoginUseCase.h"

namespace game::ui {
class RZUIViewController;
}

// How the title screen and the sequence behind it know each other.
namespace game::screens {

// The title as the start-up sequence sees it.
struct ITitleView {
    virtual ~ITitleView() = default;
    virtual Ptr<ui::RZUIViewController> ViewController() = 0;  // over which the sequence opens its windows
    virtual Task<> PlayDisappear() = 0;
    virtual Task<> PlayHideUI() = 0;
    virtual Task<> PlayToTutorialTimeline() = 0;
};

// Looks once after each login for a save under the player's platform account.
struct ITitleAutoDataLinkChecker {
    virtual ~ITitleAutoDataLinkChecker() = default;
    virtual Task<> CheckAutoDataLink(CancellationToken cancellationToken) = 0;
};

// Leads from the title to the world map.
struct IWorldMapInitializeSequenceDelegate {
    virtual ~IWorldMapInitializeSequenceDelegate() = default;
    // onTitleLoadEnd may come several times.
    virtual void OnTapTitle(Ptr<ITitleView> titleView, std::function<void()> onTitleLoadEnd,
                            Ptr<ITitleAutoDataLinkChecker> titleAutoDataLinkChecker) = 0;
};

// The moves of the title's screens. Windows that answer something end with their screen, the others as soon
// as they are shown.
struct ITitleSceneWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~ITitleSceneWireFrame() = default;
    virtual Task<> OpenInfo(Parent parent) = 0;
    virtual Task<> OpenMenu(Parent parent) = 0;
    virtual Task<> OpenGameSettings(Parent parent) = 0;
    virtual Task<> OpenDataLink(Parent parent) = 0;
    virtual Task<> OpenAutoDataLink(Parent parent, data::EnumDeviceLinkAuthType authType, std::string token,
                                    usecases::DeviceLinkSocialLinkConfirmModel model) = 0;
    virtual Task<> OpenUserDelete(Parent parent) = 0;
    virtual Task<> OpenUserDeleteConfirm(Parent parent) = 0;
    virtual Task<> ShowSplash(Parent parent) = 0;
    virtual Task<> ShowAttention(Parent parent) = 0;
    virtual Task<> EndTitleTransition() = 0;
};

}  // namespace game::screens
