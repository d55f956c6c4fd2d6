/*
 * Ends battles on the server and passes what they bring to a GrantReceiver, each kind at its own
 * time. RaidEnd books everything before its task completes, EndDuelBattle books part of it, and
 * EndFriendBattle books nothing. What those two leave over goes through PvPRewards as a Grant. The
 * classes keep no results themselves: the response travels through the caller, and lasting changes
 * land in the injected objects.
 */
#pragma once

#include "data/records/BattleLog.h"
#include "remote/dungeon/DungeonModels.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/social/DuelBattleModels.h"
#include "remote/worldmap/FriendBattleModels.h"
#include "remote/worldmap/QuickDigModels.h"
#include "usecases/battles/ResultInfos.h"
#include "usecases/common/Grants.h"
#include "usecases/map/SurveyUseCases.h"

namespace game::data {
class UserDungeons;
}
namespace game::remote {
// Declared by name only, since the members below merely inject them; the source file includes the
// full headers before it calls them.
class DuelBattleRemoteLogic;
class DungeonRemoteLogic;
class FriendBattleRemoteLogic;
class WorldMapRaidResultRemoteLogic;
struct INotifyWorldMapFlags;
}  // namespace game::remote
namespace game::world {
struct IWorldMapCheckBadgeRequesterReset;
}

// How duels, friend battles and raids end, and when the player gets what they bring.
namespace game::usecases {

// Both methods return the server's whole response, because the caller still needs the part that
// hasn't been booked.
class InGamePvPResultUseCase final : public Object {
public:
    // The result screen gives the player what comes.
    Task<remote::FriendBattleEndPostDefaultModel> EndFriendBattle(std::string friendUserId,
                                                                  data::EnumFriendBattleResultType resultType,
                                                                  std::string friendBattleChallengerRewardId,
                                                                  CancellationToken token);
    // The same, but for the items: the tickets count at once.
    Task<remote::DuelBattleEndPostDefaultModel> EndDuelBattle(std::string autoNumberingEventId,
                                                              std::string opponentUserId,
                                                              data::EnumFriendBattleResultType resultType,
                                                              data::EnumDuelBattleOpponentType opponentType,
                                                              std::optional<data::BattleLog> battleLog,
                                                              CancellationToken token);

private:
    Inject<remote::DuelBattleRemoteLogic> _duelBattleRemoteLogic;
    Inject<remote::FriendBattleRemoteLogic> _friendBattleRemoteLogic;
    // Used by EndDuelBattle alone; a friend battle doesn't touch it.
    Inject<GrantReceiver> _grantReceiver;
};

class InGamePvPPauseUseCase final : public Object {};

using InGameRaidEndResultModel = remote::DungeonRaidEndPostDefaultModel;

// Unlike the duel and friend battle classes, this one leaves no reward for a later step. Passing
// its response on to a GrantReceiver again would book the same grant twice.
class InGameRaidResultUseCase final : public Object {
public:
    Task<InGameRaidEndResultModel> RaidEnd(std::string playToken, int coin, int damage,
                                           std::optional<data::SurveyPoint> surveyPoint,
                                           std::vector<std::string> dropIds,
                                           std::optional<data::InGameLog> inGameLog,
                                           std::optional<data::BattleLog> battleLog, std::string surveyLog,
                                           CancellationToken token);

private:
    Inject<remote::DungeonRemoteLogic> _remoteLogic;
    // Takes the raid's dungeon as the server returns it, before the grant is booked.
    Inject<data::UserDungeons> _userDungeons;
    Inject<GrantReceiver> _grantReceiver;
    // Its skip counter is reset after each raid that was ended successfully, as the last step of
    // RaidEnd.
    Inject<world::IWorldMapCheckBadgeRequesterReset> _worldMapCheckBadgeRequesterReset;
};

// Gives the player what a duel or a friend battle has brought, when its result is shown.
class PvPRewards final : public Object {
public:
    // The reason is Duel for friend battles too, because both names below stand for this one
    // class. Telling them apart in the analytics would take a reason from the caller or two
    // separate types.
    void UpdateUserRewards(const Grant& grant) {
        _grantReceiver->Receive(grant, services::EcosystemChangeReason::Duel);
    }

private:
    Inject<GrantReceiver> _grantReceiver;
};
using FriendBattleResultUseCase = PvPRewards;
using DuelBattleResultUseCase = PvPRewards;

class FriendBattlePlanUseCase final : public Object {};

// The screen before a raid.
class WorldMapRaidSurveyPlanUseCase final : public SurveyPlanStatus {
public:
    // The dungeon is taken by value and its id moved out of the copy, so the caller's object stays
    // whole.
    Task<remote::DungeonRaidInfoPostDefaultModel> DungeonRaidInfoPost(data::UserDungeon userDungeon,
                                                                      CancellationToken token = {});

private:
    Inject<remote::DungeonRemoteLogic> _dungeonRemoteLogic;
};

// Raids that have ended while the player was away.
class WorldMapRaidResultUseCase final : public Object {
public:
    // An empty result also means that nothing was changed locally. With a result, grant, flag and
    // dungeons are already up to date, so the caller has only to show it.
    Task<std::optional<remote::WorldMapRaidResultDefaultModel>> RequestRaidResultList();  // none without news

private:
    Inject<remote::WorldMapRaidResultRemoteLogic> _worldMapRaidResultRemoteLogic;
    Inject<data::UserDungeons> _userDungeons;
    Inject<GrantReceiver> _grantReceiver;
    // Its flag for an ended raid is lowered once the grant has been booked, and not when there was
    // no news.
    Inject<remote::INotifyWorldMapFlags> _notifyWorldMapFlags;
};

}  // namespace game::usecases
