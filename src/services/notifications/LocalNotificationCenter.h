#pragma once

#include <functional>
#include <string>

#include "framework/Platform.h"
#include "platform/object/Event.h"
#include "platform/object/Implements.h"
#include "platform/task/Task.h"

namespace game::services {

// As the player sees it in the settings of his device.
struct NotificationChannelData {
    std::string ChannelId;
    std::string Title;
    std::string Description;
};
using INotificationChannelData = NotificationChannelData;

// The game's place among the device's notifications.
class LocalNotificationCenter final : public Object, public Implements<IDisposable> {
public:
    ~LocalNotificationCenter() override { Dispose(); }

    Task<> Initialize();  // takes a frame
    void RegisterChannel(const INotificationChannelData& data);
    bool AreNotificationsEnabled() const;  // of the channel registered last
    void Dispose() override { _subscription.Dispose(); }

    std::function<void(const std::string& id)> NotificationReceived;

private:
    std::string _channelId;
    Subscription _subscription;
    bool _isInitialized = false;
};

}  // namespace game::services
