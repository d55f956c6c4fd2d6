/*
 * Runs the picture effects frame by frame and reads the results: volumes blended from the wishes
 * in the scene, the players that switch them on, the light and particle colours of a stage, and
 * camera shakes. The volumes are reached through VolumeSettings::Current, so a test first puts a
 * wish in the scene, then plays it and runs frames. Frame times are passed in by hand, which makes
 * the expected strengths calculable.
 */
#include <gtest/gtest.h>

#include "framework/core/TimeEx.h"
#include "platform/camera/Renderer.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "ui/effects/CameraShakeModule.h"
#include "ui/effects/StageEnvironment.h"
#include "ui/effects/VolumePlayers.h"

namespace game::ui {
namespace {

class PictureEffects : public testing::Test {
protected:
    PictureEffects() {
        // False means that the game is not paused.
        TimeEx::SetGameTimeFunc([] { return false; });
    }
    ~PictureEffects() override {
        // The function is global, so it is put back for the tests that follow.
        TimeEx::SetGameTimeFunc();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
};

TEST_F(PictureEffects, AVolumeGrowsAndFadesWithItsRequests) {
    const auto wish = SceneObject::Create("Mist")->AddComponent<BlurVolume>();
    wish->strength = 0.5f;
    const auto blur = VolumeSettings::Current<BlurVolume>();
    ASSERT_TRUE(blur);
    EXPECT_EQ(blur->GetStrength(), 0) << "nobody plays it";
    auto slow = blur->Play(0.5f);
    // An even fade to 0.5 in 0.5 seconds would stand at 0.3 after three frames of 0.1; the bounds
    // leave room for one frame more or less.
    for (int i = 0; i < 3; ++i) FrameLoop::RunFrame(0.1f);
    EXPECT_GT(blur->GetStrength(), 0.15f);
    EXPECT_LT(blur->GetStrength(), 0.45f);
    // A fade time of 0 reaches the wished strength at once, without a frame in between.
    auto quick = blur->Play(0);
    EXPECT_EQ(blur->GetStrength(), 0.5f);
    quick->Dispose();
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(blur->GetStrength(), 0.5f) << "the other one still wants it";
    slow->Dispose();
    FrameLoop::RunFrames(3, 0.1f);
    EXPECT_FALSE(blur->IsActive());

    // Dispose and Play follow each other with no frame between them, so the fall to zero must not
    // win over the newer request.
    blur->Play(0)->Dispose();
    auto again = blur->Play(0);
    FrameLoop::RunFrames(3, 0.1f);
    EXPECT_EQ(blur->GetStrength(), 0.5f) << "the change that was left off has no say";
    EXPECT_EQ(VolumeSettings::Current<UIBlurVolume>()->strength, 0) << "the screens' blur is another";
}

TEST_F(PictureEffects, WishesAreBlendedByPriorityAndWeight) {
    const auto low = SceneObject::Create("Low")->AddComponent<RadialBlurVolume>();
    const auto high = SceneObject::Create("High")->AddComponent<RadialBlurVolume>();
    low->strength = 0.2f;
    low->offsetX = 0.4f;
    high->strength = 0.6f;
    high->SetPriority(1);
    high->SetWeight(0.5f);
    const auto current = VolumeSettings::Current<RadialBlurVolume>();
    FrameLoop::RunFrame(0.1f);
    // The higher priority is laid over the lower one by its weight: 0.2 + (0.6 - 0.2) * 0.5 = 0.4.
    EXPECT_NEAR(current->strength, 0.4f, 1e-5f);
    // Only the lower wish sets offsetX, so its value comes through unblended.
    EXPECT_EQ(current->offsetX, 0.4f);
    high->GetSceneObject()->SetActive(false);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(current->strength, 0.2f);
}

TEST_F(PictureEffects, APlayerShowsItsVolumeWhileItIsOnAndAnUpdaterGivesTheStrengthBack) {
    const auto wish = SceneObject::Create("Rush")->AddComponent<RadialBlurVolume>();
    wish->strength = 0.4f;
    const auto current = VolumeSettings::Current<RadialBlurVolume>();
    const auto player = SceneObject::Create("Player");
    player->AddComponent<RadialBlurVolumePlayer>();
    FrameLoop::RunFrames(3, 0.1f);
    EXPECT_EQ(current->GetStrength(), 0.4f);
    // Replaces the wished 0.4 at once, without waiting for a frame.
    current->OWStrength = 0.8f;
    EXPECT_EQ(current->GetStrength(), 0.8f);
    // Switching the player off must end the overridden strength too, or the volume would stay
    // active at 0.8.
    player->SetActive(false);
    FrameLoop::RunFrames(3, 0.1f);
    EXPECT_FALSE(current->IsActive());
}

TEST_F(PictureEffects, AStageBringsItsLightAndTheColourOfItsParticles) {
    const Color before = DirectionalLight::Ambient();
    const auto stage = SceneObject::Create("Stage");
    stage->AddComponent<EnvironmentLighting>();
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(DirectionalLight::Ambient(), Color::Red);
    // The old ambient light is back as soon as the object is destroyed, before another frame.
    DestroyNow(stage);
    EXPECT_EQ(DirectionalLight::Ambient(), before);

    const auto dust = SceneObject::Create("Dust")->AddComponent<EnvironmentParticle>();
    const auto grain = SceneObject::Create("Grain", dust->GetSceneObject())->AddComponent<ParticleSystem>();
    dust->Setup(Color::Blue);
    EXPECT_EQ(grain->StartColor(), Color::Blue);
    // The second Setup has to cope with a particle system that has gone since the first; the test
    // passes if nothing is thrown.
    DestroyNow(grain);
    dust->Setup(Color::Red);
}

TEST_F(PictureEffects, AWeakerShakeDoesNotReplaceAStrongerOne) {
    CameraShakeModule shake;
    const auto strong = CameraShakeParam::Create({2, 0, 0}, 0.5f), weak = CameraShakeParam::Create(1, 0.5f);
    EXPECT_TRUE(shake.SetShake(strong));
    EXPECT_FALSE(shake.SetShake(weak));
    // The second argument forces the weaker shake in. After that an equal one may replace it
    // without force, but the empty one is refused even with it.
    EXPECT_TRUE(shake.SetShake(weak, true));
    EXPECT_TRUE(shake.SetShake(weak));
    EXPECT_FALSE(shake.SetShake(CameraShakeParam::Empty, true));
    int shaken = 0;
    // The first Update counts as time 0. With steps of 0.2 the shake of 0.5 seconds moves the
    // camera three times, and from 0.6 on the offset is zero.
    for (int i = 0; i < 6; ++i) {
        FrameLoop::RunFrame(0.2f);
        shake.Update();
        shaken += shake.Offset() != Vector3::Zero;
    }
    EXPECT_EQ(shaken, 3) << "at 0, 0.2 and 0.4 seconds";
    shake.SetShake(strong);
    // Switching the setting off also drops the running shake, so switching it on again brings
    // nothing back.
    shake.SetSettingEnable(false);
    EXPECT_FALSE(shake.SetShake(strong));
    shake.SetSettingEnable(true);
    EXPECT_FALSE(shake.IsActive());
}

TEST_F(PictureEffects, AShakeFadesAsItsFlagsSay) {
    struct Case {
        int flags;
        float rates[3];  // at the start, in the middle, near the end
    };
    // With t from 0 to 1, flag 1 gives 1 - t, flag 2 gives t, and both together rise to 1 in the
    // middle and fall again: at 0.8 that is 2 * (1 - 0.8) = 0.4.
    for (const auto& [flags, rates] :
         {Case{0, {1, 1, 1}}, Case{1, {1, 0.5f, 0.2f}}, Case{2, {0, 0.5f, 0.8f}}, Case{3, {0, 1, 0.4f}}}) {
        CameraShakeModule shake;
        shake.SetShake(
            CameraShakeParam::Create({1, 1, 1}, 1, CameraShakeType::OnUnitSphere, CameraShakeFlag(flags)));
        for (int i = 0; i <= 8; ++i) {
            FrameLoop::RunFrame(0.1f);
            shake.Update();
            // The first update is at time 0, so step 5 is at 0.5 and step 8 at 0.8 of the one
            // second; the other steps are not checked.
            const int which = i == 0 ? 0 : i == 5 ? 1 : i == 8 ? 2 : -1;
            if (which >= 0)
                EXPECT_NEAR(shake.Offset().Magnitude(), rates[which], 1e-4f) << flags << ", " << i;
        }
    }
}

}  // namespace
}  // namespace game::ui
