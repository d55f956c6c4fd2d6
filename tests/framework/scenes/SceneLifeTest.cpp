/*
 * Runs a tree of scenes frame by frame and writes each callback into one string, with a running
 * number for each call. Begin clears the record and chooses which number is struck by a Mishap;
 * Noted counts, and Pass and PassFrame strike. Live leads the tree through its life, Restart ends
 * it, and WhatIsLeft then looks for scenes, transitions and locks that remain. The record and the
 * counters are globals, so a run has to end before the next Begin.
 */
#include <gtest/gtest.h>

#include <random>

#include "framework/scenes/BackButton.h"
#include "platform/template/Template.h"
#include "tests/framework/scenes/TestRoot.h"
#include "tests/support/Seeds.h"

// A whole life of a scene tree, three deep below its root, call by call; then the same life with a mishap in
// each of those calls.
namespace game {
namespace {

using Mishap = void (*)(const Ptr<SceneBase>& scene);

std::string s_calls;
int s_callCount = 0;
// Calls are numbered from 1, so -1 can mean each of them and 0 means none.
constexpr int c_always = -1;
int s_mishapAt = 0;  // the number of a call
Mishap s_mishap = nullptr;
std::string s_mishapCall;

// Returns the number of this call, so that the caller can ask later whether it is the one to
// strike. The name of the struck call is kept for the failure message.
int Noted(const std::string& call) {
    s_calls += call + " ";
    if (++s_callCount == s_mishapAt) s_mishapCall = call;
    return s_callCount;
}
bool IsMishap(int number) { return s_mishapAt == number || s_mishapAt == c_always; }
// Strikes at once, inside the callback, so an exception from the mishap goes straight into the
// code that called the scene.
void Pass(const std::string& call, const Ptr<SceneBase>& scene) {
    if (IsMishap(Noted(call))) s_mishap(scene);
}
// Takes a frame, so that scenes that end together meet each other.
Task<> PassFrame(std::string call, Ptr<SceneBase> scene) {
    // The number is taken before the wait, because other calls may be noted during that frame.
    // Comparing the counter afterwards could strike the wrong call or miss it.
    const int number = Noted(call);
    co_await wait::Frames(1);
    if (IsMishap(number)) s_mishap(scene);
}

// Counts what is left in memory.
template <class T>
struct Counted {
    Counted() { ++count; }
    ~Counted() { --count; }
    // There is one counter for each T, so scenes and transitions are counted apart.
    static inline int count = 0;
};

// Scene that notes each step of its life under the name of its real type. The derived scenes
// therefore need to override only what they do differently.
class Living : public SceneBase, Counted<Living> {
public:
    using Counted<Living>::count;
    // Updates come with each frame, so they are noted only while this is set. Otherwise the record
    // would depend on how many frames the other steps take.
    static inline bool isUpdateNoted = false;
    static inline bool isTrapping = false;

protected:
    bool IsEnableSceneTrapException() const override { return isTrapping; }
    std::string Named(const char* call) const { return std::string(GetType().Name()) + "." + call; }

