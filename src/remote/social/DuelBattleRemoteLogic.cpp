/*
 * Carries out the duel requests of an event and turns each answer into a model. A call goes from
 * net::EventApi through Ask to a DuelBattleMapper function, which moves the strings, lists and
 * optionals out of the answer. The methods of DuelBattleRemoteLogic return a task for one answer
 * and keep no state. DuelBattlePvPOponentsHandler instead remembers its event id, so that the same
 * list can be requested again into the same handler. Its id has to be set before the first
 * request, which CreateAndStartPost sees to.
 */
#include "remote/social/DuelBattleRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

// The mapping functions take their answer by value, so they own it and may move its fields out.
// MapOutcome works on a reference to the answer its caller owns.
struct DuelBattleMapper {
    // What the end of a duel and its retreat have in common.
    template <class Model, class Response>
    static Model MapOutcome(Response& from) {
        // Only fields that both models and both answers have are named here. A new field that just
        // one of them has belongs in that one's mapper, or the template no longer compiles for the
        // other. The moved fields of the answer must not be read again afterwards, but the
        // remaining ones still can be.
        return {.ChallengerReward = std::move(from.ChallengerReward),
                .BeforeScore = from.BeforeScore,
                .AfterScore = from.AfterScore,
                .NextGoalScore = from.NextGoalScore,
                .BeforeLeagueId = std::move(from.BeforeLeagueId),
                .AfterLeagueId = std::move(from.AfterLeagueId),
                .UserCharacters = std::move(from.UserCharacters),
                .UserOrnaments = std::move(from.UserOrnaments),
                .UserItems = std::move(from.UserItems),
                .UserParameter = std::move(from.UserParameter),
                .BeforeRanking = from.BeforeRanking,
                .AfterRanking = from.AfterRanking};
    }
    static EventDuelBattleOpponentsPostModel MapEventDuelBattleOpponentsPostModel(
        data::EventDuelBattleOpponentsPostDefaultResponse from) {
        // A missing ranking is flattened to 0: an answer with a score of 1200 and no ranking gives
        // Score 1200 and Ranking 0, while a ranking of 15 stays 15.
        return {.Opponents = std::move(from.Opponents),
                .OpponentUpdateCount = from.OpponentUpdateCount,
                .TicketRecoverCount = from.TicketRecoverCount,
                .Score = from.Score,
                .Ranking = from.Ranking.value_or(0)};
    }
    static EventDuelBattleUpdateOpponentsPostModel MapEventDuelBattleUpdateOpponentsPostModel(
        data::EventDuelBattleUpdateOpponentsPostDefaultResponse from) {
        // UserParameter stays optional, so callers have to check it before they update anything
        // from it.
        return {.Opponents = std::move(from.Opponents),
                .OpponentUpdateCount = from.OpponentUpdateCount,
                .UserParameter = std::move(from.UserParameter)};
    }
    static DuelBattleStartPostDefaultModel DuelBattleStartPostDefaultMode(
        data::EventRotationPvpStartPostDefaultResponse from) {
        // The answer must contain the user parameter: value() throws std::bad_optional_access when
        // it is empty, and no model is made then. Only the level is read from it; the rest of the
        // user parameter is not passed on to the caller.
        return {
            .FriendBattleParam = std::move(from.DuelBattleParam),
            .PlayerReceiveExplorerPowerFundPassLevel =
                from.UserParameter.value().LastReceiveExplorerPowerFundPassLevel,
            .OpponentReceiveExplorerPowerFundPassLevel = from.OpponentLastReceiveExplorerPowerFundPassLevel,
            .FloorAssetName = std::move(from.FloorAssetName),
            .WallAssetName = std::move(from.WallAssetName)};
    }
    static DuelBattleResumePostDefaultModel MapDuelBattleResumePostDefaultModel(
        data::EventRotationPvpResumePostDefaultResponse from) {
        // Needs the user parameter just as the start of a duel does, and throws without it. Beyond
        // what a start gives, the model receives the opponent, the update count and the formation
        // id, since the caller passes only the event id when resuming and has no other source for
        // them in this call.
        return {
            .DuelBattleParam = std::move(from.DuelBattleParam),
            .PlayerReceiveExplorerPowerFundPassLevel =
                from.UserParameter.value().LastReceiveExplorerPowerFundPassLevel,
            .OpponentReceiveExplorerPowerFundPassLevel = from.OpponentLastReceiveExplorerPowerFundPassLevel,
            .Opponent = std::move(from.Opponent),
            .OpponentUpdateCount = from.OpponentUpdateCount,
            .FormationId = std::move(from.FormationId),
            .FloorAssetName = std::move(from.FloorAssetName),
            .WallAssetName = std::move(from.WallAssetName)};
    }
    static DuelBattleEndPostDefaultModel MapDuelBattleEndPostDefaultModel(
        data::EventRotationPvpEndPostDefaultResponse from) {
        // Passed as an lvalue, so the answer outlives the call. GroupNo and ExplorerPowerFundPass
        // are not moved out by MapOutcome and can still be read below.
        auto outcome = MapOutcome<DuelBattleEndPostDefaultModel>(from);
        outcome.GroupNo = from.GroupNo;
        // Comes last, once the model's own fields are complete, because the finished model is
        // moved in and the returned one is the result.
        return WithPictureBook(std::move(outcome), from, from.ExplorerPowerFundPass);
    }
    static DuelBattleRetirePostDefaultModel MapDuelBattleRetirePostDefaultModel(
        data::EventRotationPvpRetirePostDefaultResponse from) {
        // The same steps as for the end of a duel, with the opponent in place of the group number.
        auto outcome = MapOutcome<DuelBattleRetirePostDefaultModel>(from);
        // MapOutcome leaves this field empty, as the end of a duel has no such field in its model.
        outcome.Opponent = std::move(from.Opponent);
        return WithPictureBook(std::move(outcome), from, from.ExplorerPowerFundPass);
    }
    static EventTicketRecoverPostDefaultModel MapEventTicketRecoverPostDefaultModel(
        data::EventTicketRecoverPostDefaultResponse from) {
        // The recovered state comes as a new user parameter, a count and the items. They are
        // handed on as they are, without any sum being made here.
        return {.UserParameter = std::move(from.UserParameter),
                .TicketRecoverCount = from.TicketRecoverCount,
                .UserItems = std::move(from.UserItems)};
    }
};

}  // namespace

