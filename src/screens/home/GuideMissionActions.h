#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector3.h"
#include "platform/task/Task.h"

namespace game::data {
class MstClientPaths;
class MstConst;
class MstMissions;
class UserMissionGroups;
struct Mission;
}  // namespace game::data
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ICommonPresentReceiver;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
class DisplayObtainInfoTranslator;
class MissionUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapBadgeCollection;
class WorldMapManager;
struct IUserShipPositionSetter;
struct IWorldMapPositionSearcher;
}  // namespace game::world

namespace game::screens {

class CommonMissionPresenter;
class HomeContentMissionDataCache;
class HomeViewController;
class PresentDrawWarningDialogPlayer;
struct IClientPathMover;
struct ICommonWireFrame;
struct IHomeWireFrame;

// What the buttons of the home screen's mission do.
class GuideMissionActions final : public Object {
public:
    Task<> Collect();    // and on to the next mission
    Task<> Challenge();  // goes where it can be achieved
    Task<> ShowReward();

private:
    const data::Mission* CurrentMission() const;
    Task<> Receive();
    Task<> Explain(std::exception_ptr failure);  // why there was no reward; others are passed on
    Task<> ShowError(const char* message);

    Task<> ToWorldMap(std::string position);
    Task<> Warp(Vector3 position);
    static Vector3 AdjustWarpPosition(const Vector3& targetPosition, float warpAdjustDistance);

    Inject<HomeViewController> _viewController;
    Inject<HomeContentMissionDataCache> _cache;
    Inject<CommonMissionPresenter> _missions;
    Inject<PresentDrawWarningDialogPlayer> _warnings;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IClientPathMover> _clientPathMover;
    Inject<usecases::MissionUseCase> _missionUseCase;
    Inject<usecases::DisplayObtainInfoTranslator> _obtainInfoTranslator;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::ICommonPresentReceiver> _presentReceiver;
    Inject<ui::IUILoading> _uiLoading;
    Inject<world::WorldMapBadgeCollection> _badges;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IUserShipPositionSetter> _userShipPositionSetter;
    Inject<world::IWorldMapPositionSearcher> _positionSearcher;
    Inject<data::UserMissionGroups> _userMissionGroups;
    Inject<data::MstMissions> _mstMissions;
    Inject<data::MstClientPaths> _mstClientPaths;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::screens
