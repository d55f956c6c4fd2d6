#include <gtest/gtest.h>

#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "services/toast/ToastContainer.h"

namespace game::services {
namespace {

class ToastTest : public testing::Test {
protected:
    ToastTest() {
        PlainLook::Install();
        EngineScene::Create("Scenes/Test");
    }
    ~ToastTest() override {
        Toast::CancelAll();
        EngineScene::EndAll();
        SetTemplateDresser(nullptr);
    }
    static void Pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.05f) FrameLoop::RunFrame(0.05f);
    }
    static bool HasContainer() { return FindSceneObject("ToastContainer") != nullptr; }
};

TEST_F(ToastTest, ToastsComeOneAfterTheOther) {
    const auto first = Toast::MakeText("first");
    const auto second = Toast::MakeText("second", Toast::LengthLong);
    first->Show();
    second->Show();
    Pass(1);
    EXPECT_TRUE(first->IsShown());
    EXPECT_FALSE(second->IsShown());
    EXPECT_EQ(FindSceneObject("Toast")->GetComponentInChildren<Label>()->Text(), "first");
    Pass(1.5f);
    EXPECT_FALSE(first);
    EXPECT_TRUE(second->IsShown());
    Toast::CancelAll();
    Pass(0.2f);
    EXPECT_FALSE(HasContainer());
}

TEST_F(ToastTest, OneThatNobodyShowsGoesAtOnce) {
    Toast::MakeText("never seen");
    EXPECT_TRUE(HasContainer());
    Pass(0.2f);
    EXPECT_FALSE(HasContainer());
    EXPECT_THROW(Toast::MakeText("odd")->SetGravity(static_cast<Gravities>(9), {}),
                 ArgumentOutOfRangeException);
}

}  // namespace
}  // namespace game::services
