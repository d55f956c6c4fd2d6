/*
 * Offers the duel requests in two forms. DuelBattleRemoteLogic gives a task for each request,
 * which yields a mapped model, and takes the event id anew in every call.
 * DuelBattlePvPOponentsHandler is a prefetch handler for the opponents that stores the id and can
 * be filled repeatedly.
 */
#pragma once

#include "remote/frame/PrefetchHandler.h"
#include "remote/social/DuelBattleModels.h"

namespace game::remote {

// Duels of the running season, which its numbered event id names.
class DuelBattleRemoteLogic : public Object {
public:
    // Gives the opponents together with the score, the ranking and the ticket count; a ranking of
    // 0 means that the answer had none.
    virtual Task<EventDuelBattleOpponentsPostModel> EventDuelBattleOpponentsPost(
        std::string autoNumberingEventId, CancellationToken token = {});
    virtual Task<EventDuelBattleUpdateOpponentsPostModel> EventDuelBattleUpdateOpponentsPost(
        std::string autoNumberingEventId, CancellationToken token = {});
    // The task fails if the answer has no user parameter, because the player's level is read from
    // it. The same holds for EventDuelBattleResumePost.
    virtual Task<DuelBattleStartPostDefaultModel> EventDuelBattleStartPost(
        std::string autoNumberingEventId, Vector3 pos, std::string worldMapAreaId,
        data::EnumDuelBattleOpponentType opponentType, std::string opponentUserId,
        std::string userFormationId, std::string sectionId, CancellationToken token = {});
    virtual Task<DuelBattleResumePostDefaultModel> EventDuelBattleResumePost(std::string autoNumberingEventId,
                                                                             CancellationToken token = {});
    virtual Task<DuelBattleRetirePostDefaultModel> EventDuelBattleRetirePost(std::string autoNumberingEventId,
                                                                             CancellationToken token = {});
    // The result is decided by the caller, and the log may be left empty. A retreat goes through
    // EventDuelBattleRetirePost instead.
    virtual Task<DuelBattleEndPostDefaultModel> DuelBattleEndPost(
        std::string autoNumberingEventId, std::string opponentUserId,
        data::EnumFriendBattleResultType resultType, data::EnumDuelBattleOpponentType opponentType,
        std::optional<data::BattleLog> battleLog, CancellationToken token = {});
    virtual Task<EventTicketRecoverPostDefaultModel> EventTicketRecoverPost(std::string autoNumberingEventId,
                                                                            CancellationToken token = {});
};

// The opponents that are offered for a duel. They can be asked for again.
class DuelBattlePvPOponentsHandler final : public PrefetchHandler<EventDuelBattleOpponentsPostModel> {
public:
    // Handlers should be made here, since this sets the event id before it sends the first
    // request.
    static Ref<DuelBattlePvPOponentsHandler> CreateAndStartPost(std::string autoNumberingEventId,
                                                                CancellationToken token);
    // Uses the stored event id, and takes a new token for each request.
    void RePost(CancellationToken token);

private:
    // Set once by CreateAndStartPost and only read after that.
    std::string _autoNumberingEventId;
};

}  // namespace game::remote
