#include <gtest/gtest.h>

#include <random>

#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"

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
    const int change = Choose(10);
    if (change < 3 && _objects.size() < 200) {
        _objects.push_back(SceneObject::Create("object", other));
        _objects.back()->AddComponent<Restless>();
    }
    if (!object.Get()) return;
    const auto component = object->GetComponent<Restless>();
    if (change == 3) Destroy(object);
    if (change == 4) DestroyNow(Choose(2) ? Ptr<Object>(object) : component);
    if (change == 5 && !(other && other->IsChildOf(*object))) object->SetParent(other);
    if (change == 6) object->SetActive(Choose(2));
    if (change == 7 && component) component->SetEnabled(Choose(2));
    if (change == 8) object->AddComponent<Restless>();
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
    for (uint32_t seed = 0; seed < 30; ++seed) {
        SceneChanger changer(seed);
        s_changer = &changer;
        for (int frame = 0; frame < 30; ++frame) {
            for (int i = 0; i < 5; ++i) changer.Change();
            FrameLoop::RunFrame(0.02f);
            for (const auto& root : EngineScene::Active()->Roots()) CheckTree(*root);
        }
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
