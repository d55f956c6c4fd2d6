#include <gtest/gtest.h>

#include "platform/sdk/Notifications.h"
#include "services/notifications/LocalNotificationCenter.h"
#include "services/notifications/PushClickBridge.h"
#include "tests/services/support/RecordedServices.h"

namespace game::services {
namespace {

class NotificationsTest : public testing::Test {
protected:
    NotificationsTest() {
        // The members are already built when this body runs, so the slots receive finished
        // services.
        Sdk<INotifications>::Set(notifications);
        Sdk<IPushMessages>::Set(push);
        Sdk<IAppFoundation>::Set(foundation);
    }
    ~NotificationsTest() override {
        Sdk<INotifications>::Set(nullptr);
        Sdk<IPushMessages>::Set(nullptr);
        Sdk<IAppFoundation>::Set(nullptr);
    }

    test::OwnFolders folders;
    Ref<LocalNotifications> notifications = New<LocalNotifications>();
    Ref<LocalPushMessages> push = New<LocalPushMessages>();
    Ref<LocalAppFoundation> foundation = New<LocalAppFoundation>();
    std::string token;
    std::vector<PushMessage> messages;
    // Declared last and so destroyed first: the agent's callbacks write to token and messages
    // through this, and both have to outlive it.
    Ref<RemoteNotificationCenter> center = New<RemoteNotificationCenter>(
        std::vector<Ref<IRemoteNotificationAgent>>{New<FirebaseCloudMessagingNotificationAgent>(
            [this](const std::string& text) { token = text; },
            [this](const PushMessage& m) { messages.push_back(m); })});
};

TEST_F(NotificationsTest, MessagesComeOnceThePlayerHasAnswered) {
    EXPECT_EQ(MessageOf(test::FailureOf(center->Start({}))), "RemoteNotificationCenter not initialized");
    test::Await(center->Initialize({}));
    // A pending request holds Start back, and a message raised meanwhile is not delivered.
    notifications->permission = PermissionStatus::RequestPending;
    const auto start = center->Start({});
    FrameLoop::RunFrames(3);
    push->MessageReceived().Raise({});
    EXPECT_TRUE(messages.empty());
    // A refusal is an answer too. Start ends, the token arrives and the next message is delivered.
    notifications->permission = PermissionStatus::Denied;
    test::Await(start);
    push->MessageReceived().Raise({.from = "server"});
    EXPECT_EQ(messages.size(), 1u);
    EXPECT_EQ(token, "local");

    const auto agent = center->GetAgent<FirebaseCloudMessagingNotificationAgent>();
    EXPECT_TRUE(agent->IsStarting());
    center->Dispose();
    push->MessageReceived().Raise({});
    EXPECT_EQ(messages.size(), 1u);
}

TEST_F(NotificationsTest, WithoutTheDevicesServicesTheStartFails) {
    foundation->status = DependencyStatus::UnavailableMissing;
    // Initialize succeeds even without the services; the failure comes from Start.
    test::Await(center->Initialize({}));
    EXPECT_EQ(TypeNameOf(test::FailureOf(center->Start({}))), "NotInitializedException");
}

TEST_F(NotificationsTest, AnOpenedMessageIsReportedWithItsReceipt) {
    // Puts its own app foundation into the slot that the fixture filled, and empties that slot
    // when it goes.
    const auto app = New<test::RunningServices>();
    app->Start();
    test::Await(center->Initialize({}));
    const auto receiver = New<FirebaseCloudMessagingCallbackReceiver>();
    const auto bridge = New<FirebaseCloudMessagingAndThinkingEngineBridge>(receiver);
    const auto receive = [&](const char* extras) {
        // Cleared for each message, so "nothing" means that this very message caused no event.
        // Null extras leave the te_extras key out altogether.
        app->events->records.clear();
        PushMessage message;
        if (extras) message.data["te_extras"] = extras;
        receiver->OnMessageReceived(message);
        return app->events->records.empty() ? Value("nothing") : app->events->Last("ops_push_click");
    };
    EXPECT_EQ(receive("{}"), Value("nothing"));  // nobody is there yet
    // Until this call the bridge has no center to report to, so the same "{}" gives nothing before
    // it and an event with only env after it.
    bridge->Initialize(app->center, center);
    EXPECT_EQ(receive(R"({"#ops_receipt_properties": {"x": 1}, "y": 2})")["#ops_receipt_properties"],
              Value(PropertyMap{{"x", 1}}));
    EXPECT_EQ(receive("{}"), Value(PropertyMap{{"env", "Dev"}}));
    // An array, cut-off JSON, an empty text and a bare string are not objects, so no event is
    // sent.
    for (const char* broken : {"[1]", "{\"a\":", "", "\"text\""})
        EXPECT_EQ(receive(broken), Value("nothing"));
    EXPECT_EQ(receive(nullptr), Value("nothing"));
}

TEST_F(NotificationsTest, TheGamesChannelCanBeSwitchedOff) {
    const auto local = New<LocalNotificationCenter>();
    local->RegisterChannel({"id", "Title", "Description"});
    EXPECT_TRUE(local->AreNotificationsEnabled());
    test::Await(local->Initialize());
    // The answer follows the current permission: it changes to false without another Initialize.
    notifications->permission = PermissionStatus::Denied;
    EXPECT_FALSE(local->AreNotificationsEnabled());
    EXPECT_EQ(notifications->channels.at(0).name, "Title");
    std::string received;
    local->NotificationReceived = [&](const std::string& id) { received += id; };
    notifications->NotificationReceived().Raise(42);
    local->Dispose();
    notifications->NotificationReceived().Raise(43);
    // The number arrives as text. The callback appends, so a notification heard after Dispose
    // would have made this "4243".
    EXPECT_EQ(received, "42");
}

}  // namespace
}  // namespace game::services
