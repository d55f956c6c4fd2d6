#include "net/api/NetworkManager.h"
#include "net/api/ServerErrors.h"
#include "net/http/IDTokenStorage.h"
#include "platform/log/Log.h"
#include "remote/account/AccountManager.h"
#include "remote/account/DeviceLinkRemoteLogic.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "scenes/title/Title.h"
#include "scenes/worldmap/Home.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/title/TitleContracts.h"
#include "tests/play/Program.h"
#include "ui/viewkit/PageNavigationController.h"
#include "usecases/settings/GameSettingUseCase.h"
#include "world/manager/WorldMapInputController.h"

namespace game::play {
namespace {

using test::Await;

// The title's menu on a machine that has played before.
class Account : public Program {
protected:
    void Tap(const char* what) {
        player.Tap(what);
        player.Wait(0.7f);
    }
    void OpenMenu() {
        WaitForTitle();
        player.Wait(1);
        Tap("Menu");
    }
    void Play() {
        WaitForTitle();
        Await(net::NetworkManager::GetInstance()->SigninPost({}));
    }
    void WaitForRestart() {
        player.WaitFor("the restart", [] { return App()->IsRebooting(); });
        player.WaitFor(
            "its end", [] { return !App()->IsRebooting(); }, c_patience);
        WaitForTitle();
    }
    void DeleteAccount() {
        OpenMenu();
        Tap("Delete my account");
        Tap("Read it");
        player.PressBack();
        player.Wait(1);
        Tap("deleteButton");
        Agree();
    }
    void Agree() {
        player.Wait(3);
        Tap("Delete");
        ASSERT_TRUE(player.WaitToSee("Your data has been deleted.", c_patience));
        EXPECT_FALSE(HasIdentity());
        player.Wait(1);
        player.Tap("OK");
        WaitForRestart();
    }
    static bool HasIdentity() {
        return net::IDTokenStorage(net::ExternalHostHolder::ExternalHostInfo()->Env).Exists();
    }
};

TEST_F(Account, TheTitlesMenuSetsTheGameAndForgetsWhatWasDownloaded) {
    Play();
    OpenMenu();
    player.TakePicture("build/pictures/title_menu.png");
    EXPECT_EQ(Resolve<usecases::GameSettingUseCase>()->CreateGameSettingModel().BgmVolume, 0.5f)
        << "nobody has asked for more";
    Tap("Settings");
    Tap("Low");
    player.PressBack();
    player.Wait(1);
    EXPECT_EQ(Resolve<usecases::GameSettingUseCase>()->CreateGameSettingModel().GraphicsQuality,
              usecases::GraphicsQuality::Low);

    const auto settings = Resolve<usecases::GameSettingUseCase>();
    const bool wasContinued = settings->CreateGameSettingModel().IsAutoModeContinue;
    settings->ChangeAutoModeContinue();
    settings->UpdateGameSettingLocal();

    Tap("Clear the cache");
    Tap("No");
    EXPECT_FALSE(App()->IsRebooting());
    Tap("Clear the cache");
    player.Tap("Yes");
    WaitForRestart();
    EXPECT_TRUE(HasIdentity());
    EXPECT_EQ(Resolve<usecases::GameSettingUseCase>()->CreateGameSettingModel().IsAutoModeContinue,
              wasContinued);
}

TEST_F(Account, AnAccountEndsOnlyAfterThePageAndSomeSeconds) {
    Play();
    OpenMenu();
    Tap("Delete my account");
    player.TakePicture("build/pictures/delete.png");
    EXPECT_FALSE(player.CanTap("deleteButton"));
    Tap("Read it");
    player.PressBack();
    player.Wait(1);
    Tap("deleteButton");
    player.TakePicture("build/pictures/delete_confirm.png");
    EXPECT_TRUE(player.Sees("think about it: 3"));
    EXPECT_FALSE(player.CanTap("Delete"));
    Agree();
}

class AccountLeftBehind : public Account {
protected:
    AccountLeftBehind() {
        Log::SetHandler(nullptr);  // errors are the game's business
        program.reset();
        program.emplace();
    }
};

TEST_F(AccountLeftBehind, SaysSoAndLetsTheNextOneBegin) {
    Play();
    const auto id = Await(Resolve<remote::UserRemoteLogic>()->UserInfoGet()).User->UserId;
    _server.MoveToNewDevice(id);
    EXPECT_THROW(Await(Resolve<remote::UserRemoteLogic>()->UserInfoGet()),
                 net::OtherDeviceLoginErrorException);
    Restart();
    player.Tap("Tap");
    ASSERT_TRUE(player.WaitToSee("it has moved to another device", c_patience));
    player.Wait(0.7f);
    player.Tap("Yes");
    WaitForRestart();
    EXPECT_TRUE(HasIdentity()) << "the server may be wrong";
    DeleteAccount();
    Play();
    EXPECT_NE(Await(Resolve<remote::UserRemoteLogic>()->UserInfoGet()).User->UserId, id);
}

// The identity that one player has left here becomes another's.
TEST_F(Account, ALinkedGameIsPlayedOnFromTheNextStart) {
    Play();
    Await(Resolve<remote::UserRemoteLogic>()->UserChangeNamePost("Ada"));
    const auto link =
        Await(Resolve<remote::DeviceLinkRemoteLogic>()->DeviceLinkPasswordRegisterPost("lovelace"));
    net::IDTokenStorage(net::ExternalHostHolder::ExternalHostInfo()->Env).Delete();
    Restart();

    OpenMenu();
    Tap("Move my data");
    ASSERT_TRUE(player.WaitToSee("How it works", c_patience));
    player.Wait(0.7f);
    player.TakePicture("build/pictures/link_about.png");
    Tap("How it works");
    EXPECT_TRUE(player.WaitToSee("Type it on the other one", c_patience));
    player.TakePicture("build/pictures/link_page.png");
    player.PressBack();
    player.Wait(0.7f);
    Tap("Next");
    EXPECT_FALSE(player.Sees("Choose a password"));
    EXPECT_FALSE(player.Sees("Google Play Games")) << "there is no such service here";
    Tap("I have an ID and a password");
    player.Type("idInputField", link.Id);
    player.Type("passwordInputField", "lovelace");
    player.Tap("Search");
    ASSERT_TRUE(player.WaitToSee("Ada", c_patience));
    player.Wait(0.7f);
    player.Tap("Yes");
    ASSERT_TRUE(player.WaitToSee("Your save is linked", c_patience));
    player.Wait(0.7f);
    player.Tap("OK");
    WaitForRestart();
    Await(net::NetworkManager::GetInstance()->SigninPost({}));
    EXPECT_EQ(Await(Resolve<remote::UserRemoteLogic>()->UserLoginPost()).User->Name, "Ada");
}

// A tie between the player's platform account and another game, found at the title.
TEST_F(Account, WhoeverLeavesAFoundGameGoesOnWithHisOwn) {
    Play();
    const auto map = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::WorldMap>();
    const auto title = map->GetSubScene<scenes::Title>();
    const auto routes = title->GetContainer()->Resolve<screens::ITitleSceneWireFrame>();
    const auto left = routes->OpenAutoDataLink(
        title->PageNavigationController(), data::EnumDeviceLinkAuthType::GooglePlayGames, "g1",
        {data::EnumDeviceLinkRegisterStatus::Registered, data::AccountInfo{"u2", "Ada", 3, 4200}});
    ASSERT_TRUE(player.WaitToSee("Explorer's power 4,200", c_patience));
    player.Wait(0.7f);
    Tap("No");
    EXPECT_TRUE(player.Sees("Google Play Games belongs to this other game"));
    Tap("No");
    player.WaitFor("the end", [&] { return left.IsCompleted(); });
    EXPECT_TRUE(player.CanTap("Menu"));
}

TEST_F(Account, TheHomeScreensMenuLeadsToAPasswordForTheNextDevice) {
    Play();
    Await(Resolve<remote::TutorialRemoteLogic>()->TutorialSetProgressPost("MAIN03_END_TUTORIAL_VERSION_2"));
    player.Tap("Tap");
    ASSERT_TRUE(player.WaitToSee("The game has to load", c_patience));
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("Shells", c_patience));
    player.Wait(3);

