#include <gtest/gtest.h>

#include <random>

#include "platform/scene/EngineScene.h"
#include "platform/scene/Routine.h"
#include "platform/scene/Transform.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "tests/support/Seeds.h"

namespace platform {
namespace {

// Changes the scene at random, also from inside the hooks of what it changes.
class SceneChanger {
public:
    explicit SceneChanger(uint32_t seed) : _random(seed) {}

    int Choose(int count) { return static_cast<int>(_random() % static_cast<uint32_t>(count)); }
    void ChangeInHook() {
        if (_depth == 4 || Choose(3) != 0) return;
        ++_depth;
        Change();
        --_depth;
    }
    void Change();

private:
    std::mt19937 _random;
    int _depth = 0;
    std::vector<Ptr<SceneObject>> _objects{nullptr};
};

SceneChanger* s_changer = nullptr;

class Restless : public Component {
protected:
    void OnCreated() override { Step(!std::exchange(_isCreated, true)); }
    void OnEnabled() override { Step(_isCreated && !std::exchange(_isOn, true)); }
    void OnStarted() override { Step(_isOn && !std::exchange(_isStarted, true)); }
    void OnUpdate() override { Step(_isStarted && _isOn && GetSceneObject()->IsActiveInHierarchy()); }
    void OnDisabled() override { Step(std::exchange(_isOn, false)); }
    void OnDestroyed() override { Step(_isCreated && !_isOn && !std::exchange(_isDestroyed, true)); }

private:
    void Step(bool isInOrder) {
        EXPECT_TRUE(isInOrder);
        s_changer->ChangeInHook();
    }
    bool _isCreated = false, _isOn = false, _isStarted = false, _isDestroyed = false;
};
const ComponentType<Restless> s_restless;

void SceneChanger::Change() {
    // Some of them were destroyed, and may still be in memory.
    const auto object = _objects[Choose(static_cast<int>(_objects.size()))];
    const auto other = _objects[Choose(static_cast<int>(_objects.size()))];
    const int change = Choose(20);
    if (change < 3 && _objects.size() < 200) {
        _objects.push_back(SceneObject::Create("object", other));
        _objects.back()->AddComponent<Restless>();
    }
    const auto& scenes = EngineScene::All();
    const auto scene =
        scenes.empty() ? Ptr<EngineScene>() : Ptr<EngineScene>(scenes[Choose(std::ssize(scenes))]);
    if (change == 10 && scenes.size() < 6) EngineScene::Create("more");
    if (change == 11 && scene && Choose(4) == 0) EngineScene::Unload(scene).Forget();
    if (change == 12 && scene && scene->IsLoaded()) EngineScene::SetActive(scene);
    if (change == 13 && Choose(8) == 0)
        EngineScene::Load("any", static_cast<LoadSceneMode>(Choose(2))).Forget();
    if (!object.Get()) return;
    if (change == 14) object->SetSiblingIndex(Choose(5) - 1);
    if (change == 15 && scene && scene->IsLoaded()) scene->MoveHere(*object);
    if (change == 16 && Choose(4) == 0) EngineScene::KeepAcrossLoads(*object);
    if (change == 17 && Choose(4) == 0) Destroy(object, 0.05f);
    if (change == 18 && _depth == 0 && !object->IsActiveInHierarchy()) {
        _depth = 4;  // nobody touches the original meanwhile
        if (const auto original = object->TakeOut()) _objects.push_back(Clone(*original, other));
        _depth = 0;
        return;
    }
    const auto component = object->GetComponent<Restless>();
    if (change == 3) Destroy(object);
    if (change == 4) DestroyNow(Choose(2) ? Ptr<Object>(object) : component);
    if (change == 5 && !(other && other->IsChildOf(*object))) object->SetParent(other);
    if (change == 6) object->SetActive(Choose(2));
    if (change == 7 && component) component->SetEnabled(Choose(2));
    if (change == 8) object->AddComponent<Restless>();
    if (change == 19 && component) {
        const auto routine = Routine::Start(component, [](CancellationToken token) -> Task<> {
            return wait::Frames(3, LoopTiming::Update, token);
        });
        if (Choose(2)) Routine(routine).Stop();
    }
    if (change == 9 && _objects.size() < 200) _objects.push_back(Clone(*object, other));
}

void CheckTree(SceneObject& object) {
    const auto parent = object.Parent();
    EXPECT_EQ(object.IsActiveInHierarchy(),
              object.IsActiveSelf() && (!parent || parent->IsActiveInHierarchy()));
    for (const auto& component : object.Components()) {
        ASSERT_TRUE(component);
        EXPECT_EQ(component->IsActiveAndEnabled(), component->IsEnabled() && object.IsActiveInHierarchy());
    }
    for (const auto& child : object.Children()) {
        ASSERT_TRUE(child);
        EXPECT_EQ(child->Parent().Get(), &object);
        CheckTree(*child);
    }
}

TEST(SceneHooks, MayChangeAnythingAndLeaveTheSceneInOrder) {
    EngineScene::AddBuilder([](const std::string& name, EngineScene&) {
        if (name == "any") SceneObject::Create("built")->AddComponent<Restless>();
        return name == "any";
    });
    for (const auto seed : Seeds(50)) {
        SceneChanger changer(seed);
        s_changer = &changer;
        for (int frame = 0; frame < 30; ++frame) {
            for (int i = 0; i < 5; ++i) changer.Change();
            FrameLoop::RunFrame(0.02f);
            for (const auto& scene : EngineScene::All()) {
                ASSERT_TRUE(scene);
                for (const auto& root : scene->Roots()) {
                    ASSERT_EQ(root->Scene(), scene);
                    CheckTree(*root);
                }
            }
        }
        FrameLoop::EndAllWaits();
        EngineScene::EndAll();
        ASSERT_FALSE(testing::Test::HasFailure()) << "with seed " << seed;
    }
}

class Shy : public Component {
public:
    bool wasOn = false;

protected:
    void OnCreated() override { GetSceneObject()->SetActive(false); }
    void OnEnabled() override { wasOn = true; }
};

TEST(SceneHooks, AnObjectThatHidesWhenItIsCreatedStaysOff) {
    const auto component = SceneObject::Create("shy")->AddComponent<Shy>();
    EXPECT_FALSE(component->wasOn);
    component->GetSceneObject()->SetActive(true);
    EXPECT_TRUE(component->wasOn);
    EngineScene::EndAll();
}

}  // namespace
}  // namespace platform