    Task<> StartScene() override { return PassFrame(Named("Start"), this); }
    Task<> PauseScene() override { return PassFrame(Named("Pause"), this); }
    Task<> ResumeScene() override { return PassFrame(Named("Resume"), this); }
    Task<> DestroyScene(DestroySceneType type) override {
        return PassFrame(Named(type == DestroySceneType::Normal ? "Destroy" : "Destroyed"), this);
    }
    void UpdateScene() override {
        SceneBase::UpdateScene();
        if (isUpdateNoted) Pass(Named("Update"), this);
    }
    void LateUpdateScene() override {
        if (isUpdateNoted) Pass(Named("LateUpdate"), this);
    }
    void OnNotification(SceneNotificationType type, const SceneArguments&) override {
        // The value of the type is the index, so the names must stand in the order of the
        // enumeration.
        constexpr const char* c_names[] = {"PrePause",    "PostPause",    "PreResume",    "PostResume",
                                           "PrePauseAll", "PostPauseAll", "PreResumeAll", "PostResumeAll"};
        Pass(Named(c_names[static_cast<int>(type)]), this);
    }
    Task<> OnCreateTransition(Ptr<ISceneTransition>) override { return PassFrame(Named("Covers"), this); }
    Task<> OnCreateSubScene(Ptr<SceneBase> subScene) override {
        return PassFrame(Named("Makes") + "(" + std::string(subScene->GetType().Name()) + ")", this);
    }
    Task<> EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus, SceneArgument result) override {
        // The pointer form gives null for an empty result or one of another type, and the text
        // then has no number. Leaving World with 7 gives "World Exit 7".
        const auto* number = std::any_cast<int>(&result);
        return PassFrame(Named("Told") + "(" + std::string(endScene->GetType().Name()) + " " +
                             EnumText(endStatus) + (number ? " " + std::to_string(*number) : "") + ")",
                         this);
    }
};

// Transition that notes its calls and the scene each of them is for. It is used for each
// transition in these tests, so only the object's name tells one from another in the record.
class Fade : public Component, public Implements<ISceneTransition>, Counted<Fade> {
public:
    using Counted<Fade>::count;

    void OnTransition_Create(SceneBase& scene) override {
        // The name is stored here because the later calls, among them the one that destroys the
        // object, still need it for the record.
        _name = Name();
        Pass(Named("Create", &scene), &scene);
    }
    Task<> OnTransition_Begin(Ptr<SceneBase> s) override { return PassFrame(Named("Begin", s), s); }
    Task<> OnTransition_PreRemoveSubScene(Ptr<SceneBase> s) override { return Told("PreRemove", s); }
    Task<> OnTransition_PostRemoveSubScene(Ptr<SceneBase> s) override { return Told("PostRemove", s); }
    Task<> OnTransition_PreDestoryScene(Ptr<SceneBase> s) override { return Told("PreDestroy", s); }
    Task<> OnTransition_PostDestoryScene(Ptr<SceneBase> s) override { return Told("PostDestroy", s); }
    Task<> OnTransition_PreUnloadScene(Ptr<SceneBase> s) override { return Told("PreUnload", s); }
    Task<> OnTransition_PostUnloadScene(Ptr<SceneBase> s) override { return Told("PostUnload", s); }
    Task<> OnTransition_PreEndNotification(Ptr<SceneBase> s) override { return Told("PreEnd", s); }
    Task<> OnTransition_PostEndNotification(Ptr<SceneBase> s) override { return Told("PostEnd", s); }
    Task<> OnTransition_End(Ptr<SceneBase> s) override { return PassFrame(Named("End", s), s); }
    void OnTransition_Destroy(SceneBase& scene) override {
        // The object is given up before the call is noted. A mishap that throws there can then not
        // leave the transition behind.
        Destroy(GetSceneObject());
        Pass(Named("Destroy", &scene), &scene);
    }

private:
    std::string Named(const char* call, const Ptr<SceneBase>& scene) const {
        return _name + "." + call + "(" + std::string(scene->GetType().Name()) + ")";
    }
    Task<> Told(const char* call, const Ptr<SceneBase>& scene) {
        return PassFrame(Named(call, scene), scene);
    }

