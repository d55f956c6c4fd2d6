/*
 * Brings up push notifications in two phases. The center's Initialize loads the profile and
 * initialises the agents in turn; its Start asks the player for permission, waits for the answer
 * and then starts them. The Firebase agent checks its dependencies and creates the app in the
 * first phase and turns on token registration in the second. From then on tokens and messages come
 * through its subscriptions and go to the callbacks, if these are set.
 */
#include "services/notifications/RemoteNotificationCenter.h"

#include "framework/core/DebugLog.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/sdk/Notifications.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/Waits.h"

namespace game::services {

static constexpr const char* ReporterProfileRuntimeFilePath =
    "Fernwick/RemoteNotificationBridge/RemoteNotificationProfile";

namespace notifications {
RECORDS(FirebaseAgentProfileAsset)
}
RECORDS(RemoteNotificationProfileAsset)
static const DataAssetKind<RemoteNotificationProfileAsset> s_remoteNotificationProfileAsset;

void RemoteNotificationCenter::CheckInitialized() const {
    if (!_isInitialized) throw NotInitializedException("RemoteNotificationCenter not initialized");
}

Task<> RemoteNotificationCenter::Initialize(CancellationToken cancellationToken) {
    if (_isInitialized) {
        DEBUG_PRINT(Message, "RemoteNotificationCenter", "already initialized");
        co_return;
    }
    const auto loaded = co_await LoadProfile(ReporterProfileRuntimeFilePath,
                                             TypeOf<RemoteNotificationProfileAsset>(), cancellationToken);
    // The center keeps the profile through this Ref, while the agents are handed only a Ptr to it.
    _profile = Ref<RemoteNotificationProfileAsset>::Share(Cast<RemoteNotificationProfileAsset>(loaded));
    co_await _agents.EachInTurn(
        [profile = Ptr<RemoteNotificationProfileAsset>(_profile)](IRemoteNotificationAgent& agent,
                                                                  CancellationToken token) {
            return agent.Initialize(std::move(token), profile);
        },
        cancellationToken);
    // Set last, so that a cancelled or failed load leaves it false and Initialize can be called
    // again. Agents must therefore bear a second Initialize; the Firebase one warns and returns if
    // it was ready.
    _isInitialized = true;
}

Task<> RemoteNotificationCenter::Start(CancellationToken cancellationToken) {
    CheckInitialized();
    const auto token = _agents.LinkedToken(cancellationToken);
    const auto notifications = Sdk<INotifications>::Get();
    notifications->RequestPermission();
    // Looks at the status on each update until the player has answered. A refusal ends the wait as
    // well, and the agents are started whatever the answer was.
    co_await wait::While(
        [notifications] { return notifications->Permission() == PermissionStatus::RequestPending; },
        LoopTiming::Update, token);
    DEBUG_PRINT(Message, "RemoteNotificationCenter", "Push通知の許可状態: {0}", notifications->Permission());
    co_await _agents.EachInTurn([](IRemoteNotificationAgent& agent,
                                   CancellationToken linked) { return agent.Start(std::move(linked)); },
                                cancellationToken);
}

Task<> FirebaseCloudMessagingNotificationAgent::Initialize(CancellationToken,
                                                           Ptr<RemoteNotificationProfileAsset> profile) {
    if (IsInitialized()) {
        Log::Warning("[FirebaseCloudMessagingNotificationAgent] already initialized");
        co_return;
    }
    _agentProfile = profile->GetAgentProfile<notifications::FirebaseAgentProfileAsset>();
    // A missing profile is an error in the setup and throws, unlike unresolved dependencies below,
    // which only give a warning.
    if (!_agentProfile) throw AgentProfileNotFoundException("FirebaseAgentProfileAsset not found");
    DEBUG_PRINT(Message, "FirebaseCloudMessagingNotificationAgent", "initialize start");
    const auto foundation = Sdk<IAppFoundation>::Get();
    _dependencyStatus = co_await foundation->CheckAndFixDependencies();
    // Asked again now that the new status is stored. Returning here lets the center's
    // initialisation go on, but a later Start of this agent throws.
    if (!IsInitialized()) {
        Log::Warning(Format("[{0}] Could not resolve all Firebase dependencies: {1}",
                            "FirebaseCloudMessagingNotificationAgent", _dependencyStatus));
        co_return;
    }
    foundation->CreateDefaultApp();
    // With automatic initialisation a token may arrive before Start, so the agent listens from
    // here on. Otherwise Start subscribes; the two opposite conditions keep it from happening
    // twice.
    if (_agentProfile->EnableMessagingAutoInitEnabled) Listen();
    DEBUG_PRINT(Message, "FirebaseCloudMessagingNotificationAgent", "initialize finished");
}

Task<> FirebaseCloudMessagingNotificationAgent::Start(CancellationToken) {
    if (!IsInitialized())
        throw NotInitializedException("FirebaseCloudMessagingNotificationAgent not initialized");
    if (_isStarting) {  // it outlives a restart of the game
        Log::Info("[FirebaseCloudMessagingNotificationAgent] already started");
        co_return;
    }
    DEBUG_PRINT(Message, "FirebaseCloudMessagingNotificationAgent", "Firebase Cloud Messaging start");
    if (!_agentProfile->EnableMessagingAutoInitEnabled) Listen();
    // Comes after Listen, so that a token obtained because of this setting finds a subscriber.
    Sdk<IPushMessages>::Get()->SetTokenRegistrationOnInit(true);
    DEBUG_PRINT(Message, "FirebaseCloudMessagingNotificationAgent",
                "Firebase Cloud Messaging start finished");
    // Despite its name it marks a finished Start: it is set after the last step, a repeated Start
    // returns because of it, and GetToken demands it.
    _isStarting = true;
}

Task<std::string> FirebaseCloudMessagingNotificationAgent::GetToken(CancellationToken) {
    if (!IsInitialized())
        throw NotInitializedException("FirebaseCloudMessagingNotificationAgent not initialized");
    if (!_isStarting) throw NotStartedException("FirebaseCloudMessagingNotificationAgent not started");
    // Asks the service on each call instead of returning the stored token, and refreshes the
    // stored one with the answer.
    _token = co_await Sdk<IPushMessages>::Get()->GetToken();
    co_return _token;
}

void FirebaseCloudMessagingNotificationAgent::Listen() {
    const auto service = Sdk<IPushMessages>::Get();
    const Ptr<Object> self(this);
    // The lambdas hold a bare this, so the subscriptions are kept in members, where Dispose can
    // end them.
    _tokenSubscription = service->TokenReceived().Subscribe(
        self, [this](const std::string& token) { OnTokenReceived(token); });
    _messageSubscription = service->MessageReceived().Subscribe(
        self, [this](const PushMessage& message) { OnMessageReceived(message); });
}

void FirebaseCloudMessagingNotificationAgent::OnTokenReceived(const std::string& token) {
    // Stored before the callback runs, so whoever is called finds the agent already holding the
    // new token.
    _token = token;
    // Whoever knows the token can send messages to this device.
    DEBUG_PRINT(Message, "FirebaseCloudMessagingNotificationAgent", "Received Registration Token: ***");
    if (_receivedTokenCallback) _receivedTokenCallback(token);
}

void FirebaseCloudMessagingNotificationAgent::OnMessageReceived(const PushMessage& message) const {
    DEBUG_PRINT(Message, "FirebaseCloudMessagingNotificationAgent", "Received a new message from: {0}",
                message.from);
    DEBUG_PRINT(Message, "FirebaseCloudMessagingNotificationAgent", "Notification {0}",
                message.isNotificationOpened ? "opened" : "received");
    // An error is only logged; the message still goes to the callback, which has to look at the
    // error field itself.
    if (!message.error.empty())
        Log::Warning("[FirebaseCloudMessagingNotificationAgent] Error: " + message.error + " " +
                     message.errorDescription);
    if (_messageReceivedCallback) _messageReceivedCallback(message);
}

void FirebaseCloudMessagingNotificationAgent::Dispose() {
    // The exchange makes a second Dispose do nothing.
    if (std::exchange(_isDisposed, true)) return;
    _dependencyStatus = DependencyStatus::UnavailableDisabled;
    _tokenSubscription.Dispose();
    _messageSubscription.Dispose();
}

}  // namespace game::services
