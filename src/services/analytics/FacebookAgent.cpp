/*
 * Starts the social network and tells it that the app is active, which is all this agent does. A
 * start activates the network at once if it is already up, and otherwise initializes it from the
 * profile that Initialize stored. Stopping only flips the agent's own flag and leaves the network
 * running.
 */
#include "services/analytics/FacebookAgent.h"

#include "framework/async/ExceptionHelper.h"
#include "platform/record/Records.h"
#include "platform/sdk/Sdk.h"
#include "platform/sdk/SocialNetwork.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"

namespace game::services {

RECORDS(FacebookAgentProfileAsset)

Task<> FacebookAgent::Initialize(CancellationToken, Ptr<IAnalyticsProfile> analyticsProfile) {
    _agentProfile = analyticsProfile->GetAgentProfile<FacebookAgentProfileAsset>();
    co_return;
}

Task<> FacebookAgent::StartAnalytics(CancellationToken cancellationToken) {
    if (!IsStopped()) co_return;
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    const auto network = Sdk<ISocialNetwork>::Get();
    // A network that is already up needs no profile here, for instance after this agent was
    // stopped and is started again.
    if (network->IsInitialized()) {
        network->ActivateApp();
        _isStopped = false;
        co_return;
    }
    const auto& profile = _agentProfile;
    if (!profile || !profile->AppName || !profile->AppId || !profile->ClientToken) co_return;
    try {
        co_await InitializeNetwork();
        _isStopped = false;
    } catch (...) {
        // A failure is logged instead of reaching the caller, and _isStopped stays true, so a
        // later start tries again.
        CrashReporter::LogException(std::current_exception());
    }
}

Task<> FacebookAgent::InitializeNetwork() {
    // Turns the callback into something to await. The result is set after ActivateApp, so
    // StartAnalytics goes on only once the app is activated.
    CompletionSource<> isInitialized;
    Sdk<ISocialNetwork>::Get()->Initialize(
        [isInitialized] {
            Sdk<ISocialNetwork>::Get()->ActivateApp();
            isInitialized.TrySetResult();
        },
        [](bool) {});
    co_await isInitialized.Task();
}

Task<> FacebookAgent::StopAnalytics(CancellationToken cancellationToken) {
    if (IsStopped()) co_return;
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    _isStopped = true;
}

}  // namespace game::services
