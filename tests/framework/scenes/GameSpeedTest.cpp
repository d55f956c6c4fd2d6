/*
 * Checks that the game speed is the lowest of the live requests and at most 1, and that the root
 * scene is told only when the result changes. The scene manager needs an application container
 * first and is taken down in the reverse order.
 */
#include <gtest/gtest.h>

#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Container.h"
#include "tests/framework/scenes/TestRoot.h"
#include "tests/support/Frames.h"

namespace game {
namespace {

class SpeedRoot : public TestRoot<SceneBase> {
public:
    static inline int told = 0;

protected:
    void OnNotification(SceneNotificationType type, const SceneArguments&) override {
        told += type == SceneNotificationType::UpdateGameSpeed;
    }
};

TEST(GameSpeed, IsTheSlowestThatAnybodyAsksFor) {
    const auto application = New<Container>("Application");
    ApplicationContainer::Set(application);
    const auto manager = GameSceneManager::GetInstance();
    test::Await(manager->CreateRootScene(DescribedType<SpeedRoot>()));

    auto half = manager->AutoReleaseGameSpeed(0.5f);
    auto slow = manager->AutoReleaseGameSpeed(0.2f);
    auto fast = manager->AutoReleaseGameSpeed(2);
    EXPECT_EQ(manager->GameSpeed(), 0.2f);
    slow->Dispose();
    EXPECT_EQ(manager->GameSpeed(), 0.5f);
    half->Dispose();
    EXPECT_EQ(manager->GameSpeed(), 1);
    // The changes are to 0.5, 0.2, 0.5 and 1. The request for 2 changes nothing and is not told.
    EXPECT_EQ(SpeedRoot::told, 4);

    half = manager->AutoReleaseGameSpeed(0.5f);
    manager->ResetGameSpeed();
    EXPECT_EQ(manager->GameSpeed(), 1);
    slow = manager->AutoReleaseGameSpeed(0.2f);
    // This handle is from before the reset, so its release must not touch the 0.2.
    half->Dispose();
    EXPECT_EQ(manager->GameSpeed(), 0.2f);
    EXPECT_EQ(SpeedRoot::told, 6);

    test::Await(manager->DestroyRootScene());
    GameSceneManager::Destroy();
    ApplicationContainer::Set(nullptr);
}

}  // namespace
}  // namespace game
