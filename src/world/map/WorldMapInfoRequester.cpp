/*
 * Fetches what the map needs before it opens and hands the answers out later. Cache runs the
 * requests in turn and keeps two answers, while the other ships go straight to their storage. Two
 * flags steer the rest: one says that requests are under way, which the getters wait for, the
 * other that the answers may be used. Complete drops the answers and ends their use.
 */
#include "world/map/WorldMapInfoRequester.h"

#include "data/user/UserDungeons.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/task/Waits.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "world/map/QuestUpdates.h"

namespace game::world {

// None when the server refuses or can't be reached: the map asks again. A cancellation goes on.
template <class T>
static Task<std::optional<T>> AnswerOrNone(Task<T> request) {
    try {
        co_return co_await std::move(request);
    } catch (const OperationCanceledException&) {
        // Has to stand before the broader catch, which would turn a cancellation into a missing
        // answer.
        throw;
    } catch (const Exception&) {
        co_return std::nullopt;
    }
}

Task<remote::WorldSecretAreaInfoPostDefaultModel> WorldSecretAreaInfoRequester::PostSecretAreaInfo(
    std::vector<data::UserCloud> userClouds, CancellationToken token) {
    std::vector<std::string> mainDungeonIds, questDungeonIds;
    for (const auto& dungeon : UserDungeons->GetAllDungeons())
        (dungeon->IsMainDungeon() ? mainDungeonIds : questDungeonIds).push_back(dungeon->UserDungeonId);
    return _worldMapRemoteLogic->WorldSecretAreaInfoPost(std::move(userClouds), std::move(mainDungeonIds),
                                                         std::move(questDungeonIds), std::move(token));
}

Task<std::optional<std::vector<data::OtherShip>>> OtherShipsGetter::GetOtherShips(CancellationToken token) {
    const auto answer = co_await AnswerOrNone(_worldMapRemoteLogic->WorldGetShipsGet(std::move(token)));
    // Leaves the stored ships as they were.
    if (!answer) co_return std::nullopt;
    _shipDataStorage->SetOtherShips(answer->OtherShips);
    co_return answer->OtherShips;
}

Task<> WorldMapInfoRequester::WaitForAnswers(CancellationToken token) {
    if (_isCaching) co_await wait::While([this] { return _isCaching; }, LoopTiming::Update, std::move(token));
}

Task<> WorldMapInfoRequester::Cache(bool getAllUserDungeon, CancellationToken token) {
    while (_isCaching) co_await WaitForAnswers(token);  // somebody else who waited may have begun first
    // Nothing is awaited between the end of the loop and this line, so no other coroutine on the
    // same thread can begin in between. The use flag goes up before the first request, so getters
    // wait instead of returning none.
    _isUseCache = _isCaching = true;
    // Lowers the flag on a cancellation too; otherwise those who wait would go on waiting.
    const auto end = OnRelease([this] { _isCaching = false; });

    co_await WorldMapQuestFlagsUpdater->RequestUpdateQuestFlags(true, token);
    _worldSecretAreaInfoPostDefaultModel =
        co_await AnswerOrNone(WorldSecretAreaInfoRequester->PostSecretAreaInfo({}, token));
    // The result can be ignored, as the call stores the ships itself.
    co_await OtherShipsGetter->GetOtherShips(token);
    _worldInfoPostDefaultModel =
        co_await AnswerOrNone(WorldInfoGetRemoteLogic->WorldInfoPost(getAllUserDungeon, token));
}

Task<> WorldMapInfoRequester::NoUseCache(CancellationToken token) {
    // Waits first, so requests under way finish and only then lose their use.
    co_await WaitForAnswers(std::move(token));
    _isUseCache = false;
}

Task<WorldMapInfoRequester::WorldInfo> WorldMapInfoRequester::GetLatestCache(CancellationToken token) {
    if (!_isUseCache) co_return std::nullopt;
    co_await WaitForAnswers(std::move(token));
    // Asked again because Complete or NoUseCache may have run during the wait.
    co_return _isUseCache ? _worldInfoPostDefaultModel : std::nullopt;
}
Task<WorldMapInfoRequester::SecretAreaInfo> WorldMapInfoRequester::GetDungeonsCache(CancellationToken token) {
    if (!_isUseCache) co_return std::nullopt;
    co_await WaitForAnswers(std::move(token));
    co_return _isUseCache ? _worldSecretAreaInfoPostDefaultModel : std::nullopt;
}

void WorldMapInfoRequester::Complete() {
    _worldInfoPostDefaultModel.reset();
    _worldSecretAreaInfoPostDefaultModel.reset();
    _isUseCache = false;
}

}  // namespace game::world
