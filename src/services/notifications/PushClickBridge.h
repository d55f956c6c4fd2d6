/*
 * Links push messages to analytics through a receiver with one callback slot for tokens and one
 * for messages. Whoever gets push events calls the receiver's On methods, which run the stored
 * callback directly, before they return. The bridge owns a receiver from its construction on, so
 * the receiver can be handed out before Initialize has brought the analytics agent.
 */
#pragma once

#include "services/notifications/RemoteNotificationCenter.h"

namespace game::services {

// Declared only, since this header merely holds or passes Ptrs to them; code that calls their
// methods needs the full types.
class AnalyticsCenter;
class ThinkingEngineAgent;

struct IFirebaseCloudMessagingCallbackReceiver {
    virtual ~IFirebaseCloudMessagingCallbackReceiver() = default;
    virtual void SetReceivedTokenCallback(std::function<void(const std::string&)> callback) = 0;
    virtual void SetMessageReceivedCallback(std::function<void(const PushMessage&)> callback) = 0;
    virtual void OnReceivedToken(const std::string& token) = 0;
    virtual void OnMessageReceived(const PushMessage& message) = 0;
};

// Stands between the agent of the push messages and those who come later to listen.
class FirebaseCloudMessagingCallbackReceiver final
    : public Object,
      public Implements<IFirebaseCloudMessagingCallbackReceiver> {
public:
    void SetReceivedTokenCallback(std::function<void(const std::string&)> callback) override {
        // There is a single slot: a new callback replaces the earlier one, and an empty one stops
        // delivery.
        _receivedToken = std::move(callback);
    }
    void SetMessageReceivedCallback(std::function<void(const PushMessage&)> callback) override {
        // The bridge fills this slot in its constructor, so setting another callback on its
        // receiver ends the tracking.
        _messageReceived = std::move(callback);
    }
    void OnReceivedToken(const std::string& token) override {
        // A token that comes while no callback is set is not kept for later, so listeners must be
        // set beforehand.
        if (_receivedToken) _receivedToken(token);
    }
    void OnMessageReceived(const PushMessage& message) override {
        if (_messageReceived) _messageReceived(message);
    }

private:
    std::function<void(const std::string&)> _receivedToken;
    std::function<void(const PushMessage&)> _messageReceived;
};

struct IFirebaseCloudMessagingAndThinkingEngineBridge {
    virtual ~IFirebaseCloudMessagingAndThinkingEngineBridge() = default;
    virtual Ptr<IFirebaseCloudMessagingCallbackReceiver> CallbackReceiver() const = 0;
    virtual void Initialize(Ptr<AnalyticsCenter> analyticsCenter,
                            Ptr<RemoteNotificationCenter> remoteNotificationCenter) = 0;
};

// Reports each push message to the analytics.
class FirebaseCloudMessagingAndThinkingEngineBridge final
    : public Object,
      public Implements<IFirebaseCloudMessagingAndThinkingEngineBridge> {
public:
    // With null the bridge makes a receiver of its own; a given one loses the message callback it
    // had.
    explicit FirebaseCloudMessagingAndThinkingEngineBridge(
        Ref<FirebaseCloudMessagingCallbackReceiver> callbackReceiver = nullptr);

    Ptr<IFirebaseCloudMessagingCallbackReceiver> CallbackReceiver() const override {
        return _callbackReceiver;
    }
    void Initialize(Ptr<AnalyticsCenter> analyticsCenter,
                    Ptr<RemoteNotificationCenter> remoteNotificationCenter) override;
    void TrackMessageReceived(const std::unordered_map<std::string, std::string>& data) const;

private:
    // Never null, as the constructor replaces a null argument.
    Ref<FirebaseCloudMessagingCallbackReceiver> _callbackReceiver;
    Ptr<ThinkingEngineAgent> _thinkingEngineAgent;  // none before the initialisation
};

}  // namespace game::services
