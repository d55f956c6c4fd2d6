/*
 * Draws small pictures with real cameras and reads single pixels to check render features, then
 * lets animations write to controllers and checks which values arrive in the materials. The
 * helpers build the scene objects, and each test's objects are ended with the fixture. Materials
 * that a controller makes for itself must end with it, so several tests keep a pointer and expect
 * it to become null.
 */
#include <gtest/gtest.h>

#include "framework/rendering/MaterialPropertyControllers.h"
#include "framework/rendering/RenderTextureFeatures.h"
#include "platform/animation/AnimationClip.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Texture.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Image.h"

using namespace game;

namespace {

class Rendering : public testing::Test {
protected:
    ~Rendering() override { EngineScene::EndAll(); }

    // The camera gets a single feature. The depth orders the cameras: the one with 1 is drawn
    // before the one with 2, so its picture can be used by the later one.
    static Ptr<Camera> AddCamera(const Color& background, float depth, Ref<RenderFeature> feature) {
        const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        camera->SetBackgroundColor(background);
        camera->SetDepth(depth);
        CameraData::Of(camera)->Features().push_back(std::move(feature));
        return camera;
    }
    static Ptr<Renderer> AddBox(int layer) {
        const auto box = SceneObject::Create("Box")->AddComponent<Renderer>();
        box->SetShape(PlainShape::Box);
        // Puts the box in front of the camera, which stays at the origin. It covers the middle of
        // the picture and leaves the corner free.
        box->GetTransform()->SetPosition({0, 0, 5});
        box->GetSceneObject()->SetLayer(layer);
        return box;
    }
    static void Animate(const Ptr<SceneObject>& object, const std::string& property, float value) {
        // The curve has a single key at time 0, so applying time 0 sets exactly this value. The
        // empty path means the object itself, and no animator or frame is needed.
        const auto clip = New<AnimationClip>(AnimationData{1, false, {{"", property, {{0, value}}}}, {}});
        ClipBinding(*clip, *object).Apply(0);
    }
};

}  // namespace

TEST_F(Rendering, OneCamerasPictureReachesAnother) {
    const auto copyFrom = New<CopyFromRTFeature>("Shared");
    AddCamera(Color::Green, 2, copyFrom);
    Bitmap picture(32, 16);
    ScenePicture::Draw(picture);
    EXPECT_EQ(picture.At(5, 5), Color::Green) << "nothing was kept yet";

    AddCamera(Color::Red, 1, New<CopyToRTFeature>("Shared"));
    ScenePicture::Draw(picture);
    // The red camera comes first and keeps its picture as "Shared"; the green one then puts this
    // over its own background.
    EXPECT_EQ(picture.At(5, 5), Color::Red);
    const auto kept = RTHandleCache::GetExistingRTHandle("Shared");
    // Asking again with the same size returns the same handle and does not allocate another.
    EXPECT_EQ(RTHandleCache::InitNewRTHandle("Shared", 32, 16), kept);

    copyFrom->isOn = false;
    // The picture is now 20 high instead of 16. The kept texture has to follow the new size, while
    // the feature that is off leaves the green background alone.
    Bitmap higher(32, 20);
    ScenePicture::Draw(higher);
    EXPECT_EQ(higher.At(5, 5), Color::Green);
    EXPECT_EQ(RTHandleCache::GetExistingRTHandle("Shared")->Height(), 20);
    EXPECT_FALSE(RTHandleCache::GetExistingRTHandle("Other"));
}

