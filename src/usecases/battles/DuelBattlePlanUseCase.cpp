/*
 * Prepares a duel: lists opponents, swaps them for others, recovers tickets and starts the battle.
 * Each request goes to the server first, and its answer is then turned into a model for the
 * screen. Both opponent requests share GetOpponentModelList, which asks GetDungeonElement for the
 * ground each duel would be fought on. Ticket recovery books its grant itself, while the swap only
 * reports the new wallet to the analytics and returns it.
 */
#include "usecases/battles/DuelBattlePlanUseCase.h"

#include "data/master/MasterAccessors.h"
#include "data/records/WorldMapPlaces.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserManager.h"
#include "framework/core/ServiceLocator.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/DungeonAnalyzer.h"
#include "world/map/WorldMapContracts.h"

namespace game::usecases {

Task<remote::EventTicketRecoverPostDefaultModel> DuelTicketRecovery::EventTicketRecoverPost(
    std::string autoNumberingEventId, CancellationToken token) {
    auto response = co_await _duelBattleRemoteLogic->EventTicketRecoverPost(autoNumberingEventId, token);
    // Wallet and items are booked together, before the caller sees the response, so a screen that
    // reads the stores afterwards finds the new numbers.
    _grantReceiver->Receive(
        {.UserParameter = Needed(response.UserParameter), .UserItems = response.UserItems},
        services::EcosystemChangeReason::Duel);
    co_return response;
}

EnumElementType DuelBattlePlanUseCase::GetDungeonElement(const Vector3& duelPos) const {
    const auto& places = ServiceLocator<data::IWorldMapPlaces>::Instance();
    // This call comes first because it both makes the area current and gives the id that the biome
    // lookup needs along with the name.
    const auto areaId = places->UpdateCurrentWorldMapArea(duelPos);
    const auto* biome = _mstBiomes->Get(places->GetBiomeName(duelPos), areaId);
    // Unknown covers two cases: no biome for this name and area, or a biome without a base
    // element.
    return biome ? biome->BaseElementType.value_or(EnumElementType::Unknown) : EnumElementType::Unknown;
}

// Keeps the order of the opponents, one model for each. Through GetDungeonElement every pass also
// changes the current map area, so the last opponent's place remains; an empty list changes
// nothing.
std::vector<remote::DuelBattleOpponentModel> DuelBattlePlanUseCase::GetOpponentModelList(
    const std::vector<data::DuelBattleOpponentDetail>& opponents) const {
    std::vector<remote::DuelBattleOpponentModel> models;
    for (const auto& opponent : opponents) {
        // May find no position for this opponent. The player's own ship then decides the element
        // of the dungeon.
        const auto shipPosition = _otherShipPositionGetter->TryGetOtherShipPos(opponent.UserId);
        // Stays null without a formation, and the leader's element then becomes Unknown.
        const auto* leader = opponent.Formation ? opponent.Formation->Leader() : nullptr;
        // Gaps in the answer get plain values: no formation gives team level 0, no opponent type
        // gives Dummy and no ranking gives 0.
        models.push_back(
            {.PlayerName = opponent.Name,
             .TeamLv = opponent.Formation ? opponent.Formation->CalculateTeamLv() : 0,
             .LeaderElementType =
                 leader ? leader->ElementType.value_or(EnumElementType::Unknown) : EnumElementType::Unknown,
             .DungeonElementType =
                 GetDungeonElement(shipPosition ? *shipPosition : _shipPositionGetter->Position()),
             .UserId = opponent.UserId,
             .Formation = opponent.Formation,
             .LeagueId = opponent.LeagueId,
             .OpponentType = opponent.OpponentType.value_or(data::EnumDuelBattleOpponentType::Dummy),
             .Score = opponent.Score,
             .AddScore = opponent.AddScore,
             .DifficultyLevel = opponent.DifficultyLevel,
             .ExplorerPowerRank = opponent.ExplorerPowerRank,
             .Ranking = opponent.Ranking.value_or(0)});
    }
    return models;
}

Task<remote::DuelBattleOpponentsModel> DuelBattlePlanUseCase::EventDuelBattleOpponentsPost(
    Ptr<remote::DuelBattlePvPOponentsHandler> handler, CancellationToken token) {
    // The handler, not this class, decides where the opponents come from. As a by-value parameter
    // it is held by the coroutine throughout the wait.
    const auto response = co_await handler->Get(std::move(token));
    co_return remote::DuelBattleOpponentsModel{
        .OpponentModels = GetOpponentModelList(response.Opponents),
        .OpponentUpdateCount = response.OpponentUpdateCount,
        .RankingViewModel = {response.TicketRecoverCount, response.Score, response.Ranking}};
}

// Returns the new wallet but no ranking figures, the reverse of EventDuelBattleOpponentsPost. A
// screen must therefore keep the ranking it already shows.
Task<remote::DuelBattleOpponentsModel> DuelBattlePlanUseCase::EventDuelBattleUpdateOpponentsPost(
    std::string autoNumberingEventId, CancellationToken token) {
    const auto response =
        co_await _duelBattleRemoteLogic->EventDuelBattleUpdateOpponentsPost(autoNumberingEventId, token);
    const auto& after = Needed(response.UserParameter);
    _commonUserPropertiesSetter->UpdateAssetsInfo(after);
    // The user manager still holds the old wallet here, because the caller stores the new one
    // later. Storing it before this point would make the log compare the new wallet with itself.
    if (const auto& before = data::UserManager::GetInstance()->Parameter)
        _ecosystemAnalyzer->SendUserPropertyItemChangeLog(*before, after,
                                                          services::EcosystemChangeReason::Duel);
    co_return remote::DuelBattleOpponentsModel{.OpponentModels = GetOpponentModelList(response.Opponents),
                                               .OpponentUpdateCount = response.OpponentUpdateCount,
                                               .UserParameter = after};
}

Task<world::StartDuelBattleModel> DuelBattlePlanUseCase::StartDuelBattlePost(
    std::string worldMapAreaId, data::EnumDuelBattleOpponentType opponentType, std::string opponentUserId,
    std::string autoNumberingEventId, std::string userFormationId, std::string sectionId, int score,
    Vector3 pos, int ranking, CancellationToken token) {
    // A failed request throws past the lines below, so no start is reported for a duel that never
    // began. Score and ranking aren't sent; they serve the analytics alone.
    const auto response = co_await _duelBattleRemoteLogic->EventDuelBattleStartPost(
        autoNumberingEventId, pos, worldMapAreaId, opponentType, opponentUserId, userFormationId, sectionId,
        token);
    // The report takes the player's current formation, not the one named by userFormationId.
    // Without a current one it is skipped and the duel still starts.
    if (const auto team = data::UserDataManager::GetInstance()->UserFormationData.CurrentFormation())
        _dungeonAnalyzer->StartPvp(*team, true, opponentUserId, score, ranking);
    // The values are given by position, so their order must follow that of the model.
    co_return world::StartDuelBattleModel{
        response.FriendBattleParam, response.PlayerReceiveExplorerPowerFundPassLevel,
        response.OpponentReceiveExplorerPowerFundPassLevel, response.FloorAssetName, response.WallAssetName};
}

}  // namespace game::usecases
