/*
 * Loads the mission list into the shared store, claims rewards and lists what can be claimed.
 * Claiming passes the server's grant to the common receiver but leaves the stored missions alone,
 * so they look receivable until the list is requested again.
 */
#include "usecases/home/MissionUseCase.h"

#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserMissions.h"
#include "services/analyzers/MenuAnalyzers.h"

namespace game::usecases {

Task<> MissionUseCase::RequestMissionList(Ptr<remote::IMissionListHandler> handler, CancellationToken token) {
    auto list = co_await handler->Get(token);
    // A request cancelled while it was under way must not overwrite the stored groups.
    if (!token.IsCancellationRequested()) _userMissionGroups->Put(std::move(list.UserMissionGroups));
}

Task<MissionUseCase::Received> MissionUseCase::RequestReceiveMission(std::vector<std::string> missionIds) {
    auto response = co_await _missionRemoteLogic->MissionReceivePost(missionIds);
    // The ids were not moved into the request because the analyzer callback still needs them. The
    // grant is read before the response is moved into the result.
    auto effects = _grantReceiver->Receive(GrantOf(response), services::EcosystemChangeReason::Mission,
                                           [&] { _missionAnalyzer->SendMissionComplete(missionIds); });
    co_return Received{std::move(response), std::move(effects)};
}

std::vector<std::string> MissionUseCase::GetReceivableMissionIdByType(int tabIndex) const {
    std::vector<std::string> ids;
    for (const auto& group : _userMissionGroups->GetByType(tabIndex)) {
        for (const auto& mission : group->MissionList) {
            if (mission.IsReceivable()) ids.push_back(mission.MissionId);
        }
    }
    return ids;
}

Task<> MissionUseCase::RequestSnsOpenMission(std::string missionId) {
    // An unknown id sends nothing and ends quietly.
    if (const auto* mission = _mstMissions->Get(missionId))
        co_await _missionRemoteLogic->MissionSnsPost(mission->ClientPathId);
}

}  // namespace game::usecases
