/*
 * Offers the mission requests in two ways: as tasks that give one answer, and as handlers for
 * lists that are fetched ahead of their screen. The ordinary list starts through
 * MissionRemoteLogic, which tests can replace, while the seven day list starts straight from its
 * static function. A screen takes the handler and awaits Get with its own token.
 */
#pragma once

#include "remote/frame/PrefetchHandler.h"
#include "remote/home/MissionModels.h"

namespace game::remote {

using IMissionListHandler = PrefetchHandler<MissionListGetDefaultModel>;
using ISevenDayMissionListHandler = PrefetchHandler<SevenDayMissionListGetDefaultModel>;

// Creates the handler and starts the request in one step, so there is no handler that still waits
// to be started.
struct MissionListHandler {
    static Ref<IMissionListHandler> CreateAndStartGet(CancellationToken token);
};
// A failure is given to whoever asks for the list.
struct SevenDayMissionListHandler {
    static Ref<ISevenDayMissionListHandler> CreateAndStartGet(CancellationToken token);
};

class MissionRemoteLogic : public Object {
public:
    virtual Ref<IMissionListHandler> RequestMissionListGet(CancellationToken token = {});
    virtual Task<MissionReceivePostDefaultModel> MissionReceivePost(std::vector<std::string> missionIds,
                                                                    CancellationToken token = {});
    virtual Task<MissionSnsPostDefaultModel> MissionSnsPost(std::string clientPathId,
                                                            CancellationToken token = {});
    virtual Task<> CompleteLandmarkMission(std::string landmarkId, CancellationToken token = {});
    virtual Task<SevenDaysMissionReceivePostDefaultModel> SevenDaysMissionReceivePost(
        std::vector<std::string> sevenDayMissionIds);
};

}  // namespace game::remote
