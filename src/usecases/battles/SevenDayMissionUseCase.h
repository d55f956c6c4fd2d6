/*
 * Interface for the seven-day missions: cheap queries about the current mission group, and two
 * requests that load the missions or collect rewards. The queries can be called at any time, with
 * or without a running group, and answer from what is already stored.
 */
#pragma once

#include "data/rows/ProgressionRows.h"
#include "remote/home/MissionRemoteLogic.h"
#include "usecases/common/Grants.h"

namespace game::data {
class SevenDaysMissionParameterStore;
class UserSevenDaysMissions;
struct ClientPath;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::services {
struct ISevenDaysMissionAnalyzer;
}

namespace game::usecases {

// Missions of a player's first days, some more on each.
class SevenDayMissionUseCase final : public Object {
public:
    // Holds the full response next to the effects of the grant, so the caller can show both
    // without asking the stores again.
    struct Received {
        remote::SevenDaysMissionReceivePostDefaultModel Response;
        data::ExplorerGetEffectModel EffectModel;
    };

    bool IsShowSevenDayMission() const;
    DateTimeOffset GetEndDate() const;  // the smallest date when there are none
    bool IsMissionPeriodOver() const;
    std::string GetButtonAssetKey() const;
    int GetMostAdvancedDay() const;
    std::vector<std::string> GetReceivableMissionIdByDay(int day) const;  // days count from 1
    std::optional<data::VignetteVariant> GetRewardVignetteVariant(const std::string& sevenDayMissionId) const;
    // Null when the mission is unknown, empty or without a path. The path belongs to the master
    // data, so the caller must not delete it.
    const data::ClientPath* GetChallengeClientPathId(const std::string& sevenDayMissionId) const;

    Task<> RequestMissionList(Ptr<remote::ISevenDayMissionListHandler> handler, CancellationToken token);
    // Returns nullopt when the answer brings no user parameter; the stored missions are then
    // unchanged.
    Task<std::optional<Received>> RequestReceiveMission(std::vector<std::string> sevenDayMissionIds);

private:
    std::string GroupId() const;  // empty when there are none

    Inject<data::SevenDaysMissionParameterStore> _parameterStore;
    Inject<data::UserSevenDaysMissions> _userSevenDaysMissions;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<remote::MissionRemoteLogic> _missionRemoteLogic;
    Inject<GrantReceiver> _grantReceiver;
    Inject<services::ISevenDaysMissionAnalyzer> _sevenDaysMissionAnalyzer;
};

}  // namespace game::usecases
