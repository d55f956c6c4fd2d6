/*
 * Fills in what the general managers leave open: how the asset manager is made, who hears of
 * resource errors, how the user's data is requested and where account data is kept. The base
 * classes do the rest and call back into what is set here.
 */
#include "app/startup/MainManagers.h"

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "data/requests/UserRequests.h"
#include "net/api/Endpoints.h"
#include "net/storage/UserDataRepository.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"

namespace game::app {

static const ComponentType<MainResourceManager> s_mainResourceManager;

// The bridge is initialized before it is handed out, and under this manager's own cancellation
// token.
Task<Ref<assets::IAddressableAssetManager>> MainResourceManager::CreateAddressableAssetManager(
    std::string remoteHost) {
    const auto bridge = New<assets::AddressableAssetManagerBridge>();
    co_await bridge->Initialize(GetCancellationToken(), std::move(remoteHost),
                                New<assets::CustomAssetBundleEncryptKeyProvider>());
    co_return bridge;
}

void MainResourceManager::SetErrorDelegate(const Ptr<IResourceErrorDelegate>& errorDelegate) {
    // The former subscription ends first, so that one exception never reaches two delegates.
    RemoveErrorDelegate();
    _exceptions = OnExceptionEvent().Subscribe([errorDelegate](const auto& info) {
        if (errorDelegate) errorDelegate->OnResourceException(info);
    });
    SetOnRetryableExceptionEvent([errorDelegate](auto info, int retryCount) {
        return errorDelegate->OnResourceRetryableException(std::move(info), retryCount);
    });
}
void MainResourceManager::RemoveErrorDelegate() { _exceptions.Dispose(); }

static Task<data::UserInfoModel> RequestUserInfo() {
    // The parts of the answer are moved into the model, not copied.
    auto answer = (co_await net::UserApi().UserInfoGet({})).Take();
    co_return data::UserInfoModel{std::move(answer.UserParameter), std::move(answer.UserPictureBookProgress)};
}

MainUserManager::MainUserManager() { SetRequest(&RequestUserInfo); }

void MainAccountManager::Initialize() {
    SetInterface(New<net::UserDataRepository<data::UserItemData, data::UserItem>>());
}

}  // namespace game::app
