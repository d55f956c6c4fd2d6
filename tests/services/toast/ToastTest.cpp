#include <gtest/gtest.h>

#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "services/toast/Toast.h"
#include "tests/support/Player.h"

namespace game::services {
namespace {

class ToastTest : public testing::Test {
protected:
    ToastTest() {
        PlainLook::Install();
        EngineScene::Create("Scenes/Test");
    }
    ~ToastTest() override {
        EngineScene::EndAll();
        SetTemplateDresser(nullptr);
    }
    static bool HasContainer() { return FindSceneObject("ToastContainer") != nullptr; }

    test::Player player;
};

TEST_F(ToastTest, ToastsComeOneAfterTheOther) {
    Toast::MakeText("The first")->Show();
    const auto second = Toast::MakeText("The second", Toast::LengthLong);
    second->Show();
    player.Wait(1);
    EXPECT_TRUE(player.Sees("The first"));
    EXPECT_FALSE(second->IsShown());
    player.Wait(1.5f);
    EXPECT_FALSE(player.Sees("The first"));
    EXPECT_TRUE(player.Sees("The second"));
    Toast::CancelAll();
    player.Wait(0.2f);
    EXPECT_FALSE(HasContainer());
}

TEST_F(ToastTest, OneThatNobodyShowsGoesAtOnce) {
    const auto toast = Toast::MakeText("Never seen");
    EXPECT_THROW(toast->SetGravity(static_cast<Gravities>(9), {}), ArgumentOutOfRangeException);
    player.Wait(0.2f);
    EXPECT_FALSE(HasContainer());
}

}  // namespace
}  // namespace game::services
