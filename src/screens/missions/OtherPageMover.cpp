#include "screens/missions/OtherPageMover.h"

#include "data/master/ConstAccessors.h"
#include "data/rows/GeneralRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Layers.h"
#include "screens/home/HomeViewController.h"
#include "screens/routing/ClientPaths.h"
#include "screens/routing/IHomeWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/GameUIManager.h"
#include "usecases/home/MissionUseCase.h"
#include "world/common/GameUtility.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapPositionSearcher.h"
#include "world/map/UserShipPosition.h"

namespace game::screens {

Task<> OtherPageMover::MoveOtherPage(data::ClientPath clientPath, std::string missionId,
                                     std::function<void()> onBackWindow) {
    const auto path = TryParseEnum<EnumClientPath>(clientPath.Path);
    if (!path) co_return;
    switch (*path) {
        case EnumClientPath::WorldMap:
            co_return co_await ToWorldMap(std::move(clientPath.Value), std::move(onBackWindow));
        case EnumClientPath::Web:
            if (_useCase) AsyncFlow::Run(_useCase->RequestSnsOpenMission(std::move(missionId)));
            co_return co_await _clientPathMover->ToWeb(std::move(clientPath.Value));
        case EnumClientPath::Formation:
        case EnumClientPath::Training:
        case EnumClientPath::PictureBook:
        case EnumClientPath::ExplorePower:
        case EnumClientPath::Roulette:
        case EnumClientPath::Gacha:
        case EnumClientPath::Shop:
            if (onBackWindow) onBackWindow();
            co_return co_await ToTab(*path, std::move(clientPath.Value));
        default:
            co_return;
    }
}

Task<> OtherPageMover::ToTab(EnumClientPath path, std::string value) {
    const Ptr<IClientPathMover> mover = _clientPathMover;
    switch (path) {
        case EnumClientPath::Formation:
            return mover->ToFormation();
        case EnumClientPath::Training:
            return mover->ToTraining();
        case EnumClientPath::PictureBook:
            return mover->ToPictureBook();
        case EnumClientPath::ExplorePower:
            return mover->ToExplorerTraining();
        case EnumClientPath::Roulette:
            return mover->ToRoulette();
        case EnumClientPath::Gacha:
            if (!_tutorialFreeTrigger->IsCompleteFreeGacha() && !_tutorialFreeTrigger->IsActiveFreeGacha())
                return _dialogs->PlayConfirmDialogAsync(_homeViewController,
                                                        Localization::Get("footer_gacha_release_conditions"));
            return mover->ToGacha(std::move(value));
        case EnumClientPath::Shop:
            return mover->ToShop(std::move(value));
        default:
            return {};
    }
}

// The map

Task<> OtherPageMover::ToWorldMap(std::string position, std::function<void()> onBackWindow) {
    constexpr float c_reach = 5;
    constexpr int c_shipMesh = 1;
    if (position.empty()) {
        if (onBackWindow) onBackWindow();
        co_return;
    }
    const auto place = world::GameUtility::StringToVector2(position);
    const auto target = _positionSearcher->ReSetMovablePosition(
        AdjustWarpPosition({place.x, 0, place.y}, c_reach), c_shipMesh, c_reach);
    bool isThere = false;
    {
        const auto backKey = ui::GameUIManager::Base()->AutoReleaseBackButtonDisable();
        if (onBackWindow) onBackWindow();
        co_await _homeWireFrame->ToWarpPoint([this, target, &isThere] { return Warp(target, isThere); });
    }
    if (isThere) co_return;
    ui::PlaySystemSe("sys_pop_open");  // seen only when the map isn't covered any more
    co_await _dialogs->PlayConfirmDialogAsync(_homeViewController,
                                              Localization::Get("dlg_mes_mission_world_map_not_release"));
}

// Beside what stands there.
Vector3 OtherPageMover::AdjustWarpPosition(const Vector3& targetPosition, float warpAdjustDistance) {
    constexpr float c_above = 10, c_length = 15;
    const Ray down{targetPosition + Vector3::Up * c_above, Vector3::Up * -1};
    RaycastHit hit;
    const bool isTaken =
        Physics::RaycastNearest(down, c_length, hit, Layers::MaskOf({"Player", "Placement"}));
    return isTaken ? targetPosition + Vector3{warpAdjustDistance, 0, 0} : targetPosition;
}

Task<> OtherPageMover::Warp(Vector3 position, bool& isThere) {
    isThere = _userShipPositionSetter->SetPosition({position.x, position.z});
    if (!isThere) co_return;
    _worldMapManager->MoveCameraToShipImmediate();
    co_await wait::Seconds(_mstConst->GetValueFloat("WARP_TRANSITION_DURATION_SECONDS", 0));
}

}  // namespace game::screens
