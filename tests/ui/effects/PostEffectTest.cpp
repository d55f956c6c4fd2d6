/*
 * Checks the blur effects that are drawn over the finished picture, and the module that shares one
 * blur among several windows. Volumes hold the settings and the playing state, and render features
 * read them when they draw. To see an effect, the tests draw a feature on a small two-coloured
 * picture and compare the pixels. The manager used here creates its effects two frames late, so
 * that requests can end before their effect exists.
 */
#include <gtest/gtest.h>

#include "platform/camera/Camera.h"
#include "platform/camera/RenderTarget.h"
#include "platform/container/Container.h"
#include "platform/draw/Bitmap.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "tests/support/ErrorWatch.h"
#include "tests/support/Frames.h"
#include "ui/effects/EffectManager.h"
#include "ui/effects/PostEffectControllers.h"
#include "ui/effects/PostEffectFeatures.h"
#include "ui/effects/UIBlurModule.h"

namespace game::ui {
namespace {

// Makes the effects over the picture, some frames after they were asked for.
class BuiltinEffects final : public EffectManager {
public:
    Task<EffectCacheReleaserRef> PreloadEffect(std::string, EffectProviderParam,
                                               std::optional<EffectSetupParam>, CancellationToken,
                                               int) override {
        co_return nullptr;
    }
    // The wait puts frames between the request and the effect. Any name other than "@UIBlur" gets
    // the radial blur.
    Task<EffectInfoRef> Create(EffectType type, std::string name, Target, SetupParam,
                               CancellationToken) override {
        co_await wait::Frames(2);
        const auto object = SceneObject::Create(name);
        // The first branch is converted explicitly because the two branches have different pointer
        // types and need a common one.
        const Ptr<EffectController> controller =
            name == "@UIBlur" ? Ptr<EffectController>(object->AddComponent<UIBlurEffectController>())
                              : object->AddComponent<UIRadialBlurEffectController>();
        controller->Setup(name, false, nullptr, nullptr, nullptr);
        co_return std::make_shared<EffectInfo>(name, type, controller, name);
    }
};
const ComponentType<BuiltinEffects> s_builtinEffects;

class PostEffects : public testing::Test {
protected:
    PostEffects() {
        camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        // The features draw only while the camera renders post-processing; without this line no
        // picture would change.
        CameraData::Of(camera)->SetRendersPostProcessing(true);
        SingletonHelper::SetupDerivedGO<BuiltinEffects, EffectManager>();
        EffectManager::GetInstance();
    }
    ~PostEffects() override {
        EffectManager::Destroy();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }

    // Whether the feature changes a picture that is black to the left and white to the right.
    bool Changes(RenderFeature& feature) const {
        Bitmap picture(64, 64);
        for (int y = 0; y < 64; ++y) {
            // The hard edge between the columns 29 and 30 is what makes a blur visible, as a blur
            // leaves a plain area unchanged.
            for (int x = 0; x < 64; ++x) picture.Row(y)[x] = ToPixel(x < 30 ? Color::Black : Color::White);
        }
        const Bitmap before = picture;
        RenderTarget target(picture);
        feature.Draw(*camera, target);
        // Compares all 64 * 64 pixels in one run from the first row, which relies on the rows
        // lying one after another in memory.
        return !std::equal(picture.Row(0), picture.Row(0) + 64 * 64, before.Row(0));
    }