    Ptr<scenes::Home> home;
    for (const auto& scene : GameSceneManager::GetInstance()->RootScene()->EnumerateSubSceneAll()) {
        if (const auto found = Cast<scenes::Home>(scene)) home = found;
    }
    const auto routes = home->GetContainer()->Resolve<screens::IHomeWireFrame>();
    const auto stillMap = home->GetContainer()->Resolve<world::WorldMapInputController>()->DisableInput();
    const auto closed = routes->ToSetting(home->PageNavigationController());
    Tap("Settings");
    player.PressBack();
    player.Wait(1);
    Tap("My diamonds");
    EXPECT_TRUE(player.Sees("In total"));
    player.PressBack();
    player.Wait(1);
    Tap("Move my data");
    player.WaitToSee("How it works");
    player.Wait(1);
    Tap("Next");
    Tap("Choose a password");
    player.Type("passwordInputField", "lovelace");
    player.Tap("Keep it");
    EXPECT_TRUE(player.WaitToSee("●●●●●●ce", c_patience));
    for (float time = 0; time < c_patience && !closed.IsCompleted(); ++time) {
        player.PressBackAtOnce();  // a page that still comes hears nothing
        player.Wait(1);
    }
    EXPECT_TRUE(closed.IsCompleted());

    const auto invited = routes->ToInviteFriend(home->PageNavigationController());
    EXPECT_TRUE(player.WaitToSee("0/5", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/invite_home.png");
    player.PressBack();
    player.WaitFor("the map", [&] { return invited.IsCompleted(); });
}

}  // namespace
}  // namespace game::play
