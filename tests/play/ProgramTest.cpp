#include "app/startup/GameProgram.h"
#include "data/rows/AllRows.h"

#include "data/master/Mst.h"
#include "framework/async/ExceptionHelper.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/ServiceLocator.h"
#include "framework/scenes/BackButton.h"
#include "framework/scenes/GameSceneManager.h"
#include "net/api/ExternalHost.h"
#include "net/api/NetworkManager.h"
#include "net/storage/LocalFileManager.h"
#include "net/storage/MasterDataDownloadPathGetter.h"
#include "platform/audio/AudioSource.h"
#include "platform/container/Container.h"
#include "platform/device/Application.h"
#include "platform/scene/EngineScene.h"
#include "platform/window/Screen.h"
#include "remote/account/GameRemoteLogic.h"
#include "screens/title/DownloadSequenceNotifier.h"
#include "screens/title/Downloaders.h"
#include "screens/title/TitleContracts.h"
#include "services/IAppService.h"
#include "tests/play/Program.h"
#include "tests/support/Frames.h"
#include "tests/support/Player.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/UIManager.h"
#include "usecases/settings/GameSettingUseCase.h"

namespace game::play {
namespace {

using test::Await;

TEST_F(Program, LeadsOverTheSplashToTheTitle) {
    ASSERT_TRUE(player.WaitToSee("Pellmoor", 0.1f)) << "from the first frame on";
    player.WaitFor(
        "the splash", [this] { return player.CanTap("Tap"); }, c_patience);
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

class EndListener final : public Component {
public:
    static inline int s_heard = 0;

protected:
    void OnApplicationQuit() override { ++s_heard; }
};

TEST_F(Program, TheEndIsHeardOnceAndTheNextStartKnowsWhatWasBeingSet) {
    WaitForTitle();
    SceneObject::Create("Listener")->AddComponent<EndListener>();
    for (const char* step : {"Menu", "Settings", "Low"}) {
        player.Wait(1);
        player.Tap(step);
    }
    program.reset();
    EXPECT_EQ(EndListener::s_heard, 1);

    program.emplace();
    WaitForTitle();
    EXPECT_EQ(Resolve<usecases::GameSettingUseCase>()->CreateGameSettingModel().GraphicsQuality,
              usecases::GraphicsQuality::Low);
    player.Wait(1);
    EXPECT_TRUE(player.CanTap("Menu"));
}

TEST_F(Program, TheEndWaitsForNoServer) {
    WaitForTitle();
    _server.Fail({.path = "/", .times = 100, .delay = std::chrono::seconds(5)});
    const auto answer = net::NetworkManager::GetInstance()->SigninPost(GlobalTask::GetCancellationToken());
    player.Wait(1);
    ASSERT_FALSE(answer.IsCompleted());
    const auto start = std::chrono::steady_clock::now();
    program.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3));
    EXPECT_TRUE(answer.IsCompleted());
}

TEST_F(Program, WhoeverLeavesDuringTheStartMeetsNoFailure) {
    program.reset();
    _server.Fail({.path = "/", .times = 100, .delay = std::chrono::seconds(5)});
    program.emplace();
    player.Wait(1);
    ASSERT_FALSE(player.Sees(c_invitation));
    program.reset();
    EXPECT_FALSE(app::GameProgram::Failure());
}

class LongProgram : public Program {};

TEST_F(LongProgram, EachRestartLeavesNothingBehind) {
    const auto countObjects = [] {
        size_t count = 0;
        for (const auto& scene : EngineScene::All()) {
            for (const auto& root : scene->Roots())
                count += root->GetComponentsInChildren<Transform>(true).size();
        }
        return count;
    };
    const auto settle = [this] {
        player.WaitFor(
            "the music", [] { return FindFirst<AudioSource>() != nullptr; }, c_patience);
        player.Wait(2);
    };
    WaitForTitle();
    Restart();
    settle();
    const auto count = countObjects();
    for (int i = 0; i < 9; ++i) Restart();
    settle();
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

TEST_F(Program, WithoutAServerTheTitleIsThereAndAsksAgain) {
    warnings.Expect("The server environments can't be read");
    _server.Fail({.path = "/v", .answer = server::ApiAnswer::Plain("Closed", "text/plain", 500)});
    WaitForTitle();
    EXPECT_FALSE(player.Sees("News"));
    const auto folder = App()->LocalFileManager()->LocalFileDirectoryPathWithEnv();

    const auto retry = Resolve<screens::IConnectionEnvRetrySetter>();
    _server.Fail({.path = "/v", .answer = server::ApiAnswer::Plain("[]", "application/json")});
    EXPECT_TRUE(test::FailureOf(retry->RetrySetConnectionEnv()));
    Await(retry->RetrySetConnectionEnv());
    EXPECT_TRUE(net::ExternalHostHolder::Initialized);
    EXPECT_NE(App()->LocalFileManager()->LocalFileDirectoryPathWithEnv(), folder);
    EXPECT_TRUE(Await(net::NetworkManager::GetInstance()->SigninPost({})));
}

TEST_F(Program, WhoTurnedTheMusicOffHearsNoneAfterAStartWithoutAServer) {
    const auto startAgain = [this] {
        program.reset();
        net::ExternalHostHolder::Initialized = false;
        program.emplace();
        WaitForTitle();
    };
    WaitForTitle();
    Resolve<ui::IAudioVolumeControl>()->SetBgmVolume(0);
    Resolve<usecases::GameSettingUseCase>()->UpdateGameSettingLocal();

    warnings.Expect("The server environments can't be read");
    _server.Fail({.path = "/v", .answer = server::ApiAnswer::Plain("Closed", "text/plain", 500)});
    startAgain();
    EXPECT_FALSE(net::ExternalHostHolder::Initialized);
    EXPECT_EQ(Resolve<ui::IAudioVolumeControl>()->BgmVolume(), 0);

    Await(Resolve<screens::IConnectionEnvRetrySetter>()->RetrySetConnectionEnv());
    Resolve<usecases::GameSettingUseCase>()->UpdateGameSettingLocal();
    startAgain();
    EXPECT_TRUE(net::ExternalHostHolder::Initialized);
    EXPECT_EQ(Resolve<ui::IAudioVolumeControl>()->BgmVolume(), 0);
}

// Stands where the way to the world map will be.
class Sequence final : public Object, public Implements<screens::IWorldMapInitializeSequenceDelegate> {
public:
    void OnTapTitle(Ptr<screens::ITitleView> titleView, std::function<void()> onTitleLoadEnd,
                    Ptr<screens::ITitleAutoDataLinkChecker>) override {
        view = titleView;
        end = std::move(onTitleLoadEnd);
    }
    Ptr<screens::ITitleView> view;
    std::function<void()> end;
};

TEST_F(Program, TheTapBeginsTheGameAndShowsHowFarItIs) {
    const auto sequence = New<Sequence>();
    ApplicationContainer::Get()->BindInterfaces<Sequence>().Instance(Ptr<Sequence>(sequence));
    WaitForTitle();
    player.Tap("Tap");
    ASSERT_TRUE(sequence->view);
    EXPECT_FALSE(player.Sees(c_invitation));
    const auto notifier = Resolve<screens::IDownloadSequenceNotifier>();
    const auto phase = notifier->StartSequence(screens::DownloadSequenceDefinition::LoginSequence());
    EXPECT_TRUE(player.WaitToSee("Coming aboard", c_patience));

    player.PressBack();
    player.Wait(1);
    EXPECT_FALSE(player.Sees("Do you want to leave the game?"));
    const BackButtonHold others;
    sequence->end();
    sequence->end();
    EXPECT_FALSE(ui::UIManager::GetInstance()->BackButtonEnabled());  // that hold isn't the title's
    Await(sequence->view->PlayDisappear());
    EXPECT_FALSE(player.Sees("Coming aboard"));
}

TEST_F(Program, ContentIsAnnouncedAndComesOnce) {
    WaitForTitle();
    const auto token = GlobalTask::GetCancellationToken();
    Await(net::NetworkManager::GetInstance()->SigninPost(token));
    const auto downloader = Resolve<screens::IAssetDownloader>();
    const auto release = Await(Resolve<remote::ResourceRemoteLogic>()->ResourceAssetGet(token));
    EXPECT_TRUE(Await(downloader->DoPreDownloadSequence(release, token)));

    CodeBlockObserver observer("Test");
    const auto dialogs = Resolve<ui::ICommonConfirmDialogPlayer>();
    const auto notifier = Resolve<screens::IDownloadSequenceNotifier>();
    const auto download = downloader->DoAssetDownloadSequence(
        nullptr, Ptr<ui::ICommonConfirmDialogPlayer>(dialogs),
        Ptr<screens::IDownloadSequenceNotifier>(notifier), observer, token);
    ASSERT_TRUE(player.WaitToSee("The game has to load 1.0MB", c_patience));
    player.Wait(1);
    player.Tap("OK");
    EXPECT_TRUE(Await(download));
    EXPECT_FALSE(Await(downloader->DoPreDownloadSequence(release, token)));
    Await(downloader->DoBackgroundAssetDownloadSequence(nullptr, true, nullptr, nullptr, token));
    EXPECT_TRUE(downloader->IsFinishDownloadAndLoad());
}

// The tables of a release

class Tables : public Program {
protected:
    Tables() { WaitForTitle(); }

    static const data::ItemMasterData& Items() { return data::Master<data::ItemMasterData>(); }

    // The title compares the tables. Whoever did so as well would bind them once more while they load.
    static Ref<screens::IMasterDataDownloader> Downloader() {
        Await(net::NetworkManager::GetInstance()->SigninPost(GlobalTask::GetCancellationToken()));
        return Resolve<screens::IMasterDataDownloader>();
    }
    // How many files differed; those that a slow machine loads again count once.
    int Download() {
        const auto token = GlobalTask::GetCancellationToken();
        const auto downloader = Downloader();
        int files = 0;
        Await(downloader->DownloadAndLoad([&](int, int total) { files = std::max(files, total); }, token));
        if (files == 0) Await(downloader->LoadMasterData(token));
        Await(downloader->UpdateNeedDownload(token));
        EXPECT_FALSE(downloader->IsNeedDownload());
        return files;
    }
};

TEST_F(Tables, OnlyWhatIsNewOrBrokenIsDownloaded) {
    const int all = Download();
    EXPECT_GT(all, 20);
    Restart();
    EXPECT_EQ(Download(), 0);
    EXPECT_FALSE(Items().GetAll().empty());

    // The digest says that the file is whole, and it isn't.
    const auto file = Resolve<net::MasterDataDownloadPathGetter>()->GetMasterFilePath("master_items.json");
    warnings.Expect("is broken");
    Write(file, "Damaged by the sea");
    Restart();
    EXPECT_EQ(Download(), 0);
    EXPECT_FALSE(Items().GetAll().empty());

    // The game was closed hard while it cleared its folder.
    File::Delete(file);
    Restart();
    EXPECT_EQ(Download(), 1);
    EXPECT_FALSE(Items().GetAll().empty());

    // A table that the release no longer has.
    File::Delete(_content / "master/master_items.json");
    Restart();
    Download();
    EXPECT_FALSE(File::Exists(file));
    EXPECT_TRUE(Items().GetAll().empty());
}

class LongTables : public Tables {};

TEST_F(LongTables, ALostNetworkIsForThePlayerToDecideOn) {
    _server.Fail({.path = "/1/", .times = 1'000'000, .isCutShort = true});
    const auto token = GlobalTask::GetCancellationToken();
    const auto download = Downloader()->DownloadAndLoad({}, token);
    ASSERT_TRUE(player.WaitToSee("Try again?", c_patience));
    player.Wait(1);
    _server.ForgetFaults();
    player.Tap("Yes");
    EXPECT_EQ(Await(download), screens::MasterDataDownloadResult::Success);
    EXPECT_FALSE(Items().GetAll().empty());
}

TEST_F(LongTables, WhoGivesUpIsBackAtTheTitle) {
    _server.Fail({.path = "/1/", .times = 1'000'000, .isCutShort = true});
    const auto download = Downloader()->DownloadAndLoad({}, GlobalTask::GetCancellationToken());
    ASSERT_TRUE(player.WaitToSee("Try again?", c_patience));
    player.Wait(1);
    player.Tap("No");
    EXPECT_TRUE(player.WaitFor("the title's end", [&] { return !player.Sees(c_invitation); }));
    WaitForTitle();
    player.Wait(2);
    EXPECT_TRUE(player.CanTap("Menu"));
    EXPECT_TRUE(download.IsCompleted());
}

TEST_F(Tables, AReleaseCannotNameFilesOutsideOfItsFolder) {
    const data::MasterDataManifest manifest{"1", "a", {{"../../../players.json", "", 1}}, 1};
    _server.Fail({.path = "/master", .times = 1000, .answer = server::ApiAnswer::Json(manifest)});
    const auto token = GlobalTask::GetCancellationToken();
    const auto release = Await(Resolve<remote::ResourceRemoteLogic>()->ResourceMasterGet(token));
    EXPECT_THROW(Await(Downloader()->DownloadManifest(token, release)), FormatException);
}

}  // namespace
}  // namespace game::play