    ::test::ErrorWatch errors;
    Ptr<Camera> camera;
};

TEST_F(PostEffects, EachIsSeenWhileItsEffectPlays) {
    const auto wishes = SceneObject::Create("Wishes");
    const auto blur = wishes->AddComponent<BlurVolume>();
    blur->blurSize = 32;
    blur->strength = 0.5f;
    const auto clearBlur = wishes->AddComponent<UIBlurVolume>();
    clearBlur->blurSize = 32;
    clearBlur->strength = 0.5f;
    clearBlur->clearRadius = 0.1f;
    const auto depth = wishes->AddComponent<DoFVolume>();
    depth->blurSize = 32;
    depth->strength = 0.5f;
    wishes->AddComponent<RadialBlurVolume>()->strength = 1.0f;
    wishes->AddComponent<UIRadialBlurVolume>()->strength = 1.0f;
    // Pairs each feature with the volume that controls it. The wishes above were added beforehand,
    // so they are there when the current volume is asked for.
    const struct {
        Ref<RenderFeature> feature;
        Ptr<BaseVolume> volume;
    } c_effects[] = {
        {New<BlurRenderFeature>(), VolumeSettings::Current<BlurVolume>()},
        {New<UIBlurRenderFeature>(), VolumeSettings::Current<UIBlurVolume>()},
        {New<DoFRenderFeature>(), VolumeSettings::Current<DoFVolume>()},
        {New<RadialBlurRenderFeature>(), VolumeSettings::Current<RadialBlurVolume>()},
        {New<UIRadialBlurRenderFeature>(), VolumeSettings::Current<UIRadialBlurVolume>()},
    };
    for (const auto& effect : c_effects) {
        // Settings alone must not show: the strength is already above zero, but nothing plays yet.
        EXPECT_FALSE(Changes(*effect.feature)) << effect.feature->name;
        const auto playing = effect.volume->Play(0);
        FrameLoop::RunFrames(2);
        EXPECT_TRUE(Changes(*effect.feature)) << effect.feature->name;
        // The effect is still playing here, so an unchanged picture proves that the camera's
        // switch has the last word.
        CameraData::Of(camera)->SetRendersPostProcessing(false);
        EXPECT_FALSE(Changes(*effect.feature)) << effect.feature->name;
        CameraData::Of(camera)->SetRendersPostProcessing(true);
        playing->Dispose();
        // One second for the effect to fade out before the next one is tested.
        FrameLoop::RunFrames(20, 0.05f);
    }
}

TEST_F(PostEffects, OneThatEndsWhileItIsPausedFadesAsWell) {
    SceneObject::Create("Wishes")->AddComponent<DoFVolume>()->strength = 0.5f;
    const auto depth = VolumeSettings::Current<DoFVolume>();
    const auto effect = SceneObject::Create("Depth")->AddComponent<DoFEffectController>();
    effect->Setup("1", false, nullptr, nullptr, nullptr);
    effect->Play();
    FrameLoop::RunFrames(20, 0.05f);
    ASSERT_TRUE(depth->IsActive());
    // At master speed 0 the effect's own time stands still. The fade after Stop must not depend on
    // it, or the picture would stay blurred for as long as the pause lasts.
    effect->SetSpeed(EffectSpeedType::Master, 0);
    effect->Stop();
    FrameLoop::RunFrames(20, 0.05f);
    EXPECT_FALSE(depth->IsActive());
}

TEST_F(PostEffects, OneBlurServesAllWindows) {
    const auto container = New<Container>("Test");
    container->Bind<UIBlurModule>().OnNewSceneObject().Single();
    const auto blur = container->Resolve<UIBlurModule>();
    const auto effect = [] { return FindFirst<UIBlurEffectController>(); };

    const auto early = blur->PlayUIBlur(false);
    // Given back before any frame has run. Five frames are more than the two that creation takes,
    // so an effect would have shown up by then.
    early->Dispose();
    FrameLoop::RunFrames(5);
    EXPECT_FALSE(effect()) << "nobody wanted it for a frame";

    // Two users share one effect. Only the dialog asks for the canvas behind IsUsePostUICanvas, so
    // that flag falls when the dialog ends while the blur itself stays.
    const auto window = blur->PlayWorldBlur(true), dialog = blur->PlayUIPostBlur(false);
    EXPECT_TRUE(blur->IsUsePostUICanvas());
    FrameLoop::RunFrames(5);
    ASSERT_TRUE(effect());
    dialog->Dispose();
    // A second Dispose of the same handle must not count again. If it did, the window's share
    // would be used up and the blur would vanish under it.
    dialog->Dispose();
    FrameLoop::RunFrames(5);
    EXPECT_TRUE(effect());
    EXPECT_FALSE(blur->IsUsePostUICanvas());
    // The last user is gone, and the effect with it.
    window->Dispose();
    FrameLoop::RunFrames(5);
    EXPECT_FALSE(effect());

    blur->PlayWorldBlur(true)->Dispose();  // over before the effect has come
    FrameLoop::RunFrames(5);
    EXPECT_FALSE(effect());
}

}  // namespace
}  // namespace game::ui
