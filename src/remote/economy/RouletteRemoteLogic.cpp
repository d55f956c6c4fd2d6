/*
 * Sends the roulette requests and turns their responses into the models the game uses. A public
 * method builds the request and gives Ask both the call and the mapper for its response type. The
 * methods are not coroutines: they return the task that Ask makes, so what happens after the
 * answer belongs to Ask and the mapper. No state is kept between calls.
 */
#include "remote/economy/RouletteRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct RouletteMapper {
    static RouletteDrawPostDefaultModel MapRouletteDrawPostDefaultResponse(
        data::RouletteDrawPostDefaultResponse from) {
        // The designated initializers cannot name the base class, so the picture-book part starts
        // at its defaults and is left to WithPictureBook. Arguments are evaluated before the call,
        // so WithPictureBook must not depend on response fields that are moved out here. A new
        // field needs a line here, or it silently keeps its default.
        return WithPictureBook(
            RouletteDrawPostDefaultModel{
                .UserParameter = std::move(from.UserParameter),
                .UserCharacters = std::move(from.UserCharacters),
                .UserOrnaments = std::move(from.UserOrnaments),
                .UserItems = std::move(from.UserItems),
                .UserRoulette = std::move(from.UserRoulette),
                .DisplayObtainInfos = std::move(from.DisplayObtainInfos),
                .ReceivedRouletteRewardIds = std::move(from.ReceivedRouletteRewardIds)},
            from, from.ExplorerPowerFundPass);
    }
    static RouletteReadRewardPostDefaultModel MapRouletteReadRewardPostDefaultResponse(
        data::RouletteReadRewardPostDefaultResponse from) {
        return {.UserRoulette = std::move(from.UserRoulette)};
    }
    static RouletteReceivedCumulativeRewardPostDefaultModel
    MapRouletteReceivedCumulativeRewardPostDefaultResponse(
        data::RouletteReceivedCumulativeRewardPostDefaultResponse from) {
        return WithPictureBook(
            RouletteReceivedCumulativeRewardPostDefaultModel{
                .UserParameter = std::move(from.UserParameter),
                .UserCharacters = std::move(from.UserCharacters),
                .UserOrnaments = std::move(from.UserOrnaments),
                .UserItems = std::move(from.UserItems),
                .UserRoulette = std::move(from.UserRoulette),
                .DisplayObtainInfos = std::move(from.DisplayObtainInfos)},
            from, from.ExplorerPowerFundPass);
    }
};

}  // namespace

Task<RouletteDrawPostDefaultModel> RouletteRemoteLogic::DrawRoulette(std::string rouletteId, int ticketCount,
                                                                     CancellationToken token) {
    // The by-value id is moved into the request, so do not read rouletteId after this point.
    // ticketCount is passed on without a range check.
    return Ask(net::RouletteApi().RouletteDrawPost(
                   {.RouletteId = std::move(rouletteId), .TicketCount = ticketCount}, {}, token),
               RouletteMapper::MapRouletteDrawPostDefaultResponse);
}
Task<RouletteReadRewardPostDefaultModel> RouletteRemoteLogic::ReadReward(std::string rouletteId,
                                                                         CancellationToken token) {
    return Ask(net::RouletteApi().RouletteReadRewardPost({.RouletteId = std::move(rouletteId)}, {}, token),
               RouletteMapper::MapRouletteReadRewardPostDefaultResponse);
}
Task<RouletteReceivedCumulativeRewardPostDefaultModel> RouletteRemoteLogic::ReceiveCumulativeReward(
    std::string rouletteId, CancellationToken token) {
    return Ask(net::RouletteApi().RouletteReceivedCumulativeRewardPost({.RouletteId = std::move(rouletteId)},
                                                                       {}, token),
               RouletteMapper::MapRouletteReceivedCumulativeRewardPostDefaultResponse);
}

}  // namespace game::remote
