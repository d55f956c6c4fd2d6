#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector3.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
struct UserDungeon;
}
namespace game::ui {
enum class GlobalUICategory;
struct GuideAim;
struct IGuideIconProvider;
struct ITapGuard;
struct ITutorialGlobalMenuMask;
class RZUICanvas;
}  // namespace game::ui

namespace game::screens {

class DungeonUIPositionGetter;
class MissionTapShower;
class WorldMapSceneViewController;

// Hands on the home screen that show the way on. Each wait ends with the player's tap; what guided him stays
// until the handle ends.
class HomeGuides final : public Object {
public:
    Task<> LookAt(Vector3 place, CancellationToken token);  // a hand out of sight would hold him up
    Task<AutoReleaseHandle> WaitForTapOnMap(Vector3 place, CancellationToken token);
    // A tab of the menu, which lies in front of everything meanwhile. None, at once, when it can't be tapped.
    Task<AutoReleaseHandle> WaitForTapOnTab(ui::GlobalUICategory tab, CancellationToken token);

private:
    Task<AutoReleaseHandle> WaitForTap(std::string guide, ui::GuideAim aim, bool isHeard,
                                       CancellationToken token, std::function<Vector3()> offset = nullptr);

    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::ITutorialGlobalMenuMask> _globalMenuMask;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<ui::RZUICanvas> _systemCanvas;
    Inject<WorldMapSceneViewController> _worldMap;
    Inject<DungeonUIPositionGetter> _uiPositions;
    Inject<MissionTapShower> _missionTapShower;  // has a hand of its own
};

}  // namespace game::screens