    std::string _name;
};

class Top : public TestRoot<Living> {};
class Gate : public Living {};
class World : public Living {
protected:
    // World alone has an engine scene of its own. The prefix is the one that the builder in SetUp
    // accepts.
    std::string LoadSceneName() const override { return "Scenes/World"; }
    Task<Ptr<EngineScene>> LoadEngineScene(std::string name, bool single) override {
        co_await PassFrame(Named("Load"), this);
        co_return co_await SceneBase::LoadEngineScene(name, single);
    }
    Task<> UnloadEngineScene() override {
        // A mishap that throws here skips the unloading below. The engine scene still has to be
        // gone when WhatIsLeft looks for "World".
        co_await PassFrame(Named("Unload"), this);
        co_await SceneBase::UnloadEngineScene();
    }
};
class Town : public Living {};
class Shop : public Living {};
class Inn : public Living {
protected:
    // Inn is told about a pause of the whole tree like the others, but goes on updating. That is
    // why Inn.Update appears in both chapters about pausing all.
    SceneIgnorePauseType IgnorePauseType() const override { return SceneIgnorePauseType::IgnorePauseAll; }
};
class Harbor : public Living {};

const SceneType<Top> s_top;
const SceneType<Gate> s_gate;
const SceneType<World> s_world;
const SceneType<Town> s_town;
const SceneType<Shop> s_shop;
const SceneType<Inn> s_inn;
const SceneType<Harbor> s_harbor;
const ComponentType<Fade> s_fade;

class LifeManager : public BaseSceneManager<LifeManager> {
public:
    // Restart raises this same event, so the next GetInstance starts with a new manager.
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }
};

class CountingBackButton : public Object, public Implements<IBackButton> {
public:
    // Keeps a balance: 0 means that the button was enabled as often as disabled. A scene that
    // fails while it locks the button would leave 1.
    void SetBackButtonEnabled(bool enabled) override { disabled += enabled ? -1 : 1; }
    int disabled = 0;
};

// Lets the updates of one frame into the record. Both switches happen at the same point of two
// successive frames, so each scene that runs is noted once for Update and once for LateUpdate.
Task<> UpdatedOnce() {
    co_await wait::Frames(1);
    Living::isUpdateNoted = true;
    co_await wait::Frames(1);
    Living::isUpdateNoted = false;
}

// Builds Town with Shop and Inn below it. A transition, if given, is used for the entry of Town
// only.
Task<Ptr<Town>> EnterTown(Ptr<SceneBase> parent, Ptr<ISceneTransition> transition = nullptr) {
    const auto town = co_await parent->EntrySubScene<Town>(std::nullopt, transition);
    co_await town->EntrySubScene<Shop>();
    co_await town->EntrySubScene<Inn>();
    co_return town;
}

Task<> Live() {
    // Headings go into the text without being counted, so no mishap can strike them.
    const auto chapter = [](const char* name) { s_calls += std::string("\n") + name + ": "; };
    const auto& fade = DescribedType<Fade>();
    const auto manager = LifeManager::GetInstance();

    chapter("boot");
    const auto gate = co_await manager->EntryBootScene<Top, Gate, Fade>();
    const auto top = manager->RootScene();
    chapter("change");
    // Gate is replaced by World while the new transition covers the change. The callback notes its
    // call with a null scene, so a mishap must be able to take null.
    const auto world = co_await top->ChangeSubScene<World>(
        fade, gate,
        EntrySubSceneParam(EntrySceneFlag::TakeOverTransition | EntrySceneFlag::AutoEndTransition), "Fade",
        [] { Pass("entered", nullptr); });
    chapter("enter");
    const auto town = co_await EnterTown(world);

    chapter("pause");
    co_await town->Pause();
    co_await UpdatedOnce();
    co_await town->Resume();
    chapter("pause all");
    co_await town->PauseAll();
    co_await UpdatedOnce();
    co_await town->ResumeAll();
    chapter("pause the game");
    {
        // The pause lasts as long as this handle. Neither taking nor releasing it can be awaited,
        // so fixed numbers of frames give the scenes time to finish pausing and resuming before
        // updates are noted.
        const auto pause = manager->AutoReleasePauseScene();
        co_await wait::Frames(2);
        co_await UpdatedOnce();
    }
    co_await wait::Frames(3);
    co_await UpdatedOnce();

    chapter("change under a given transition");
    const auto factory = Cast<ISceneTransitionFactory>(top);
    // Here the caller makes the transition and hands it over. In the record "entered" comes before
    // its End and Destroy, whereas in the change above it comes after them.
    co_await world->ChangeSubScene<Harbor>(town, std::nullopt,
                                           co_await factory->CreateTransition(fade, top, "Given"),
                                           [] { Pass("entered", nullptr); });
    chapter("exit");
    // The 7 is the result that Top is told. Harbor is still below World and has to end first.
    co_await world->Exit(fade, "Curtain", 7);
    chapter("enter with a transition");
    // Nothing ends this transition here. It is still up when the restart begins, and its Destroy
    // is the first call noted there.
    co_await EnterTown(top, co_await top->CreateTransition(fade, "Late"));
}

