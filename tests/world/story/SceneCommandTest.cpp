#include <gmock/gmock.h>

#include "platform/draw/Sprite.h"
#include "platform/record/RecordType.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/Format.h"
#include "script/story/StoryPresenters.h"
#include "tests/support/Frames.h"
#include "tests/ui/ContentStage.h"
#include "ui/effects/EffectSequencePlayer.h"
#include "world/story/SceneCommands.h"
#include "world/story/StoryScene.h"

namespace game::world {
namespace {

using testing::ElementsAre;

// Writes down what stories ask of the scene, and completes it when the test says so.
struct Scene final : Object,
                     Implements<IWorldActor, IWorldActorPresenter, IWorldCameraPresenter, IWorldMapVisualizer,
                                IRZEffectPresenter, IInterruptFuncPresenter> {
    void Say(std::string text) { said.push_back(std::move(text)); }
    void Say(const char* what, const Vector3& at) {
        Say(Format("{0} {1:F0} {2:F0} {3:F0}", what, at.x, at.y, at.z));
    }
    void Wait(std::function<void()> done) {
        if (!isSlow) return done();
        waiting = std::move(done);
    }

    // Actor
    std::string ActorId() const override { return "cat"; }
    void SetPosition(const Vector3&) override {}
    Vector3 Position() const override { return {0, 5, 0}; }
    ui::EffectTarget EffectTarget() const override { return {}; }
    void SetRotation(const Vector3& rotation, float, Action done) override {
        Say("turn", rotation), Wait(done);
    }
    void PlayMotion(int32_t, Action done) override { Say("motion"), Wait(done); }
    void UpdateByFrame() override {}
    void Delete() override {}
    void StopMotionLoop() override {}
    void PlayMotionLoop(int32_t) override {}
    void LookAtCamera(float, Action done) override { Wait(done); }
    void SetMove(const Vector3& from, const Vector3& to, float, Action done) override {
        Say("from", from), Say("to", to), Wait(done);
    }
    void SetVisible(bool isVisible) override { Say(isVisible ? "seen" : "unseen"); }

    // Actors
    Ptr<IWorldActor> Get(const std::string& id) override {
        if (id == "cat") return this;
        return id == "pier" ? Ptr<IWorldActor>(pier) : nullptr;
    }
    void CreateNPC(const std::string& id, const std::string&, const Vector3& at,
                   std::function<void(Ptr<IWorldActor>)> done) override {
        Say(id.c_str(), at), Wait([done] { done(nullptr); });
    }
    void Delete(const std::string& id) override { Say("without " + id); }
    void Add(Ptr<IWorldActor>) override {}

    // Camera
    void Focus(const std::vector<Ptr<IWorldActor>>& actors, float, float, const Vector3&,
               std::function<void()> done, EasingType easing) override {
        Say(std::to_string(actors.size()) + std::string(EnumText(easing))), Wait(done);
    }
    void FocusToDefault(std::function<void()> done, EasingType) override { Wait(done); }
    Ptr<Animator> GetCameraMotionController() override { return nullptr; }

    // Map
    void SetActiveDungeon(const std::string&, const std::string&, bool) override {}
    void SetVisibleDungeons(bool, bool isWithoutMain) override {
        Say(isWithoutMain ? "dungeons" : "all dungeons");
    }
    void SetVisibleOtherShips(bool) override { Say("ships"); }
    void SetVisibleUserShip(bool) override { Say("ship"); }
    bool IsActiveDungeon(const std::string&) const override { return false; }
    void SetVisibleWorldMapUI(bool) override { Say("ui"); }
    void SetVisibleCloud(bool) override { Say("clouds"); }
    void SetVisibleLightpillar(bool) override { Say("pillars"); }
    void SetVisibleLotLandmarks(bool) override { Say("landmarks"); }

    // Effects
    Ptr<SceneObject> Root() const override { return root; }
    void Register(const std::string& path, Ptr<SceneObject>) override { Say("+" + path); }
    void Unregister(const std::string& path) override { Say("-" + path); }
    void RegisterEffect(const std::string&, AutoReleaseHandle) override {}
    void UnregisterEffect(const std::string&) override {}
    Ptr<ui::EffectSequencePlayer> GetEffectSequencePlayer(const std::string&) override { return nullptr; }

    void Interrupt(std::function<void()> onClose) override { Say("interrupt"), Wait(onClose); }

    Ref<PositionActor> pier = New<PositionActor>(Vector3{10, 0, 10}, "pier");
    Ptr<SceneObject> root;
    std::vector<std::string> said;
    std::function<void()> waiting;
    bool isSlow = false;
};

class SceneCommands : public ui::ContentStage {
protected:
    SceneCommands() {
        scene->root = SceneObject::Create("Effects");
        context->Bind<IWorldActorPresenter>(Ptr<Scene>(scene));
        context->Bind<IWorldCameraPresenter>(Ptr<Scene>(scene));
        context->Bind<IWorldMapVisualizer>(Ptr<Scene>(scene));
        context->Bind<IRZEffectPresenter>(Ptr<Scene>(scene));
        context->Bind<IInterruptFuncPresenter>(Ptr<Scene>(scene));
    }
    using Options = std::vector<std::pair<std::string, std::string>>;
    // As the player of stories makes it from a line of a scenario.
    Task<bool> Run(const std::string& word, const Options& options, bool isAwaited = false) {
        const auto* type = FindRecord(word + "Command");
        EXPECT_TRUE(type) << word;
        command = type->GetType().Create();
        void* record = command.Get();
        for (const auto& [name, text] : options) {
            const auto* field = type->Find(name);
            EXPECT_TRUE(field) << name;
            ReadText(*field->type, field->In(record), text);
        }
        if (const auto async = Cast<script::IAsyncCommand>(Ptr<Object>(command)))
            async->ProceedInSameFrame = !isAwaited;
        return Cast<script::ICommand>(Ptr<Object>(command))
            ->Execute(nullptr, Ptr<StoryContext>(context), script::StoryRunnerMode::Manual);
    }
    void Do(const std::string& word, const Options& options) { Run(word, options).Forget(); }
    std::vector<std::string> Said() { return std::exchange(scene->said, {}); }

