/*
 * Sends the requests for scenarios, login bonuses and presents and maps their answers. Reading,
 * claiming and receiving are tasks that give a model; the present list starts at once and comes
 * through a prefetch handler. Each answer passes through Ask, then through a mapper that moves its
 * contents into the model. What was received must be applied by the caller.
 */
#include "remote/home/PresentRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct ScenarioMapper {
    static ScenarioReadPostDefaultModel MapScenarioReadPostDefaultModel(
        data::ScenarioReadPostDefaultResponse from) {
        // The response's general list of obtained things becomes the scenario's bonuses.
        // UserDungeon stays without a value when the answer has none.
        return {.ReceivedScenarioBonuses = std::move(from.DisplayObtainInfos),
                .UserDungeon = std::move(from.UserDungeon)};
    }
};

struct LoginBonusMapper {
    static LoginBonusReceivePostDefaultModel MapLoginBonusReceivePostDefaultModel(
        data::LoginBonusReceivePostDefaultResponse from) {
        return {.ReceivedLoginBonuses = std::move(from.ReceivedUserLoginBonuses),
                .AddPresentNum = from.AddPresentNum};
    }
};

struct PresentMapper {
    static PresentListPostDefaultModel MapPresentListPostDefaultModel(
        data::PresentListPostDefaultResponse from) {
        return {.UserPresents = std::move(from.UserPresents),
                .IsLast = from.IsLast,
                .LastPresentId = std::move(from.LastPresentId)};
    }
    // The response's characters, ornaments and items get the prefix Add in the model, and
    // UserPresentIds become ReceivedPresentIds. Keep this in mind when comparing the model with
    // the response.
    static PresentReceivePostDefaultModel MapPresentReceivePostDefaultModel(
        data::PresentReceivePostDefaultResponse from) {
        // The picture book fields are still in the response after this model is built, and
        // WithPictureBook moves them out afterwards. If ExplorerPowerFundPass is an optional
        // without a value, UserFundPasses holds one empty pass, not zero entries, so a reader has
        // to look for that.
        return WithPictureBook(
            PresentReceivePostDefaultModel{.UserParameter = std::move(from.UserParameter),
                                           .AddUserCharacters = std::move(from.UserCharacters),
                                           .AddUserOrnaments = std::move(from.UserOrnaments),
                                           .AddUserItems = std::move(from.UserItems),
                                           .ReceivedPresentIds = std::move(from.UserPresentIds),
                                           .DisplayObtainInfos = std::move(from.DisplayObtainInfos)},
            from, from.ExplorerPowerFundPass);
    }
};

}  // namespace

Task<ScenarioReadPostDefaultModel> ScenarioRemoteLogic::ScenarioReadPost(std::string scenarioId,
                                                                         std::string dungeonId,
                                                                         data::EnumDungeonType dungeonType,
                                                                         CancellationToken token) {
    // The request carries the dungeon type as a plain int, hence the cast. The numbers of
    // EnumDungeonType are thus part of what the server sees and can't be changed freely.
    return Ask(net::ScenarioApi().ScenarioReadPost({.RewardScenarioId = std::move(scenarioId),
                                                    .DungeonId = std::move(dungeonId),
                                                    .DungeonType = static_cast<int>(dungeonType)},
                                                   {}, token),
               ScenarioMapper::MapScenarioReadPostDefaultModel);
}
Task<LoginBonusReceivePostDefaultModel> LoginBonusRemoteLogic::LoginBonusReceivePost(
    CancellationToken token) {
    return Ask(net::LoginBonusApi().LoginBonusReceivePost({}, {}, token),
               LoginBonusMapper::MapLoginBonusReceivePostDefaultModel);
}
// One request covers all the given ids. Compare ReceivedPresentIds in the answer with them instead
// of taking for granted that each present was received.
Task<PresentReceivePostDefaultModel> PresentRemoteLogic::PresentReceivePost(
    std::vector<std::string> presentIds, CancellationToken token) {
    return Ask(net::PresentApi().PresentReceivePost({.Ids = std::move(presentIds)}, {}, token),
               PresentMapper::MapPresentReceivePostDefaultModel);
}

// Starts the request for one part of the list and returns its handler without waiting. A further
// part needs another call with the last id of the part before, and gives a handler of its own.
Ref<IPresentListHandler> PresentRemoteLogic::RequestPresentList(std::string prevLastPresentId,
                                                                CancellationToken token) {
    return PresentListHandler::CreateAndStartPost(std::move(prevLastPresentId), std::move(token));
}
// A failure is reported and not given to the waiting screen, as no other choice is passed to
// Start. A screen that awaits Get must therefore pass a token that ends with it, or the wait goes
// on after a failure.
Ref<IPresentListHandler> PresentListHandler::CreateAndStartPost(std::string prevLastPresentId,
                                                                CancellationToken token) {
    return IPresentListHandler::Start(
        Ask(net::PresentApi().PresentListPost({.Id = std::move(prevLastPresentId)}, {}, token),
            PresentMapper::MapPresentListPostDefaultModel));
}

}  // namespace game::remote