Task<> Restart() {
    s_calls += "\nrestart: ";
    // The failure is held back, so that the steps below run in any case, and is thrown again at
    // the end.
    const auto failure = co_await wait::Outcome(LifeManager::GetInstance()->DestroyRootScene());
    GlobalTask::CancelTask();
    // Cancelled work needs frames to unwind. The reset must wait for it, since afterwards new work
    // can start again.
    co_await wait::Frames(30);
    GlobalTask::ResetTask();
    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    co_await EngineScene::Load("Scenes/Bootstrap");  // in the place of all others
    if (failure) std::rethrow_exception(failure);
}

class SceneLife : public testing::Test {
protected:
    void SetUp() override {
        // Waits depend on the time passed to RunFrame and not on the clock, so a run is the same
        // on a slow machine.
        Time::UseVirtualTime(true);
        ServiceLocator<IBackButton>::Bind(_backButton);
        // Work that nobody awaits may fail here on purpose, and such failures must not be reported
        // as errors.
        SetUnobservedFailureHandler([](std::exception_ptr) {});
        // The static makes this happen once for the process, although SetUp runs before each test;
        // otherwise the builders would pile up.
        [[maybe_unused]] static const bool isBuilt =
            (EngineScene::AddBuilder([](auto& name, EngineScene&) { return name.starts_with("Scenes/"); }),
             true);
        const auto update = [](void (SceneTree::*updateTree)()) {
            return [updateTree] {
                // There may be no manager between two lives, and then there is nothing to update.
                const auto manager = LifeManager::Instance();
                if (!manager) return;
                try {
                    ((*manager).*updateTree)();
                } catch (const Exception&) {  // the game's loop reports it
                }
            };
        };
        _steps = {FrameLoop::AddStep(LoopTiming::Update, 0, update(&SceneTree::UpdateRootScene)),
                  FrameLoop::AddStep(LoopTiming::PostLateUpdate, 0, update(&SceneTree::LateUpdateRootScene))};
    }
    void TearDown() override {
        Living::isTrapping = false;
        // The steps go before the manager does, and the failure handler stays until CleanUp is
        // over, as ending the work can still bring failures.
        for (const int step : _steps) FrameLoop::RemoveStep(step);
        CleanUp();
        SetUnobservedFailureHandler(nullptr);
        ServiceLocator<IBackButton>::Unbind();
        Time::UseVirtualTime(false);
    }
    // False when it hangs.
    static bool RunToItsEnd(const Task<>& task) {
        // The bound is 300 frames, which is five seconds at 60 frames a second.
        for (int i = 0; i < 300 && !task.IsCompleted(); ++i) FrameLoop::RunFrame(1.0f / 60);
        return task.IsCompleted();
    }
    std::string WhatIsLeft() {
        // Gives destruction that is put off to a later frame time to happen before anything is
        // counted.
        FrameLoop::RunFrames(5);
        std::string left;
        if (_backButton->disabled != 0) left += "back button off ";
        // Compared with the count at the last CleanUp, so a scene that one run leaves behind is
        // not blamed on the next.
        if (const int scenes = Living::count - _livingBefore) left += std::to_string(scenes) + " scenes ";
        if (const int fades = Fade::count - _fadesBefore) left += std::to_string(fades) + " transitions ";
        if (EngineScene::FindByName("World")) left += "engine scene ";
        return left;
    }
    void CleanUp() {
        LifeManager::Destroy();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        // Taken last, after everything that can still end has ended.
        _livingBefore = Living::count, _fadesBefore = Fade::count;
    }

