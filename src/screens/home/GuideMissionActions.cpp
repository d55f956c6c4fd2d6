#include "screens/home/GuideMissionActions.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserMissions.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Layers.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/UILayoutHomeContents.h"
#include "screens/routing/ClientPaths.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/windows/NewGetDiscoveryPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/home/MissionUseCase.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/common/GameUtility.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapPositionSearcher.h"
#include "world/map/UserShipPosition.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

const data::Mission* GuideMissionActions::CurrentMission() const {
    const auto mission = _cache->GetUIMissionViewModel();
    return mission ? _mstMissions->Get(mission->Id) : nullptr;
}

// The reward

Task<> GuideMissionActions::Collect() {
    if (const auto failure = co_await wait::Outcome(Receive())) co_await Explain(failure);
}

Task<> GuideMissionActions::Receive() {
    const auto* mission = CurrentMission();
    if (!mission) co_return;
    const auto contents = _viewController->Contents();
    const auto token = _viewController->View()->GetCancellationToken();
    std::optional<usecases::MissionUseCase::Received> received;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        received = co_await _missionUseCase->RequestReceiveMission({mission->Id});
        const auto handler = remote::MissionListHandler::CreateAndStartGet(token);
        const auto list = co_await handler->Get(token);
        _userMissionGroups->Put(list.UserMissionGroups);
        _cache->PutUserMissionGroups(list.UserMissionGroups);
        _cache->EnqueueMissionListHandler(handler);  // for the mission screen
    }
    std::vector<data::ObtainItemEntryModel> items;
    for (const auto& item :
         _obtainInfoTranslator->TranslateToObtainItemEntryModels(received->Response.DisplayObtainInfos)) {
        if (item) items.push_back(*item);
    }
    if (items.empty()) {
        co_await _presentReceiver->Receive(received->Response.AddPresentNum, _viewController);
    } else {
        ui::PlaySystemSe("present");
        co_await _commonWireFrame->ToCommonItemObtain(
            _viewController, std::move(items),
            {.effectModel = std::make_shared<data::ExplorerGetEffectModel>(received->EffectModel)});
    }
    co_await contents->HideGuideMission(false, token);
    _badges->MissionBadge = _cache->HasReceivableMission();
    _badges->TermEventMissionBadge = _cache->HasReceivableLimitedMission();
    contents->SetMissionButtonBadgeActive(_badges->MissionBadge);
    _missions->ShowNext(token);
}

Task<> GuideMissionActions::Explain(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::ItemNotReceiveByOverLimitException&) {
        ui::PlaySystemSe("sys_pop_open");
        return _warnings->ShowWarningOverLimitDialog(_viewController);
    } catch (const net::StaminaNotRecoveryByStaminaMaxException&) {
        return _warnings->ShowWarningOverStaminaLimitDialog(_viewController);
    } catch (const net::TicketNotReceivedByOverLimitException&) {
        return _warnings->ShowWarningOverTicketLimitDialog(_viewController);
    } catch (const net::ShareTicketNotReceivedByOverLimitException&) {
        return _warnings->ShowWarningOverShareTicketLimitDialog(_viewController);
    } catch (const net::MissionReceiveOutOfTermException&) {
        return ShowError("dlg_mes_mission_receive_outofterm");
    }
}

Task<> GuideMissionActions::ShowError(const char* message) {
    ui::PlaySystemSe("sys_pop_open");
    return _dialogs->PlayConfirmDialogAsync(_viewController, Localization::Get(message));
}

Task<> GuideMissionActions::ShowReward() {
    const auto* mission = CurrentMission();
    if (!mission) return {};
    const auto reward = mission->VignetteVariant.value_or(data::VignetteVariant());
    const auto type = reward.GetItemTypeOrDefault();
    const auto detail = _detailEntryModelCreator->CreateDetailEntryModel(type, reward.ItemId,
                                                                         reward.VignetteDeliveryParameterId);
    if (type == data::EnumItemType::Character || type == data::EnumItemType::Ornament)
        return wait::WithoutResult(_commonWireFrame->ToStatusDetail(_viewController, detail, false, true));
    return _commonWireFrame->ToItemDetail(_viewController, detail, false);
}

// The way to it

Task<> GuideMissionActions::Challenge() {
    const auto* mission = CurrentMission();
    const auto* path = mission ? _mstClientPaths->Get(mission->ClientPathId) : nullptr;
    const auto kind = path ? TryParseEnum<EnumClientPath>(path->Path) : std::nullopt;
    if (!kind) return {};
    switch (*kind) {
        case EnumClientPath::Shop:
            return _clientPathMover->ToShop(path->Value);
        case EnumClientPath::Web:
            AsyncFlow::Run(_missionUseCase->RequestSnsOpenMission(mission->Id));
            return _clientPathMover->ToWeb(path->Value);
        case EnumClientPath::Training:
            return _clientPathMover->ToTraining();
        case EnumClientPath::WorldMap:
            return ToWorldMap(path->Value);
        case EnumClientPath::Gacha:
            return _clientPathMover->ToGacha(path->Value);
        case EnumClientPath::PictureBook:
            return _clientPathMover->ToPictureBook();
        case EnumClientPath::Formation:
            return _clientPathMover->ToFormation();
        case EnumClientPath::ExplorePower:
            return _clientPathMover->ToExplorerTraining();
        case EnumClientPath::Roulette:
            return _clientPathMover->ToRoulette();
        default:
            return {};
    }
}

Task<> GuideMissionActions::ToWorldMap(std::string position) {
    constexpr float c_reach = 5;
    constexpr int c_shipMesh = 1;
    if (position.empty()) co_return;
    const auto place = world::GameUtility::StringToVector2(position);
    const auto target = _positionSearcher->ReSetMovablePosition(
        AdjustWarpPosition({place.x, 0, place.y}, c_reach), c_shipMesh, c_reach);
    const auto backKey = ui::GameUIManager::Base()->AutoReleaseBackButtonDisable();
    co_await _homeWireFrame->ToWarpPoint([this, target] { return Warp(target); });
}

// Beside what stands there.
Vector3 GuideMissionActions::AdjustWarpPosition(const Vector3& targetPosition, float warpAdjustDistance) {
    constexpr float c_above = 10, c_length = 15;
    const Ray down{targetPosition + Vector3::Up * c_above, Vector3::Up * -1};
    RaycastHit hit;
    const bool isTaken =
        Physics::RaycastNearest(down, c_length, hit, Layers::MaskOf({"Player", "Placement"}));
    return isTaken ? targetPosition + Vector3{warpAdjustDistance, 0, 0} : targetPosition;
}

Task<> GuideMissionActions::Warp(Vector3 position) {
    if (!_userShipPositionSetter->SetPosition({position.x, position.z})) {
        AsyncFlow::Run(ShowError("dlg_mes_mission_world_map_not_release"));
        co_return;
    }
    _worldMapManager->MoveCameraToShipImmediate();
    co_await wait::Seconds(_mstConst->GetValueFloat("WARP_TRANSITION_DURATION_SECONDS", 0));
}

}  // namespace game::screens
