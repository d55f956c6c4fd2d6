#pragma once

#include <optional>

#include "remote/home/MissionRemoteLogic.h"
#include "usecases/common/Grants.h"

namespace game::data {
class MstMissions;
class UserMissionGroups;
}  // namespace game::data
namespace game::services {
struct IMissionAnalyzer;
}

namespace game::usecases {

// What the player's missions ask of the server.
class MissionUseCase final : public Object {
public:
    struct Received {
        remote::MissionReceivePostDefaultModel Response;
        data::ExplorerGetEffectModel EffectModel;
    };

    Task<> RequestMissionList(Ptr<remote::IMissionListHandler> handler, CancellationToken token);
    // Takes the rewards. The missions themselves change with the next list.
    Task<Received> RequestReceiveMission(std::vector<std::string> missionIds);
    std::vector<std::string> GetReceivableMissionIdByType(int tabIndex) const;
    Task<> RequestSnsOpenMission(std::string missionId);  // the player has followed its link

private:
    Inject<data::MstMissions> _mstMissions;
    Inject<data::UserMissionGroups> _userMissionGroups;
    Inject<remote::MissionRemoteLogic> _missionRemoteLogic;
    Inject<GrantReceiver> _grantReceiver;
    Inject<services::IMissionAnalyzer> _missionAnalyzer;
};

}  // namespace game::usecases
