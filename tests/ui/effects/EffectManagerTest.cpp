/*
 * Plays, pauses, binds, stops and preloads effects through the effect manager, and checks what is
 * left in the scene and in the object pool after each step. The fixture writes small particle
 * templates into a temporary folder, adds a second content source that answers three frames late,
 * and sets up a manager whose controllers only record what they are told. A play therefore runs
 * from path to asset address, to pooled copy, to controller, and an immediate stop sends the copy
 * back. The count of idle copies is the main evidence, since it shows both reuse and leaks. The
 * last two tests need no fixture and check path building and parameter counters alone.
 */
#include "ui/effects/EffectManager.h"

#include <gtest/gtest.h>

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "platform/content/Catalogs.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/look/PlainLook.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/common/ObjectPoolService.h"
#include "ui/effects/EffectControlModuleParam.h"

namespace game::ui {
namespace {

using ::test::Await;
using ::test::Environment;
using ::test::FailureOf;
using ::test::TemporaryFolder;

class TestResourceManager final : public assets::ResourceManager {
protected:
    // The bridge is initialized before it is returned, so whoever awaits this task gets a manager
    // that is ready for use.
    Task<Ref<assets::IAddressableAssetManager>> CreateAddressableAssetManager(std::string) override {
        const auto bridge = New<assets::AddressableAssetManagerBridge>();
        co_await bridge->Initialize();
        co_return bridge;
    }
};
const ComponentType<TestResourceManager> s_manager;

// A place far away: its effects take some frames to arrive.
class SlowHost final : public Object, public Implements<IContentLocator, IContentProvider> {
public:
    const std::string& LocatorId() const override { return _id; }
    // Answers only keys below "Far/", and only when no type is asked for or the type is exactly
    // SceneObject; anything else gets an empty list. The provider id "Slow" in the location has to
    // match the name under which the fixture registers this object as provider, or Provide would
    // not be found.
    std::vector<ContentLocationRef> Locate(const std::string& key, const Type* type) const override {
        if (!key.starts_with("Far/") || (type && type != &TypeOf<SceneObject>())) return {};
        return {std::make_shared<ContentLocation>(
            ContentLocation{key, key, "Slow", &TypeOf<SceneObject>(), {}, {}})};
    }
    // The location is ignored, so any key below "Far/" yields the same particle object. That lets
    // the tests invent addresses such as Far/ring or Far/ship without writing a file.
    Task<Ref<Object>> Provide(ContentLocationRef, const Type&, std::vector<Ref<Object>>,
                              std::function<void(float)>) override {
        // These three frames keep a play or preload unfinished right after the call. The tests
        // rely on that gap to change the scene, cancel or destroy the manager in the middle of a
        // load.
        co_await wait::Frames(3);
        const auto effect = SceneObject::CreateInactive("Effect");
        effect->AddComponent<ParticleSystem>();
        co_return effect->TakeOut();
    }

private:
    std::string _id = "Slow";
};

// Drives an effect as little as possible: it lives until it is stopped.
class TestController final : public Component, public Implements<IEffectController, IEffectSetupper> {
public:
    using IEffectController::SetSpeed;

