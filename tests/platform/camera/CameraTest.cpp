#include "platform/camera/Camera.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "platform/camera/Constraints.h"
#include "platform/camera/FollowingView.h"
#include "platform/camera/Material.h"
#include "platform/camera/Renderer.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/Texture.h"
#include "platform/math/Mesh.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"

namespace platform {

namespace {

class CameraTest : public testing::Test {
protected:
    ~CameraTest() override { EngineScene::EndAll(); }

    static Ptr<Camera> Add(const Color& background, float depth = 0) {
        const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        camera->SetBackgroundColor(background);
        camera->SetDepth(depth);
        return camera;
    }
    static Ptr<Renderer> AddBox(const Vector3& position, const Color& color) {
        const auto box = SceneObject::Create("Box")->AddComponent<Renderer>();
        box->SetShape(PlainShape::Box);
        box->SetColor(color);
        box->GetTransform()->SetPosition(position);
        return box;
    }
    static Bitmap Drawn() {
        Bitmap picture(Screen::Width(), Screen::Height());
        ScenePicture::Draw(picture);
        return picture;
    }
};

}  // namespace

TEST_F(CameraTest, PointsGoToTheScreenAndBack) {
    const auto camera = Add(Color::Black);
    camera->GetTransform()->SetPositionAndRotation({1, 2, 3}, Quaternion::Euler(10, 40, 5));
    camera->SetViewport({0.25f, 0, 0.5f, 1});
    for (const bool isOrthographic : {false, true}) {
        camera->SetOrthographic(isOrthographic);
        const Vector3 ahead = camera->GetTransform()->Position() + camera->GetTransform()->Forward() * 10;
        EXPECT_NEAR(Vector3::Distance(camera->WorldToScreenPoint(ahead), {640, 360, 10}), 0, 0.01f);
        for (const Vector3& screen : {Vector3{700, 100, 50}, {400, 600, 2}, {1500, -50, -3}}) {
            const Vector3 world = camera->ScreenToWorldPoint(screen);
            EXPECT_NEAR(Vector3::Distance(camera->WorldToScreenPoint(world), screen), 0, 0.05f);
            const Ray ray = camera->ScreenPointToRay(screen.XY());
            EXPECT_NEAR(Vector3::Cross(world - ray.origin, ray.direction).Magnitude(), 0, 0.01f);
        }
        EXPECT_LT(camera->WorldToScreenPoint(ahead - camera->GetTransform()->Forward() * 20).z, 0);
    }
    EXPECT_EQ(camera->ScreenToViewportPoint({320, 720, 1}), (Vector3{0, 1, 1}));
}

TEST_F(CameraTest, FrustumPlanesFaceInwards) {
    const auto camera = Add(Color::Black);
    camera->SetPlanes(1, 100);
    const auto outsideOf = [&](const Vector3& point) {
        int outside = 0;
        for (const Plane& plane : camera->FrustumPlanes()) outside += !plane.GetSide(point);
        return outside;
    };
    for (const bool isOrthographic : {false, true}) {
        camera->SetOrthographic(isOrthographic);
        EXPECT_EQ(outsideOf({0, 0, 10}), 0);
        EXPECT_EQ(outsideOf({0, 0, 0.5f}), 1);
        EXPECT_EQ(outsideOf({0, 0, 101}), 1);
        EXPECT_EQ(outsideOf({0, 60, 10}), 1);
        EXPECT_EQ(outsideOf({-90, 0, 10}), 1);
    }
}

TEST_F(CameraTest, CamerasDrawInTheirOrderAndTheLayersOfTheirMask) {
    const auto back = Add(Color::Blue, 1), front = Add(Color::Green, 2);
    front->SetViewport({0, 0, 0.5f, 1});
    AddBox({0, 0, 5}, Color::Red)->GetSceneObject()->SetLayer(Layers::Player);
    EXPECT_GT(Drawn().At(650, 360).r, 0.3f);
    back->SetCullingMask(Layers::All & ~Layers::MaskOf(Layers::Player));
    const Bitmap picture = Drawn();
    EXPECT_EQ(picture.At(700, 360), Color::Blue);
    EXPECT_EQ(picture.At(100, 100), Color::Green);
    front->SetDepth(0);
    EXPECT_EQ(Drawn().At(100, 100), Color::Blue);
    EXPECT_EQ(Camera::All().front(), front.Get());
}

TEST_F(CameraTest, OverlayCamerasAreDrawnWhereTheyAreStacked) {
    const auto base = Add(Color::Blue), overlay = Add(Color::Green, 1);
    base->SetCullingMask(0);
    const auto box = AddBox({0, 0, 5}, Color::Red);
    CameraData::Of(overlay)->SetKind(CameraKind::Overlay);
    EXPECT_EQ(CameraData::Of(overlay)->Stack(), nullptr);
    EXPECT_EQ(Drawn().At(640, 360), Color::Blue);
    CameraData::Of(base)->Stack()->push_back(overlay);
    EXPECT_GT(Drawn().At(640, 360).r, 0.3f);
    DestroyNow(overlay->GetSceneObject());
    EXPECT_EQ(CameraData::Of(base)->Stack()->size(), 0u);
}

TEST_F(CameraTest, ATargetTextureGetsThePicture) {
    auto texture = New<RenderTexture>(64, 64, "Model");
    const auto camera = Add(Color::Green);
    camera->SetTargetTexture(texture);
    EXPECT_EQ(camera->Aspect(), 1);
    EXPECT_EQ(Drawn().At(10, 10).a, 0) << "the screen is nobody's";
    EXPECT_EQ(texture->Picture().At(10, 10), Color::Green);
    camera->SetEnabled(false);
    camera->SetBackgroundColor(Color::Red);
    camera->Render();
    EXPECT_EQ(texture->Picture().At(10, 10), Color::Red);
    camera->SetTargetTexture(nullptr);
    camera->Render();
}

TEST_F(CameraTest, MaterialsColorWhatTheyAreOn) {
    Add(Color::Black);
    const auto box = AddBox({0, 0, 5}, Color::White);
    auto shared = New<Material>("Lit", "Hero");
    shared->SetColor("_BaseColor", Color::Green);
    box->SetSharedMaterial(shared);
    EXPECT_EQ(Drawn().At(640, 360).r, 0);
    const auto own = box->OwnMaterial();
    own->SetColor("_BaseColor", Color::Red);
    EXPECT_EQ(own->name, "Hero (Instance)");
    EXPECT_EQ(box->OwnMaterial(), own);
    EXPECT_EQ(shared->GetColor("_BaseColor"), Color::Green);
    EXPECT_EQ(Drawn().At(640, 360).g, 0);

    own->SetFloat("_DamageWhite", 1);
    EXPECT_EQ(Drawn().At(640, 360), Color::White) << "who is hit flashes";
    own->SetFloat("_DamageWhite", 0);
    own->SetColor("_Color", Color::Black);
    EXPECT_EQ(Drawn().At(640, 360), Color::Black);

    GlobalShaderValues::SetFloat("HoleRadius", 2.5f);
    EXPECT_EQ(GlobalShaderValues::GetFloat("HoleRadius"), 2.5f);
}

TEST_F(CameraTest, WhatCanBeHitHasAnOutline) {
    Add(Color::Black)->SetOrthographic(true);  // 72 pixels for each unit
    const auto box = AddBox({0, 0, 5}, Color::Blue);
    const auto edge = [] { return Drawn().At(640 + 36 + 1, 360); };
    EXPECT_LT(edge().r, 0.1f) << "only the dark line that everything has";
    box->GetSceneObject()->SetLayer(Layers::Outline);
    EXPECT_GT(edge().r, 0.9f);
    EXPECT_EQ(Drawn().At(640, 360).r, 0) << "only around it";
    EXPECT_EQ(Drawn().At(640 + 36 + 4, 360), Color::Black);
}

TEST_F(CameraTest, ConstraintsLookAndFollow) {
    const auto camera = Add(Color::Black)->GetSceneObject();
    const auto target = SceneObject::Create("Target")->GetTransform();
    target->SetPosition({10, 0, 10});
    const auto look = camera->AddComponent<LookAtConstraint>();
    look->SetTarget(target);
    const auto angle = [&] {
        FrameLoop::RunFrame(0.02f);
        return camera->GetTransform()->EulerAngles().y;
    };
    EXPECT_NEAR(angle(), 45, 0.01f);
    look->SetWeight(0.5f);
    EXPECT_NEAR(angle(), 22.5f, 0.01f);
    EXPECT_NEAR(angle(), 22.5f, 0.01f) << "the weight counts from the rotation at rest";

    const auto follow = camera->AddComponent<FollowConstraint>();
    follow->SetTarget(target);
    follow->SetOffset({0, 5, -5});
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(camera->GetTransform()->Position(), (Vector3{10, 5, 5}));
    follow->SetSmoothSeconds(0.2f);
    target->SetPosition({20, 0, 10});
    FrameLoop::RunFrame(0.02f);
    EXPECT_NEAR(camera->GetTransform()->Position().x, 10, 3);
    FrameLoop::RunFrames(200, 0.02f);
    EXPECT_NEAR(camera->GetTransform()->Position().x, 20, 0.01f);
}

TEST_F(CameraTest, ARendererShowsTheMeshOfItsHolder) {
    Add(Color::Black);
    const auto renderer = AddBox({0, 0, 5}, Color::Red);
    const auto holder = renderer->GetSceneObject()->AddComponent<MeshHolder>();
    EXPECT_EQ(renderer->WorldBounds().Size(), Vector3::One);
    renderer->GetTransform()->SetPosition({0, 7, 0});
    EXPECT_EQ(renderer->WorldBounds().center, Vector3(0, 7, 0));
    renderer->GetTransform()->SetPosition({0, 0, 5});
    holder->SetMesh(
        New<Mesh>("Sail", std::vector<Vector3>{{-2, -2, 0}, {0, 2, 0}, {2, -2, 0}}, std::vector{0, 1, 2}));
    EXPECT_EQ(renderer->WorldBounds().Size(), (Vector3{4, 4, 0}));
    EXPECT_GT(Drawn().At(640, 480).r, 0.1f);
}

TEST_F(CameraTest, AWindowFollowsInStepsThatAreSeenAndTellsALongWayFromAShake) {
    const auto camera = Add(Color::Black);
    camera->GetTransform()->SetLocalScale(Vector3::One * 2);  // which changes nothing
    FollowingView view;
    float place = 0;
    const auto move = [&](int pictures, float step) {
        for (int i = 0; i < pictures; ++i) {
            camera->GetTransform()->SetPosition({place += step, 5, 0});
            view.Follow(*camera, 1280);
            EXPECT_NEAR(view.WorldToCamera().m[0][3], -place, 0.01f);
        }
        return view.IsGliding();
    };
    EXPECT_FALSE(move(30, 0));
    EXPECT_FALSE(move(4, 0.1f)) << "a shake";
    const Matrix4x4 before = view.WorldToCamera();
    EXPECT_FALSE(move(1, 0.001f));
    EXPECT_EQ(view.WorldToCamera().m[0][3], before.m[0][3]) << "nobody would see it";
    EXPECT_FALSE(move(30, 0.005f)) << "hardly a pixel";
    EXPECT_TRUE(move(30, 0.1f));
    EXPECT_TRUE(move(1, 0.02f)) << "slower, but still on its way";
    EXPECT_FALSE(move(1, 0.001f)) << "at rest again";
}

TEST_F(CameraTest, BetweenTwoScenesTheLastPictureStays) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    const int width = Screen::Width(), height = Screen::Height();
    ASSERT_TRUE(Window::Open({"Test", 320, 200}));
    const auto camera = Add(Color::Red);
    ScenePicture::ShowInWindow();
    DestroyNow(camera->GetSceneObject());
    const auto seen = [] {
        ScenePicture::ShowInWindow();
        const SDL_Surface* window = SDL_GetWindowSurface(SDL_GetWindowFromID(1));
        return static_cast<const Pixel*>(window->pixels)[window->w * 50 + 50] & 0xffffff;
    };
    EXPECT_EQ(seen(), 0xff0000u);
    Add(Color::Black, -10000)->SetCullingMask(0);  // only clears the screen
    const auto cover = Canvas::Create("Cover");
    EXPECT_EQ(seen(), 0xff0000u);
    const auto image = SceneObject::Create("Image", cover->GetSceneObject())->AddComponent<Image>();
    image->GetRectangle()->SetSizeDelta({900, 900});
    image->SetColor(Color::Blue);
    EXPECT_EQ(seen(), 0x0000ffu);
    Add(Color::Black, 10000)->SetCullingMask(0);  // hides all that is there
    DestroyNow(cover->GetSceneObject());
    EXPECT_EQ(seen(), 0u);
    Window::Close();
    unsetenv("SDL_VIDEODRIVER");
    Screen::SetSize(width, height);
}

}  // namespace platform
