/*
 * Resumes or retires interrupted dungeons and duels through the server, then brings the local user
 * data up to date. Resuming a dungeon and both duel calls end at the grant receiver, with InGame
 * or Duel as the reason; retiring a dungeon updates the stored user dungeons instead.
 */
#include "usecases/login/ResumeUseCases.h"

#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/view/SessionRecords.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"

namespace game::usecases {

using services::EcosystemChangeReason;

Task<ResumeInGameResult> ResumeInGameUseCase::Resume(std::string playToken, CancellationToken token) {
    const auto response =
        co_await _dungeonRemoteLogic->DungeonResumePost(std::move(playToken), std::move(token));
    // A copy, since the play token and status stand beside the dungeon in the reply and have to be
    // put into it before it is handed on.
    auto dungeon = Needed(response.StartDungeon);
    dungeon.PlayToken = response.PlayToken;
    dungeon.PlayStatus = response.PlayStatus;
    dungeon.SetupMapGenerateParam();
    const auto& parameter = Needed(response.UserParameter);
    _grantReceiver->Receive({.UserParameter = parameter}, EcosystemChangeReason::InGame);
    // Filled by position, so the order must follow the fields of ResumeInGameResult.
    co_return ResumeInGameResult{std::move(dungeon),
                                 parameter.LastReceiveExplorerPowerFundPassLevel,
                                 response.SurveyLog,
                                 response.FormationId,
                                 {response.MasterFixedLocationQuestId}};
}

Task<> ResumeInGameUseCase::Retire(std::shared_ptr<const data::SessionResumeDungeon> resumeDungeon,
                                   CancellationToken token) {
    // Without a play token and a dungeon there is nothing to retire, so the call ends without a
    // request or an error.
    if (!resumeDungeon || resumeDungeon->PlayToken.empty() || resumeDungeon->UserDungeon.IsEmpty()) co_return;
    // The reference stays valid across the await because the coroutine's parameter shares
    // ownership of the record.
    const auto& playToken = resumeDungeon->PlayToken;
    auto response = resumeDungeon->UserDungeon.IsMainDungeon()
                        ? co_await _dungeonRemoteLogic->DungeonMainRetirePost(playToken, token)
                        : co_await _dungeonRemoteLogic->DungeonQuestRetirePost(playToken, token);
    // A reply without a dungeon leaves the stored ones as they are.
    if (response.UserDungeon) _userDungeons->UpdateUserDungeon(std::move(*response.UserDungeon));
}

Task<remote::DuelBattleResumePostDefaultModel> ResumeDuelBattleUseCase::Resume(
    std::string autoNumberingEventId, CancellationToken token) {
    auto response =
        co_await _remoteLogic->EventDuelBattleResumePost(std::move(autoNumberingEventId), std::move(token));
    // The parameter comes from UserManager, not from the reply.
    _grantReceiver->Receive({.UserParameter = data::UserManager::GetInstance()->Parameter},
                            EcosystemChangeReason::Duel);
    co_return response;
}

Task<remote::DuelBattleRetirePostDefaultModel> ResumeDuelBattleUseCase::Retire(
    std::string autoNumberingEventId, CancellationToken token) {
    auto response =
        co_await _remoteLogic->EventDuelBattleRetirePost(std::move(autoNumberingEventId), std::move(token));
    // Only the grant is trimmed. The receiver gets it without the parameter, characters and
    // ornaments, which the result screen hands out later from the response.
    auto grant = GrantOf(response);
    grant.UserParameter.reset();
    grant.UserCharacters.clear();
    grant.UserOrnaments.clear();
    _grantReceiver->Receive(grant, EcosystemChangeReason::Duel);
    co_return response;
}

}  // namespace game::usecases
