/*
 * Plays whole stories through a WorldStoryPlayer and watches them as a player would, by tapping
 * and looking for texts on a stage. Small fakes stand for the map around it: Scene notes whether
 * input is blocked and whether the camera was sent back, Account supplies the reader's name, and
 * Music remembers the current track. The StoryTest constructor binds them to a container, and Play
 * resolves the player from it and hands back the running task. The tests let time pass until that
 * task ends, then look at the state the fakes were left in.
 */
#include "data/user/PlayerGetters.h"
#include "data/user/UserHolders.h"
#include "framework/localization/Localization.h"
#include "platform/container/Container.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "screens/worldmap/WorldStoryPlayer.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/audio/IBgmPlayer.h"
#include "world/story/StoryScene.h"

namespace game::screens {
namespace {

// The map's side of a story.
struct Scene final : Object,
                     Implements<IInputBlocker, world::IWorldActorPresenter, world::IWorldCameraPresenter> {
    // The block lasts as long as the returned handle, so isBlocked being false after a story
    // proves that the handle was let go. It is a flag and no count: with two handles out, the
    // first release would already clear it.
    AutoReleaseHandle Block() override {
        isBlocked = true;
        return OnRelease([this] { isBlocked = false; });
    }
    Ptr<world::IWorldActor> Get(const std::string&) override { return nullptr; }
    void CreateNPC(const std::string&, const std::string&, const Vector3&,
                   std::function<void(Ptr<world::IWorldActor>)>) override {}
    void Delete(const std::string&) override {}
    void Add(Ptr<world::IWorldActor>) override {}
    void Focus(const std::vector<Ptr<world::IWorldActor>>&, float, float, const Vector3&,
               std::function<void()>, EasingType) override {}
    // The callback is dropped, not called. Nothing sets isCameraBack to false again, so it tells
    // whether the camera was sent back at any time during the test.
    void FocusToDefault(std::function<void()>, EasingType) override { isCameraBack = true; }
    Ptr<Animator> GetCameraMotionController() override { return nullptr; }

    bool isBlocked = false, isCameraBack = false;
};
struct Account final : Object, Implements<data::IAccountGetter> {
    // The scenarios put this name into their lines, which is why the tests look for "Well, Ann!"
    // and "Ahoy, Ann!".
    Account() { account.UserName = "Ann"; }
    const data::UserAccount& GetUserAccount() const override { return account; }

    data::UserAccount account;
};

struct Music final : Object, Implements<ui::IBgmPlayer> {
    AutoReleaseHandle DisposablePlayBgm(const std::string&) override { return nullptr; }
    AutoReleaseHandle DisposableStopBgm() override { return nullptr; }
    void PlayBgm(const std::string& bgm, bool, bool) override { current = bgm; }
    void StopBgm() override { current.clear(); }
    std::string GetCurrentBgm() const override { return current; }
    void SetBgmVolume(float) override {}
    void SetBgmVolumeScale(float) override {}
    void ResetBgmVolumeScale() override {}

    // A track is already playing before the story starts, so a test can tell that the story's own
    // music gave way to the earlier one again.
    std::string current = "bgm_map";
};

struct StoryTest : ui::IconStage {
    // Everything must be bound before Play first resolves the player, because the player gets its
    // surroundings from this container.
    StoryTest() {
        test::Await(Localization::InitializeLocalization({}));
        layers = New<ui::StageLayers>(MakePlace("Post"));
        container->BindInterfaces<ui::StageLayers>().Instance(Ptr<ui::StageLayers>(layers));
        container->BindInterfaces<Scene>().Instance(Ptr<Scene>(scene));
        container->BindInterfaces<Account>().Instance(Ptr<Account>(account));
        container->BindInterfaces<Music>().Instance(Ptr<Music>(music));
        container->BindWithInterfaces<WorldStoryPlayer>().Cached();
    }
    // Returns without waiting, so a test can tap and look while the story runs. An interruption is
    // a function whose task the story waits for in its middle.
    Task<> Play(const std::string& scenario, StoryInterruption interruption = nullptr) {
        return container->Resolve<IWorldStoryPlayer>()->PlayAsync(scenario, {}, std::move(interruption), true,
                                                                  {});
    }

