#pragma once

#include "remote/frame/PrefetchHandler.h"
#include "remote/home/PresentModels.h"

namespace game::remote {

// Tells the server that a scenario with a reward was read.
class ScenarioRemoteLogic : public Object {
public:
    virtual Task<ScenarioReadPostDefaultModel> ScenarioReadPost(std::string scenarioId, std::string dungeonId,
                                                                data::EnumDungeonType dungeonType,
                                                                CancellationToken token = {});
};

class LoginBonusRemoteLogic : public Object {
public:
    virtual Task<LoginBonusReceivePostDefaultModel> LoginBonusReceivePost(CancellationToken token = {});
};

using IPresentListHandler = PrefetchHandler<PresentListPostDefaultModel>;

// A page of the present box.
struct PresentListHandler {
    static Ref<IPresentListHandler> CreateAndStartPost(std::string prevLastPresentId,
                                                       CancellationToken token);
};

class PresentRemoteLogic : public Object {
public:
    // The page after the one that ended with this present; the first one after an empty id.
    virtual Ref<IPresentListHandler> RequestPresentList(std::string prevLastPresentId,
                                                        CancellationToken token = {});
    virtual Task<PresentReceivePostDefaultModel> PresentReceivePost(std::vector<std::string> presentIds,
                                                                    CancellationToken token = {});
};

}  // namespace game::remote
