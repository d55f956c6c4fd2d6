/*
 * Checks caches that remember components, found objects and spare objects, and then the measuring
 * of code blocks and debug output. The cache tests share a small tree of objects, each with one
 * component, and destroy parts of it to see that dead entries are dropped or passed over. A
 * look-up that found nothing is remembered too, so the tests clear the cache or force a new search
 * where they expect a fresh answer. Managers, search results and the settings of the block
 * observer are static, so tests have to undo what they change.
 */
#include <gtest/gtest.h>

#include "framework/core/AssociateManager.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/ComponentCache.h"
#include "framework/core/DebugLog.h"
#include "framework/core/ObjectCacheManager.h"

namespace game {
namespace {

class Part final : public Component {};

class Caches : public testing::Test {
protected:
    // Scenes, waits and remembered searches are shared by the process and would otherwise reach
    // the next test.
    void TearDown() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        FindObjectCache<Part>::Reset();
    }
    // Root/Arm/Hand and Root/Foot, each with a part.
    Ptr<SceneObject> Made(const std::string& name, Ptr<SceneObject> parent = nullptr) {
        auto object = SceneObject::Create(name, parent);
        object->AddComponent<Part>();
        return object;
    }
    // The order of declaration matters: each object is made with its parent, which has to be
    // initialised before it.
    Ptr<SceneObject> root = Made("Root"), arm = Made("Arm", root), hand = Made("Hand", arm),
                     foot = Made("Foot", root);
};

TEST_F(Caches, AComponentIsFoundWhereTheFlagsSay) {
    using enum ComponentCacheFlag;
    const auto found = [](const Ptr<SceneObject>& from, const char* name, ComponentCacheFlag flags = None) {
        // A new cache for each question keeps an earlier answer from being returned.
        const auto part = GetComponentCache<Part>().GetComponent(from, name, nullptr, flags);
        return part ? part->Name() : "";
    };
    EXPECT_EQ(found(root, ""), "Root");
    EXPECT_EQ(found(root, "Arm"), "Arm");
    // Hand is a grandchild of Root, and without a flag the search by name goes no further than
    // direct children.
    EXPECT_EQ(found(root, "Hand"), "");
    EXPECT_EQ(found(root, "Hand", FindDeepChild | FindDeepParent), "Hand");
    EXPECT_EQ(found(hand, "Root", FindDeepParent), "Root");
    // The starting object is not compared with the name unless FindSelf is given.
    EXPECT_EQ(found(arm, "Arm"), "");
    EXPECT_EQ(found(arm, "Arm", FindSelf | FindDeepChild), "Arm");
}

TEST_F(Caches, ALookUpIsDoneOnce) {
    GetComponentCache<Part> cache;
    EXPECT_FALSE(cache.GetComponent(nullptr));
    EXPECT_FALSE(cache.IsValidComponent()) << "nobody was there to be asked";
    const auto bare = SceneObject::Create("bare");
    EXPECT_FALSE(cache.GetComponent(bare));
    bare->AddComponent<Part>();
    // The earlier failure is remembered, so the part added since then stays unseen until the cache
    // is cleared.
    EXPECT_FALSE(cache.GetComponent(bare));
    cache.Clear();
    EXPECT_TRUE(cache.GetComponent(bare));
    DestroyNow(cache.ComponentIfValid());
    // Even the variant that adds a component does not act here, because the look-up counts as done
    // although its result has died.
    EXPECT_FALSE(cache.GetAddComponent(bare));
    cache.Clear();
    EXPECT_TRUE(cache.GetAddComponent(bare));
}

TEST_F(Caches, ManyComponentsAreFilteredAndWalkedWhileTheyLive) {
    GetComponentsCache<Part> cache;
    hand->SetActive(false);
    // Returning null drops a component from the result; of the four parts Arm goes, and the
    // inactive Hand still counts.
    const auto withoutArm = [&](const Ptr<Part>& part) { return part->Name() == "Arm" ? nullptr : part; };
    EXPECT_EQ(cache.GetComponentsInChildren(root, {}, withoutArm).size(), 3u);
    DestroyNow(hand);
    std::string names;
    for (const auto& part : cache.CachedEnumerateValidComponents()) names += part->Name() + " ";
    EXPECT_EQ(names, "Root Foot ");
    // The search upwards includes the object it starts from: Arm and Root.
    EXPECT_EQ(GetComponentsCache<Part>().GetComponentsInParent(arm).size(), 2u);
}

TEST_F(Caches, ASearchThatFoundNothingIsRepeatedOnlyWhenForced) {
    using Finder = FindObjectCache<Part>;
    EXPECT_FALSE(Finder::Get("Tail"));
    const auto tail = Made("Tail");
    // The object exists by now, but the failed search is remembered until a call forces a new one.
    EXPECT_FALSE(Finder::Get("Tail"));
    EXPECT_TRUE(Finder::Get("Tail", true));
    DestroyNow(tail);
    EXPECT_EQ(Finder::Get("Arm")->Name(), "Arm") << "what was found and died is looked for again";
    EXPECT_TRUE(FindObjectCache_Force<Part>::Get());
}

TEST_F(Caches, SpareObjectsComeBackLastInFirstOut) {
    auto& spare = *ObjectCacheManager::GetInstance();
    EXPECT_TRUE(spare.AddCache_SceneObject("limb", arm, true));
    EXPECT_TRUE(spare.AddCache("limb", foot));
    EXPECT_FALSE(spare.AddCache("other", foot, true)) << "it is filed already";
    // The refusal must not destroy the object, since it is still filed under "limb".
    EXPECT_TRUE(foot);
    EXPECT_FALSE(arm->IsActiveSelf());
    EXPECT_EQ(arm->Parent(), spare.GetSceneObject());
    spare.SetCacheMaxSize(2);
    // Arm and foot already fill the limit of 2, although they share one name.
    EXPECT_FALSE(spare.AddCache("other", root, false));
    // Names are compared without regard to case, here and when the entry is taken out again.
    spare.AddIgnoreCacheName("LIMB");
    EXPECT_FALSE(spare.GetCache("limb"));
    spare.RemoveIgnoreCacheName("Limb");
    // Foot was filed last and would be handed out first. Being dead it is passed over and dropped,
    // which is why the count ends at 0.
    DestroyNow(foot);
    EXPECT_EQ(spare.GetCache_SceneObject("limb", root, true), arm);
    EXPECT_EQ(arm->Parent(), root);
    EXPECT_TRUE(arm->IsActiveSelf());
    EXPECT_EQ(spare.GetCacheCount(), 0);
}

TEST_F(Caches, ComponentsOfAnObjectAreRememberedUntilItDies) {
    auto& cache = *ComponentCacheManager::GetInstance();
    const auto parts = cache.GetComponents<Part>(foot);
    EXPECT_EQ(parts->size(), 1u);
    EXPECT_EQ(parts, cache.GetComponents<Part>(foot->GetTransform()));
    EXPECT_EQ(cache.GetComponent<Transform>(foot), foot->GetTransform());
    // Asking for a second type adds no entry, because entries are counted by object and not by
    // type.
    EXPECT_EQ(cache.CacheCount(), 1);
    DestroyNow(foot);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(cache.CacheCount(), 0);
}

TEST_F(Caches, WhatObjectsShareLivesAsLongAsOneOfThem) {
    class Paint final : public Object {};
    auto& manager = *AssociateManager::GetInstance();
    auto made = New<Paint>();
    // This pointer does not keep the object alive and turns false when it dies, which makes the
    // lifetime visible.
    const Ptr<Paint> paint = made;
    EXPECT_TRUE(manager.AssociateEngineObject(made, hand));
    // The same pair is not linked twice.
    EXPECT_FALSE(manager.AssociateEngineObject(made, hand));
    EXPECT_TRUE(manager.AssociateEngineObject(made, foot));
    // From here on only the links held by the manager keep the object alive.
    made.Reset();
    DestroyNow(hand);
    FrameLoop::RunFrame(0.1f);
    // Hand is gone, but the link with foot remains and is enough.
    EXPECT_TRUE(paint);
    EXPECT_TRUE(manager.UnassociateEngineObject(paint, foot));
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(paint);
}

TEST(CodeBlockObserver, AListenerMayTakeItselfOut) {
    std::string told;
    // Declared before it is assigned, because the listener has to refer to its own subscription.
    Subscription subscription;
    subscription = CodeBlockObserver::OnAddMarker().Subscribe([&](const std::string& name) {
        subscription.Dispose();
        // The listener still uses what it captured after taking itself out, so its function must
        // outlive the running call.
        told += name;
    });
    CodeBlockObserver observer("Block");
    observer.AddMarker("a");
    observer.AddMarker("b");
    EXPECT_EQ(told, "a");
}

// Collects the messages in order, but keeps the attributes of the latest report only.
class BlockReporter final : public Object, public Implements<IReporter> {
public:
    void ReportLogger(const std::string& message, const PropertyMap& attributes) override {
        messages.push_back(message);
        last = attributes;
    }
    std::vector<std::string> messages;
    PropertyMap last;
};

TEST(CodeBlockObserver, ReportsImportantBlocksAndWritesALineForEachStep) {
    std::vector<std::string> lines;
    CodeBlockObserver::SetLogger([&](const std::string& line) { lines.push_back(line); });
    CodeBlockObserver::SetDisplayProperty(ObserverDisplayProperty::Exclude);
    const auto reporter = New<BlockReporter>();
    ObservabilityKit::Setup(reporter);
    { CodeBlockObserver early("Early", ObserverDisplayProperty::Exclude); }
    ObservabilityKit::Begin();
    // Drops what the block before Begin wrote, so that the line numbers below start with
    // "Ordinary".
    lines.clear();
    { CodeBlockObserver ordinary("Ordinary"); }
    {
        CodeBlockObserver block("Start", ObserverDisplayProperty::Exclude);
        block.AddData("Type", "Home");
        // The flag takes this step out of the exclusive total, which is the whole time less the
        // wait.
        block.AddMarker("wait", true);
        block.AddMarker("work");
    }
    ObservabilityKit::End();
    CodeBlockObserver::SetDisplayProperty(ObserverDisplayProperty::Normal);
    // The logger writes to a local list, so it has to be removed before a failing ASSERT can leave
    // the test.
    CodeBlockObserver::SetLogger(nullptr);

    // The block before Begin and the ordinary one are not reported.
    EXPECT_EQ(reporter->messages, std::vector<std::string>{"Start"});
    EXPECT_EQ(reporter->last["Type"], Value("Home"));
    EXPECT_DOUBLE_EQ(reporter->last["totalTimeExclude"].ToDouble(),
                     reporter->last["totalTime"].ToDouble() - reporter->last["wait"].ToDouble());
    // The ordinary block writes one line and the other four, from its first marker to its
    // exclusive total.
    ASSERT_EQ(lines.size(), 5u);
    EXPECT_TRUE(lines[0].starts_with("<color=cyan>CBO Log,Ordinary,totalTime,"));
    EXPECT_TRUE(lines[1].starts_with("<color=cyan>CBO Log,Start,wait,"));
    EXPECT_TRUE(lines[4].starts_with("<color=cyan>CBO Log,Start,totalTimeExclude,"));
    EXPECT_NE(lines[4].find(",20"), std::string::npos);  // the chart's dates begin in 2023
    EXPECT_TRUE(lines[4].ends_with(",</color>"));
}

TEST(DebugLog, CostsNothingInABuildWithoutIt) {
    int computed = 0;
    DEBUG_PRINT(Error, "Battle", "{0}", ++computed);
    // The increment shows whether the arguments were evaluated, which may happen only if the
    // severity is enabled.
    EXPECT_EQ(computed, DebugLog::IsEnabled(DebugLog::Severity::Error) ? 1 : 0);
}

}  // namespace
}  // namespace game
