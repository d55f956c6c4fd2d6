/*
 * Sends the info, start and end requests of a friend battle and maps each response to its model.
 * Every method fills in a request, passes the call to Ask and names a static function of
 * FriendBattleMapper for the answer. The end result also goes through WithPictureBook, because its
 * model derives from IPictureBookResponseModel.
 */
#include "remote/worldmap/FriendBattleRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct FriendBattleMapper {
    // Responses are taken by value so that their strings and lists can be moved into the model
    // instead of copied.
    static FriendBattleInfoPostDefaultModel MapFriendBattleInfoPostDefaultModel(
        data::FriendBattleInfoPostDefaultResponse from) {
        return {.IsReceivedReward = from.IsReceivedReward,
                .FriendBattleChallengerReward = std::move(from.ChallengerReward)};
    }
    static FriendBattleStartPostDefaultModel FriendBattleStartPostDefaultMode(
        data::FriendBattleStartPostDefaultResponse from) {
        // The start response must carry a UserParameter: value() throws on an empty optional and
        // does not fall back to level 0.
        return {.FriendBattleParam = std::move(from.FriendBattleParam),
                .PlayerReceiveExplorerPowerFundPassLevel =
                    from.UserParameter.value().LastReceiveExplorerPowerFundPassLevel,
                .FriendReceiveExplorerPowerFundPassLevel = from.FriendLastReceiveExplorerPowerFundPassLevel};
    }
    static FriendBattleEndPostDefaultModel MapFriendBattleEndPostDefaultModel(
        data::FriendBattleEndPostDefaultResponse from) {
        // The fields listed here are moved out of from, which is itself an argument of the same
        // call. WithPictureBook therefore must not count on finding them still filled in from.
        // ExplorerPowerFundPass is passed separately and is not moved.
        return WithPictureBook(
            FriendBattleEndPostDefaultModel{.FriendBattleChallengerReward = std::move(from.ChallengerReward),
                                            .UserCharacters = std::move(from.UserCharacters),
                                            .UserOrnaments = std::move(from.UserOrnaments),
                                            .UserItems = std::move(from.UserItems),
                                            .UserParameter = std::move(from.UserParameter)},
            from, from.ExplorerPowerFundPass);
    }
};

}  // namespace

Task<FriendBattleEndPostDefaultModel> FriendBattleRemoteLogic::FriendBattleEndPost(
    std::string friendUserId, data::EnumFriendBattleResultType resultType,
    std::string friendChallengerRewardId, CancellationToken token) {
    // The end of the battle is the only one of the three requests sent with MustArrive; info and
    // start set no flag.
    return Ask(net::FriendBattleApi().FriendBattleEndPost(
                   {.FriendUserId = std::move(friendUserId),
                    .ResultType = resultType,
                    .FriendBattleChallengerRewardId = std::move(friendChallengerRewardId)},
                   APIRequestFlag::MustArrive, token),
               FriendBattleMapper::MapFriendBattleEndPostDefaultModel);
}
Task<FriendBattleInfoPostDefaultModel> FriendBattleRemoteLogic::FriendBattleInfoPost(
    std::string friendUserId, CancellationToken token) {
    return Ask(
        net::FriendBattleApi().FriendBattleInfoPost({.FriendUserId = std::move(friendUserId)}, {}, token),
        FriendBattleMapper::MapFriendBattleInfoPostDefaultModel);
}
Task<FriendBattleStartPostDefaultModel> FriendBattleRemoteLogic::FriendBattleStartPost(
    std::string friendUserId, Vector3 friendPos, std::string areaId, std::string biomeName,
    std::string sectionId, CancellationToken token) {
    // The fields stand in another order than the parameters because designated initializers must
    // follow the order in which the request declares them. The position is converted from a
    // Vector3 to the list form that the request uses.
    return Ask(net::FriendBattleApi().FriendBattleStartPost({.AreaId = std::move(areaId),
                                                             .Position = data::LtoV3::ToList(friendPos),
                                                             .BiomeName = std::move(biomeName),
                                                             .FriendUserId = std::move(friendUserId),
                                                             .SectionId = std::move(sectionId)},
                                                            {}, token),
               FriendBattleMapper::FriendBattleStartPostDefaultMode);
}

}  // namespace game::remote
