#include "app/startup/GameProgram.h"

#include "framework/async/ExceptionHelper.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/ServiceLocator.h"
#include "framework/scenes/GameSceneManager.h"
#include "net/api/ExternalHost.h"
#include "net/api/NetworkManager.h"
#include "platform/container/Container.h"
#include "platform/device/Application.h"
#include "platform/scene/EngineScene.h"
#include "platform/window/Screen.h"
#include "remote/account/GameRemoteLogic.h"
#include "screens/title/Downloaders.h"
#include "services/IAppService.h"
#include "tests/play/GameMachine.h"
#include "tests/support/Frames.h"
#include "tests/support/Player.h"
#include "ui/viewkit/UIManager.h"

namespace game::play {
namespace {

using test::Await;

constexpr const char* c_attention = "Please play in a bright room";
constexpr const char* c_invitation = "Tap to set sail";

class Program : public GameMachine {
protected:
    Program()
        : GameMachine({"strings", "builtin", "Prefabs", "SceneTransition", "Scenes", "Parts", "Art", "Audio",
                       "Font", "Data"}) {
        Screen::SetSize(1080, 1920);
        test::Player::SetGate([] {
            const auto manager = ui::UIManager::GetInstance(false);
            return !manager || manager->EventEnabled();
        });
    }
    ~Program() override {
        test::Player::SetGate(nullptr);
        Screen::SetSize(1280, 720);
        net::ExternalHostHolder::Initialized = false;
    }

    void WaitForTitle() { ASSERT_TRUE(player.WaitToSee(c_invitation, 60)); }
    static Ptr<services::IAppService> App() { return ServiceLocator<services::IAppService>::Instance(); }
    template <class T>
    static Ref<T> Resolve() {
        return GameSceneManager::GetInstance()->RootScene()->GetContainer()->Resolve<T>();
    }
    void Restart() {
        App()->Reboot();
        player.WaitFor("the end of the restart", [] { return !App()->IsRebooting(); });
        WaitForTitle();
    }

    test::Player player;
    std::optional<app::GameProgram> program{std::in_place};
};

TEST_F(Program, LeadsOverTheSplashToTheTitle) {
    ASSERT_TRUE(player.WaitToSee("Pellmoor", 20));
    player.PressBack();  // ends the first picture at once
    ASSERT_TRUE(player.WaitToSee(c_attention, 1));
    WaitForTitle();
    EXPECT_FALSE(player.Sees(c_attention));
    EXPECT_TRUE(player.Sees(Application::Version()));
    EXPECT_TRUE(player.Sees("News"));

    player.PressBack();
    ASSERT_TRUE(player.WaitToSee("Do you want to leave the game?"));
    player.Wait(1);  // a dialog takes no taps while it comes
    player.Tap("Yes");
    EXPECT_TRUE(player.WaitFor("the end", [] { return Application::IsQuitting(); }));
}

TEST_F(Program, EachRestartLeavesNothingBehind) {
    const auto countObjects = [] {
        size_t count = 0;
        for (const auto& scene : EngineScene::All()) {
            for (const auto& root : scene->Roots())
                count += root->GetComponentsInChildren<Transform>(true).size();
        }
        return count;
    };
    WaitForTitle();
    Restart();
    player.Wait(2);
    const auto count = countObjects();
    for (int i = 0; i < 9; ++i) Restart();
    player.Wait(2);
    EXPECT_EQ(countObjects(), count);
    EXPECT_TRUE(player.CanTap("Menu"));
}

TEST_F(Program, AFailureOfAFrameLeadsBackToTheTitle) {
    WaitForTitle();
    ExceptionHelper::SetLastException(std::make_exception_ptr(InvalidOperationException("Lost at sea")));
    player.WaitFor("a restart", [] { return App()->IsRebooting(); });
    EXPECT_TRUE(player.WaitFor("the title's end", [&] { return !player.Sees(c_invitation); }));
    WaitForTitle();
}

// The tables of a release

class Tables : public Program {
protected:
    Tables() { WaitForTitle(); }

    // How many files came.
    int Download() {
        const auto token = GlobalTask::GetCancellationToken();
        const auto downloader = Resolve<screens::IMasterDataDownloader>();
        Await(net::NetworkManager::GetInstance()->SigninPost(token));
        const auto release = Await(Resolve<remote::ResourceRemoteLogic>()->ResourceMasterGet(token));
        const auto manifest = Await(downloader->DownloadManifest(token, release));
        CodeBlockObserver observer("Test");
        int files = 0;
        if (Await(downloader->PreLoadMasterData(observer, token, release, manifest))) {
            Await(downloader->DownloadAndLoad([&](int, int total) { files = total; }, token));
        } else {
            Await(downloader->LoadMasterData(token));
        }
        Await(downloader->UpdateNeedDownload(token));
        EXPECT_FALSE(downloader->IsNeedDownload());
        return files;
    }
};

TEST_F(Tables, AreDownloadedOnlyOnce) {
    EXPECT_GT(Download(), 20);
    EXPECT_EQ(Download(), 0);
}

}  // namespace
}  // namespace game::play
