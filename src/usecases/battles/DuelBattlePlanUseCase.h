/*
 * Covers the steps before a duel, from the list of opponents to the start, with ticket recovery in
 * a class of its own so that the recovery window can use it alone. Opponents arrive from a handler
 * or, when swapped, from the remote logic, and leave as the same model. Chosen values such as
 * area, formation and section aren't remembered between calls: the caller passes them all to
 * StartDuelBattlePost.
 */
#pragma once

#include "remote/social/DuelBattlePlanModels.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "usecases/common/Grants.h"
#include "world/map/BattleEndModels.h"

namespace game::data {
class MstBiomes;
}
namespace game::services {
struct IDungeonAnalyzer;
}
namespace game::world {
struct IOtherShipPositionGetter;
struct IUserShipPositionGetter;
}  // namespace game::world

namespace game::usecases {

// Buys tickets for duels.
class DuelTicketRecovery final : public Object {
public:
    // Books what comes before it returns, so the caller must not book the response again.
    Task<remote::EventTicketRecoverPostDefaultModel> EventTicketRecoverPost(std::string autoNumberingEventId,
                                                                            CancellationToken token);

private:
    Inject<remote::DuelBattleRemoteLogic> _duelBattleRemoteLogic;
    Inject<GrantReceiver> _grantReceiver;
};
using DuelBattleRecoveryWindowUseCase = DuelTicketRecovery;

// Chooses an opponent and begins the duel.
class DuelBattlePlanUseCase final : public Object {
public:
    Task<remote::DuelBattleOpponentsModel> EventDuelBattleOpponentsPost(
        Ptr<remote::DuelBattlePvPOponentsHandler> duelBattlePvPOponentsHandler, CancellationToken token);
    // Others, for a price. The caller stores the wallet that comes with them.
    Task<remote::DuelBattleOpponentsModel> EventDuelBattleUpdateOpponentsPost(
        std::string autoNumberingEventId, CancellationToken token);
    Task<world::StartDuelBattleModel> StartDuelBattlePost(
        std::string worldMapAreaId, data::EnumDuelBattleOpponentType opponentType, std::string opponentUserId,
        std::string autoNumberingEventId, std::string userFormationId, std::string sectionId, int score,
        Vector3 pos, int ranking, CancellationToken token);
    // Only passes the call on, so that the plan screen and the recovery window share one way of
    // booking tickets.
    Task<remote::EventTicketRecoverPostDefaultModel> EventTicketRecoverPost(std::string autoNumberingEventId,
                                                                            CancellationToken token) {
        return _ticketRecovery->EventTicketRecoverPost(std::move(autoNumberingEventId), std::move(token));
    }

    // Const for this object only: it moves the current map area through GetDungeonElement.
    std::vector<remote::DuelBattleOpponentModel> GetOpponentModelList(
        const std::vector<data::DuelBattleOpponentDetail>& opponents) const;
    EnumElementType GetDungeonElement(const Vector3& duelPos) const;  // also makes its area the current one

private:
    Inject<remote::DuelBattleRemoteLogic> _duelBattleRemoteLogic;
    Inject<DuelTicketRecovery> _ticketRecovery;
    // Asked first for an opponent's place; the getter below, for the player's own ship, is the
    // fallback.
    Inject<world::IOtherShipPositionGetter> _otherShipPositionGetter;
    Inject<world::IUserShipPositionGetter> _shipPositionGetter;
    Inject<data::MstBiomes> _mstBiomes;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<services::IDungeonAnalyzer> _dungeonAnalyzer;
    // Used for the swap of opponents; ticket recovery goes through the GrantReceiver instead.
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
};

}  // namespace game::usecases
