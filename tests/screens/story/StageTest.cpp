#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "assets/loader/ResourceLoader.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Animator.h"
#include "platform/log/Log.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/widget/Slider.h"
#include "screens/story/AdvResourcesAssetSource.h"
#include "screens/story/AdvWorldMapStoryInstaller.h"
#include "screens/story/MenuPresenter.h"
#include "script/story/StoryMotions.h"
#include "script/story/StoryRunner.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/widgets/Widget.h"
#include "world/story/StoryScene.h"

namespace game::screens {
namespace {

// A stage without a world around it.
struct StageTest : ui::IconStage {
    StageTest() {
        test::Await(Localization::InitializeLocalization({}));
        const auto installer = test::Await(ui::CreateWidget<AdvWorldMapStoryInstaller>(
            "Prefabs/StoryTeller/3DStoryTeller", MakePlace("Stage")));
        installer->Install(runner, {assets, nullptr, nullptr});
        stage = installer->GetSceneObject();
        Do(R"([chara_new id=otter src=Prefabs/StoryTeller/Actors/anchor_otter]
              [chara_new id=hare src=Prefabs/StoryTeller/Actors/moss_hare]
              [bg_new id=deck src=Art/bg_deck][bg_new id=cave src=Art/bg_cave][image_new id=key src=Art/key])");
    }
    void Do(std::string_view text) {
        runner->Story().AddScenario("story", text);
        test::Await(assets->Load(runner->Story().Assets(), {}));
        test::Await(runner->Run("story"));
        player.Wait(.05f);  // what has ended goes with its frame
    }
    // How opaque each thing is that stands there.
    std::vector<float> Seen(std::string_view place) const {
        std::vector<float> seen;
        for (const auto& thing : stage->FindDeep(place)->Children()) {
            if (!thing->IsActiveSelf()) continue;
            const auto group = thing->GetComponent<CanvasGroup>();
            seen.push_back(group ? group->Alpha() : thing->GetComponentInChildren<Graphic>()->Alpha());
        }
        return seen;
    }
    Ptr<SceneObject> Thing(std::string_view name) const {
        const auto found = stage->FindDeep(name);
        const auto body = found->Find("Body");
        return body ? body : found;
    }
    using Alphas = std::vector<float>;

