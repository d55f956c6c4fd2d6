/*
 * Asks the server for its state, its time and the versions of master data and assets. Each answer
 * passes through a mapper that moves it into a model, except the heartbeat, whose outcome is
 * dropped. The requests differ mainly in their flags: the resource requests and GetServerTime set
 * IgnoreQueueing, the others leave the flags empty.
 */
#include "remote/account/GameRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct GameMapper {
    static GameMaintenanceInfoGetDefaultModel MapGameMaintenanceInfoGetDefaultModel(
        data::GameMaintenanceInfoGetDefaultResponse from) {
        return {.MaintenanceInfoList = std::move(from.MaintenanceInfoList)};
    }
    static GameProvisionGetDefaultModel MapGameProvisionGetDefaultModel(
        data::GameProvisionGetDefaultResponse from) {
        return {.UpdateStatus = from.UpdateStatus, .ServerTimeUnix = from.ServerTimeUnix};
    }
    static GameServerTimeGetDefaultModel MapGameServerTimeGetDefaultModel(
        data::GameServerTimeGetDefaultResponse from) {
        return {.ServerTime = from.ServerTime};
    }
};

struct ResourceDataMapper {
    static ResourceMasterGetDefaultModel MapResourceMasterGetDefaultModel(
        data::ResourceMasterGetDefaultResponse from) {
        return {.ReleaseKey = from.ReleaseKey,
                .Hash = std::move(from.Hash),
                .Url = std::move(from.Url),
                .VersionNo = std::move(from.VersionNo),
                .Salt = std::move(from.Salt)};
    }
    // The response calls this value Url, the model CatalogPath; the master data mapper above keeps
    // the name Url for its own.
    static ResourceAssetGetDefaultModel MapResourceAssetGetDefaultModel(
        data::ResourceAssetGetDefaultResponse from) {
        return {.CatalogPath = std::move(from.Url),
                .Hash = std::move(from.Hash),
                .VersionNo = std::move(from.VersionNo)};
    }
};

struct GooglePlayGamesRegisterMapper {
    static GooglePlayGamesRegisterGetDefaultModel MapGooglePlayGamesRegisterGetDefaultModel(
        data::GamePlayGameGetDefaultResponse from) {
        return {.IsGooglePlayGameRegister = from.IsGooglePlayGameRegister};
    }
};

}  // namespace

Task<GameMaintenanceInfoGetDefaultModel> GameRemoteLogic::GameMaintenanceInfoGet(CancellationToken token) {
    return Ask(net::GameApi().GameMaintenanceInfoGet({}, {}, token),
               GameMapper::MapGameMaintenanceInfoGetDefaultModel);
}
// Sends the provision request, which returns an update status along with the server time. Despite
// the name no clock is set here; the caller has to use the returned time.
Task<GameProvisionGetDefaultModel> GameRemoteLogic::UpdateTime(CancellationToken token) {
    return Ask(net::GameApi().GameProvisionGet({}, {}, token), GameMapper::MapGameProvisionGetDefaultModel);
}
// The one request here that also sets IgnoreError. UpdateTime brings a server time too, but with
// empty flags, so the two can't be swapped freely.
Task<GameServerTimeGetDefaultModel> GameRemoteLogic::GetServerTime(CancellationToken token) {
    return Ask(net::GameApi().GameServerTimeGet(
                   {}, APIRequestFlag::IgnoreQueueing | APIRequestFlag::IgnoreError, token),
               GameMapper::MapGameServerTimeGetDefaultModel);
}
Task<ResourceMasterGetDefaultModel> ResourceRemoteLogic::ResourceMasterGet(CancellationToken token) {
    return Ask(net::ResourceApi().ResourceMasterGet({}, APIRequestFlag::IgnoreQueueing, token),
               ResourceDataMapper::MapResourceMasterGetDefaultModel);
}
Task<ResourceAssetGetDefaultModel> ResourceRemoteLogic::ResourceAssetGet(CancellationToken token) {
    return Ask(net::ResourceApi().ResourceAssetGet({}, APIRequestFlag::IgnoreQueueing, token),
               ResourceDataMapper::MapResourceAssetGetDefaultModel);
}
// Goes through GameApi like the state requests, though it has a class of its own.
Task<GooglePlayGamesRegisterGetDefaultModel>
GooglePlayGamesAuthCheckerRemoteLogic::GooglePlayGamesAuthRegisterGet(CancellationToken token) {
    return Ask(net::GameApi().GamePlayGameGet({}, {}, token),
               GooglePlayGamesRegisterMapper::MapGooglePlayGamesRegisterGetDefaultModel);
}

// Awaits the request inside wait::Outcome and discards what that yields, so a failed heartbeat
// doesn't reach the caller. It has to be a coroutine for this: returning Ask's task directly would
// hand the failure on.
Task<> GameRemoteLogic::GameHeartbeatGet(CancellationToken token) {
    co_await wait::Outcome(Ask(net::GameApi().GameHeartbeatGet({}, {}, std::move(token))));
}

}  // namespace game::remote