    Ref<Container> container = New<Container>("Test");
    Ref<ui::StageLayers> layers;
    Ref<Scene> scene = New<Scene>();
    Ref<Account> account = New<Account>();
    Ref<Music> music = New<Music>();
};

TEST_F(StoryTest, SpeaksUntilThePlayerHasReadAll) {
    const auto story = Play("StoryTellerScenario/Tutorial/free_auto_popup_01.story");
    player.Wait(1);
    player.TakePicture("build/pictures/story_typing.png");
    EXPECT_TRUE(scene->isBlocked);
    player.WaitToSee("Next");
    player.TakePicture("build/pictures/story.png");
    EXPECT_TRUE(player.Sees("Well, Ann!"));
    player.Tap("Message");  // goes on
    player.Wait(0.2f);
    EXPECT_FALSE(player.Sees("Next"));
    player.Tap("Message");  // shows the rest
    player.Wait(0.1f);
    EXPECT_TRUE(player.Sees("Next"));
    // From here on no tap is needed: the remaining lines go by on their own, within the limit of 3
    // given to WaitFor.
    player.Tap("Auto");
    player.WaitFor(
        "the end", [&] { return story.IsCompleted(); }, 3);
    player.Wait(0.3f);
    EXPECT_FALSE(player.Sees("Message"));
    EXPECT_FALSE(scene->isBlocked);
    // A story read to its end leaves the camera alone, unlike the skipped and the failing ones
    // below.
    EXPECT_FALSE(scene->isCameraBack);
}

TEST_F(StoryTest, WaitsForWhatHappensInTheMiddle) {
    const CompletionSource<> seen;
    // The lambda holds a copy of seen, yet both share one state, so completing seen further down
    // also completes the task the story waits for.
    const auto story = Play("Samples/interruption.story", [seen] { return seen.Task(); });
    player.Tap("Fast");
    player.Wait(0.5f);
    // Even fast mode has to stop at the interruption, so the line after it must not show before
    // seen is completed.
    EXPECT_FALSE(player.Sees("So that was it."));
    EXPECT_EQ(music->current, "bgm_story");
    seen.TrySetResult();
    player.WaitFor("the end", [&] { return story.IsCompleted(); });
    EXPECT_EQ(music->current, "bgm_map");
}

TEST_F(StoryTest, PlaysAllThatAStageOffers) {
    const auto story = Play("StoryTellerScenario/Sample/stage.story");
    // The texts must be asked for in the order the scenario shows them. The extra 1.5 after a text
    // appears gives motions time to get going before the picture is taken.
    const auto see = [&](const char* text, const char* picture) {
        player.WaitToSee(text, 60);
        player.Wait(1.5f);
        player.TakePicture(std::string("build/pictures/story_") + picture + ".png");
    };
    see("Ahoy, Ann!", "actors");
    player.Tap("Auto");
    see("He dances", "dance");
    see("Under water", "wave");
    see("Ding.", "ruby");
    see("A chest!", "image");
    see("How shall we go on?", "choice");
    player.Tap("With a song!");
    see("the lantern swings", "song");
    player.Tap("Fast");  // until the story asks to be read
    player.WaitToSee("finds it in the log", 60);
    player.Tap("Log");
    player.Wait(1);
    player.TakePicture("build/pictures/story_log.png");
    EXPECT_TRUE(player.Sees("Again! Again!"));
    player.Tap("Close");
    player.Wait(1);
    // A tap on a line that is still being typed only shows its rest, so a second one may be needed
    // to go on.
    player.Tap("Message");
    player.Wait(.2f);
    player.Tap("Message");
    player.WaitFor("the end", [&] { return story.IsCompleted(); });
}

TEST_F(StoryTest, ShowsFilmsAndCanBeSkipped) {
    const auto story = Play("Samples/film.story");
    player.Wait(2);
    player.TakePicture("build/pictures/story_film.png");
    player.Tap("Settings");
    player.Wait(.2f);
    player.TakePicture("build/pictures/story_volumes.png");
    player.Tap("Close");
    player.Tap("Skip");
    player.Wait(.2f);
    player.TakePicture("build/pictures/story_skip.png");
    // Skipping asks first. Cancel has to leave the story running, and only OK ends it.
    player.Tap("Cancel");
    player.Wait(1);
    EXPECT_FALSE(story.IsCompleted());
    player.Tap("Skip");
    player.Tap("OK");
    player.WaitFor("the end", [&] { return story.IsCompleted(); });
    EXPECT_FALSE(scene->isBlocked);
    EXPECT_TRUE(scene->isCameraBack);
}

TEST_F(StoryTest, EndsWhenItCannotGoOn) {
    // A scenario that cannot be found ends quietly: Await returns and nothing is thrown.
    test::Await(Play("Samples/nothing.story"));
    test::Await(Play(""));
    const auto story = Play("Samples/interruption.story", []() -> Task<> {
        throw InvalidOperationException("broken");
        // Never reached, but it makes the lambda a coroutine, so the exception is kept in the
        // returned task instead of being thrown at the call.
        co_return;
    });
    player.Tap("Fast");
    EXPECT_THROW(test::Await(story), InvalidOperationException);
    // A failing story must clean up as well: camera back, input free, and the map's music playing.
    EXPECT_TRUE(scene->isCameraBack);
    EXPECT_FALSE(scene->isBlocked);
    EXPECT_EQ(music->current, "bgm_map");
}

}  // namespace
}  // namespace game::screens