    Ref<Scene> scene = New<Scene>();
    Ref<StoryContext> context = New<StoryContext>();
    Ref<Object> command;
};

TEST_F(SceneCommands, ActorsTurnBeforeTheyMoveFromPlaceToPlace) {
    Do("World_Actor_Move", {{"id", "cat"}, {"baseId", "pier"}});
    EXPECT_THAT(Said(), ElementsAre("turn 0 45 0", "from 10 0 10", "to 11 0 11"));
    Do("World_Actor_Move", {{"id", "cat"}, {"baseId", "pier"}, {"startx", "2"}, {"lookSpeed", "0"}});
    EXPECT_THAT(Said(), ElementsAre("from 12 0 10", "to 11 0 11"));
    Do("World_Actor_Move_To", {{"id", "cat"}, {"baseId", "pier"}, {"lookSpeed", "0"}});
    EXPECT_THAT(Said(), ElementsAre("from 0 5 0", "to 11 0 11"));
    Do("World_Actor_Look_At", {{"id", "cat"}, {"baseId", "pier"}});
    Do("World_Actor_Appear", {{"id", "pier"}, {"nid", "owl"}, {"y", "3"}});
    EXPECT_THAT(Said(), ElementsAre("turn 0 45 0", "owl 10 3 10"));
    EXPECT_EQ(scene->pier->Position(), (Vector3{10, 0, 10}));
}

TEST_F(SceneCommands, TheStoryWaitsOnlyWhereItsLineSaysSo) {
    scene->isSlow = true;
    EXPECT_TRUE(Run("World_Actor_Motion", {{"id", "cat"}, {"anim", "Wave"}}).IsCompleted());
    const auto motion = Run("World_Actor_Motion", {{"id", "cat"}, {"anim", "Wave"}}, true);
    EXPECT_FALSE(motion.IsCompleted());
    scene->waiting();
    EXPECT_FALSE(test::Await(motion)) << "the story goes on";
    const auto interrupt = Run("Interrupt_Action", {});
    EXPECT_FALSE(interrupt.IsCompleted());
    scene->waiting = nullptr;
    test::Await(interrupt);  // whoever had to answer has gone
}

TEST_F(SceneCommands, NothingHoldsAStoryThatNamesWhatIsNotThere) {
    for (const auto& [word, options] : std::vector<std::pair<std::string, Options>>{
             {"World_Actor_Motion", {{"id", "ghost"}}},
             {"World_Actor_Rotation", {{"id", "ghost"}}},
             {"World_Actor_Look_At", {{"id", "cat"}, {"baseId", "ghost"}}},
             {"World_Actor_Look_At_Camera", {{"id", "ghost"}}},
             {"World_Camera", {{"ids", "ghost"}}},
             {"Play_Effect", {{"id", "ghost"}}},
             {"Play_Ui_Effect", {{"path", "Effects/lost"}}},
             {"Start_Ui_Effect_Loop", {{"path", "Effects/lost"}}},
             {"Image_Load", {{"id", "a"}, {"src", "Art/lost"}}},
             {"Start_Post_Effect_Loop", {{"path", "lost"}}}}) {
        EXPECT_FALSE(test::Await(Run(word, options, true))) << word;
    }
    EXPECT_THAT(Said(), ElementsAre());
    context = New<StoryContext>();
    for (const auto* word :
         {"World_Visible", "World_Camera_To_Default", "Interrupt_Action", "Stop_Ui_Effect_Loop"})
        EXPECT_TRUE(Run(word, {}, true).IsCompleted()) << word;
}

TEST_F(SceneCommands, ListsOfActorsAreReadAsTheyAreWritten) {
    Do("World_Actor_Visible", {{"ids", "cat, cat"}, {"isVisible", "false"}});
    EXPECT_THAT(Said(), ElementsAre("unseen")) << "blanks count";
    Do("World_Camera", {{"ids", "cat, pier ,ghost"}, {"ease", "Sideways"}});
    Do("World_Camera", {{"ids", "cat"}, {"ease", "EaseInSine"}});
    EXPECT_THAT(Said(), ElementsAre("2EaseInOutQuad", "1EaseInSine"));
    Do("World_Visible", {});
    EXPECT_THAT(Said(), ElementsAre("dungeons", "ships", "ship", "ui", "clouds", "pillars", "landmarks"));
}

TEST_F(SceneCommands, AStoryThatIsBrokenOffLeavesNothingOnTheMap) {
    scene->isSlow = true;
    Do("World_Actor_Appear", {{"id", "pier"}, {"nid", "owl"}});
    Do("World_Actor_Visible", {{"ids", "cat"}, {"isVisible", "false"}});
    Do("World_Actor_Move", {{"id", "cat"}, {"baseId", "pier"}});
    const auto turned = std::exchange(scene->waiting, nullptr);
    Said();
    context->UndoAll();
    EXPECT_THAT(Said(), ElementsAre("without owl", "from 0 5 0", "to 0 5 0", "seen"));
    turned();
    FrameLoop::RunFrames(2);
    EXPECT_THAT(Said(), ElementsAre()) << "he doesn't go after all";
}

struct Pictures final : Object, Implements<script::IImagePresenter> {
    struct Frame final : Object, Implements<script::IImageContainer> {};
    void RegisterNewImage(const std::string&, const std::string&) override {}
    Task<> ShowImage(std::string, Vector2, float) override { return {}; }
    Task<> HideImage(std::string, float) override { return {}; }
    Task<> MoveImage(std::string, Vector2, float) override { return {}; }
    void RegisterNewImage(const std::string&, Ref<Sprite> image, std::function<void()> done) override {
        shown = Ptr<Sprite>(image);
        done();
    }
    Ptr<script::IImageContainer> GetImageContainer(const std::string&) override { return frame; }
    Ref<Frame> frame = New<Frame>();
    Ptr<Sprite> shown;
};

TEST_F(SceneCommands, AnImageStaysLoadedAsLongAsItsFrame) {
    Write("Art/letter.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8" viewBox="0 0 8 8">
        <circle cx="4" cy="4" r="4" fill="#ff0000"/></svg>)");
    const auto pictures = New<Pictures>();
    context->Bind<script::IImagePresenter>(Ptr<Pictures>(pictures));
    test::Await(Run("Image_Load", {{"id", "letter"}, {"src", "Art/letter"}}));
    FrameLoop::RunFrames(5);
    EXPECT_TRUE(pictures->shown);
    pictures->frame->OnDestroyAction();
    FrameLoop::RunFrames(5);
    EXPECT_FALSE(pictures->shown);
}

TEST_F(SceneCommands, AnEffectOnTheScreenGoesByItself) {
    Write("Effects/flash.json", "{}");
    EXPECT_TRUE(Run("Play_Ui_Effect", {{"path", "Effects/flash"}, {"time", "0.5"}}).IsCompleted());
    ASSERT_TRUE(test::RunFramesUntil([&] { return scene->root->ChildCount() == 1; }));
    ASSERT_TRUE(test::RunFramesUntil([&] { return scene->root->ChildCount() == 0; }));
    test::Await(Run("Start_Ui_Effect_Loop", {{"path", "Effects/flash"}}, true));
    Do("Stop_Ui_Effect_Loop", {{"path", "Effects/flash"}});
    EXPECT_THAT(Said(), ElementsAre("+Effects/flash", "-Effects/flash"));
    EXPECT_EQ(scene->root->ChildCount(), 1);
}

}  // namespace
}  // namespace game::world
