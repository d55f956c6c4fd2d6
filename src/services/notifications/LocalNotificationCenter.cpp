/*
 * Passes the ids of received device notifications on as text, registers channels and tells whether
 * they are enabled.
 */
#include "services/notifications/LocalNotificationCenter.h"

#include "platform/sdk/Notifications.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/Waits.h"
#include "platform/text/Number.h"

namespace game::services {

Task<> LocalNotificationCenter::Initialize() {
    // Ended first, so that a repeated Initialize doesn't leave two subscriptions side by side.
    _subscription.Dispose();
    _subscription =
        Sdk<INotifications>::Get()->NotificationReceived().Subscribe(Ptr<Object>(this), [this](int id) {
            if (NotificationReceived) NotificationReceived(ToText(id));
        });
    _isInitialized = true;
    co_await wait::Yield();
}

void LocalNotificationCenter::RegisterChannel(const INotificationChannelData& data) {
    Sdk<INotifications>::Get()->RegisterChannel({data.ChannelId, data.Title, data.Description});
    _channelId = data.ChannelId;
}

bool LocalNotificationCenter::AreNotificationsEnabled() const {
    // Before Initialize the answer is true without asking the device, so true is no proof of
    // permission then.
    return !_isInitialized || Sdk<INotifications>::Get()->AreNotificationsEnabled(_channelId);
}

}  // namespace game::services