Task<EventDuelBattleOpponentsPostModel> DuelBattleRemoteLogic::EventDuelBattleOpponentsPost(
    std::string autoNumberingEventId, CancellationToken token) {
    // Sent with default flags, unlike the same request in DuelBattlePvPOponentsHandler::RePost,
    // which uses IgnoreQueueing. Both share the mapper, so their results have the same form.
    return Ask(net::EventApi().EventRotationPvpOpponentsPost(
                   {.AutoNumberingEventId = std::move(autoNumberingEventId)}, {}, token),
               DuelBattleMapper::MapEventDuelBattleOpponentsPostModel);
}
Task<EventDuelBattleUpdateOpponentsPostModel> DuelBattleRemoteLogic::EventDuelBattleUpdateOpponentsPost(
    std::string autoNumberingEventId, CancellationToken token) {
    // A different endpoint from the one that reads the list, with its own answer type. The score
    // and ranking are not in its model, so a caller that shows them must keep the earlier ones or
    // ask for the list.
    return Ask(net::EventApi().EventRotationPvpUpdateOpponentsPost(
                   {.AutoNumberingEventId = std::move(autoNumberingEventId)}, {}, token),
               DuelBattleMapper::MapEventDuelBattleUpdateOpponentsPostModel);
}
Task<DuelBattleStartPostDefaultModel> DuelBattleRemoteLogic::EventDuelBattleStartPost(
    std::string autoNumberingEventId, Vector3 pos, std::string worldMapAreaId,
    data::EnumDuelBattleOpponentType opponentType, std::string opponentUserId, std::string userFormationId,
    std::string sectionId, CancellationToken token) {
    // The position is converted to a list for the request. The ids are all plain strings, so the
    // compiler does not notice when a caller swaps, say, the opponent's user id and the formation
    // id; the named fields here show which is which.
    return Ask(
        net::EventApi().EventRotationPvpStartPost({.AutoNumberingEventId = std::move(autoNumberingEventId),
                                                   .AreaId = std::move(worldMapAreaId),
                                                   .Position = data::LtoV3::ToList(pos),
                                                   .OpponentType = opponentType,
                                                   .OpponentUserId = std::move(opponentUserId),
                                                   .UserFormationId = std::move(userFormationId),
                                                   .SectionId = std::move(sectionId)},
                                                  {}, token),
        DuelBattleMapper::DuelBattleStartPostDefaultMode);
}
Task<DuelBattleResumePostDefaultModel> DuelBattleRemoteLogic::EventDuelBattleResumePost(
    std::string autoNumberingEventId, CancellationToken token) {
    // Nothing but the event id is sent, so it is the server that determines which duel is resumed.
    return Ask(net::EventApi().EventRotationPvpResumePost(
                   {.AutoNumberingEventId = std::move(autoNumberingEventId)}, {}, token),
               DuelBattleMapper::MapDuelBattleResumePostDefaultModel);
}
Task<DuelBattleRetirePostDefaultModel> DuelBattleRemoteLogic::EventDuelBattleRetirePost(
    std::string autoNumberingEventId, CancellationToken token) {
    // No result type or battle log is sent for a retreat, in contrast to DuelBattleEndPost.
    return Ask(net::EventApi().EventRotationPvpRetirePost(
                   {.AutoNumberingEventId = std::move(autoNumberingEventId)}, {}, token),
               DuelBattleMapper::MapDuelBattleRetirePostDefaultModel);
}
Task<DuelBattleEndPostDefaultModel> DuelBattleRemoteLogic::DuelBattleEndPost(
    std::string autoNumberingEventId, std::string opponentUserId, data::EnumFriendBattleResultType resultType,
    data::EnumDuelBattleOpponentType opponentType, std::optional<data::BattleLog> battleLog,
    CancellationToken token) {
    // MustArrive is set for this request alone among the duel requests, as it reports the result
    // of a duel already fought. The battle log is optional and is moved into the request, so the
    // caller's argument is not kept here.
    return Ask(
        net::EventApi().EventRotationPvpEndPost({.AutoNumberingEventId = std::move(autoNumberingEventId),
                                                 .OpponentType = opponentType,
                                                 .OpponentUserId = std::move(opponentUserId),
                                                 .ResultType = resultType,
                                                 .BattleLog = std::move(battleLog)},
                                                APIRequestFlag::MustArrive, token),
        DuelBattleMapper::MapDuelBattleEndPostDefaultModel);
}
Task<EventTicketRecoverPostDefaultModel> DuelBattleRemoteLogic::EventTicketRecoverPost(
    std::string autoNumberingEventId, CancellationToken token) {
    // The number of tickets to recover is not a parameter; the new TicketRecoverCount is read from
    // the answer.
    return Ask(net::EventApi().EventRotationPvpTicketRecoverPost(
                   {.AutoNumberingEventId = std::move(autoNumberingEventId)}, {}, token),
               DuelBattleMapper::MapEventTicketRecoverPostDefaultModel);
}

Ref<DuelBattlePvPOponentsHandler> DuelBattlePvPOponentsHandler::CreateAndStartPost(
    std::string autoNumberingEventId, CancellationToken token) {
    auto handler = New<DuelBattlePvPOponentsHandler>();
    // Must be set before RePost, which reads the id from this field. In the other order the first
    // request would go out with an empty id.
    handler->_autoNumberingEventId = std::move(autoNumberingEventId);
    handler->RePost(std::move(token));
    return handler;
}
void DuelBattlePvPOponentsHandler::RePost(CancellationToken token) {
    // Empty comes before the new Fill, so that the handler is reset before the next answer is put
    // into it.
    Empty();
    // The task is given to AsyncFlow::Run and not awaited here, so callers learn of the outcome
    // through the handler. The id is copied into the request, not moved, because a later RePost
    // needs it again.
    AsyncFlow::Run(
        Fill(Ask(net::EventApi().EventRotationPvpOpponentsPost(
                     {.AutoNumberingEventId = _autoNumberingEventId}, APIRequestFlag::IgnoreQueueing, token),
                 DuelBattleMapper::MapEventDuelBattleOpponentsPostModel)));
}

}  // namespace game::remote
