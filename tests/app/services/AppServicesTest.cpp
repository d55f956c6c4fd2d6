#include <gtest/gtest.h>

#include "app/services/DeepLinkReceiver.h"
#include "app/services/ServerTimeProvider.h"
#include "platform/container/Container.h"
#include "platform/device/Application.h"
#include "platform/scene/EngineScene.h"
#include "remote/account/GameRemoteLogic.h"
#include "tests/support/Frames.h"

namespace game::app {
namespace {

TEST(DeepLinks, AnInviteCodeIsTheLastWordOfTheLink) {
    struct Case {
        std::string link;
        std::optional<std::string> code;
    };
    const auto receiver = New<DeepLinkReceiver>();
    for (const auto& [link, code] :
         {Case{"", {}}, Case{"pellmoor://invite/AB12cd", "AB12cd"},
          Case{"pellmoor://invite/AB12cd?x=1", "AB12cd"}, Case{"pellmoor://invite/AB-12", {}},
          Case{"pellmoor://invite/", {}},
          Case{"http://a.b/t?x=1&adj_deep_link=pellmoor%3A%2F%2Finvite%2FAB12cd", "AB12cd"},
          Case{"http://a.b/t#adj_deep_link", {}}, Case{"adj_deep_link no link at all/x", {}}}) {
        receiver->SetDeepLinkURL(link);
        EXPECT_EQ(receiver->GetInviteCode(), code) << link;
    }
}

TEST(DeepLinks, WhatIsSharedCanBeReadAgain) {
    const auto receiver = New<DeepLinkReceiver>();
    const auto page = ::test::Await(receiver->CreateInviteCodeUrl("Xy9", {}));  // of the server in use
    receiver->SetDeepLinkURL("http://a.b/" + page);
    EXPECT_EQ(receiver->GetInviteCode(), "Xy9");

    Application::SetOpenedUrl("pellmoor://invite/First");
    ::test::Await(receiver->Initialize({}));
    EXPECT_EQ(receiver->GetInviteCode(), "First");
    Application::SetOpenedUrl("pellmoor://invite/Second");
    EXPECT_EQ(receiver->GetInviteCode(), "Second");
    Application::SetOpenedUrl("");
}

// Answers when the test says so.
class Clock final : public remote::GameRemoteLogic {
public:
    Task<remote::GameServerTimeGetDefaultModel> GetServerTime(CancellationToken) override {
        ++questions;
        if (isBroken) throw InvalidOperationException("No answer");
        co_return remote::GameServerTimeGetDefaultModel{time};
    }
    int questions = 0;
    bool isBroken = false;
    DateTime time{2030, 1, 1};
};

TEST(ServerTime, FollowsTheServerFromTheLoginOn) {
    Time::UseVirtualTime(true);
    {
        const auto container = New<Container>("Test");
        const auto server = New<Clock>();
        container->Bind<remote::GameRemoteLogic>().Instance(Ptr<remote::GameRemoteLogic>(server));
        container->BindWithInterfaces<ApplicationResumeDetector>().Single();
        container->BindWithInterfaces<ServerTimeProvider>().OnNewSceneObject().Single();
        const auto clock = container->Resolve<ServerTimeProvider>();
        EXPECT_FALSE(clock->IsValid());
        EXPECT_LT(DateTimeOffset::UtcNow() - clock->TimeOffset(), TimeSpan(0, 1, 0));

        clock->OnLoginComplete(DateTimeOffset(DateTime(2026, 5, 1), TimeSpan()));
        EXPECT_TRUE(clock->IsValid());
        FrameLoop::RunFrames(10, 1);
        EXPECT_EQ(clock->Time(), DateTime(2026, 5, 1, 0, 0, 10));
        EXPECT_FALSE(clock->IsOver());

        const auto comeBack = [] {
            Application::SetFocus(false);
            FrameLoop::RunFrames(2, 0);
            Application::SetFocus(true);
            FrameLoop::RunFrames(2, 0);
        };
        comeBack();
        EXPECT_EQ(server->questions, 1);
        EXPECT_EQ(clock->Time(), DateTime(2030, 1, 1));
        EXPECT_TRUE(clock->IsOver()) << "the day of the login";
        server->time = {};  // the answer lacks it
        comeBack();
        EXPECT_EQ(clock->Time(), DateTime(2030, 1, 1));
        server->isBroken = true;
        comeBack();
        EXPECT_EQ(server->questions, 3);
        EXPECT_EQ(clock->Time(), DateTime(2030, 1, 1));
        EngineScene::EndAll();
    }
    FrameLoop::EndAllWaits();
    Time::UseVirtualTime(false);
}

}  // namespace
}  // namespace game::app
