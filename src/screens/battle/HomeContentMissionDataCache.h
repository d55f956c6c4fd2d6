#pragma once

#include <functional>
#include <memory>
#include <set>

#include "platform/object/Implements.h"
#include "remote/home/MissionRemoteLogic.h"
#include "screens/battle/ILandmarkMission.h"
#include "screens/missions/MissionDescriber.h"

namespace game::data {
class MstMissionGroups;
class MstMissions;
}  // namespace game::data

namespace game::screens {

// The mission that the home screen shows, and when it needs to be asked for anew. It lives as long as the
// game runs.
class HomeContentMissionDataCache final : public Object, public Implements<ILandmarkMission> {
public:
    using Mission = std::shared_ptr<const UIMissionViewModel>;
    using MissionList = std::optional<remote::MissionListGetDefaultModel>;

    bool NeedUpdateMissionList = false;
    bool NeedHideMission = false;  // another one is to be shown
    std::function<void(Mission)> OnHomeMissionUpdateNotify;

    // A request that the home and the mission screen share.
    bool HasMissionListHandler() const { return static_cast<bool>(_missionListHandler); }
    Ref<remote::IMissionListHandler> DequeueMissionListHandler() { return std::move(_missionListHandler); }
    void EnqueueMissionListHandler(Ref<remote::IMissionListHandler> handler) {
        _missionListHandler = std::move(handler);
    }
    Task<MissionList> GetQueueMissionList(CancellationToken token);  // none without a request

    void PutUserMissionGroups(const std::vector<data::UserMissionGroup>& userMissionGroups);
    Mission GetUIMissionViewModel() const { return _currentMission; }  // may be none
    bool HasReceivableMission() const;
    bool HasReceivableLimitedMission() const;

    // What the player has done may have changed the mission that is shown.
    void UpdateIfMissionTriggerIsTraining();
    void UpdateIfMissionTriggerIsIaa();
    void UpdateIfMissionTriggerIsBattle();

    bool IsTargetLandmarkMission(const std::string& landmarkId) const override;
    bool IsClearedLandmarkMission(const std::string& landmarkId) const override;
    void ClearLandmarkMission(const std::string& landmarkId) override;

private:
    using EditableMission = std::shared_ptr<UIMissionViewModel>;

    std::vector<EditableMission> CreateMissions(const std::vector<data::UserMissionGroup>& groups) const;
    EditableMission GetLandmarkMission(const std::string& landmarkId) const;
    void NoteDeed(bool (*isCounted)(EnumMissionTriggerType));

    Inject<data::MstMissionGroups> _mstMissionGroups;
    Inject<data::MstMissions> _mstMissions;
    Inject<net::ITimeProvider> _timeProvider;
    MissionDescriber _describer;

    Ref<remote::IMissionListHandler> _missionListHandler;
    std::set<std::string> _clearedLandmarks;  // before the server has said so
    std::vector<EditableMission> _missions;   // the first one is shown
    EditableMission _currentMission;
};

}  // namespace game::screens
