/*
 * Draws particle systems, in the scene or in a canvas, into a bitmap of the screen's size and
 * checks the pixels. Begin makes a system emit one dot; Draw and Middle render the scene anew, so
 * a change to a layer, a wall or a component shows in the next call. The scene and the frame loop
 * are shared state, which the destructor clears for the next test.
 */
#include <gtest/gtest.h>

#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/Texture.h"
#include "platform/particle/ParticleGraphic.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/window/Screen.h"

namespace platform {
namespace {

class ParticlePicture : public testing::Test {
protected:
    ~ParticlePicture() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    // One dot that stays where its system is.
    static void Begin(ParticleSystem& system, const Color& color = Color::Red) {
        system.SetStartColor(color);
        system.SetBursts({{0, 1}});
        system.SetMaxParticles(1);
        // A shape without extent puts the particle at the system's origin; the very short frame
        // below brings it out before it can move or age noticeably.
        system.SetShapeScale(Vector3::Zero);
        system.Play();
        FrameLoop::RunFrame(1e-4f);
        // A failure here leaves Begin, but not the test that called it.
        ASSERT_EQ(system.Particles().size(), 1u);
    }
    static Bitmap Draw() {
        Bitmap picture(Screen::Width(), Screen::Height());
        ScenePicture::Draw(picture);
        return picture;
    }
    static Color Middle() { return Draw().At(Screen::Width() / 2, Screen::Height() / 2); }

    Ptr<Camera> camera = SceneObject::Create("Camera")->AddComponent<Camera>();
};

TEST_F(ParticlePicture, ParticlesShineInTheirColourWhereNothingHidesThem) {
    const auto system = SceneObject::Create("Effect")->AddComponent<ParticleSystem>();
    system->GetTransform()->SetPositionAndRotation({0, 0, 5}, Quaternion::Euler(0, 90, 0));
    Begin(*system);
    EXPECT_EQ(Middle(), Color::Red);
    system->GetSceneObject()->SetLayer(Layers::Diorama);
    // Shows everything but the effect's layer, so the dot vanishes and the black background is
    // left.
    camera->SetCullingMask(~Layers::MaskOf(Layers::Diorama));
    EXPECT_EQ(Middle(), Color::Black);
    camera->SetCullingMask(Layers::All);
    const auto wall = SceneObject::Create("Wall")->AddComponent<Renderer>();
    wall->SetShape(PlainShape::Box);
    wall->GetTransform()->SetPosition({0, 0, 3});
    // The wall at 3 stands before the dot at 5. Pure red has no green, so green shows that the
    // wall covers it.
    EXPECT_GT(Middle().g, 0.2f);
}

TEST_F(ParticlePicture, DotsStayRoundInAnEffectThatIsSpreadOnTheGround) {
    const auto system = SceneObject::Create("Effect")->AddComponent<ParticleSystem>();
    system->GetTransform()->SetPosition({0, 0, 30});
    system->GetTransform()->SetLocalScale({6, 1, 6});
    Begin(*system);
    const auto picture = Draw();
    int width = 0, height = 0;
    // Counts the red pixels along the middle row, then the column; a dot stretched by the scale of
    // 6, 1, 6 would be wider than high.
    for (int x = 0; x < Screen::Width(); ++x) width += picture.At(x, Screen::Height() / 2).r > 0.5f;
    for (int y = 0; y < Screen::Height(); ++y) height += picture.At(Screen::Width() / 2, y).r > 0.5f;
    EXPECT_GT(width, 20);
    EXPECT_NEAR(width, height, 2);
}

TEST_F(ParticlePicture, ACanvasDrawsTheParticlesInItAsDotsOrPictures) {
    const auto canvas = Canvas::Create("Canvas");
    const auto graphic =
        SceneObject::Create("Stars", canvas->GetSceneObject())->AddComponent<ParticleGraphic>();
    const auto system =
        SceneObject::Create("Star", graphic->GetSceneObject())->AddComponent<ParticleSystem>();
    system->GetTransform()->SetLocalScale(Vector3::One * 20);
    Begin(*system, Color::White);
    EXPECT_EQ(Middle(), Color::White);

    const auto picture = SceneObject::Create("Picture", graphic->GetSceneObject())->AddComponent<Image>();
    picture->SetSprite(New<Sprite>(New<Texture>(Bitmap(1, 1, Color::Blue))));
    // Inactive, so that the blue below comes from the particle and not from the image itself.
    picture->GetSceneObject()->SetActive(false);
    // Gives the picture to each serialized field of the graphic. Kind is checked first because the
    // cast does no check of its own.
    for (auto* member = graphic->FirstMember(); member; member = member->Next()) {
        if (member->Kind() == MemberKind::Serialized)
            static_cast<SerializedField*>(member)->SetReferences({picture});
    }
    EXPECT_EQ(Middle(), Color::Blue);
    graphic->SetEnabled(false);
    EXPECT_EQ(Middle(), Color::Black);
}

}  // namespace
}  // namespace platform
