#include <gtest/gtest.h>

#include "framework/scenes/BackButton.h"
#include "framework/scenes/EnterSection.h"
#include "platform/container/Container.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "tests/framework/scenes/TestRoot.h"

namespace game {
namespace {

std::string s_log;
std::string Taken() { return std::exchange(s_log, {}); }

// Notes every step, and can fail, wait or be cancelled at one of them.
class Recording : public SceneBase {
public:
    static inline std::string failAt;
    static inline std::string cancelAt;
    static inline int frames = 0;

protected:
    virtual std::string Short() const { return std::string(GetType().Name()); }
    Task<> Step(std::string step) {
        s_log += Short() + "." + step + " ";
        if (frames > 0) co_await wait::Frames(frames);
        if (failAt == Short() + "." + step) throw InvalidOperationException("at " + step);
        if (cancelAt == Short() + "." + step) throw OperationCanceledException("at " + step);
    }
    Task<> StartScene() override { return Step("start"); }
    Task<> PauseScene() override { return Step("pause"); }
    Task<> ResumeScene() override { return Step("resume"); }
    Task<> DestroyScene(DestroySceneType type) override {
        return Step(type == DestroySceneType::Normal ? "destroy" : "destroyed");
    }
    void UpdateScene() override {
        SceneBase::UpdateScene();
        s_log += Short() + ".update ";
    }
    Task<> EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus,
                             SceneArgument resultParam) override {
        const auto* result = std::any_cast<int>(&resultParam);
        s_log += Short() + ".told(" + EnumText(endStatus) + (result ? std::to_string(*result) : "") + ") ";
        return {};
    }
    void OnNotification(SceneNotificationType type, const SceneArguments&) override {
        if (type == SceneNotificationType::Custom) s_log += Short() + ".custom ";
    }
};

class Curtain : public Component, public Implements<ISceneTransition> {
public:
    void OnTransition_Create(SceneBase&) override { s_log += "curtain.create "; }
    Task<> OnTransition_Begin(Ptr<SceneBase>) override { return Note("begin"); }
    Task<> OnTransition_PreDestoryScene(Ptr<SceneBase>) override { return Note("predestroy"); }
    Task<> OnTransition_PostEndNotification(Ptr<SceneBase>) override { return Note("postend"); }
    Task<> OnTransition_End(Ptr<SceneBase>) override {
        co_await Note("end");
        if (endFrames > 0) co_await wait::Frames(endFrames);
    }
    void OnTransition_Destroy(SceneBase&) override {
        s_log += "curtain.destroy ";
        Destroy(GetSceneObject());
    }
    static inline int endFrames = 0;

private:
    static Task<> Note(const char* step) {
        s_log += std::string("curtain.") + step + " ";
        co_return;
    }
};

class Root : public TestRoot<Recording> {};
struct IPage {
    virtual ~IPage() = default;
};
class Boot : public Recording {};
class Home : public Implements<Recording, IPage> {};
class Tab : public Recording {};
class Other : public Recording {
protected:
    SceneIgnorePauseType IgnorePauseType() const override { return SceneIgnorePauseType::IgnorePauseAll; }
};
const SceneType<Root> s_root;
const SceneType<Boot> s_boot;
const SceneType<Home> s_home;
const SceneType<Tab> s_tab;
const SceneType<Other> s_other;
const ComponentType<Curtain> s_curtain;

class TestSceneManager : public BaseSceneManager<TestSceneManager> {};

class BackButton : public Object, public Implements<IBackButton> {
public:
    void SetBackButtonEnabled(bool enabled) override { disabled += enabled ? -1 : 1; }
    int disabled = 0;
};

class SceneTreeTest : public testing::Test {
protected:
    void SetUp() override {
        Recording::failAt = Recording::cancelAt = {};
        Recording::frames = 0;
        ServiceLocator<IBackButton>::Bind(_backButton);
        SetUnobservedFailureHandler([this](std::exception_ptr e) { failures.push_back(MessageOf(e)); });
        Await(Manager().EntryBootScene<game::Root, Boot, Curtain>());
    }
    void TearDown() override {
        TestSceneManager::Destroy();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        SetUnobservedFailureHandler(nullptr);
        ServiceLocator<IBackButton>::Unbind();
        EXPECT_EQ(_backButton->disabled, 0) << "every hold is given back";
    }
    static TestSceneManager& Manager() { return *TestSceneManager::GetInstance(); }
    static SceneBase& Root() { return *Manager().RootScene(); }
    template <class T>
    static T Await(Task<T> task) {
        for (int i = 0; i < 50 && !task.IsCompleted(); ++i) FrameLoop::RunFrame(0.01f);
        return task.GetResult();
    }
    std::vector<std::string> failures;
    Ref<BackButton> _backButton = New<BackButton>();
};

TEST_F(SceneTreeTest, StartsUnderTheRootTransitionWhichTheBootSceneHolds) {
    EXPECT_EQ(Taken(), "Root.start curtain.create curtain.begin Boot.start ");
    const auto boot = Root().GetSubScene<Boot>();
    EXPECT_TRUE(boot->IsRuning());
    EXPECT_TRUE(boot->CurrentTransition());
    EXPECT_EQ(boot->GetSceneObject()->Parent()->Name(), "Root");
    EXPECT_EQ(boot->GetContainer()->Resolve<Boot>(), boot);
    EXPECT_FALSE(Await(Root().EntrySubScene<Boot>())) << "one of a kind";

    Taken();
    Await(Root().ChangeSubScene<Home>(
        DescribedType<Curtain>(), boot,
        EntrySubSceneParam(EntrySceneFlag::TakeOverTransition | EntrySceneFlag::AutoEndTransition)));
    EXPECT_EQ(Taken(),
              "curtain.create curtain.begin "                                   // of the change
              "curtain.begin curtain.predestroy Boot.destroy Root.told(Exit) "  // the boot scene's own
              "curtain.postend curtain.end curtain.destroy "
              "Home.start curtain.end curtain.destroy ");
    const auto home = Root().GetSubScene<Home>();
    EXPECT_FALSE(home->CurrentTransition());
    EXPECT_EQ(home->GetContainer()->Resolve<IPage>(), home);
}

TEST_F(SceneTreeTest, EndsDepthFirstAndTellsEachParent) {
    const auto home = Await(Root().EntrySubScene<Home>());
    const auto tab = Await(home->EntrySubScene<Tab>());
    Taken();
    Await(home->Exit(7, Cast<ISceneTransition>(SceneObject::Create("curtain")->AddComponent<Curtain>())));
    EXPECT_EQ(
        Taken(),
        "curtain.begin Tab.destroy Home.told(RemoveParent) curtain.predestroy Home.destroy Root.told(Exit7) "
        "curtain.postend curtain.end curtain.destroy ");
    FrameLoop::RunFrame(0.01f);
    EXPECT_FALSE(home);
    EXPECT_FALSE(tab);
    EXPECT_FALSE(Root().GetSubScene<Home>());
}

TEST_F(SceneTreeTest, PausesStopWhatTheirKindSays) {
    const auto home = Await(Root().EntrySubScene<Home>());
    Await(home->EntrySubScene<Tab>());
    Await(home->EntrySubScene<Other>());
    const auto updates = [&] {
        Taken();
        Manager().UpdateRootScene();
        return Taken();
    };
    EXPECT_EQ(updates(), "Root.update Boot.update Home.update Tab.update Other.update ");
    Await(home->Pause());
    EXPECT_EQ(updates(), "Root.update Boot.update Tab.update Other.update ");
    EXPECT_FALSE(Await(home->ResumeAll()));
    Await(home->PauseAll());
    EXPECT_EQ(updates(), "Root.update Boot.update Other.update ");
    Await(home->ResumeAll());
    {
        const auto first = Manager().AutoReleasePauseScene();
        const auto second = Manager().AutoReleasePauseScene();
        FrameLoop::RunFrame(0.01f);
        first->Dispose();
        EXPECT_EQ(updates(), "Other.update ");
        EXPECT_TRUE(Manager().IsPauseScene());
    }
    FrameLoop::RunFrame(0.01f);
    EXPECT_EQ(updates(), "Root.update Boot.update Home.update Tab.update Other.update ");
    Manager().RootInterface()->NotificationScene(SceneNotificationType::Custom, {});
    EXPECT_EQ(Taken(), "Root.custom Boot.custom Home.custom Tab.custom Other.custom ");
}

TEST_F(SceneTreeTest, ASceneDestroyedFromOutsideEndsWithoutTellingItsParent) {
    const auto home = Await(Root().EntrySubScene<Home>());
    Await(home->EntrySubScene<Tab>());
    Taken();
    DestroyNow(home->GetSceneObject());
    EXPECT_EQ(Taken(), "Tab.destroyed Home.destroyed ");
    EXPECT_EQ(home.Get() ? home->ResultEndStatus() : EndStatus::Destroy, EndStatus::Destroy);
    EXPECT_FALSE(Root().GetSubScene<Home>());
}

TEST_F(SceneTreeTest, AnEngineSceneLivesAsLongAsItsSceneAlsoWhenThatIsLeftWhileItLoads) {
    class Stage : public Recording {
    protected:
        std::string LoadSceneName() const override { return "Scenes/Stage"; }
    };
    const SceneType<Stage> type;
    EngineScene::AddBuilder([](const std::string& name, EngineScene&) { return name == "Scenes/Stage"; });
    const auto stage = Await(Root().EntrySubScene<Stage>());
    EXPECT_EQ(EngineScene::Active()->ShortName(), "Stage");
    Await(stage->Exit());
    EXPECT_FALSE(EngineScene::FindByName("Stage"));

    const auto entry = Root().EntrySubScene<Stage>();
    DestroyNow(Root().GetSubScene<Stage>()->GetSceneObject());
    FrameLoop::RunFrames(5, 0.01f);
    EXPECT_TRUE(entry.IsCanceled());
    EXPECT_FALSE(EngineScene::FindByName("Stage"));
    EXPECT_TRUE(failures.empty());
}

TEST_F(SceneTreeTest, ATransitionEndsOnceAlsoWhenItOutlivesItsScene) {
    const auto home = Await(Root().EntrySubScene<Home>());
    Taken();
    Curtain::endFrames = 3;
    Await(home->Exit(1, Cast<ISceneTransition>(SceneObject::Create("curtain")->AddComponent<Curtain>())));
    Curtain::endFrames = 0;
    EXPECT_FALSE(home);
    EXPECT_EQ(Taken(),
              "curtain.begin curtain.predestroy Home.destroy Root.told(Exit1) curtain.postend curtain.end "
              "curtain.destroy ");
}

TEST_F(SceneTreeTest, ATransitionThatCouldNotBeMadeLeavesNothingOnTheScreen) {
    class Refusing : public Recording {
    protected:
        Task<> OnCreateTransition(Ptr<ISceneTransition>) override { throw InvalidOperationException("no"); }
    };
    const SceneType<Refusing> type;
    const auto refusing = Await(Root().EntrySubScene<Refusing>());
    refusing->SetCurrentTransition(
        Cast<ISceneTransition>(SceneObject::Create("old curtain")->AddComponent<Curtain>()));
    Taken();
    EXPECT_THROW(Await(refusing->ChangeSubScene<Tab>(DescribedType<Curtain>(), nullptr)),
                 InvalidOperationException);
    EXPECT_EQ(Taken(), "curtain.create curtain.destroy curtain.destroy ");
}

TEST_F(SceneTreeTest, ATransitionThatWasTakenOverGoesWhenAnotherOneComes) {
    const auto old = SceneObject::Create("old curtain");
    const auto home =
        Await(Root().EntrySubScene<Home>(std::nullopt, Cast<ISceneTransition>(old->AddComponent<Curtain>())));
    Await(home->ChangeSubScene<Tab>(DescribedType<Curtain>(), nullptr));
    FrameLoop::RunFrame(0.01f);
    EXPECT_FALSE(FindSceneObject("old curtain"));
}

TEST_F(SceneTreeTest, AFailureOrCancellationInAnyStepLocksNothing) {
    for (const char* step :
         {"Home.start", "Tab.start", "Tab.destroy", "Home.destroy", "Home.pause", "Home.resume"}) {
        for (const bool cancels : {false, true}) {
            Recording::frames = 1;
            (cancels ? Recording::cancelAt : Recording::failAt) = step;
            static auto run = [](Ptr<SceneBase> root) -> Task<> {
                const auto home = co_await root->ChangeSubScene<Home>(DescribedType<Curtain>(), nullptr);
                co_await home->EntrySubScene<Tab>();
                co_await home->PauseAll();
                co_await home->ResumeAll();
                co_await home->Exit(DescribedType<Curtain>());
            };
            auto task = run(&Root());
            for (int i = 0; i < 100 && !task.IsCompleted(); ++i) FrameLoop::RunFrame(0.01f);
            ASSERT_TRUE(task.IsCompleted()) << step;
            EXPECT_EQ(MessageOf(wait::Outcome(task).GetResult()),
                      "at " + std::string(step).substr(std::string(step).find('.') + 1))
                << step;
            EXPECT_EQ(_backButton->disabled, 0) << step;
            EXPECT_FALSE(FindSceneObject("curtain") && Root().CurrentTransition()) << step;

            Recording::failAt = Recording::cancelAt = {};
            Recording::frames = 0;
            if (const auto home = Root().GetSubScene<Home>()) DestroyNow(home->GetSceneObject());
            FrameLoop::RunFrames(3, 0.01f);
        }
    }
}

TEST_F(SceneTreeTest, ARestartEndsEverythingAndBeginsAnew) {
    Await(Root().EntrySubScene<Home>());
    const auto pause = Manager().AutoReleasePauseScene();
    Taken();
    Await(Manager().DestroyRootScene());
    EXPECT_EQ(Taken(),
              "curtain.destroy Boot.destroy Root.told(RemoveParent) Home.destroy "
              "Root.told(RemoveParent) Root.destroy ");
    EXPECT_FALSE(Manager().RootInterface());
    Manager().UpdateRootScene();
    EXPECT_FALSE(Await(Manager().EntrySubScene(DescribedType<Home>())));
    GlobalTask::CancelTask();
    FrameLoop::RunFrames(30, 0.01f);
    GlobalTask::ResetTask();
    Await(Manager().EntryBootScene<game::Root, Boot, Curtain>());
    EXPECT_EQ(Taken(), "Root.start curtain.create curtain.begin Boot.start ");
}

TEST_F(SceneTreeTest, ATreeThatFailsToEndLeavesNothingBesideTheNext) {
    Await(Root().EntrySubScene<Home>());
    Recording::failAt = "Home.destroy";
    EXPECT_THROW(Await(Manager().DestroyRootScene()), InvalidOperationException);
    Recording::failAt = {};
    Await(Manager().CreateRootScene(DescribedType<game::Root>()));
    FrameLoop::RunFrame(0.01f);
    EXPECT_EQ(FindSceneObject("/Scenes")->ChildCount(), 1u);
    EXPECT_FALSE(FindSceneObject("Home"));
}

TEST(EnterSection, AsksOnceAndAnswersAll) {
    EnterSection<int> section;
    int asked = 0;
    CompletionSource<int> answer;
    const auto ask = [&]() -> Task<int> {
        ++asked;
        co_return co_await answer.Task();
    };
    auto first = section.Enter(ask, 5);
    auto second = section.Enter(ask);
    answer.TrySetResult(3);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(first.GetResult() + second.GetResult(), 6);
    EXPECT_EQ(asked, 1);

    answer = {};
    auto failing = section.Enter(ask, 5);
    auto waiting = section.Enter(ask, 9);
    answer.TrySetException(std::make_exception_ptr(InvalidOperationException("no dialog")));
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(failing.IsFaulted());
    EXPECT_EQ(waiting.GetResult(), 5) << "the default of the one who asked";
    EXPECT_THROW(failing.GetResult(), InvalidOperationException);
}

}  // namespace
}  // namespace game
