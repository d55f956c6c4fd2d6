/*
 * Declares the push notification side of the game: a center that keeps a table of agents and hands
 * one out by type, and an agent for Firebase Cloud Messaging. Both go through Initialize, then
 * Start, and end with Dispose. An agent gets the whole notification profile when it is
 * initialised. Its three state queries are worked out from the dependency status and two flags, so
 * these members together tell how far it has come.
 */
#pragma once

#include "net/api/NotInitializedException.h"
#include "platform/object/Implements.h"
#include "platform/sdk/AppServices.h"
#include "services/bridges/AgentTable.h"

namespace game::services {

using net::NotInitializedException;
// A type of its own, so a handler can tell it from NotInitializedException.
EXCEPTION(NotStartedException, Exception);

namespace notifications {

struct FirebaseAgentProfileAsset final : AgentProfileAsset {
    // Listens from the initialisation on, not only from the start.
    bool EnableMessagingAutoInitEnabled = false;
    bool EnableAnalyticsCollectionEnabled = false;
    FIELDS(FirebaseAgentProfileAsset, EnableMessagingAutoInitEnabled, EnableAnalyticsCollectionEnabled)
};

}  // namespace notifications

struct RemoteNotificationProfileAsset final : ProfileAsset {
    // Adds no field of its own: AgentProfiles is inherited from ProfileAsset and only listed here.
    FIELDS(RemoteNotificationProfileAsset, AgentProfiles)
};

struct IRemoteNotificationAgent : Implements<IDisposable> {
    virtual bool IsInitialized() const = 0;
    virtual bool IsStarting() const = 0;
    virtual bool IsValid() const = 0;
    virtual Task<> Initialize(CancellationToken cancellationToken,
                              Ptr<RemoteNotificationProfileAsset> profile) = 0;
    virtual Task<> Start(CancellationToken cancellationToken) = 0;
    virtual Task<std::string> GetToken(CancellationToken cancellationToken) = 0;
};

// Messages that reach the player also while the game doesn't run.
class RemoteNotificationCenter final : public Object, public Implements<IDisposable> {
public:
    // Takes the list by value and moves it on, so a caller that passes a temporary makes no copy
    // of it.
    explicit RemoteNotificationCenter(std::vector<Ref<IRemoteNotificationAgent>> agents)
        : _agents(std::move(agents)) {}

    bool IsInitialized() const { return _isInitialized; }
    Task<> Initialize(CancellationToken cancellationToken);
    // Waits for the player's answer whether he wants notifications. The agents start whatever it is.
    Task<> Start(CancellationToken cancellationToken);
    template <class T>
    Ptr<T> GetAgent() const {
        // Runs before the lookup, so the table isn't asked when the check throws.
        CheckInitialized();
        return _agents.Get<T>();
    }
    // Leaves _isInitialized as it is, so IsInitialized doesn't tell whether the center was
    // disposed.
    void Dispose() override { _agents.Dispose(); }

private:
    void CheckInitialized() const;

    AgentTable<IRemoteNotificationAgent> _agents;
    Ref<RemoteNotificationProfileAsset> _profile;
    bool _isInitialized = false;
};

class FirebaseCloudMessagingNotificationAgent final : public Object,
                                                      public Implements<IRemoteNotificationAgent> {
public:
    using TokenCallback = std::function<void(const std::string&)>;
    using MessageCallback = std::function<void(const PushMessage&)>;

    explicit FirebaseCloudMessagingNotificationAgent(TokenCallback receivedTokenCallback = nullptr,
                                                     MessageCallback messageReceivedCallback = nullptr)
        : _receivedTokenCallback(std::move(receivedTokenCallback)),
          _messageReceivedCallback(std::move(messageReceivedCallback)) {}
    // A virtual call in a destructor stays within the class, so this runs the agent's own Dispose.
    // That method has to bear a second call, because the owner may have disposed the agent before.
    ~FirebaseCloudMessagingNotificationAgent() override { Dispose(); }

    // There is no separate flag: the agent counts as initialised exactly while the dependency
    // status is Available.
    bool IsInitialized() const override { return _dependencyStatus == DependencyStatus::Available; }
    bool IsStarting() const override { return IsInitialized() && _isStarting; }
    // False both before the initialisation and after the disposal, so it alone can't tell the two
    // apart.
    bool IsValid() const override { return IsInitialized() && !_isDisposed; }
    Task<> Initialize(CancellationToken cancellationToken,
                      Ptr<RemoteNotificationProfileAsset> profile) override;
    Task<> Start(CancellationToken cancellationToken) override;
    Task<std::string> GetToken(CancellationToken cancellationToken) override;
    void Dispose() override;

private:
    void Listen();
    void OnTokenReceived(const std::string& token);
    void OnMessageReceived(const PushMessage& message) const;

    // Both callbacks may be empty, as they are by default. Calling an empty std::function throws,
    // so test them first.
    TokenCallback _receivedTokenCallback;
    MessageCallback _messageReceivedCallback;
    Ptr<notifications::FirebaseAgentProfileAsset> _agentProfile;
    Subscription _tokenSubscription;
    Subscription _messageSubscription;
    std::string _token;
    // Any value but Available would do as the start: it makes a new agent report that it isn't
    // initialised.
    DependencyStatus _dependencyStatus = DependencyStatus::UnavailableDisabled;
    bool _isStarting = false;
    bool _isDisposed = false;
};

}  // namespace game::services