    // Keeps the id and both callbacks for the tests to inspect or call, and reports success only
    // if a particle system is found on the object or below it. The control module is dropped,
    // which is why ControlModule() returns null.
    bool Setup(const std::string& uniqueId, bool multi, std::function<void(const std::string&)> onStop,
               std::function<bool()> isAliveFunc, Ptr<IEffectControlModule>) override {
        id = uniqueId;
        isMulti = multi;
        stopped = std::move(onStop);
        isSeen = std::move(isAliveFunc);
        return MainParticle() != nullptr;
    }
    std::string UniqueId() const override { return id; }
    bool IsValidEffect() const override { return IsAlive_(); }
    float ElapsedTime() const override { return 0; }
    float ElapsedTimeRate() const override { return 0; }
    bool IsPlaying() const override { return isPlaying; }
    bool IsAlive() const override { return IsAlive_(); }
    Ptr<IEffectControlModule> ControlModule() const override { return nullptr; }
    Ptr<IEffectSeController> SeController() const override { return nullptr; }
    void Play(bool, CancellationToken) override {
        GetSceneObject()->SetActive(true);
        isPlaying = true;
    }
    // A gentle stop only clears the playing flag and leaves the object in place. An immediate one
    // raises the destroy event, then reports the id through the callback from Setup, and destroys
    // the object last, so both listeners run while the object still exists.
    void Stop(bool immediate) override {
        isPlaying = false;
        if (!immediate) return;
        destroyed.Raise();
        stopped(id);
        DestroyNow(GetSceneObject());
    }
    void Pause() override { isPlaying = false; }
    Ptr<ParticleSystem> MainParticle() const override {
        return GetSceneObject()->GetComponentInChildren<ParticleSystem>(true);
    }
    Ptr<Animator> AnimationDriver() const override { return nullptr; }
    Ptr<BaseVolume> PostEffect() const override { return nullptr; }
    Ptr<SceneObject> Node() const override { return GetSceneObject(); }
    int AnimationLayer() const override { return 0; }
    void SetAnimationLayer(int) override {}
    void SetParent(const Ptr<SceneObject>& parent, bool stays) override {
        GetSceneObject()->SetParent(parent, stays);
    }
    void DetachParent() override { GetSceneObject()->SetParent(nullptr); }
    void SetSpeed(EffectSpeedType type, float speed) override { speeds[size_t(type)] = speed; }
    bool IsDecreaseParticlePriority() const override { return false; }
    void SetDecreaseParticlePriority(bool) override {}
    // Runs the action at once and ignores the delay, so no test has to let frames pass for it.
    void DelayAction(float, TimeMode, std::function<void()> action, CancellationToken) override { action(); }
    void SetLayer(int) override {}
    Event<>& OnDestroyEvent() override { return destroyed; }

