/*
 * Checks that a component built from a registered template has its serialized fields filled in
 * time, and that cloning redirects references to parts inside the copied object while leaving
 * references to outside objects alone. The tests declare two small components and register Panel
 * under a path, which Instantiate then finds by the same string. What a test builds ends with the
 * scene in TearDown, so the next test starts without it.
 */
#include "platform/template/Template.h"

#include <gtest/gtest.h>

#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"

namespace platform {
namespace {

class Knob : public Component {
public:
    Serialized<int> steps{"steps", 3};
};
const ComponentType<Knob> s_knob;

class Panel : public Component {
public:
    Serialized<Knob> volume{"volume"};
    Serialized<SceneObject> frame{"frame"};
    Serialized<std::vector<Knob>> others{"others"};
    Serialized<std::string> title{"title", "Sound"};

protected:
    // Keeps what the hook could see: if the parts were filled only after OnCreated, this would
    // stay false although the fields look right later.
    void OnCreated() override { createdComplete = volume && frame; }

public:
    bool createdComplete = false;
};
const Template<Panel> s_panel{"Prefabs/Panel"};

class Templates : public testing::Test {
protected:
    void TearDown() override { EngineScene::EndAll(); }
};

TEST_F(Templates, FillAllFieldsBeforeTheFirstHook) {
    const auto panel = Instantiate<Panel>("Prefabs/Panel");
    ASSERT_TRUE(panel);
    EXPECT_TRUE(panel->createdComplete);
    EXPECT_EQ(panel->Name(), "Panel");
    EXPECT_EQ(panel->volume->steps, 3);
    EXPECT_EQ(panel->volume->GetSceneObject()->Name(), "volume");
    // A path without a template gives an empty result, not an exception.
    EXPECT_FALSE(Instantiate("Prefabs/Nothing"));
}

TEST_F(Templates, ACopyRefersToItsOwnParts) {
    const auto panel = Instantiate<Panel>("Prefabs/Panel");
    const auto outside = SceneObject::Create("outside")->AddComponent<Knob>();
    // One element lies inside the panel and one outside, so the copy has to redirect the first and
    // keep the second.
    panel->others = {panel->volume, outside};
    panel->title = "Louder";
    panel->volume->steps = 9;
    panel->frame->SetActive(false);
    panel->volume->GetTransform()->SetLocalPosition({1, 2, 3});

    const auto copy = Clone(*panel->GetSceneObject())->GetComponent<Panel>();
    EXPECT_EQ(copy->Name(), "Panel(Clone)");
    EXPECT_EQ(copy->title.Get(), "Louder");
    EXPECT_EQ(copy->volume->steps, 9);
    EXPECT_FALSE(copy->volume == panel->volume);
    EXPECT_EQ(copy->others[0], copy->volume);
    EXPECT_EQ(copy->others[1], outside);
    EXPECT_FALSE(copy->frame->IsActiveSelf());
    EXPECT_EQ(copy->volume->GetTransform()->LocalPosition(), (Vector3{1, 2, 3}));
}

TEST_F(Templates, ACopyMayLieBelowItsOriginal) {
    const auto root = SceneObject::Create("root");
    const auto child = SceneObject::Create("child", root);
    // The new parent is itself part of what is copied. The copied child must stay empty, or the
    // copy would contain itself.
    const auto copy = Clone(*root, child);
    EXPECT_EQ(child->ChildCount(), 1u);
    EXPECT_EQ(copy->Child(0)->Name(), "child");
    EXPECT_EQ(copy->Child(0)->ChildCount(), 0u);
}

}  // namespace
}  // namespace platform
