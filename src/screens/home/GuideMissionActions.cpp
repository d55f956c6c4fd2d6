#include "screens/home/GuideMissionActions.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserMissions.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/UILayoutHomeContents.h"
#include "screens/missions/OtherPageMover.h"
#include "screens/windows/NewGetDiscoveryPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/home/MissionUseCase.h"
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
    if (received->Response.DisplayObtainInfos.empty()) {
        co_await _presentReceiver->Receive(received->Response.AddPresentNum, _viewController);
    } else {
        co_await _rewardWindows.ShowObtained(_viewController, received->Response.DisplayObtainInfos,
                                             received->EffectModel);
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
    } catch (const net::MissionReceiveOutOfTermException&) {
        ui::PlaySystemSe("sys_pop_open");
        return _dialogs->PlayConfirmDialogAsync(_viewController,
                                                Localization::Get("dlg_mes_mission_receive_outofterm"));
    } catch (const std::exception&) {
    }
    return _warnings->Explain(failure, _viewController);
}

Task<> GuideMissionActions::ShowReward() {
    const auto* mission = CurrentMission();
    if (!mission) return {};
    const auto reward = mission->VignetteVariant.value_or(data::VignetteVariant());
    return _rewardWindows.ShowDetail(_viewController, reward.GetItemTypeOrDefault(), reward.ItemId,
                                     reward.VignetteDeliveryParameterId);
}

// The way to it

Task<> GuideMissionActions::Challenge() {
    const auto* mission = CurrentMission();
    const auto* path = mission ? _mstClientPaths->Get(mission->ClientPathId) : nullptr;
    if (!path) return {};
    return _otherPageMover->MoveOtherPage(*path, mission->Id, nullptr);
}

}  // namespace game::screens