    Ref<CountingBackButton> _backButton = New<CountingBackButton>();
    std::vector<int> _steps;
    int _livingBefore = 0, _fadesBefore = 0;
};

// Without arguments it starts a quiet run, since no call has the number 0.
void Begin(int mishapAt = 0, Mishap mishap = nullptr) {
    s_calls.clear();
    s_callCount = 0;
    s_mishapAt = mishapAt;
    s_mishap = mishap;
    Living::isUpdateNoted = false;
}

// The expected record, with one line for each chapter of Live and one for Restart. An entry is the
// scene or the transition's name, then the call, with the scene concerned in brackets. "Exit"
// marks a scene that was itself asked to go, and "RemoveParent" one that goes because its parent
// does: when Town is replaced, it is told this about Shop and Inn, and then World is told "Town
// Exit". The boot passes no name, and its transition appears as MaskTransitionFI.
constexpr auto c_wholeLife =
    "\nboot: "
    "Top.Start MaskTransitionFI.Create(Top) Top.Covers MaskTransitionFI.Begin(Top) Top.Makes(Gate) "
    "Gate.Start "
    "\nchange: "
    "Fade.Create(Top) Top.Covers Fade.Begin(Top) MaskTransitionFI.Begin(Gate) "
    "MaskTransitionFI.PreRemove(Gate) MaskTransitionFI.PostRemove(Gate) "
    "MaskTransitionFI.PreDestroy(Gate) Gate.Destroy MaskTransitionFI.PostDestroy(Gate) "
    "MaskTransitionFI.PreUnload(Gate) MaskTransitionFI.PostUnload(Gate) MaskTransitionFI.PreEnd(Gate) "
    "Top.Told(Gate Exit) MaskTransitionFI.PostEnd(Gate) MaskTransitionFI.End(Gate) "
    "MaskTransitionFI.Destroy(Gate) Top.Makes(World) World.Load World.Start Fade.End(World) "
    "Fade.Destroy(World) entered "
    "\nenter: "
    "World.Makes(Town) Town.Start Town.Makes(Shop) Shop.Start Town.Makes(Inn) Inn.Start "
    "\npause: "
    "Town.PrePause Town.Pause Town.PostPause Top.Update World.Update Shop.Update Inn.Update "
    "Top.LateUpdate World.LateUpdate Shop.LateUpdate Inn.LateUpdate Town.PreResume Town.Resume "
    "Town.PostResume "
    "\npause all: "
    "Town.PrePauseAll Shop.PrePauseAll Inn.PrePauseAll Town.Pause Town.PostPauseAll Shop.PostPauseAll "
    "Inn.PostPauseAll Top.Update World.Update Inn.Update Top.LateUpdate World.LateUpdate "
    "Inn.LateUpdate Town.PreResumeAll Shop.PreResumeAll Inn.PreResumeAll Town.Resume "
    "Town.PostResumeAll Shop.PostResumeAll Inn.PostResumeAll "
    "\npause the game: "
    "Top.PrePauseAll World.PrePauseAll Town.PrePauseAll Shop.PrePauseAll Inn.PrePauseAll Top.Pause "
    "Top.PostPauseAll World.PostPauseAll Town.PostPauseAll Shop.PostPauseAll Inn.PostPauseAll "
    "Inn.Update Inn.LateUpdate Top.PreResumeAll World.PreResumeAll Town.PreResumeAll "
    "Shop.PreResumeAll Inn.PreResumeAll Top.Resume Top.PostResumeAll World.PostResumeAll "
    "Town.PostResumeAll Shop.PostResumeAll Inn.PostResumeAll Top.Update World.Update Town.Update "
    "Shop.Update Inn.Update Top.LateUpdate World.LateUpdate Town.LateUpdate Shop.LateUpdate "
    "Inn.LateUpdate "
    "\nchange under a given transition: "
    "Given.Create(World) World.Covers Given.Begin(World) Shop.Destroy Inn.Destroy Town.Told(Shop "
    "RemoveParent) Town.Told(Inn RemoveParent) Town.Destroy World.Told(Town Exit) World.Makes(Harbor) "
    "Harbor.Start entered Given.End(World) Given.Destroy(World) "
    "\nexit: "
    "Curtain.Create(World) World.Covers Curtain.Begin(World) Curtain.PreRemove(World) Harbor.Destroy "
    "World.Told(Harbor RemoveParent) Curtain.PostRemove(World) Curtain.PreDestroy(World) "
    "World.Destroy Curtain.PostDestroy(World) Curtain.PreUnload(World) World.Unload "
    "Curtain.PostUnload(World) Curtain.PreEnd(World) Top.Told(World Exit 7) Curtain.PostEnd(World) "
    "Curtain.End(World) Curtain.Destroy(World) "
    "\nenter with a transition: "
    "Late.Create(Top) Top.Covers Top.Makes(Town) Town.Start Town.Makes(Shop) Shop.Start "
    "Town.Makes(Inn) Inn.Start "
    "\nrestart: "
    "Late.Destroy(Town) Shop.Destroy Inn.Destroy Town.Told(Shop RemoveParent) Town.Told(Inn "
    "RemoveParent) Town.Destroy Top.Told(Town RemoveParent) Top.Destroy ";

