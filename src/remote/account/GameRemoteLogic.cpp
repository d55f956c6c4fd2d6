#include "remote/account/GameRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct ResourceDataMapper {
    static ResourceAssetGetDefaultModel MapResourceAssetGetDefaultModel(
        data::ResourceAssetGetDefaultResponse from) {
        return {.CatalogPath = std::move(from.Url),
                .Hash = std::move(from.Hash),
                .VersionNo = std::move(from.VersionNo)};
    }
};

}  // namespace

Task<GameMaintenanceInfoGetDefaultModel> GameRemoteLogic::GameMaintenanceInfoGet(CancellationToken token) {
    return Ask(net::GameApi().GameMaintenanceInfoGet({}, {}, token));
}
Task<GameProvisionGetDefaultModel> GameRemoteLogic::UpdateTime(CancellationToken token) {
    return Ask(net::GameApi().GameProvisionGet({}, {}, token));
}
Task<GameServerTimeGetDefaultModel> GameRemoteLogic::GetServerTime(CancellationToken token) {
    return Ask(net::GameApi().GameServerTimeGet(
        {}, APIRequestFlag::IgnoreQueueing | APIRequestFlag::IgnoreError, token));
}
Task<ResourceMasterGetDefaultModel> ResourceRemoteLogic::ResourceMasterGet(CancellationToken token) {
    return Ask(net::ResourceApi().ResourceMasterGet({}, APIRequestFlag::IgnoreQueueing, token));
}
Task<ResourceAssetGetDefaultModel> ResourceRemoteLogic::ResourceAssetGet(CancellationToken token) {
    return Ask(net::ResourceApi().ResourceAssetGet({}, APIRequestFlag::IgnoreQueueing, token),
               ResourceDataMapper::MapResourceAssetGetDefaultModel);
}
Task<GooglePlayGamesRegisterGetDefaultModel>
GooglePlayGamesAuthCheckerRemoteLogic::GooglePlayGamesAuthRegisterGet(CancellationToken token) {
    return Ask(net::GameApi().GamePlayGameGet({}, {}, token));
}

Task<> GameRemoteLogic::GameHeartbeatGet(CancellationToken token) {
    co_await wait::Outcome(Ask(net::GameApi().GameHeartbeatGet({}, {}, std::move(token))));
}

}  // namespace game::remote
