#pragma once

#include <functional>
#include <string>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector3.h"
#include "platform/task/Task.h"

namespace game::data {
class MstConst;
struct ClientPath;
}  // namespace game::data
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ITutorialFreeTrigger;
}  // namespace game::ui
namespace game::usecases {
class MissionUseCase;
}
namespace game::world {
class WorldMapManager;
struct IUserShipPositionSetter;
struct IWorldMapPositionSearcher;
}  // namespace game::world

namespace game::screens {

class HomeViewController;
enum class EnumClientPath;
struct IClientPathMover;
struct IHomeWireFrame;

// Takes the player to where a mission can be achieved: another tab, a page of the web, or a place on the map,
// to which his ship is brought.
class OtherPageMover final : public Object {
public:
    // The window that asks closes by "onBackWindow" before anything else opens; a page of the web leaves it
    // open. An unknown path leads nowhere.
    Task<> MoveOtherPage(data::ClientPath clientPath, std::string missionId,
                         std::function<void()> onBackWindow);

private:
    Task<> ToTab(EnumClientPath path, std::string value);
    Task<> ToWorldMap(std::string position, std::function<void()> onBackWindow);
    Task<> Warp(Vector3 position, bool& isThere);  // under a cloud the ship stays where it was
    static Vector3 AdjustWarpPosition(const Vector3& targetPosition, float warpAdjustDistance);

    Inject<usecases::MissionUseCase> _useCase{Optional};
    Inject<IClientPathMover> _clientPathMover;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<HomeViewController> _homeViewController;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<world::IUserShipPositionSetter> _userShipPositionSetter;
    Inject<world::IWorldMapPositionSearcher> _positionSearcher;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::screens