TEST_F(Rendering, SomeLayersAreDrawnIntoATextureAlone) {
    const auto texture = New<RenderTexture>(20, 20, "Models");
    AddCamera(Color::Blue, 0,
              New<CustomRenderObjectsToRenderTextureFeature>(texture, Layers::MaskOf(Layers::Player)));
    const auto box = AddBox(Layers::Player);
    Bitmap picture(40, 20);
    ScenePicture::Draw(picture);
    EXPECT_EQ(texture->Picture().At(10, 10).a, 1);
    // Alpha is 0 beside the box, so the camera's blue background does not get into the texture.
    EXPECT_EQ(texture->Picture().At(0, 0).a, 0);
    box->GetSceneObject()->SetLayer(Layers::Ship);
    ScenePicture::Draw(picture);
    // The box has left the layer. The pixel is empty only because the texture is cleared for each
    // drawing; otherwise the former box would still be there.
    EXPECT_EQ(texture->Picture().At(10, 10).a, 0);
}

TEST_F(Rendering, AnimationsColorACharacterWhileItsControllerIsOn) {
    const auto hero = SceneObject::Create("Hero");
    const auto body = AddBox(0);
    body->GetSceneObject()->SetParent(hero);
    const auto controller = hero->AddComponent<CharaMaterialPropertyController>();
    const auto material = body->OwnMaterial();
    Animate(hero, "color.g", 0.25f);
    Animate(hero, "damageWhite", 0.5f);
    // Only green was animated, so the other channels keep their 1.
    EXPECT_EQ(material->GetColor("_Color"), Color(1, 0.25f, 1));
    EXPECT_EQ(material->GetFloat("_DamageWhite"), 0.5f);
    controller->SetEnabled(false);
    Animate(hero, "damageWhite", 1);
    // The animation still writes 1 to the controller, but a disabled controller does not pass it
    // on and the material keeps 0.5.
    EXPECT_EQ(material->GetFloat("_DamageWhite"), 0.5f);
    DestroyNow(controller);
    EXPECT_FALSE(material);
}

TEST_F(Rendering, TheTitlesMaterialGetsOnlyWhatChanges) {
    const auto object = SceneObject::Create("Title");
    const auto controller = object->AddComponent<TitleBGPropertyController>();
    auto base = New<Material>("Title", "Title");
    // The base has its own value for a property that the controller also knows. It has to stay 9,
    // as only properties that were changed are written.
    base->SetFloat("_BlurStrength", 9);
    controller->SetBaseMaterial(base);
    FrameLoop::RunFrame(0.1f);
    const auto material = controller->GetMaterial();
    EXPECT_EQ(material->GetFloat("_BlurStrength"), 9);
    // The centre starts at 0.5, so this is a change of 0.000005 and lies below the threshold. The
    // step to 0.75 is written, together with the unchanged 0.5 for y.
    Animate(object, "forcusCenter.x", 0.500005f);
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(material->Has("_ForcusCenter")) << "too little to be seen";
    Animate(object, "forcusCenter.x", 0.75f);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(material->GetVector("_ForcusCenter"), Vector4(0.75f, 0.5f, 0, 0));
    EXPECT_EQ(material->GetFloat("_BlurStrength"), 9);
    DestroyNow(object);
    EXPECT_FALSE(material);
}

TEST_F(Rendering, AScrollingGraphicIsDrawnWithAChangedCopyOfItsMaterial) {
    const auto image = SceneObject::Create("Waves")->AddComponent<Image>();
    auto base = New<Material>("Scroll", "Sea");
    base->SetFloat("_Depth", 4);
    image->SetMaterial(base);
    const auto controller = image->GetSceneObject()->AddComponent<UIScrollPropertyController>();
    const auto drawn = image->DrawnMaterial();
    // The copy takes the 4 from the base and adds the controller's speed. The base may be used by
    // other graphics, so it must not get the speed itself.
    EXPECT_EQ(drawn->GetFloat("_Depth"), 4);
    EXPECT_EQ(drawn->GetFloat("_SpeedX"), 0.4f);
    EXPECT_FALSE(base->Has("_SpeedX"));
    controller->SetEnabled(false);
    // Disabling the controller ends the copy, and the image goes back to the base.
    EXPECT_FALSE(drawn);
    EXPECT_EQ(image->DrawnMaterial(), base);
}
