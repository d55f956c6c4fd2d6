/*
 * Sends the mission requests and maps their answers to the models. Receiving rewards and reporting
 * a landmark are tasks the caller awaits, while the two lists start at once and are handed out
 * through a prefetch handler. Mappers take the response by value and move its contents out, so a
 * large list isn't copied on its way. The player's data stay untouched here.
 */
#include "remote/home/MissionRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct MissionMapper {
    static MissionListGetDefaultModel MapMissionListGetDefaultModel(
        data::MissionListGetDefaultResponse from) {
        return {.UserMissionGroups = std::move(from.MissionGroupList)};
    }
    static MissionReceivePostDefaultModel MapMissionReceivePostDefaultModel(
        data::MissionReceivePostDefaultResponse from) {
        // The fields are shared out between two steps: the model takes its own ones first, then
        // WithPictureBook moves the picture book fields out of the same response. No field may be
        // taken in both, or the second would find it emptied. ExplorerPowerFundPass is passed by
        // itself because ListOf has to turn it into a list.
        return WithPictureBook(
            MissionReceivePostDefaultModel{.ReceivedMissionIds = std::move(from.ReceivedMissionIds),
                                           .NotReceivedMissionIds = std::move(from.NotReceivedMissionIds),
                                           .UserParameter = std::move(from.UserParameter),
                                           .UserCharacters = std::move(from.UserCharacters),
                                           .UserOrnaments = std::move(from.UserOrnaments),
                                           .UserItems = std::move(from.UserItems),
                                           .DisplayObtainInfos = std::move(from.DisplayObtainInfos),
                                           .AddPresentNum = from.AddPresentNum},
            from, from.ExplorerPowerFundPass);
    }
    static MissionSnsPostDefaultModel MapMissionSnsPostDefaultModel(
        data::MissionSnsPostDefaultResponse from) {
        return {.UserMissions = std::move(from.UserMissionList)};
    }
    static SevenDayMissionListGetDefaultModel MapSevenDayMissionListGetDefaultModel(
        data::MissionSevenDaysMissionListGetDefaultResponse from) {
        return {.UserSevenDaysMissions = std::move(from.UserSevenDaysMissions)};
    }
    // Works like the mapper for ordinary missions, but brings the seven day missions themselves in
    // place of the lists of received and not received ids.
    static SevenDaysMissionReceivePostDefaultModel MapSevenDaysMissionReceivePostDefaultModel(
        data::MissionSevenDaysMissionReceivePostDefaultResponse from) {
        return WithPictureBook(
            SevenDaysMissionReceivePostDefaultModel{
                .UserSevenDaysMissions = std::move(from.UserSevenDaysMissions),
                .UserParameter = std::move(from.UserParameter),
                .UserCharacters = std::move(from.UserCharacters),
                .UserOrnaments = std::move(from.UserOrnaments),
                .UserItems = std::move(from.UserItems),
                .DisplayObtainInfos = std::move(from.DisplayObtainInfos),
                .AddPresentNum = from.AddPresentNum},
            from, from.ExplorerPowerFundPass);
    }
};

}  // namespace

Task<MissionReceivePostDefaultModel> MissionRemoteLogic::MissionReceivePost(
    std::vector<std::string> missionIds, CancellationToken token) {
    return Ask(net::MissionApi().MissionReceivePost({.MissionIds = std::move(missionIds)}, {}, token),
               MissionMapper::MapMissionReceivePostDefaultModel);
}
Task<MissionSnsPostDefaultModel> MissionRemoteLogic::MissionSnsPost(std::string clientPathId,
                                                                    CancellationToken token) {
    return Ask(net::MissionApi().MissionSnsPost({.ClientPathId = std::move(clientPathId)}, {}, token),
               MissionMapper::MapMissionSnsPostDefaultModel);
}
// Takes no token, so the caller can't cancel the request once it is made.
Task<SevenDaysMissionReceivePostDefaultModel> MissionRemoteLogic::SevenDaysMissionReceivePost(
    std::vector<std::string> sevenDayMissionIds) {
    return Ask(net::MissionApi().MissionSevenDaysMissionReceivePost(
                   {.SevenDaysMissionIds = std::move(sevenDayMissionIds)}),
               MissionMapper::MapSevenDaysMissionReceivePostDefaultModel);
}

// Awaits the request itself, so its failure or cancellation comes out of this task. There is no
// model to hand on.
Task<> MissionRemoteLogic::CompleteLandmarkMission(std::string landmarkId, CancellationToken token) {
    co_await Ask(net::MissionApi().MissionLandmarkReadPost({.LandmarkId = std::move(landmarkId)}, {}, token));
}

// Returns at once with a handler, not with the list. The token given here belongs to the request;
// the one given later to Get or Wait ends just that wait.
Ref<IMissionListHandler> MissionRemoteLogic::RequestMissionListGet(CancellationToken token) {
    return MissionListHandler::CreateAndStartGet(std::move(token));
}
// Keeps the handler's default, so a failure goes to whoever handles errors that nobody awaits. Get
// then has no model to give and waits until its token ends it.
Ref<IMissionListHandler> MissionListHandler::CreateAndStartGet(CancellationToken token) {
    return IMissionListHandler::Start(
        Ask(net::MissionApi().MissionListGet({}, APIRequestFlag::IgnoreQueueing, token),
            MissionMapper::MapMissionListGetDefaultModel));
}
// With Given, the handler keeps the exception and Get throws it again, so a screen that waits for
// this list learns of the failure. IgnoreQueueing is passed as for the ordinary list.
Ref<ISevenDayMissionListHandler> SevenDayMissionListHandler::CreateAndStartGet(CancellationToken token) {
    return ISevenDayMissionListHandler::Start(
        Ask(net::MissionApi().MissionSevenDaysMissionListGet({}, APIRequestFlag::IgnoreQueueing, token),
            MissionMapper::MapSevenDayMissionListGetDefaultModel),
        PrefetchFailure::Given);
}

}  // namespace game::remote
