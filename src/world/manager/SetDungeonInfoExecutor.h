#pragma once

#include <functional>
#include <vector>

#include "data/records/User.h"
#include "data/records/UserDungeon.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
class MstConst;
}
namespace game::remote {
class SetDungeonInfoRemoteLogic;
}

namespace game::world {

struct IInitializeWaiter;

// Tells the server where a quest lies, or which clouds a main dungeon has opened.
struct ISetDungeonInfoExecutor {
    virtual ~ISetDungeonInfoExecutor() = default;
    // The dungeon as the server knows it then; none when it doesn't answer for this one.
    virtual Task<std::optional<data::UserDungeon>> Execute(data::UserDungeon userDungeon,
                                                           std::vector<data::UserCloud> userClouds,
                                                           CancellationToken token) = 0;
};

class SingleSetDungeonInfoExecutor final : public Object, public Implements<ISetDungeonInfoExecutor> {
public:
    explicit SingleSetDungeonInfoExecutor(Ptr<remote::SetDungeonInfoRemoteLogic> setDungeonInfoRemoteLogic)
        : _setDungeonInfoRemoteLogic(std::move(setDungeonInfoRemoteLogic)) {}
    Task<std::optional<data::UserDungeon>> Execute(data::UserDungeon userDungeon,
                                                   std::vector<data::UserCloud> userClouds,
                                                   CancellationToken token) override;

private:
    Ptr<remote::SetDungeonInfoRemoteLogic> _setDungeonInfoRemoteLogic;
};

// Gathers the dungeons of the map's start and tells of all of them in few requests.
class MultiSetDungeonInfoExecutor final : public Object, public Implements<ISetDungeonInfoExecutor> {
public:
    using PendingDungeons = std::function<const std::vector<std::string>&()>;  // ids

    MultiSetDungeonInfoExecutor(Ptr<remote::SetDungeonInfoRemoteLogic> setDungeonInfoRemoteLogic,
                                Ptr<data::MstConst> mstConst, Ptr<IInitializeWaiter> initializeWaiter)
        : _setDungeonInfoRemoteLogic(std::move(setDungeonInfoRemoteLogic)),
          _mstConst(std::move(mstConst)),
          _initializeWaiter(std::move(initializeWaiter)) {}

    // Begin with this one. It sends when every dungeon that is still pending has come, and ends with the
    // answer.
    Task<> StartMultiSetDungeonInfo(PendingDungeons pendingDungeons, CancellationToken token);
    Task<std::optional<data::UserDungeon>> Execute(data::UserDungeon userDungeon,
                                                   std::vector<data::UserCloud> userClouds,
                                                   CancellationToken token) override;

private:
    Ptr<remote::SetDungeonInfoRemoteLogic> _setDungeonInfoRemoteLogic;
    Ptr<data::MstConst> _mstConst;
    Ptr<IInitializeWaiter> _initializeWaiter;
    std::vector<data::UserDungeon> _userDungeonCache, _userDungeonResponseCache;
    bool _isAnswered = false;
};

}  // namespace game::world