TEST_F(SceneLife, EveryCallComesInItsOrder) {
    // The second round must give the same record, which shows that Restart leaves nothing that
    // changes a new life.
    for (const char* time : {"first", "after a restart"}) {
        SCOPED_TRACE(time);
        Begin();
        auto life = Live();
        ASSERT_TRUE(RunToItsEnd(life));
        EXPECT_NO_THROW(life.GetResult());
        auto restart = Restart();
        ASSERT_TRUE(RunToItsEnd(restart));
        EXPECT_NO_THROW(restart.GetResult());
        EXPECT_EQ(s_calls, c_wholeLife);
        EXPECT_EQ(WhatIsLeft(), "");
    }
}

// The parameter switches the trap for scene exceptions, so each mishap is tried with and without
// it.
class SceneMishaps : public SceneLife, public testing::WithParamInterface<bool> {};

TEST_P(SceneMishaps, HangNothingAndLeaveNothing) {
    Living::isTrapping = GetParam();
    constexpr std::pair<const char*, Mishap> c_mishaps[] = {
        {"a failure", [](auto&) { throw InvalidOperationException("mishap"); }},
        {"a cancellation", [](auto&) { throw OperationCanceledException("mishap"); }},
        {"the loss of the scene",
         [](auto& scene) {
             // The root has no parent and is spared, and the scene is null when the mishap strikes
             // the "entered" callback.
             if (scene && scene->ParentScene()) DestroyNow(scene->GetSceneObject());
         }},
        {"the end of all work", [](auto&) { GlobalTask::CancelTask(); }},
    };
    for (const auto& [name, mishap] : c_mishaps) {
        // The loop finds its own end. If a life and its restart make N calls, the rounds 1 to N
        // each strike one of them, and round N + 1 strikes none and breaks.
        for (int call = 1;; ++call) {
            Begin(call, mishap);
            // Only the end is checked, not the result, since a life that was struck may well fail.
            const bool hasEnded = RunToItsEnd(Live());
            // Read before the restart, because the life itself has to give the button back and
            // must not rely on being torn down.
            const bool isBackButtonFree = _backButton->disabled == 0;
            // One of the mishaps cancels all work, and the restart could not run its tasks in that
            // state.
            GlobalTask::ResetTask();
            const bool hasRestarted = RunToItsEnd(Restart());
            if (s_callCount < call) break;  // there was none
            SCOPED_TRACE(std::string(name) + " in " + s_mishapCall + " (" + std::to_string(call) + ")");
            EXPECT_TRUE(hasEnded);
            EXPECT_TRUE(isBackButtonFree);
            EXPECT_TRUE(hasRestarted);
            EXPECT_EQ(WhatIsLeft(), "");
            CleanUp();
        }
    }
}
INSTANTIATE_TEST_SUITE_P(WithAndWithoutATrap, SceneMishaps, testing::Bool());

