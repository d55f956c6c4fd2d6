#include "platform/scene/SceneObject.h"

#include <gtest/gtest.h>

#include "platform/object/Implements.h"
#include "platform/scene/DisableNotifier.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/Waits.h"

namespace platform {
namespace {

std::string s_log;

class Recorder : public Component {
public:
    bool throwing = false;

protected:
    void Note(const char* what) { s_log += Name() + "." + what + " "; }
    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnStarted() override { Note("started"); }
    void OnUpdate() override {
        Note("update");
        if (throwing) throw InvalidOperationException("on purpose");
    }
    void OnLateUpdate() override { Note("late"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }
};

class Scenes : public testing::Test {
protected:
    void SetUp() override { s_log.clear(); }
    void TearDown() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    static std::string Taken() { return std::exchange(s_log, {}); }
};

TEST_F(Scenes, HooksFollowTheLifeOfAnObject) {
    auto object = SceneObject::CreateInactive("a");
    auto component = object->AddComponent<Recorder>();
    EXPECT_EQ(Taken(), "");
    object->SetActive(true);
    EXPECT_EQ(Taken(), "a.created a.enabled ");
    FrameLoop::RunFrame(0.1f);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Taken(), "a.started a.update a.late a.update a.late ");
    component->SetUpdating(false);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Taken(), "");
    component->SetUpdating(true);
    object->SetActive(false);
    object->SetActive(true);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Taken(), "a.disabled a.enabled a.update a.late ") << "created and started only once";
    Destroy(object);
    EXPECT_TRUE(component) << "alive until the frame ends";
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Taken(), "a.update a.late a.disabled a.destroyed ");
    EXPECT_FALSE(component);
    EXPECT_FALSE(object);
}

TEST_F(Scenes, DestructionTakesChildrenAlongLastToFirst) {
    auto root = SceneObject::Create("root");
    for (const char* name : {"x", "y"}) SceneObject::Create(name, root)->AddComponent<Recorder>();
    SceneObject::CreateInactive("never", root)->AddComponent<Recorder>();
    Taken();
    DestroyNow(root);
    EXPECT_EQ(Taken(), "y.disabled y.destroyed x.disabled x.destroyed ") << "what never woke up is not told";
    EXPECT_TRUE(EngineScene::Active()->Roots().empty());
}

TEST_F(Scenes, AHookThatThrowsStopsNothing) {
    SceneObject::Create("a")->AddComponent<Recorder>()->throwing = true;
    SceneObject::Create("b")->AddComponent<Recorder>();
    FrameLoop::RunFrame(0.1f);
    EXPECT_NE(s_log.find("b.update"), std::string::npos);
}

class Suicide : public Component {
protected:
    void OnUpdate() override {
        s_log += "last ";
        DestroyNow(GetSceneObject());
        s_log += Name();
    }
};

TEST_F(Scenes, AComponentMayEndItselfInsideItsOwnUpdate) {
    SceneObject::Create("a")->AddComponent<Suicide>();
    FrameLoop::RunFrames(2);
    EXPECT_EQ(s_log, "last a");
}

class Stubborn : public Component {
protected:
    void OnUpdate() override {
        Component::OnUpdate();
        s_log += "update ";
    }
    void OnDestroyed() override {
        s_log += "destroyed ";
        DestroyNow(GetSceneObject());
    }
};

TEST_F(Scenes, HooksMayCallTheirBaseAndEndTheirObjectAgain) {
    const auto object = SceneObject::Create("a");
    object->AddComponent<Stubborn>();
    FrameLoop::RunFrames(2);
    DestroyNow(object);
    EXPECT_EQ(s_log, "update update destroyed ");
}

TEST_F(Scenes, OthersCanHearThatAnObjectWasDisabled) {
    const auto parent = SceneObject::Create("parent");
    const auto object = SceneObject::Create("object", parent);
    int calls = 0;
    object->GetOrAddComponent<DisableNotifier>()->Disabled.Subscribe([&calls] { ++calls; });
    parent->SetActive(false);
    EXPECT_EQ(calls, 1);
    parent->SetActive(true);
    DestroyNow(object);
    EXPECT_EQ(calls, 2);
}

class Leaver : public Component {
protected:
    void OnEnabled() override { GetSceneObject()->SetParent(nullptr); }
};

TEST_F(Scenes, AChildThatLeavesWhenItWakesUpHidesNoneOfTheOthers) {
    const auto parent = SceneObject::CreateInactive("parent");
    SceneObject::Create("first", parent)->AddComponent<Leaver>();
    const auto second = SceneObject::Create("second", parent);
    parent->SetActive(true);
    EXPECT_EQ(parent->ChildCount(), 1u);
    EXPECT_TRUE(second->IsActiveInHierarchy());
}

struct IMarked {
    virtual ~IMarked() = default;
};
class Marked : public Component, public Implements<IMarked> {};

TEST_F(Scenes, SearchesGoDepthFirstAndSkipInactiveObjectsUnlessAsked) {
    auto root = SceneObject::Create("root");
    auto a = SceneObject::Create("a", root);
    auto a1 = SceneObject::Create("a1", a);
    auto b = SceneObject::Create("b", root);
    for (const auto& object : {b, a1}) object->AddComponent<Marked>();
    EXPECT_EQ(root->GetComponentInChildren<IMarked>(), a1->GetComponent<Marked>());
    a->SetActive(false);
    EXPECT_EQ(root->GetComponentInChildren<IMarked>(), b->GetComponent<Marked>());
    EXPECT_EQ(root->GetComponentsInChildren<IMarked>(true).size(), 2u);
    EXPECT_EQ(FindFirst<IMarked>(), b->GetComponent<Marked>());
    EXPECT_EQ(root->Find("a/a1"), a1);
    EXPECT_EQ(root->FindDeep("a1"), a1);
    EXPECT_FALSE(FindSceneObject("a1")) << "inactive";
    EXPECT_EQ(FindSceneObject("/root/b"), b);
    EXPECT_FALSE(FindSceneObject("/b"));
    EXPECT_THROW(root->SetParent(a1), InvalidOperationException);
}

