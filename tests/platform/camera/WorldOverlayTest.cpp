#include "platform/camera/WorldOverlay.h"

#include "platform/camera/Camera.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/physics/Collider.h"
#include "tests/platform/navigation/NavMeshFixture.h"

namespace platform::test {
namespace {

class Overlay : public NavMeshFixture {
protected:
    Overlay() {
        camera->GetTransform()->SetPositionAndRotation({0, 5, 0}, Quaternion::Euler(45, 0, 0));
        WorldOverlay::ShowOn(camera);
    }
    Color At(int x, int y) {
        Bitmap picture(200, 200);
        camera->SetViewport({0, 0, 200 / camera->TargetSize().x, 200 / camera->TargetSize().y});
        ScenePicture::DrawCamera(*camera, picture);
        return picture.At(x, y);
    }

    Ptr<Camera> camera = SceneObject::Create("Camera")->AddComponent<Camera>();
};

TEST_F(Overlay, ShowsWalkableGroundInItsAreasColour) {
    EXPECT_EQ(At(100, 100), Color::Black);
    Build({Floor(30, 30)});  // reaches behind the camera
    const Color plain = At(103, 180);
    EXPECT_NE(plain, Color::Black);
    Build({Floor(30, 30), Modifier({}, {30, 2, 30}, 3)});
    EXPECT_NE(At(103, 180), plain);
    EXPECT_EQ(At(100, 5), Color::Black);  // beyond the ground
}

TEST_F(Overlay, ShowsCollidersAndTellsTriggers) {
    const auto box = SceneObject::Create("Box")->AddComponent<BoxCollider>();
    box->GetTransform()->SetPosition({2, 0, 5});
    box->SetSize({4, 4, 4});  // one edge goes through the middle of the picture
    const Color solid = At(100, 100);
    EXPECT_GT(solid.g, 0.9f);
    box->SetTrigger(true);
    EXPECT_GT(At(100, 100).r, solid.r + 0.5f);
}

}  // namespace
}  // namespace platform::test
