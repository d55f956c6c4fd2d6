#pragma once

#include <optional>

#include "framework/scenes/BackButton.h"
#include "platform/container/Inject.h"
#include "screens/worldmap/MapWindow.h"

namespace game::data {
class MstConst;
class UserDungeons;
class UserManager;
}  // namespace game::data
namespace game::ui {
class RZUICanvas;
struct IGuideIconProvider;
struct ITapGuard;
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
}  // namespace game::ui

namespace game::screens {

class UILayoutLandmark;

// Tells of a landmark. Where there is something to find, the player may dig.
class LandmarkDialogViewController final : public MapWindow {
public:
    struct Args {
        std::string Title, Message;
        bool HasLandmarkEffect = false;  // there is something to find
    };
    explicit LandmarkDialogViewController(Args args) : _args(std::move(args)) {}

    bool IsDoDig = false;  // the answer

protected:
    Task<> ViewDidLoad() override;

private:
    bool CanDig() const;
    Task<> ShowHowToDig(Ptr<UILayoutLandmark> layout, CancellationToken token);

    const Args _args;
    std::optional<BackButtonHold> _backButton;  // while the player is shown how to dig

    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserManager> _userManager;
    Inject<data::MstConst> _mstConst;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::RZUICanvas> _systemCanvas{"SystemCanvas"};
};

}  // namespace game::screens
