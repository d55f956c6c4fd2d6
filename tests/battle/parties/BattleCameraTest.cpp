/*
 * Checks the camera of a battle with the party's fixture: how it follows a target along the floor,
 * and how settings that compete for it are ranked. Stories ask through Focus and FocusToDefault,
 * while boss scenes hold a setting for as long as the object they were given lives. The tests let
 * time run and then read the position, the field of view and the number of finished stories.
 */
#include "tests/battle/parties/PartyFixture.h"

namespace game::battle {

namespace {

class BattleCameraTest : public PartyFixture {
protected:
    BattleCameraTest() { camera->SetInitializeTarget(target->GetTransform()); }

    float FieldOfView() const {
        return camera->GetSceneObject()
            ->GetComponentInChildren<BattleCameraFOVModifier>(true)
            ->CurrentNormalizedFOV();
    }

    // Made before the constructor's body runs, which hands it to the camera as the first target.
    Ptr<SceneObject> target = SceneObject::Create("Target");
};

TEST_F(BattleCameraTest, FollowsInTheMiddleOfTheFloorUpToItsEnd) {
    const auto floor = SceneObject::Create("Floor");
    SceneObject::Create("DownWall_00", floor)->GetTransform()->SetLocalPosition({0, 0, -45});
    camera->SetMapObject(floor);  // it ends at 20
    target->GetTransform()->SetPosition({5, 0, 50});
    Run(5);
    EXPECT_NEAR(camera->GetTransform()->Position().x, 0, 0.1f);
    // The target is at 50, but the floor holds the camera back at 20. Its x stays 0 although the
    // target stands at 5.
    EXPECT_NEAR(camera->GetTransform()->Position().z, 20, 0.1f);
    camera->OffScrollLimit();
    Run(5);
    // Without the limit it comes to rest 6 behind the target, 50 - 44.
    EXPECT_NEAR(camera->GetTransform()->Position().z, 44, 0.1f);
}

TEST_F(BattleCameraTest, TheHighestSettingHoldsAndStoriesGoOn) {
    int ended = 0;
    const auto end = [&] { ++ended; };
    Ptr<world::IWorldCameraPresenter> stories = camera;
    stories->Focus({}, 20, 0, {}, end, EasingType::None);  // at once
    Run(0.1f);
    EXPECT_EQ(ended, 1);
    // The story's 20 gives 0.5 and the 40 further down gives 1.
    EXPECT_FLOAT_EQ(FieldOfView(), 0.5f);

    auto boss = camera->AutoReleaseCameraControl_SetForBossDead(3);
    stories->Focus({}, 40, 1, {}, end, EasingType::None);
    Run(1);
    // The boss setting wins while it is held, although the story has asked for 40 in the meantime.
    EXPECT_FLOAT_EQ(FieldOfView(), 0.375f);
    // Letting go of the object ends the setting, and the story's value comes through.
    boss = nullptr;
    Run(1.1f);
    EXPECT_EQ(ended, 2);
    EXPECT_FLOAT_EQ(FieldOfView(), 1);

    stories->FocusToDefault(end, EasingType::None);
    Run(0.6f);
    stories->FocusToDefault(end, EasingType::None);
    // The second call finds the camera at its default already and ends within the call, with no
    // time run in between.
    EXPECT_EQ(ended, 4);

    // Held to the end of the test, so the last story has to finish while it is in force.
    const auto entrance = camera->AutoReleaseCameraControl_SetForBossAppearance();  // stays where it is
    stories->Focus({}, 20, 0, {}, nullptr, EasingType::None);
    Run(0.1f);
    stories->FocusToDefault(end, EasingType::None);
    Run(0.6f);
    EXPECT_EQ(ended, 5);
}

}  // namespace
}  // namespace game::battle
