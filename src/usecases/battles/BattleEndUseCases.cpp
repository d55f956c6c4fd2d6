/*
 * Sends the end of a battle to the server and spreads the answer over the local stores. A friend
 * battle passes straight through, a duel books its items, and a raid books its full grant and
 * updates its dungeon. Results of raids that ended earlier are fetched without a token and change
 * local data only if the answer carries a user parameter.
 */
#include "usecases/battles/BattleEndUseCases.h"

#include "data/user/UserDungeons.h"
#include "remote/account/LoginStores.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "world/map/WorldMapContracts.h"

namespace game::usecases {

using services::EcosystemChangeReason;

// No coroutine of its own: the remote task is handed on, and nothing is booked here.
Task<remote::FriendBattleEndPostDefaultModel> InGamePvPResultUseCase::EndFriendBattle(
    std::string friendUserId, data::EnumFriendBattleResultType resultType,
    std::string friendBattleChallengerRewardId, CancellationToken token) {
    return _friendBattleRemoteLogic->FriendBattleEndPost(
        std::move(friendUserId), resultType, std::move(friendBattleChallengerRewardId), std::move(token));
}

Task<remote::DuelBattleEndPostDefaultModel> InGamePvPResultUseCase::EndDuelBattle(
    std::string autoNumberingEventId, std::string opponentUserId, data::EnumFriendBattleResultType resultType,
    data::EnumDuelBattleOpponentType opponentType, std::optional<data::BattleLog> battleLog,
    CancellationToken token) {
    auto response = co_await _duelBattleRemoteLogic->DuelBattleEndPost(
        autoNumberingEventId, opponentUserId, resultType, opponentType, std::move(battleLog), token);
    // Just the items are filled in. The rest of the response is left to the caller, so that it
    // isn't booked before its time.
    _grantReceiver->Receive({.UserItems = response.UserItems}, EcosystemChangeReason::Duel);
    co_return response;
}

Task<InGameRaidEndResultModel> InGameRaidResultUseCase::RaidEnd(
    std::string playToken, int coin, int damage, std::optional<data::SurveyPoint> surveyPoint,
    std::vector<std::string> dropIds, std::optional<data::InGameLog> inGameLog,
    std::optional<data::BattleLog> battleLog, std::string surveyLog, CancellationToken token) {
    auto response = co_await _remoteLogic->DungeonRaidEndPost(
        playToken, coin, damage, std::move(surveyPoint), std::move(dropIds), std::move(inGameLog),
        std::move(battleLog), std::move(surveyLog), token);
    // The value is dropped; the call stands here to check the answer before any local store is
    // touched.
    Needed(response.UserParameter);
    // The answer may lack a dungeon, and then the stored ones stay as they are.
    if (response.UserDungeon) _userDungeons->UpdateUserDungeon(*response.UserDungeon);
    _grantReceiver->Receive(GrantOf(response), EcosystemChangeReason::Raid);
    // Reached only when the request, the dungeon update and the grant have passed without an
    // exception.
    _worldMapCheckBadgeRequesterReset->ResetSkipCounter();
    co_return response;
}

Task<remote::DungeonRaidInfoPostDefaultModel> WorldMapRaidSurveyPlanUseCase::DungeonRaidInfoPost(
    data::UserDungeon userDungeon, CancellationToken token) {
    // Only the id goes to the server; the rest of the dungeon is ignored.
    return _dungeonRemoteLogic->DungeonRaidInfoPost(std::move(userDungeon.UserDungeonId), std::move(token));
}

Task<std::optional<remote::WorldMapRaidResultDefaultModel>>
WorldMapRaidResultUseCase::RequestRaidResultList() {
    auto response = co_await _worldMapRaidResultRemoteLogic->ResultListGet();
    // A missing user parameter means no news. Leaving here keeps the flag, the dungeons and the
    // wallet untouched.
    if (!response.UserParameter) co_return std::nullopt;
    _grantReceiver->Receive(GrantOf(response), EcosystemChangeReason::Raid);
    _notifyWorldMapFlags->SetIsEndRaidQuest(false);
    _userDungeons->UpdateUserDungeons(response.UserDungeons);
    co_return std::move(response);
}

}  // namespace game::usecases