std::mt19937 s_random;
// The generator's numbers are fixed by the standard, and so is this remainder, so a seed gives the
// same choices with each standard library. The count must not be 0.
int Choose(size_t count) { return static_cast<int>(s_random() % count); }

// Lets any scene do something else, or fails.
void Meddle(const Ptr<SceneBase>&) {
    const auto root = LifeManager::GetInstance()->RootScene();
    // About one call in eight does something. The scene that made the call is ignored, and another
    // is drawn from the whole tree.
    if (!root || Choose(8) != 0) return;
    const auto all = root->EnumerateSceneAll();
    const auto scene = all[Choose(all.size())];
    const Type* const types[] = {&DescribedType<World>(), &DescribedType<Town>(), &DescribedType<Inn>()};
    const auto& type = *types[Choose(3)];
    const auto& fade = DescribedType<Fade>();
    if (!scene) return;
    switch (Choose(11)) {
        case 0:
            throw InvalidOperationException("mishap");
        case 1:
            throw OperationCanceledException("mishap");
        case 2:
            // Here and in the next three cases the root is left alone; Restart is what ends it.
            return scene == root ? void() : Destroy(scene->GetSceneObject());
        case 3:
            return scene == root ? void() : DestroyNow(scene->GetSceneObject());
        case 4:
            return scene == root ? void() : scene->ExitForget();
        case 5:
            return scene == root ? void() : scene->Exit(fade).Forget();
        case 6:
            return scene->EntrySubScene(type).Forget();
        case 7:
            // The last scene of the list is the one to be replaced, or null if it is the chosen
            // scene itself. It need not be a child of that scene, so unfitting requests are tried
            // too.
            return scene->ChangeSubScene<Harbor>(fade, scene == all.back() ? nullptr : all.back()).Forget();
        case 8:
            return scene->PauseAllForget();
        case 9:
            return scene->ResumeAllForget();
        default:
            return Choose(2) ? scene->PauseForget() : scene->ResumeForget();
    }
}

// Each seed boots quietly, is disturbed for 100 frames, and then gets 100 quiet frames to settle
// before the checks.
TEST_F(SceneLife, WhoeverMeddlesHangsNothingAndLeavesNothing) {
    for (const auto seed : platform::Seeds(100)) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        s_random.seed(seed);
        Begin();
        const auto boot = LifeManager::GetInstance()->EntryBootScene<Top, Gate, Fade>();
        // Drops the result type, as RunToItsEnd takes a task without one.
        ASSERT_TRUE(RunToItsEnd(wait::WithoutResult(boot)));
        // The transition of the boot is still up and would otherwise be part of the disturbed
        // time.
        boot.GetResult()->DestroyCurrentTransition();
        Begin(c_always, &Meddle);
        for (int frame = 0; frame < 100; ++frame) {
            try {
                // Meddles once a frame from outside the scenes as well, so that something can
                // happen even while no scene makes a call.
                Meddle(nullptr);
            } catch (const Exception&) {
            }
            FrameLoop::RunFrame(1.0f / 60);
        }
        // Stops the meddling. Without this the calls made while settling and restarting would be
        // disturbed too, and the tree might not come to rest.
        Begin();
        FrameLoop::RunFrames(100);
        EXPECT_EQ(_backButton->disabled, 0);
        EXPECT_TRUE(RunToItsEnd(Restart()));
        EXPECT_EQ(WhatIsLeft(), "");
        // Ends at the first seed that fails, so its trace is not buried under those of later
        // seeds.
        ASSERT_FALSE(HasFailure());
        CleanUp();
    }
}

}  // namespace
}  // namespace game