TEST_F(Scenes, ReparentingKeepsTheWorldOrTheLocalPlacement) {
    auto parent = SceneObject::Create("parent")->GetTransform();
    parent->SetPositionAndRotation({10, 0, 0}, Quaternion::Euler(0, 90, 0));
    parent->SetLocalScale({2, 2, 2});
    for (const bool keepWorld : {true, false}) {
        auto child = SceneObject::Create("child")->GetTransform();
        child->SetPosition({1, 2, 3});
        child->SetParent(parent, keepWorld);
        const Vector3 expected{1, 2, 3};
        EXPECT_LT(Vector3::Distance(keepWorld ? child->Position() : child->LocalPosition(), expected), 1e-4f);
        EXPECT_LT(Vector3::Distance(child->LossyScale(), keepWorld ? Vector3{1, 1, 1} : Vector3{2, 2, 2}),
                  1e-4f);
        const auto there = parent->TransformPoint({1, 0, 0});
        EXPECT_LT(Vector3::Distance(there, {10, 0, -2}), 1e-4f);
        EXPECT_LT(Vector3::Distance(parent->InverseTransformPoint(there), {1, 0, 0}), 1e-4f);
    }
}

TEST_F(Scenes, ASingleLoadEndsEverythingButWhatIsKept) {
    EngineScene::AddBuilder([](const std::string& name, EngineScene&) {
        if (name != "Scenes/Some/Place") return false;
        SceneObject::Create("from scene");
        return true;
    });
    auto kept = SceneObject::Create("kept");
    auto gone = SceneObject::Create("gone");
    EngineScene::KeepAcrossLoads(*kept);
    auto load = EngineScene::Load("Scenes/Some/Place");
    FrameLoop::RunFrames(2);
    const auto scene = load.GetResult();
    EXPECT_TRUE(kept);
    EXPECT_FALSE(gone);
    EXPECT_EQ(EngineScene::Active(), scene);
    EXPECT_EQ(EngineScene::FindByName("Place"), scene);
    EXPECT_EQ(scene->Roots().size(), 1u);

    auto missing = EngineScene::Load("Nowhere", LoadSceneMode::Additive);
    FrameLoop::RunFrames(2);
    EXPECT_THROW(missing.GetResult(), ArgumentException);
    EXPECT_EQ(EngineScene::Active(), scene);

    EXPECT_EQ(scene->BuildIndex(), -1);
    EngineScene::SetBuildOrder({"Scenes/First", "Scenes/Some/Place"});
    EXPECT_EQ(scene->BuildIndex(), 1);
    for (const int index : {-1, 0, 1}) EngineScene::Unload(index).Forget();
    EXPECT_FALSE(scene);
    EngineScene::SetBuildOrder({});
}

class Searcher : public Component {
public:
    size_t found = 0;
    Ptr<Marked> first;

protected:
    void OnCreated() override {
        found = GetSceneObject()->GetComponentsInChildren<Marked>().size();
        first = GetSceneObject()->GetComponentInChildren<Marked>();
    }
};

TEST_F(Scenes, AComponentFindsWhatIsBelowWhileItsTreeWakesUp) {
    const auto root = SceneObject::CreateInactive("root");
    const auto searcher = root->AddComponent<Searcher>();
    const auto off = SceneObject::Create("off", root);
    SceneObject::Create("below", off)->AddComponent<Marked>();
    off->SetActive(false);
    const auto on = SceneObject::Create("on", root);
    const auto marked = SceneObject::Create("below", on)->AddComponent<Marked>();
    root->SetActive(true);
    EXPECT_EQ(searcher->found, 1u);
    EXPECT_EQ(searcher->first, marked);
}

class Successor : public Component {
public:
    static inline int s_ended = 0;

protected:
    void OnDestroyed() override {
        ++s_ended;
        SceneObject::Create("next")->AddComponent<Successor>();
    }
};

TEST_F(Scenes, EverythingEndsAlthoughHooksMakeNewObjects) {
    SceneObject::Create("first")->AddComponent<Successor>();
    EngineScene::EndAll();
    EXPECT_TRUE(EngineScene::All().empty());
    EXPECT_GT(Successor::s_ended, 1) << "what few hooks make lives and ends in order";
    EXPECT_TRUE(SceneObject::Create("later")->IsActiveInHierarchy());
}

class Finisher : public Recorder {
protected:
    void OnUpdate() override {
        EngineScene::EndAll();
        Note("update");
    }
    void OnDestroyed() override {
        EngineScene::EndAll();
        Note("destroyed");
    }
};

TEST_F(Scenes, AHookMayEndEverything) {
    SceneObject::Create("a")->AddComponent<Finisher>();
    SceneObject::Create("b")->AddComponent<Recorder>();
    Taken();
    FrameLoop::RunFrame(0.02f);
    EXPECT_TRUE(EngineScene::All().empty());
    EXPECT_EQ(Taken(), "a.started b.started b.disabled b.destroyed a.disabled a.destroyed a.update ");
}

}  // namespace
}  // namespace platform
