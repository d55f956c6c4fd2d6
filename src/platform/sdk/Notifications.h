#pragma once

#include <string>
#include <vector>

#include "platform/object/Event.h"
#include "platform/object/Implements.h"
#include "platform/record/Enum.h"

namespace platform {

ENUM(PermissionStatus, NotRequested, Allowed, Denied, DeniedDontAskAgain, RequestPending,
     NotificationsBlockedForApp);

struct NotificationChannel {
    std::string id;
    std::string name;
    std::string description;
};

// The device's own notifications.
class INotifications {
public:
    static Ref<INotifications> StandIn();
    virtual ~INotifications() = default;
    virtual void RequestPermission() = 0;
    virtual PermissionStatus Permission() const = 0;
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;  // of ordinary importance, silent
    virtual bool AreNotificationsEnabled(const std::string& channelId) const = 0;
    virtual Event<int>& NotificationReceived() = 0;  // the notification's id
};

// Nobody is asked: notifications are allowed.
class LocalNotifications final : public Object, public Implements<INotifications> {
public:
    void RequestPermission() override {
        // A permission that was set to Denied beforehand stays Denied; only NotRequested is moved
        // on.
        if (permission == PermissionStatus::NotRequested) permission = PermissionStatus::Allowed;
    }
    PermissionStatus Permission() const override { return permission; }
    // Nothing is looked up first, so registering the same id twice leaves two entries.
    void RegisterChannel(const NotificationChannel& channel) override { channels.push_back(channel); }
    // The channel plays no part: an id that was never registered gets the same answer.
    bool AreNotificationsEnabled(const std::string&) const override {
        return permission == PermissionStatus::Allowed;
    }
    Event<int>& NotificationReceived() override { return _notificationReceived; }

    PermissionStatus permission = PermissionStatus::NotRequested;
    std::vector<NotificationChannel> channels;

private:
    Event<int> _notificationReceived;
};

inline Ref<INotifications> INotifications::StandIn() { return New<LocalNotifications>(); }

}  // namespace platform