    const Ref<script::StoryRunner> runner = New<script::StoryRunner>();
    const Ref<AdvResourcesAssetSource> assets = New<AdvResourcesAssetSource>();
    Ptr<SceneObject> stage;
};

TEST_F(StageTest, LettersComeAsFastAsThePlayerChoseInAnotherStory) {
    const auto open = [this](const Ref<script::StoryRunner>& reader) {
        const auto installer = test::Await(ui::CreateWidget<AdvWorldMapStoryInstaller>(
            "Prefabs/StoryTeller/3DStoryTeller", MakePlace("Another")));
        installer->Install(reader, {assets, nullptr, nullptr});
        return installer;
    };
    const auto speed = [](const Ptr<AdvWorldMapStoryInstaller>& installer) {
        return installer->Menu()
            ->GetSceneObject()
            ->FindDeep("Letters")
            ->Find("Slider")
            ->GetComponent<Slider>();
    };
    auto reader = New<script::StoryRunner>();
    const auto before = open(reader);
    const float fastest = speed(before)->Max();
    speed(before)->SetValue(fastest);
    reader = nullptr;  // a story ends before its stage is taken down
    Destroy(before->GetSceneObject());
    player.Wait(.05f);
    EXPECT_EQ(speed(open(runner))->Value(), fastest);
}

TEST_F(StageTest, ActorsFadeFromOnePlaceToAnother) {
    Do(":[chara_show id=otter x=0.5]");
    EXPECT_EQ(Seen("Actors"), Alphas({1}));
    Do("[chara_show id=otter x=-0.5 duration=1]");
    player.Wait(.5f);
    EXPECT_EQ(Seen("Actors").size(), 2);
    player.Wait(1);
    EXPECT_EQ(Seen("Actors"), Alphas({1}));
    Do("[chara_hide id=otter duration=1][wait duration=0.5]:[chara_show id=otter x=-0.5 y=1]");
    player.Wait(1);
    EXPECT_EQ(Seen("Actors"), Alphas({1}));  // he has stayed after all
    Do(":[chara_hide id=otter]:[chara_hide id=otter][chara_show id=nobody][chara_move id=otter]");
    EXPECT_EQ(Seen("Actors"), Alphas());
}

TEST_F(StageTest, ActorsStayTogetherOnAWideScreen) {
    const auto layers = RectangleOf(*stage->FindDeep("Layers"));
    EXPECT_EQ(layers->Size(), Vector2(1080, 1920));
    RectangleOf(*stage)->SetSize({2000, 1000});
    EXPECT_EQ(layers->Size(), Vector2(750, 1000));
}

TEST_F(StageTest, WhoSpeaksStandsInTheLight) {
    Do("[chara_show id=otter x=1 duration=0][chara_show id=hare duration=0]\n#otter\n:[wait duration=0.4]");
    const auto& actors = stage->FindDeep("Actors")->Children();
    const auto light = [](const Ref<SceneObject>& actor) {
        return actor->GetComponentInChildren<Image>()->GetColor().r;
    };
    EXPECT_FLOAT_EQ(light(actors.back()), 1);
    EXPECT_EQ(RectangleOf(*actors.back())->AnchorMin(), Vector2(1, 0));
    EXPECT_FLOAT_EQ(light(actors[actors.size() - 2]), .8f);
    Do("#hare highlight=otter,hare\n[wait duration=0.4]");
    EXPECT_FLOAT_EQ(light(actors[actors.size() - 2]), 1);
}

TEST_F(StageTest, MotionsAreSeen) {
    const auto moves = [&](const char* what, std::string_view command) {
        const auto transform = Thing(what)->GetTransform();
        Do(command);
        float moved = 0;
        for (int i = 0; i < 10; ++i) {
            player.Wait(.05f);
            moved += std::abs(transform->LocalPosition().x) + std::abs(transform->LocalRotation().z);
        }
        return moved > .01f;
    };
    Do("[chara_show id=otter duration=0][bg_show id=deck duration=0]Hello");
    stage->FindDeep("Actors")->Children().back()->SetName("Otter");
    EXPECT_FALSE(moves("Otter", ""));
    EXPECT_TRUE(moves("Otter", "[chara_shake id=otter]"));
    EXPECT_TRUE(moves("Otter", ":[chara_anim_play id=otter name=dance]"));
    EXPECT_FALSE(moves("Otter", ":[chara_anim_stop id=otter]"));
    EXPECT_TRUE(moves("Held", "[camera_shake]"));
    EXPECT_TRUE(moves("Rig", "[camera_move x=100 duration=0.3]"));
    EXPECT_TRUE(moves("Window", "[message_shake]"));
}

TEST_F(StageTest, TheLatestPlaceStays) {
    Do("[bg_show id=deck duration=0.3][bg_show id=cave duration=0.6][bg_show id=moon]");
    player.Wait(1);
    EXPECT_EQ(Seen("Places"), Alphas({1}));
    EXPECT_TRUE(stage->FindDeep("BG_cave"));
    Do(":[bg_hide]:[bg_hide]");
    EXPECT_EQ(Seen("Places"), Alphas());
    Do(":[bg_show id=deck][bg_show id=cave duration=0.6][wait duration=0.1]:[bg_hide]");
    EXPECT_EQ(Seen("Places"), Alphas()) << "also the one that wasn't covered yet";
}

TEST_F(StageTest, NothingHoldsUpAStoryThatIsNotSeen) {
    Do("[chara_show id=otter]:[chara_anim_play id=otter name=waltz]:[camera_anim_play name=waltz]");
    Do("Words that take much longer than the window stays.[wait duration=0.1]:[message_hide][w]");
}

TEST_F(StageTest, TheCamerasOfTheMapAndOfFightsShakeToo) {
    for (const auto* address : {"Prefabs/Camera/WorldMapCamera", "Prefabs/Camera/BattleCamera"}) {
        const auto camera = test::Await(assets::ResourceLoader::InstantiateAsset(address));
        const auto motions =
            camera->GetComponent<world::IWorldCameraPresenter>()->GetCameraMotionController();
        ASSERT_TRUE(motions) << address;
        player.Wait(.1f);
        const auto pose = [&] {
            const auto transform = motions->GetTransform();
            return std::pair(transform->LocalPosition(), transform->LocalEulerAngles());
        };
        const auto still = pose();
        const auto shaking = script::PlayStoryMotion(motions, "shake", true);
        player.Wait(.1f);
        EXPECT_NE(pose(), still) << address;
        test::Await(shaking);
        EXPECT_LT((pose().second - still.second).Magnitude(), 1e-3f) << address;
        DestroyNow(camera);
    }
}

TEST_F(StageTest, PicturesComeAndGo) {
    Do(":[image_show id=key x=1]:[image_show id=key x=1 duration=60]");  // it is there already
    EXPECT_EQ(Seen("Images"), Alphas({1}));
    Do("[image_show id=key x=-1 duration=1]");
    player.Wait(.5f);
    EXPECT_EQ(Seen("Images").size(), 2);
    Do("[wait duration=1]:[image_hide id=key]:[image_hide id=key]");
    EXPECT_EQ(Seen("Images"), Alphas());
}

// Motions, places, faces and pictures that a story names are there.
TEST_F(StageTest, EveryStoryPlaysWithoutAWarning) {
    std::vector<std::string> warnings;
    std::string address;
    const int listener = Log::AddListener([&](const LogEntry& entry) {
        if (entry.type != LogType::Log) warnings.push_back(address + ": " + entry.Text());
        return true;
    });
    runner->FastModeTimeScale = 100;
    runner->SetMode(script::StoryRunnerMode::Fast);
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/StoryTellerScenario")) {
        address = file.path().string();
        if (!address.ends_with(".story") || address.find("/Sample/") != std::string::npos) continue;
        std::ifstream file_text(file.path());
        const std::string text(std::istreambuf_iterator<char>(file_text), {});
        if (text.find("select_show") != text.npos) continue;  // a choice waits for its reader
        Do(text);
        platform::DeliverLogEntries();
    }
    Log::RemoveListener(listener);
    EXPECT_THAT(warnings, testing::IsEmpty());
}

TEST_F(StageTest, CoversFadeInTheirColour) {
    const auto cover = stage->FindDeep("Screen Cover")->GetComponent<Image>();
    Do("[set_fadecolor color=#ff0000][fadeout duration=1][wait duration=0.5]");
    EXPECT_EQ(cover->GetColor().WithAlpha(1), Color::Red);
    EXPECT_NEAR(cover->Alpha(), .5f, .1f);
    Do(":[fadein]");
    EXPECT_FALSE(cover->GetSceneObject()->IsActiveSelf());
}

}  // namespace
}  // namespace game::screens
