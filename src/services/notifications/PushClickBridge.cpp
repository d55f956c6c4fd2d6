/*
 * Turns received push messages into ops_push_click analytics events. The constructor hooks the
 * bridge into the callback receiver, from where a message's data goes to TrackMessageReceived.
 * That reads the JSON text under te_extras and passes on the receipt alone. Initialize supplies
 * the analytics agent; messages that come earlier are checked but not tracked.
 */
#include "services/notifications/PushClickBridge.h"

#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "services/analytics/ThinkingEngineAgent.h"

namespace game::services {

namespace {

constexpr const char* c_bridgeName = "[FirebaseCloudMessagingAndThinkingEngineBridge] ";
constexpr const char* c_receiptKey = "#ops_receipt_properties";

// None when the text is no JSON object; it comes from outside.
std::optional<PropertyMap> ReadExtras(const std::string& text) {
    try {
        auto value = ReadJson<Value>(text);
        // As points into value, so the map is moved out before value goes out of scope.
        if (auto* map = value.As<PropertyMap>()) return std::move(*map);
    } catch (const Exception&) {
    }
    return std::nullopt;
}

}  // namespace

FirebaseCloudMessagingAndThinkingEngineBridge::FirebaseCloudMessagingAndThinkingEngineBridge(
    Ref<FirebaseCloudMessagingCallbackReceiver> callbackReceiver)
    : _callbackReceiver(callbackReceiver ? std::move(callbackReceiver)
                                         : New<FirebaseCloudMessagingCallbackReceiver>()) {
    // The receiver may come from outside and outlive the bridge, which is why the callback tests
    // self before using it.
    _callbackReceiver->SetMessageReceivedCallback(
        [self = Ptr<FirebaseCloudMessagingAndThinkingEngineBridge>(this)](const PushMessage& message) {
            if (self) self->TrackMessageReceived(message.data);
        });
}

void FirebaseCloudMessagingAndThinkingEngineBridge::Initialize(
    Ptr<AnalyticsCenter> analyticsCenter, Ptr<RemoteNotificationCenter> remoteNotificationCenter) {
    // A missing center leaves the agent null just as a missing agent does, and one warning covers
    // both.
    _thinkingEngineAgent = analyticsCenter ? analyticsCenter->GetAgent<ThinkingEngineAgent>() : nullptr;
    if (!_thinkingEngineAgent) Log::Warning(std::string(c_bridgeName) + "ThinkingEngineAgent not found!");
    if (remoteNotificationCenter) {
        remoteNotificationCenter->GetAgent<FirebaseCloudMessagingNotificationAgent>();
    } else {
        Log::Warning(std::string(c_bridgeName) + "FirebaseCloudMessagingNotificationAgent not found!");
    }
}

void FirebaseCloudMessagingAndThinkingEngineBridge::TrackMessageReceived(
    const std::unordered_map<std::string, std::string>& data) const {
    const auto text = data.find("te_extras");
    if (text == data.end()) {
        Log::Warning(std::string(c_bridgeName) + "te_extras not found! Can't send ops_push_click event!");
        return;
    }
    const auto extras = ReadExtras(text->second);
    if (!extras) {
        Log::Warning(std::string(c_bridgeName) +
                     "te_extras is no JSON object! Can't send ops_push_click event!");
        return;
    }
    PropertyMap properties;
    // Other extras are left out: from {"#ops_receipt_properties": {"id": 1}, "x": 2} only the
    // first entry is sent. Without a receipt the event still goes out, with no properties.
    if (const auto* receipt = extras->Find(c_receiptKey)) properties[c_receiptKey] = *receipt;
    // Without an agent the event is dropped silently, since Initialize has already warned.
    if (_thinkingEngineAgent) _thinkingEngineAgent->Track("ops_push_click", properties);
}

}  // namespace game::services
