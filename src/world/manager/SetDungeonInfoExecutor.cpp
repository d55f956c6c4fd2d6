/*
 * Posts dungeons to the server, either one by one or gathered into a joint post. In the gathered
 * way each caller leaves its dungeon in a cache and waits, while the start routine waits for the
 * cache to fill, posts it and raises a flag that lets the callers pick out their own answers.
 */
#include "world/manager/SetDungeonInfoExecutor.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "platform/task/Waits.h"
#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"
#include "world/manager/CloudManager.h"
#include "world/map/IInitializeWaiter.h"

namespace game::world {

using data::UserDungeon;

Task<std::optional<UserDungeon>> SingleSetDungeonInfoExecutor::Execute(
    UserDungeon userDungeon, std::vector<data::UserCloud> userClouds, CancellationToken token) {
    const auto answer = userDungeon.IsMainDungeon()
                            ? co_await _setDungeonInfoRemoteLogic->DungeonSetMainDungeonInfoPost(
                                  userDungeon, userClouds, token)
                            : co_await _setDungeonInfoRemoteLogic->DungeonSetQuestDungeonInfoPost(
                                  userDungeon, userClouds, token);
    co_return answer.UserDungeon;
}

Task<> MultiSetDungeonInfoExecutor::StartMultiSetDungeonInfo(PendingDungeons pendingDungeons,
                                                             CancellationToken token) {
    // Forgets the last round, so dungeons handed in before this point would be lost.
    _userDungeonCache.clear();
    _userDungeonResponseCache.clear();
    _isAnswered = false;
    co_await wait::Until(
        [&] {
            // The pending ids are asked for anew at each check: with a and b pending and only a
            // here, it goes on once b comes or is no longer pending. An empty list holds nothing
            // up.
            return std::ranges::all_of(pendingDungeons(), [&](const std::string& id) {
                return std::ranges::count(_userDungeonCache, id, &UserDungeon::ID) > 0;
            });
        },
        LoopTiming::Update, token);
    co_await wait::While([&] { return _initializeWaiter && _initializeWaiter->IsWaitPostDungeonInfos; },
                         LoopTiming::Update, token);
    constexpr int c_partition = 3;
    const auto answer = co_await _setDungeonInfoRemoteLogic->DungeonSetDungeonInfosPostSubdivision(
        _userDungeonCache, CloudManager::GetHiddenCloud(),
        _mstConst->GetValue("SET_DUNGEON_INFOS_PARTITION", c_partition), token);
    // The answers have to be in place before the flag lets the callers look for them.
    _userDungeonResponseCache = answer.UserDungeons;
    _isAnswered = true;
}

Task<std::optional<UserDungeon>> MultiSetDungeonInfoExecutor::Execute(UserDungeon userDungeon,
                                                                      std::vector<data::UserCloud> userClouds,
                                                                      CancellationToken token) {
    // Has to come before the wait, since the post itself waits for this entry.
    _userDungeonCache.push_back(userDungeon);
    co_await wait::Until([&] { return _isAnswered; }, LoopTiming::Update, token);
    const auto answer = std::ranges::find(_userDungeonResponseCache, userDungeon.ID(), &UserDungeon::ID);
    co_return answer == _userDungeonResponseCache.end() ? std::nullopt : std::optional(*answer);
}

}  // namespace game::world
