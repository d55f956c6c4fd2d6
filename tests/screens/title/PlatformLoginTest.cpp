/*
 * Runs the platform login from the chosen account type to the dialog the player ends up with. The
 * use cases, remote logic and platform logins are the real ones; the games account, the server's
 * answers and the screen routes are replaced. The routes write down what would have been shown,
 * and each test compares that text. The sequencer needs a page to start from, so the fixture
 * presents an empty one first.
 */
#include "net/api/ServerErrors.h"
#include "platform/container/Container.h"
#include "platform/sdk/GameServices.h"
#include "platform/sdk/Sdk.h"
#include "remote/account/DeviceLinkRemoteLogic.h"
#include "screens/routing/IPlatformLoginWireFrame.h"
#include "screens/title/PlatformLoginSequencer.h"
#include "tests/support/PreparedServer.h"
#include "tests/ui/UIStage.h"
#include "ui/viewkit/RZUICanvas.h"
#include "usecases/login/DeviceLinkUseCases.h"

namespace game::screens {
namespace {

class LinkPage final : public ui::RZUIViewControllerOf<ui::RZUIView> {};

// Signing in succeeds every time, so differences between the cases come from the server's answers
// alone.
struct GamesAccount final : Object, Implements<IGameServices> {
    void Activate() override {}
    Task<SignInStatus> SignIn() override { co_return SignInStatus::Success; }
    std::string LocalUserId() const override { return "me"; }
    Task<std::string> RequestServerSideAccess() override { co_return "code"; }
};

struct LinkWays final : Object, Implements<IPlatformLoginWireFrame> {
    std::string told;
    // Answers the dialog about an existing link; true lets the sequence go on to unlinking.
    bool isUnlinkWanted = true;

    Task<> ToSearchResult(Parent, usecases::DataLinkSearchParam param) override {
        told += "found " + param.PlayerName;
        return {};
    }
    Task<> ToLinkFailed(Parent, std::string errorCode) override {
        told += "failed " + errorCode;
        return {};
    }
    Task<bool> ToAlreadyDataLinkedDialog(Parent, data::EnumDeviceLinkAuthType,
                                         bool isAnotherLinked) override {
        told += isAnotherLinked ? "another, " : "linked, ";
        co_return isUnlinkWanted;
    }
    Task<> ToUnlinkedDialog(Parent) override {
        told += "unlinked";
        return {};
    }
    Task<> ToLinkCompleteDialog(Parent) override {
        told += "complete";
        return {};
    }
    Task<> ToDataDeleteConfirm(Ptr<SearchResultViewController>, std::string, int64_t,
                               data::EnumDeviceLinkAuthType, std::string, std::string) override {
        return {};
    }
    // Completing and unlinking both add the same mark, so the dialog text before it tells them
    // apart. The mark also shows that the callback comes after the dialog.
    void OnCompleteLink() override { told += "!"; }
    void OnUnlinked() override { told += "!"; }
    void OnFailedLink() override {}
};

class PlatformLogin : public ui::PaintedStage {
protected:
    PlatformLogin() {
        // The games account is set globally, not in the container, which is why the destructor has
        // to take it out again.
        Sdk<IGameServices>::Set(New<GamesAccount>());
        container->BindWithInterfaces<LinkWays>().Cached();
        container->Bind<usecases::PlatformLoginUseCase>().Cached();
        container->Bind<remote::DeviceLinkRemoteLogic>().Cached();
        container->Bind<services::AppleSignInWithApplePlatformLogin>().Cached();
        container->Bind<services::AppleGameCenterPlatformLogin>().Cached();
        container->Bind<services::GooglePlatformLogin>().Cached();
        const auto shown = New<LinkPage>();
        page = shown;
        // The page must be on the canvas before a login starts, so the presentation is awaited
        // here.
        test::Await(
            MakePlace("Pages")->AddComponent<ui::RZUICanvas>()->RootViewController()->PresentModally(shown));
    }
    ~PlatformLogin() override { Sdk<IGameServices>::Set(nullptr); }
    std::string LogIn(data::EnumDeviceLinkAuthType type) {
        const auto ways = container->Resolve<LinkWays>();
        // LinkWays is cached, so it is the same object at every login and would still hold the
        // text of the previous one. The sequencer is made anew each time.
        ways->told.clear();
        test::Await(container->Make<PlatformLoginSequencer>()->DoPlatformLogin(type, nullptr, page));
        return ways->told;
    }

    Ref<test::PreparedServer> server = New<test::PreparedServer>();
    Ref<Container> container = New<Container>("Test");
    Ptr<ui::RZUIViewController> page;
};

TEST_F(PlatformLogin, LeadsToWhatTheAccountIsTiedTo) {
    const struct {
        const char *account, *game, *seen;  // what the server knows of each
    } cases[] = {
        {R"({"RegisterStatus":1,"AccountInfo":{"UserId":"","Name":"Me"}})", "{}", "linked, unlinked!"},
        {R"({"RegisterStatus":1,"AccountInfo":{"UserId":"7","Name":"Ada"}})", "{}", "found Ada"},
        {R"({"RegisterStatus":0})", R"({"RegisterStatus":0})", "complete!"},
        {R"({"RegisterStatus":0})", R"({"RegisterStatus":1})", "another, unlinked!"},
        {R"({"RegisterStatus":0})", "{}", "failed 103"},
        {"{}", "{}", "failed 103"},
    };
    for (const auto& [account, game, seen] : cases) {
        // The server is shared by all cases, so both answers are replaced on each pass.
        server->answers["/api/device-link/social-link-confirm"] = account;
        server->answers["/api/device-link/social-register-confirm"] = game;
        EXPECT_EQ(LogIn(data::EnumDeviceLinkAuthType::GooglePlayGames), seen) << account << game;
    }
    // The container binds logins for Apple and Google but none for Line.
    EXPECT_EQ(LogIn(data::EnumDeviceLinkAuthType::Line), "failed 101");
    server->failures["/api/device-link/social-register"] =
        std::make_exception_ptr(net::DeviceLinkAuthFailedException("refused"));
    // These are the answers that led to "complete!" above, so the refused registration is the only
    // difference. Left as the last case set them, they would end in 103 again.
    server->answers["/api/device-link/social-link-confirm"] = R"({"RegisterStatus":0})";
    server->answers["/api/device-link/social-register-confirm"] = R"({"RegisterStatus":0})";
    EXPECT_EQ(LogIn(data::EnumDeviceLinkAuthType::GooglePlayGames), "failed 5");
}

}  // namespace
}  // namespace game::screens
