/*
 * Signs the player in at the games service and hands back the outcome as a result value.
 * PlatformLogin yields the local user id, LoginForServer an access code for a server, and the
 * kernel component is created on first request.
 */
#include "services/device/PlatformGameLogin.h"

#include "platform/scene/EngineScene.h"
#include "platform/sdk/GameServices.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/Waits.h"

namespace game::services {

Task<PlatformGameLoginResult> GooglePlatformLogin::PlatformLogin() {
    co_await wait::MainThread();
    const auto service = Sdk<IGameServices>::Get();
    // The flag is set before Activate runs, so later logins through this object skip the
    // activation.
    if (!std::exchange(_isActivated, true)) service->Activate();
    if (co_await service->SignIn() != SignInStatus::Success) {
        // A refused sign-in is returned inside the result, not thrown, so callers must look at
        // Success.
        co_return PlatformGameLoginResult{
            false, {}, std::make_exception_ptr(NotAuthenticatedException("PlayGames Not Authenticated"))};
    }
    co_return PlatformGameLoginResult{true, service->LocalUserId(), nullptr};
}

Task<PlatformGameLoginResult> GooglePlatformLogin::LoginForServer() {
    const auto service = Sdk<IGameServices>::Get();
    if (co_await service->SignIn() != SignInStatus::Success) co_return PlatformGameLoginResult();
    co_return PlatformGameLoginResult{true, co_await service->RequestServerSideAccess(), nullptr};
}

Ptr<PlatformGameLoginKernel> PlatformGameLoginKernel::Instance() {
    static Ptr<PlatformGameLoginKernel> s_kernel;
    if (!s_kernel) {
        const auto place = SceneObject::Create("PlatformGameLoginKernal");
        // The static pointer outlives a scene, so its object must survive scene changes too.
        EngineScene::KeepAcrossLoads(*place);
        s_kernel = place->AddComponent<PlatformGameLoginKernel>();
    }
    return s_kernel;
}

}  // namespace game::services
