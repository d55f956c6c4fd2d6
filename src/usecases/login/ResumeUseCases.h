/*
 * Declares the two ways out of an interrupted battle, Resume and Retire, once for dungeons and
 * once for duels. Both classes pass user data on through a GrantReceiver, and the dungeon one also
 * updates the user dungeons when it retires. Neither keeps state of its own, so each call needs
 * the play token, record or event id it is about.
 */
#pragma once

#include "data/records/UserDungeon.h"
#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/social/DuelBattleModels.h"
#include "services/analyzers/DungeonAnalyzer.h"
#include "usecases/common/Grants.h"

namespace game::data {
class UserDungeons;
struct SessionResumeDungeon;
}  // namespace game::data
namespace game::remote {
class DuelBattleRemoteLogic;
class DungeonRemoteLogic;
}  // namespace game::remote

// Battles that were interrupted: on with them, or an end.
namespace game::usecases {

// Resume fills this by position, so a field moved or inserted here must be moved or inserted there
// too.
struct ResumeInGameResult {
    // Already carries the play token and play status of the reply.
    data::UserDungeon UserDungeon;
    int64_t ReceiveExplorerPowerFundPassLevel = 0;
    std::string SurveyLog;
    std::string FormationId;
    services::DungeonEndAnalyzeModel DungeonEndAnalyzeModel;
};

class ResumeInGameUseCase final : public Object {
public:
    Task<ResumeInGameResult> Resume(std::string playToken, CancellationToken token);
    // Does nothing for a null record, or for one without a play token or a dungeon.
    Task<> Retire(std::shared_ptr<const data::SessionResumeDungeon> resumeDungeon, CancellationToken token);

private:
    Inject<remote::DungeonRemoteLogic> _dungeonRemoteLogic;
    Inject<data::UserDungeons> _userDungeons;
    Inject<GrantReceiver> _grantReceiver;
};

class ResumeDuelBattleUseCase final : public Object {
public:
    Task<remote::DuelBattleResumePostDefaultModel> Resume(std::string autoNumberingEventId,
                                                          CancellationToken token);
    // The result screen gives the player his wallet, characters and ornaments.
    Task<remote::DuelBattleRetirePostDefaultModel> Retire(std::string autoNumberingEventId,
                                                          CancellationToken token);

private:
    Inject<remote::DuelBattleRemoteLogic> _remoteLogic;
    Inject<GrantReceiver> _grantReceiver;
};

}  // namespace game::usecases