    std::string id;
    bool isMulti = false, isPlaying = false;
    // Indexed by EffectSpeedType. A slot stays at 1 until SetSpeed writes it, so a 1 in a test
    // means that either no speed reached this effect or normal speed was set again.
    float speeds[3] = {1, 1, 1};
    Event<> destroyed;
    std::function<void(const std::string&)> stopped;
    std::function<bool()> isSeen;

private:
    // The qualified name reaches the check in Object. A plain IsAlive() would pick the override
    // above, which calls this method, and the two would call each other without end.
    bool IsAlive_() const { return Object::IsAlive(); }
};

class TestEffectManager final : public EffectManager {
public:
    // While set, AttachController throws. This simulates a failure after the copy has been taken
    // from the pool but before the effect is complete.
    bool breaks = false;
    // Resolves the path in the same way as a play, makes the requested number of copies, and
    // passes on only the releaser, which the caller must keep in order to let the assets go.
    Task<EffectCacheReleaserRef> PreloadEffect(std::string effectName, EffectProviderParam providerParam,
                                               std::optional<EffectSetupParam> setupParam,
                                               CancellationToken token, int preloadCount) override {
        const auto path = CreateFxParamPath(effectName, providerParam, setupParam);
        const auto result = co_await CreateEffectObject(path, true, token, preloadCount);
        co_return result.CacheReleaser;
    }

protected:
    // The one component serves as both controller and setupper, so the first two parts are the
    // same object; there is no third part.
    EffectParts AttachController(const Ptr<SceneObject>& root, const std::string&, const std::string&,
                                 const Target&, const EffectProviderParam&) override {
        if (breaks) throw InvalidOperationException("no controller");
        const auto controller = root->AddComponent<TestController>();
        return {controller, controller, nullptr};
    }
};
const ComponentType<TestEffectManager> s_effects;

// Builds a complete effect environment for each test and takes it down again. The content files
// and both locators are in place before the resource manager sets up its addressables, and the
// effect manager comes last because its plays load through the resource manager.
class Effects : public testing::Test {
protected:
    Effects() {
        PlainLook::Install();
        Write("Prefabs/Effects/fire");
        Write("Prefabs/Effects/smoke");
        Write("Own/ring_Red");
        Catalogs::Add(_locator);
        Catalogs::Add(_slow);
        Catalogs::SetProvider("Slow", _slow);
        SingletonHelper::SetupDerivedGO<TestResourceManager, assets::ResourceManager>();
        Await(assets::ResourceManager::GetInstance()->SetupAddressable());
        SingletonHelper::SetupDerivedGO<TestEffectManager, EffectManager>();
        effects = EffectManager::GetCastInstance<TestEffectManager>();
    }
    // Takes things down from the user to the used: effects first, then the pool that receives
    // their copies, then the resources behind both. After that the scene and any waits still
    // pending from a slow load are ended. The catalogs are global, so what the constructor added
    // is removed here, or it would reach the next test.
    ~Effects() override {
        EffectManager::Destroy();
        ObjectPoolService::Destroy();
        assets::ResourceManager::Destroy();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        Catalogs::Remove(*_locator);
        Catalogs::Remove(*_slow);
        Catalogs::SetProvider("Slow", nullptr);
        SetTemplateDresser(nullptr);
    }
    // Writes a template with a single particle system at the address plus ".json"; "Own/ring_Red"
    // becomes Own/ring_Red.json in the temporary folder. The folder is created first, as the file
    // is written into it.
    void Write(const std::string& address) {
        Directory::Create(std::string(Path::Folder(_content / address)));
        File::WriteAllBytes(_content / (address + ".json"), BytesOf(R"({"components": ["ParticleSystem"]})"));
    }
    // Dereferences the cast result directly, so it may be called only while the effect still has
    // its controller.
    static TestController& ControllerOf(const EffectInfoRef& info) {
        return *Cast<TestController>(info->Main_Controller());
    }
    // Counts the children of the pool service's object, which is where unused copies are kept. If
    // there is no pool service yet, the answer is 0.
    static size_t IdleCopies() {
        const auto pools = ObjectPoolService::GetInstance(false);
        return pools ? pools->GetSceneObject()->ChildCount() : 0;
    }

    // The order of these members matters: the environment variable and the locator both take their
    // path from _content, so it has to be constructed before them and destroyed after them. All of
    // them are initialized before the constructor body writes files.
    TemporaryFolder _content;
    Environment _contentFolder{"GAME_CONTENT_FOLDER", _content.Path()};
    Ref<FolderLocator> _locator = New<FolderLocator>(_content.Path(), "Effects");
    Ref<SlowHost> _slow = New<SlowHost>();
    Ptr<TestEffectManager> effects;
};

TEST_F(Effects, AnEffectStandsWhereItIsAskedForAndItsCopiesAreUsedAgain) {
    // The path is split at the bars and each part is trimmed and filled in. "fire" leads to
    // Prefabs/Effects/fire and "$Own\ring_{0}" with "Red" leads to Own/ring_Red, both of which
    // were written. The third part names nothing that exists, so the effect is made from the other
    // two.
    const auto first =
        Await(effects->Play("fire| $Own\\ring_{0} |smoke{1}", Vector3{1, 2, 3}, std::optional<EffectTarget>(),
                            std::optional(EffectSetupParam::Create_PathFormat({"Red", "{9}"}))));
    ASSERT_TRUE(first);
    EXPECT_EQ(first->Id, "Effect@1");
    const auto root = first->Main_Node();
    EXPECT_EQ(root->Name(), "Effect@1");
    EXPECT_EQ(root->Parent(), effects->GetEffectRoot());
    EXPECT_EQ(root->GetTransform()->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(root->ChildCount(), 2u) << "the third asset isn't there";
    EXPECT_TRUE(ControllerOf(first).isMulti);
    EXPECT_TRUE(root->IsActiveInHierarchy());
    EXPECT_EQ(IdleCopies(), 0u);

    // The immediate stop removes the id from the manager and returns both copies to the pool, so
    // the idle count goes from 0 to 2.
    first->Stop(true);
    EXPECT_FALSE(effects->GetPlayingEffectInfo("Effect@1"));
    EXPECT_FALSE(first->Main_IsValid());
    EXPECT_EQ(IdleCopies(), 2u);

    // With the file gone, "fire" can only come from what is already loaded. The second play takes
    // one of the two idle copies, leaving 1, and the attached effect hangs below its owner instead
    // of the effect root.
    File::Delete(_content / "Prefabs/Effects/fire.json");
    const auto owner = SceneObject::Create("Owner");
    const auto second = Await(effects->PlayAttach("fire", EffectTarget(owner)));
    ASSERT_TRUE(second) << "it is loaded already";
    EXPECT_EQ(second->Main_Node()->Parent(), owner);
    EXPECT_EQ(IdleCopies(), 1u);
}

TEST_F(Effects, WhatCannotBeMadeLeavesNothingBehind) {
    // An empty path and an unknown name give a null result rather than an exception, so callers
    // have to test what they get.
    EXPECT_FALSE(Await(effects->PlayTarget("", std::optional<EffectTarget>())));
    EXPECT_FALSE(Await(effects->PlayTarget("unknown", std::optional<EffectTarget>())));
    // The controller is attached after the copy of "fire" has been fetched. When that step throws,
    // the play must give the copy back and remove the half-made root, which the idle count of 1
    // and the search for "Effect" confirm.
    effects->breaks = true;
    EXPECT_FALSE(Await(effects->PlayTarget("fire", std::optional<EffectTarget>())));
    effects->breaks = false;
    EXPECT_EQ(IdleCopies(), 1u) << "the copy is back in its pool";
    EXPECT_FALSE(FindSceneObject("Effect"));

    CancellationTokenSource source;
    auto playing = effects->Play(EffectType::Game, "smoke", Vector3(), {}, {}, source.Token());
    source.Cancel();
    // The smoke template is local and may load without a wait, so the play can be over before the
    // cancellation. Only a task that is still running at this point is required to fail as
    // cancelled.
    if (!playing.IsCompleted()) EXPECT_EQ(TypeNameOf(FailureOf(playing)), "OperationCanceledException");
}

TEST_F(Effects, TheGamesPauseAndSpeedReachThoseThatFollowThem) {
    const auto play = [&](EffectType type) { return Await(effects->Play(type, "fire", Vector3())); };
    const auto game = play(EffectType::Game), screen = play(EffectType::UI);
    // The layer speed belongs to one effect type, and _Max is refused because it is not a real
    // layer. Effects of that type that start later also receive it, as lateGame shows below.
    EXPECT_TRUE(effects->SetLayerSpeed(EffectType::Game, 2));
    EXPECT_FALSE(effects->SetLayerSpeed(EffectType::_Max, 2));
    // Pausing sets the master speed of both running effects to 0, whatever their type. Of those
    // started during the pause, the Game effect begins at 0 while the UI effect runs at 1. The
    // layer speed of 2 is kept apart and survives the pause.
    effects->OnGamePause();
    const auto lateGame = play(EffectType::Game), lateScreen = play(EffectType::UI);
    const auto speeds = [](const EffectInfoRef& info) {
        const auto& of = ControllerOf(info).speeds;
        return std::pair(of[int(EffectSpeedType::Master)], of[int(EffectSpeedType::Layer)]);
    };
    EXPECT_EQ(speeds(game), std::pair(0.0f, 2.0f));
    EXPECT_EQ(speeds(screen), std::pair(0.0f, 1.0f));
    EXPECT_EQ(speeds(lateGame), std::pair(0.0f, 2.0f));
    EXPECT_EQ(speeds(lateScreen), std::pair(1.0f, 1.0f)) << "a pause menu may shine";
    effects->OnGameResume();
    EXPECT_EQ(speeds(game).first, 1);
    // One match in the list is enough for true, even though "none" is unknown. Stopping the same
    // id a second time gives false, because it has already left the manager.
    EXPECT_TRUE(effects->StopEffect({"none", game->Id}, true));
    EXPECT_FALSE(effects->StopEffect(game->Id));
    effects->StopAll(true);
    EXPECT_TRUE(effects->EnumerateEffect(true).empty());
    // Four effects were alive at the same time, so four copies of "fire" had to be made; all of
    // them are back, including the one that was stopped by id.
    EXPECT_EQ(IdleCopies(), 4u);
}

TEST_F(Effects, BoundEffectsFollowUnlessTheyWouldFollowThemselves) {
    const auto play = [&](EffectType type) { return Await(effects->Play(type, "fire", Vector3())); };
    const auto p = play(EffectType::Game), q = play(EffectType::Object), r = play(EffectType::Game);
    // Builds the chain p to q to r. Binding r to p would close a ring, and p to itself is the
    // shortest ring, so both are refused; otherwise walks along the bindings would not end.
    // HasBindedEffect looks through the whole chain and finds r from p.
    EXPECT_TRUE(p->BindEffect(q));
    EXPECT_TRUE(q->BindEffect(r));
    EXPECT_FALSE(r->BindEffect(p));
    EXPECT_FALSE(p->BindEffect(p));
    EXPECT_TRUE(p->HasBindedEffect(r));
    // The call goes down the chain but changes only effects of type Object. So q gets 3, while p,
    // a Game effect, stays at 1.
    EXPECT_TRUE(p->SetObjectSpeed(3));
    EXPECT_EQ(ControllerOf(p).speeds[int(EffectSpeedType::Individual)], 1);
    EXPECT_EQ(ControllerOf(q).speeds[int(EffectSpeedType::Individual)], 3);
    // With false as second argument the stop ends p alone, and the deep check is still true
    // because of q and r. The next stop takes those two as well, although p itself is already
    // gone.
    p->Stop(true, false);
    EXPECT_TRUE(p->CheckAliveDeep()) << "those that are bound still live";
    p->Stop(true);
    EXPECT_FALSE(q->Main_IsValid());
    EXPECT_FALSE(r->Main_IsValid());
    // Unbinding searches the chain too: r hangs on q, yet it can be removed through p, even after
    // all three have ended.
    EXPECT_TRUE(p->UnbindEffect(r));
    EXPECT_FALSE(q->HasBindedEffect(r));
}

TEST_F(Effects, ASceneThatChangesWhileEffectsLoadLosesNone) {
    const auto early = Await(effects->Play(EffectType::Game, "fire", Vector3()));
    auto late = effects->Play(EffectType::Game, "$Far/smoke", Vector3());
    ASSERT_FALSE(late.IsCompleted());
    // Replaces the effect root while the slow asset is still on its way. The late effect must end
    // up below the new root, not the one that was current when it was asked for. The copy of the
    // early one goes with the old root, so only one returns to the pool.
    effects->SetupEffectRoot();
    const auto info = Await(late);
    ASSERT_TRUE(info);
    EXPECT_EQ(info->Main_Node()->Parent(), effects->GetEffectRoot());
    effects->StopAll(true);
    EXPECT_EQ(IdleCopies(), 1u) << "the first one went with its scene";

    // A new address is used so that the play has to load again instead of taking the idle copy of
    // Far/smoke. Destroying the manager must then end the waiting task as cancelled rather than
    // leave it hanging.
    auto abandoned = effects->Play(EffectType::Game, "$Far/ring", Vector3());
    ASSERT_FALSE(abandoned.IsCompleted());
    EffectManager::Destroy();
    EXPECT_EQ(TypeNameOf(FailureOf(abandoned)), "OperationCanceledException");
}

TEST_F(Effects, WhatAScreenLeavesBehindMayFinish) {
    effects->PlayForget("fire", Vector3());
    // No frame has passed since PlayForget, so this also requires the effect to be listed at once.
    const auto root = effects->EnumerateEffect().front()->Main_Node();
    // Dispose empties the manager's list but leaves running effects in the scene. The controller's
    // alive check still says true, and stopping it later still returns its copy to the pool.
    effects->Dispose();
    EXPECT_TRUE(effects->EnumerateEffect(true).empty());
    const auto controller = root->GetComponent<TestController>();
    EXPECT_TRUE(controller->isSeen());
    controller->Stop(true);
    EXPECT_EQ(IdleCopies(), 1u);
}

TEST_F(Effects, APreloadedEffectIsReadyUntilItsAssetsAreReleased) {
    const auto releaser = Await(effects->PreloadEffect("fire", {}, {}, {}, 3));
    EXPECT_EQ(IdleCopies(), 3u);
    // Releasing twice must do no harm. The copies are checked after two frames, by which time all
    // three have to be gone from the pool.
    releaser->Release();
    releaser->Release();
    FrameLoop::RunFrames(2);
    EXPECT_EQ(IdleCopies(), 0u);
}

TEST_F(Effects, APreloadThatWasLeftOffCanBeRepeated) {
    CancellationTokenSource source;
    auto abandoned = effects->PreloadEffect("$Far/ship", {}, {}, source.Token(), 1);
    ASSERT_FALSE(abandoned.IsCompleted());
    source.Cancel();
    EXPECT_EQ(TypeNameOf(FailureOf(abandoned)), "OperationCanceledException");
    // The repeated preload asks for 2 copies and exactly 2 are idle, so the cancelled request for
    // 1 neither blocked the address nor left a copy behind.
    Await(effects->PreloadEffect("$Far/ship", {}, {}, {}, 2));
    EXPECT_EQ(IdleCopies(), 2u);
}

TEST(EffectPath, LeadsToAnAddress) {
    // Without a dollar sign the trimmed name goes below Prefabs/Effects/. With one, the path is
    // taken from the content root and backslashes become slashes; "$ring" names no folder and
    // yields "/ring". A blank path stays empty and gets no prefix.
    const std::pair<const char*, const char*> cases[] = {{" fire ", "Prefabs/Effects/fire"},
                                                         {"$Own\\Deep/ring", "Own/Deep/ring"},
                                                         {"$ring", "/ring"},
                                                         {" ", ""}};
    for (const auto& [path, address] : cases) EXPECT_EQ(EffectManager::CreateAssetPath(path), address);
}

TEST(EffectParameters, ACounterTellsTheirChange) {
    EffectControlModuleParam params;
    EXPECT_EQ(params.GetExParamInfo("size").UpdateCounter, 0);
    // Both handles work on the same parameter set. Each Dispose raises the counter by one, even
    // for the second handle, which wrote nothing, so a reader that compares counters may see a
    // change where the values are equal. The last line also shows that End_Z is the key "EndZ".
    auto one = params.AutoReleaseDynamicExParam("size"), two = params.AutoReleaseDynamicExParam("size");
    one->Value()->SetParam_Float(EffectConstants::ExParamKey::End_Z, 4);
    one->Dispose();
    EXPECT_EQ(params.GetExParamInfo("size").UpdateCounter, 1);
    two->Dispose();
    EXPECT_EQ(params.GetExParamInfo("size").UpdateCounter, 2);
    EXPECT_EQ(params.GetExParamInfo("size").ExParam->GetParam_Float("EndZ"), 4);
}

}  // namespace
}  // namespace game::ui
